// Today's box of the welcome-back calendar: a tap opens it, and the button claims what is inside.
#pragma once

#include "ui/popup_singleton.h"

class GiftReveal;

class WelcomeBackOver7DaysRewardPopup final
    : public PopupSingleton<WelcomeBackOver7DaysRewardPopup> {
 public:
  WelcomeBackOver7DaysRewardPopup()
      : PopupSingleton(POPUP_DEFINE::POPUP_WELCOMEBACK_OVER7DAYS_REWARD) {}

  // Does nothing when the calendar has no box for today.
  void ShowPopup();
  void Close() override { CloseThen({}, {.animated = false}); }

 private:
  void Build() override;
  void InitPopup() override;
  void OnClickTapToOpen();
  Routine OpenBox();
  void OnClickClaim();
  void OnClaimAnswered(bool claimed);

  int nowRewardDay = -1;
  Ref<GiftReveal> box;
  Ref<Node> btnTapToOpen;
  Ref<Text> txtDay;
};
