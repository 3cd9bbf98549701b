/*
 * Gives the tutorial's calls their bodies: each calls NotBuiltYet, and both checks then answer
 * false, which tells the caller that no step follows.
 */
#include "play/tutorial_manager.h"
#include "engine/log.h"

void TutorialManager::firstCheckTutorial(int) { NotBuiltYet(); }
void TutorialManager::firstCheckTutorialSubLevel(int, int) { NotBuiltYet(); }
bool TutorialManager::CheckInGameTutotrial(int) {
  NotBuiltYet();
  return false;
}
bool TutorialManager::CheckInGameTutotrialSubLevel(int, int) {
  NotBuiltYet();
  return false;
}
void TutorialManager::CLoseNextStep() { NotBuiltYet(); }
void TutorialManager::CloseTutorial() { NotBuiltYet(); }
