/*
 * Passes CheckQuest straight to NotBuiltYet, with no counting here.
 */
#include "engine/log.h"
#include "play/game_manager.h"

void GameManager::CheckQuest() { NotBuiltYet(); }
