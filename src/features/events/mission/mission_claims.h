// The claims of the mission's gifts, each known by its level.
#pragma once

#include "features/store/lives/unheard_claims.h"

inline UnheardClaims MissionClaims() { return UnheardClaims("Mission"); }
