/*
 * ShowPopup is the one entry point and just calls NotBuiltYet.
 */
#include "ingame/level_fail_popup.h"

#include "engine/log.h"

void LevelFailPopup::ShowPopup() { NotBuiltYet(); }
