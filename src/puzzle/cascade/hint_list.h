// One hint: a move, the pieces that it would match, and the rocking that shows it.
#pragma once

#include "engine/tween.h"
#include "puzzle/board/position_type.h"
#include "puzzle/cascade/data_special_match.h"

struct HintList {
  // A booster may replace a piece without any match.
  bool IsStillPossible() const;
  void ShowHintMotion();
  void StopHintMotion();

  // The pattern that the move makes; for a pair that needs none, the two pieces.
  BlockList hintAbleList;
  Ref<HexaObject> moveBlock;
  Ref<HexaObject> targetBlock;
  PositionType swipeDirection = PositionType::Top;  // From the first of those to the second.
  ColorType color = ColorType::None;
  Tween tr1;
};
