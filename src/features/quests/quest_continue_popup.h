// Reminds a player who is about to give up of the quest progress at stake.
#pragma once

#include "core/singleton.h"

class QuestContinuePopup final : public Singleton<QuestContinuePopup> {
 public:
  static constexpr int kRestarting = 2;
  static constexpr int kQuitting = 3;

  static bool IsNeedToShow();
  // Sets `continueIndex` and queues the dialog. False if there will be none.
  static bool QueueFor(int continueIndex);

  // Its continue button has led to the offer of more moves.
  bool isContinueButtonClick = false;
};
