#include "features/quests/treasure/treasure_reward_popup.h"

void TreasureRewardPopup::InitPopup() { NotBuiltYet(); }

void TreasureRewardPopup::ShowGold() { NotBuiltYet(); }

void TreasureRewardPopup::Build() { NotBuiltYet(); }
