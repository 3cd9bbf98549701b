// An icon with a count, as in a list of rewards.
#pragma once

#include <string>
#include <string_view>

#include "engine/component.h"

class Sprite;
class Text;

class UIImageTextPair final : public Component {
 public:
  UIImageTextPair(Ref<Sprite> imgIcon, Ref<Text> txtCount)
      : imgIcon(std::move(imgIcon)), txtCount(std::move(txtCount)) {}

  void Init(std::string_view newSprite, std::string count);

  Ref<Sprite> imgIcon;
  Ref<Text> txtCount;
};

// One line of a reward box, which may still be locked.
struct ImageTextPair {
  Ref<Sprite> imgIcon;
  Ref<Text> txtCount;
  Ref<Node> goLockIcon;
  Ref<Text> txtUnlockLV;
};
