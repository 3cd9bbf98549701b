/*
 * Answers the call to celebrate a won treasure level with NotBuiltYet.
 */
#include "puzzle/dialogs/level_treasure_clear_popup.h"

#include "engine/log.h"

void LevelTreasureClearPopup::ShowPopup() { NotBuiltYet(); }
