// The face of a Mother's Day event, which nothing drives yet: a dialog's content and a lobby
// button.
#pragma once

#include <array>

#include "ui/theme.h"

class FeatureButton;
class PushButton;

class UIMothersDayPopup final : public Component {
 public:
  static Widget Make(const Handler<>& onClaim, const Handler<>& onClose);

  void SetRewardCount(int count);
  Node& RewardPosition() const { return *trRewardPos; }

  Ref<PushButton> btnClaim, btnClose;

 private:
  Ref<Text> txtRewardCount;
  Ref<Node> trRewardPos;
};

class UIMothersEventBtn final : public Component {
 public:
  static Widget Make(const Handler<>& onTap);

  // From 1; any other tier shows no picture.
  void SetTier(int tier);
  void SetRemainTime(int seconds);

  Ref<FeatureButton> btnMothersEvent;
};
