// Answers whether the player has any move at all. Its trial swaps touch only the index, and are
// undone before it answers.
#pragma once

#include "core/singleton.h"

class SwapAbleManager final : public Singleton<SwapAbleManager> {
 public:
  bool CheckRemoveAble() const;
};
