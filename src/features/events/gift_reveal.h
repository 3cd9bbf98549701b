// A gift box in the middle of the screen. It rattles until it is opened; then the lid flies off and
// the rewards jump out to their places above it.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "ui/theme.h"
#include "ui/ui_image_text_pair.h"

class Effect;

class GiftReveal final : public Component {
 public:
  struct Prize {
    std::string icon;
    std::string amount;
    int unlockLevel = 0;  // Of an item that the player cannot use yet.
  };

  // It fills its parent. The button under the box starts hidden.
  static Widget Make(Wording title, Widget button);

  // Shows the box closed, in the hue of that picture of a gift.
  void Present(std::string_view giftPicture, const std::vector<Prize>& prizes);
  void Open();

  Ref<Node> button;

 private:
  static constexpr int kMostPrizes = 7;

  Widget Slot(int index);

  Ref<Effect> box;
  std::array<Ref<Node>, kMostPrizes> slots;
  std::array<ImageTextPair, kMostPrizes> listImgTxtPair;
  int prizeCount = 0;
};
