#include "features/quests/treasure/treasurebox_manager.h"

#include "engine/log.h"

void TreasureboxManager::SetTreasureStage() { NotBuiltYet(); }

void TreasureboxManager::SetRewardShowIndex(bool /*isFinished*/) { NotBuiltYet(); }
