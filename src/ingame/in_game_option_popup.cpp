/*
 * ShowPopup is the one entry point and just calls NotBuiltYet.
 */
#include "ingame/in_game_option_popup.h"

#include "engine/log.h"

void InGameOptionPopup::ShowPopup() { NotBuiltYet(); }
