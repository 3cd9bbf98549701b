// The strip under a level's dialog that ranks the player's friends by their score on that level.
#pragma once

#include "engine/component.h"

class ScrollFriendRankView final : public Component {
 public:
  void SetLevel(int level);
  void OnClose();
};
