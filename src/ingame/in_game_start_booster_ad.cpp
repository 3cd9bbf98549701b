/*
 * Initialize and Terminate form a pair; both just call NotBuiltYet.
 */
#include "ingame/in_game_start_booster_ad.h"

#include "engine/log.h"

void InGameStartBoosterAD::Initialize() { NotBuiltYet(); }
void InGameStartBoosterAD::Terminate() { NotBuiltYet(); }
