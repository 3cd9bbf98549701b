/*
 * Tells whether the board offers a move, asking piece by piece and stopping at the first that has
 * one.
 */
#include "puzzle/cascade/swap_able_manager.h"

#include <algorithm>

#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/trial_swap.h"

namespace {

bool CheckUseRainBow(const HexaObject& block) {
  // All four sides are tried, because a plain partner does not look for a UFO when its own turn
  // comes.
  return std::ranges::any_of(kFourSides, [&block](PositionType side) {
    const Ref<HexaObject> partner = SwapPartner(block, side);
    return partner &&
           (partner->hexaObjectAttribute.blockType == BlockType::Normal || IsBareSpecial(*partner));
  });
}

bool CheckUseSpecialXSpecial(const HexaObject& block) {
  return std::ranges::any_of(kFourSides, [&block](PositionType side) {
    const Ref<HexaObject> partner = SwapPartner(block, side);
    return partner && IsBareSpecial(*partner);
  });
}

bool CheckRemoveAbleByNormal(const HexaObject& block) {
  // Two sides are enough: each pair is tried from its left or upper piece.
  return std::ranges::any_of(kRightAndDown, [&block](PositionType side) {
    const Ref<HexaObject> partner = SwapPartner(block, side);
    if (!partner) return false;
    // The trial must stay alive until both cells are checked, since either piece may complete the
    // match.
    const TrialSwap trial(block, *partner);
    return ObjectUtils::isStreak_1(block.Cell().x, block.Cell().y) ||
           ObjectUtils::isStreak_1(partner->Cell().x, partner->Cell().y);
  });
}

bool HasMove(const Ref<HexaObject>& block) {
  if (!block->hexaObjectAttribute.isSwapAble) return false;
  return (block->hexaObjectAttribute.IsBare(BlockType::UFO) && CheckUseRainBow(*block)) ||
         (IsBareSpecial(*block) && CheckUseSpecialXSpecial(*block)) ||
         CheckRemoveAbleByNormal(*block);
}

}  // namespace

bool SwapAbleManager::CheckRemoveAble() const {
  return std::ranges::any_of(CreateManager::BlocksByColumn(), HasMove);
}
