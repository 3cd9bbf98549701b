/*
 * Exchanges two pieces in the board data first, then lets their views glide to the cells where the
 * data now files them. SwapBlock remembers both cells so that RevertSwapBlock can exchange them
 * back, after which they are cleared and cannot be reverted twice. Cells of a fresh swap are
 * queued for the match test before their tweens start; those of a revert are not. When a movement
 * ends, it raises the timeline event that belongs to its kind, and the timeline takes over from
 * there.
 */
#include "puzzle/cascade/move_manager.h"

#include "core/publish_setting.h"
#include "engine/timer.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/match/match_manager.h"

namespace {

using Movement = MoveManager::BlockMovePositionType;

constexpr float kLiftScale = 1.15f;
constexpr float kBehindDepth = 0.1f;
constexpr DataPos kNoSwap{-1, -1};

float SwapSeconds() { return PublishSetting::Instance()->swapSpeed; }

// A bare UFO with a plain piece comes first, whichever of the two was dragged. Two specials count
// as SpecialSwap only if neither has a layer; a covered special falls back to an ordinary Swap.
Movement KindOfSwap(const HexaObjectAttribute& a, const HexaObjectAttribute& b) {
  const auto isBombWithPlain = [](const auto& bomb, const auto& plain) {
    return bomb.IsBare(BlockType::UFO) && plain.blockType == BlockType::Normal;
  };
  if (isBombWithPlain(a, b) || isBombWithPlain(b, a)) return Movement::RainBowSwap;
  const bool areSpecials = a.isSpecialBlock && b.isSpecialBlock && !a.HasLayer() && !b.HasLayer();
  return areSpecials ? Movement::SpecialSwap : Movement::Swap;
}

void RaiseEndOf(Movement type) {
  const Ref<TimelineManager> timeline = TimelineManager::Instance();
  switch (type) {
    case Movement::Swap:
      return timeline->SetEventType(EventType::Swap_End);
    case Movement::Revert:
      return timeline->SetEventType(EventType::MatchMiss_End);
    case Movement::RainBowSwap:
      return timeline->SetEventType(EventType::RainBow_SwapEnd);
    case Movement::SpecialSwap:
      return timeline->SetEventType(EventType::Special_SwapEnd);
    // Move, Drop and SapSwap raise nothing.
    default:
      return;
  }
}

// The piece that is about to move, with its cell queued for the match test.
Ref<HexaObject> BeginMovement(DataPos cell, Movement type) {
  Ref<HexaObject> piece = BlockAt(cell);
  if (piece && type != Movement::Revert) {
    MatchManager::Instance()->AddChangedPosition(cell.x, cell.y);
  }
  return piece;
}

Tween Glide(const HexaObject& piece, float depth) {
  const Vec3 place{ObjectUtils::GetPos(piece.Cell().x, piece.Cell().y), depth};
  return TweenLocalMove(*piece.node, place, SwapSeconds()).SetEase(Ease::InOutCirc);
}

}  // namespace

void MoveManager::SwapBlock(Ref<HexaObject> srcHexaObject, Ref<HexaObject> dstHexaObject) {
  const DataPos from = srcHexaObject->Cell();
  const DataPos to = dstHexaObject->Cell();
  swipeDirection = GetSwipeDirection(from, to);
  lastConvertSrcPos = from;
  lastConvertDstPos = to;
  CreateManager::Instance()->ConvertBlockData(from, to);

  // The match engine relies on this order: first the cell that the dragged piece enters.
  const Movement kind =
      KindOfSwap(srcHexaObject->hexaObjectAttribute, dstHexaObject->hexaObjectAttribute);
  // The data is exchanged by now, so `to` finds the dragged piece and `from` the other one. Each
  // of the two calls raises its own end event, so a swap with both pieces present raises the same
  // event twice.
  BlockMovePosition(to, kind, true);
  if (kind == Movement::SpecialSwap) {
    BlockMovePosition(from, kind, false);
  } else {
    BlockReturnPosition(from, kind);
  }
}

void MoveManager::RevertSwapBlock() {
  // With no swap remembered nothing moves, but the event still goes out, so the timeline is not
  // left waiting for it.
  if (lastConvertDstPos.x < 0) return RaiseEndOf(Movement::Revert);
  CreateManager::Instance()->ConvertBlockData(lastConvertDstPos, lastConvertSrcPos);
  BlockMovePosition(lastConvertSrcPos, Movement::Revert, true);
  BlockMovePosition(lastConvertDstPos, Movement::Revert, true);
  RevertSwapBlock_Reset();
}

void MoveManager::RevertSwapBlock_Reset() { lastConvertSrcPos = lastConvertDstPos = kNoSwap; }

// Whatever is not down, left or right of src counts as Top, even a cell that is no neighbour.
PositionType MoveManager::GetSwipeDirection(DataPos src, DataPos dst) {
  if (dst == src + PositionType::Down) return PositionType::Down;
  if (dst == src + PositionType::Left) return PositionType::Right;
  if (dst == src + PositionType::Right) return PositionType::Left;
  return PositionType::Top;
}

void MoveManager::BlockMovePosition(DataPos cell, Movement type, bool showAnimation) {
  const Ref<HexaObject> piece = BeginMovement(cell, type);
  // An empty cell moves nothing and raises no event.
  if (!piece) return;
  Node& view = *piece->node;
  if (!showAnimation) {
    // The view stays where it is, a little behind the arriving piece. No tween runs that could
    // report its end, so a timer of the same length raises the event.
    view.position.z += kBehindDepth;
    After(this, SwapSeconds(), [type] { RaiseEndOf(type); });
    return;
  }
  // Growing and shrinking take half the swap time each, so the piece is back at scale 1 just as
  // its glide ends.
  const float half = SwapSeconds() / 2;
  Sequence(view)
      .Append(TweenScale(view, kLiftScale, half).SetEase(Ease::InCirc))
      .Append(TweenScale(view, 1, half).SetEase(Ease::OutCirc));
  Glide(*piece, 0).OnComplete(this, [type] { RaiseEndOf(type); });
}

// Like the animated movement, but without the lift and ending slightly behind, so this piece
// passes under the dragged one.
void MoveManager::BlockReturnPosition(DataPos cell, Movement type) {
  const Ref<HexaObject> piece = BeginMovement(cell, type);
  if (piece) Glide(*piece, kBehindDepth).OnComplete(this, [type] { RaiseEndOf(type); });
}
