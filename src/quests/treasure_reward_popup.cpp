/*
 * Passes all three of its steps straight to NotBuiltYet.
 */
#include "quests/treasure_reward_popup.h"

void TreasureRewardPopup::InitPopup() { NotBuiltYet(); }

void TreasureRewardPopup::ShowGold() { NotBuiltYet(); }

void TreasureRewardPopup::Build() { NotBuiltYet(); }
