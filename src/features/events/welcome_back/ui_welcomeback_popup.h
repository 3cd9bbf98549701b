// A greeting with one or two rewards and the button that claims them.
#pragma once

#include <array>

#include "ui/theme.h"

class UIImageTextPair;

class UIWelcomebackPopup final : public Component {
 public:
  static Widget Make(Widget picture, Wording greeting, const Handler<>& onClaim);

  // An empty icon hides the slot.
  void SetReward(int slot, std::string_view icon, std::string amount);
  Node& RewardPosition() const { return *trRewardPos; }

 private:
  Ref<Node> trRewardPos;
  std::array<Ref<UIImageTextPair>, 2> rewards;
};
