#include "features/quests/quest_continue_popup.h"

#include "engine/log.h"

bool QuestContinuePopup::IsNeedToShow() {
  NotBuiltYet();
  return false;
}

bool QuestContinuePopup::QueueFor(int) {
  NotBuiltYet();
  return false;
}
