// Hands over a gift card: its button opens the page on which the card is claimed. The link is given
// only once, so there is no close button to miss it by.
#pragma once

#include <optional>
#include <string>

#include "features/events/challenge/aws_challenge_info.h"
#include "ui/popup_singleton.h"

class AwsChallengeRewardPopup final : public PopupSingleton<AwsChallengeRewardPopup> {
 public:
  struct PopupInfo {
    AWSChallenge::MOMENT_TYPE moment;
    std::string url;
  };

  AwsChallengeRewardPopup() : PopupSingleton(POPUP_DEFINE::POPUP_AWS_CHALLENGE_REWARD) {}

  // Does nothing without `Info`.
  void ShowPopup();

  std::optional<PopupInfo> Info;

 private:
  void Build() override;
  void InitPopup() override;
  void OnClickEarnReward();

  Ref<Text> txtRewardPrice, txtRewardDesc, txtRewardButton;
};
