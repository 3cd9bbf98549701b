// Announces the gift-card challenge, once a run, with the goals that are open to the player.
#pragma once

#include <array>

#include "ui/popup_singleton.h"

class UIAwsChallengeProgressRow;

class AwsChallengeInfoPopup final : public PopupSingleton<AwsChallengeInfoPopup> {
 public:
  AwsChallengeInfoPopup() : PopupSingleton(POPUP_DEFINE::POPUP_AWS_CHALLENGE_INFO) {}

 private:
  void Build() override;
  void InitPopup() override;

  std::array<Ref<UIAwsChallengeProgressRow>, 3> rows;
};
