// Reminds a player who is about to give up of the quest progress at stake.
#pragma once



class QuestContinuePopup {
 public:
  static bool IsNeedToShow();
};
