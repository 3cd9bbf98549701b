// The strip under a level's dialog that ranks the player's friends by their score on that level.
#pragma once

#include "engine/component.h"

class Popup;

class ScrollFriendRankView final : public Component {
 public:
  // Along the bottom of the screen. The dialog's panel moves up by `lift` to make room.
  static ScrollFriendRankView& AddTo(Popup& dialog, float lift);

  void SetLevel(int level);
  void OnClose();
};
