// How far the player is from each gift card, with a way to the levels that count for it.
#pragma once

#include <array>

#include "ui/popup_singleton.h"

class UIAwsChallengeProgressRow;

class AwsChallengeProgressPopup final : public PopupSingleton<AwsChallengeProgressPopup> {
 public:
  AwsChallengeProgressPopup() : PopupSingleton(POPUP_DEFINE::POPUP_AWS_CHALLENGE_PROGRESS) {}

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void SetupProgressUI();
  void Go(bool toTreasureMap);

  std::array<Ref<UIAwsChallengeProgressRow>, 3> rows;
  Ref<Text> txtRemainTime;
};
