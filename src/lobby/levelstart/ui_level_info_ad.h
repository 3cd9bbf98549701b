// The fourth slot beside the start boosters: a gift for watching a video, or the booster that such
// a video has won.
#pragma once

#include <string_view>

#include "lobby/levelstart/ui_level_info_booster.h"

class UILevelInfoAD final : public Component {
 public:
  static Widget Make(const Handler<>& onWatch);

  void ShowOffer();
  void ShowEarned(std::string_view icon);

 private:
  BoosterTile tile;
  Ref<Sprite> imgBoosterIcon;
  Ref<Node> goADButton;
};
