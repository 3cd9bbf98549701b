/*
 * ShowPopup takes three flags, reads none and just calls NotBuiltYet.
 */
#include "ingame/in_game_loading_popup.h"

void InGameLoadingPopup::ShowPopup(bool, bool, bool) { NotBuiltYet(); }
