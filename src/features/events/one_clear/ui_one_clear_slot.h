// One step of the one-clear booster: its hat, and the boosters with which a level then starts.
#pragma once

#include <array>

#include "ui/theme.h"

class UIImageTextPair;
struct OneClearBoosterRewardInfo;

class UIOneClearSlot final : public Component {
 public:
  static Widget Make(int step);

  void Initialize(const OneClearBoosterRewardInfo& info);
  // Lights the slot as the one that the player has reached.
  void SetActiveFX(bool active);
  void ActivateStepUpFX();

 private:
  Ref<Sprite> card;
  Ref<Node> hat, rays, confetti;
  std::array<Ref<UIImageTextPair>, 3> rewardItems;
};
