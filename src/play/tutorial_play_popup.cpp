/*
 * Gives ShowPopup its body, a single call to NotBuiltYet.
 */
#include "play/tutorial_play_popup.h"

#include "engine/log.h"

void TutorialPlayPopup::ShowPopup() { NotBuiltYet(); }
