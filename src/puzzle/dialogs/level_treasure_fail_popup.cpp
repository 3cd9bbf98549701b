/*
 * Answers the call to end a lost treasure level with NotBuiltYet.
 */
#include "puzzle/dialogs/level_treasure_fail_popup.h"

#include "engine/log.h"

void LevelTreasureFailPopup::ShowPopup() { NotBuiltYet(); }
