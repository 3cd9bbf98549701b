/*
 * These GameManager methods only call NotBuiltYet() and change no state themselves.
 * CheckBubbleFish has to give an answer as well, and says false whatever is on the board.
 */
#include "board/hexa_object.h"
#include "engine/log.h"
#include "play/game_manager.h"

bool GameManager::CheckBubbleFish() {
  NotBuiltYet();
  return false;
}
void GameManager::ChangeBubble(int, Ref<HexaObject>) { NotBuiltYet(); }
void GameManager::SleepBubbleFishBlock() { NotBuiltYet(); }
void GameManager::CheckBubbleFishSleep() { NotBuiltYet(); }
void GameManager::CheckBunnyMove() { NotBuiltYet(); }
void GameManager::ParseBunnyMoveAblity() { NotBuiltYet(); }
void GameManager::SetPoketIndex() { NotBuiltYet(); }
void GameManager::ShowJackIdle() { NotBuiltYet(); }
void GameManager::resetJackIdle() { NotBuiltYet(); }
void GameManager::StartObstacleIdles() { NotBuiltYet(); }
void GameManager::WiggleJacks() { NotBuiltYet(); }
