// The ways in which a board can be over. The turn cycle decides that itself, so this never does.
#pragma once

#include "core/singleton.h"

class ClearManager final : public Singleton<ClearManager> {
 public:
  enum class ClearType { None, Clear, Fail_MoreMoves };

  ClearType CheckClear() const { return ClearType::None; }
};
