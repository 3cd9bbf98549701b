#include "features/quests/treasure/treasure_continue_popup.h"

#include "engine/log.h"

bool TreasureContinuePopup::QueueFor(int) {
  NotBuiltYet();
  return false;
}
