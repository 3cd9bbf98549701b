/*
 * Hands a level on to GameManager: the start after a wait of 3.1 seconds, the finale at once, with
 * isFinale set beforehand.
 */
#include "ingame/slide_manager.h"
#include "core/game_global_data.h"
#include "engine/log.h"
#include "engine/timer.h"
#include "play/game_manager.h"

void SlideManager::ShowSlide_GameStart() {
  NotBuiltYet();
  After(GameManager::Instance(), 3.1f, &GameManager::OnReadyToStartComplet);
}

void SlideManager::ShowFinaleEffect() {
  NotBuiltYet();
  Globals().isFinale = true;
  GameManager::Instance()->ShowFinaleReal();
}
