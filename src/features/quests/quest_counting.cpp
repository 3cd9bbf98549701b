#include "engine/log.h"
#include "puzzle/level/game_manager.h"

void GameManager::CheckQuest() { NotBuiltYet(); }
