// What the stand-in server knows, to be read or changed behind the game's back.
#pragma once

#include "engine/run.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/world.h"

inline World& ServerWorld() { return Service<StandInServer>().GetWorld(); }
