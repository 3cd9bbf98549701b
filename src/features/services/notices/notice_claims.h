// The claims of the notices' rewards, each known by its notice.
#pragma once

#include "features/store/lives/unheard_claims.h"

inline UnheardClaims NoticeClaims() { return UnheardClaims("Notice"); }
