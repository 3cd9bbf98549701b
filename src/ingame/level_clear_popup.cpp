/*
 * ShowPopup is the one entry point and just calls NotBuiltYet.
 */
#include "ingame/level_clear_popup.h"

#include "engine/log.h"

void LevelClearPopup::ShowPopup() { NotBuiltYet(); }
