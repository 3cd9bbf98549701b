/*
 * Looks for a move by asking, cell by cell, whether the piece there and a neighbour make the
 * wanted kind of pair or pattern. Pairs are judged by the two pieces as they stand. Patterns need
 * a trial swap, after which the shared MatchManager examines both cells. FindHint goes through the
 * kinds in the caller's order and the board in random order, while FindSpecialPair scans in a
 * fixed order.
 */
#include "puzzle/cascade/hint_search.h"

#include <numeric>
#include <span>
#include <utility>

#include "engine/random.h"
#include "puzzle/cascade/trial_swap.h"
#include "puzzle/match/match_manager.h"

namespace {

std::vector<int> LinesInRandomOrder() {
  std::vector<int> left(kBoardSize);
  std::iota(left.begin(), left.end(), 0);
  std::vector<int> order;
  while (!left.empty()) {
    order.push_back(RandomPick(left));
    // Removes by value, which takes out exactly one entry because the numbers are all different.
    std::erase(left, order.back());
  }
  return order;
}

// A swap that needs no pattern.
std::optional<HintList> FindPair(HexaObject& block, std::span<const PositionType> sides,
                                 bool (*suits)(const HexaObject& partner)) {
  for (PositionType side : sides) {
    const Ref<HexaObject> partner = SwapPartner(block, side);
    if (partner && suits(*partner)) return HintList{{block, partner}, block, partner, side};
  }
  return std::nullopt;
}

std::optional<HintList> FindTwoSpecials(HexaObject& block) {
  // Right and down are enough: a pair is met from its left or upper piece, so the other two sides
  // would only find it twice.
  return IsBareSpecial(block) ? FindPair(block, kRightAndDown, IsBareSpecial) : std::nullopt;
}

bool IsPlain(const HexaObject& block) {
  return block.hexaObjectAttribute.blockType == BlockType::Normal;
}

// The pieces of the code's pattern through the cell; none if it is not there.
BlockList Detect(int code, DataPos cell) {
  const Ref<MatchManager> matcher = MatchManager::Instance();
  BlockList pattern;
  MatchManager::Slot special;
  switch (code) {
    case kHintFiveInLine:
      matcher->CheckMatch_5LineMatch_re(pattern, cell, special);
      break;
    case kHintShapeOfFive:
      matcher->CheckMatchXType(pattern, cell, special);
      break;
    case kHintFourInLine:
      matcher->Check4Line_re(pattern, cell, special);
      break;
    case kHintSquare:
      matcher->CheckMatchTwoByTwo(pattern, cell, special);
      break;
    case kHintAnyMatch:
      matcher->CheckMatch_3LineMatch(pattern, cell);
      break;
    default:
      break;
  }
  // The matcher is shared, so its flag is lowered again for whoever asks next.
  const bool matched = std::exchange(matcher->allMatched, false);
  // Except for the plain match, which has no slot to fill, a pattern counts only if the matcher
  // also named a special for it. An unknown code leaves the slot empty and so gives no pattern.
  return matched && (special || code == kHintAnyMatch) ? pattern : BlockList{};
}

std::optional<HintList> FindPattern(int code, HexaObject& block) {
  const HexaObjectAttribute& piece = block.hexaObjectAttribute;
  // A shield has no colour to match, but moving it can let its partner complete a line. It is
  // tried for the plain match only.
  const bool makesWay = code == kHintAnyMatch && piece.obstacleType == ObstacleType::Shield;
  if (piece.colorType == ColorType::None && !makesWay) return std::nullopt;

  for (PositionType side : kRightAndDown) {
    const Ref<HexaObject> partner = SwapPartner(block, side);
    // Swapping two pieces of one colour would leave the colours on the board as they were.
    if (!partner || partner->hexaObjectAttribute.colorType == piece.colorType) continue;
    const TrialSwap trial(block, *partner);
    // Either piece may complete a pattern in its new cell, so both cells are examined while the
    // trial swap stands.
    for (DataPos cell : {block.Cell(), partner->Cell()}) {
      const BlockList pattern = Detect(code, cell);
      if (pattern.size() <= 2) continue;
      return HintList{pattern, block, partner, side,
                      pattern.front()->hexaObjectAttribute.colorType};
    }
  }
  return std::nullopt;
}

std::optional<HintList> FindAt(DataPos cell, int code) {
  const Ref<HexaObject> block = BlockAt(cell);
  if (!block || !block->hexaObjectAttribute.isSwapAble) return std::nullopt;
  if (code == kHintTwoSpecials) return FindTwoSpecials(*block);
  if (code == kHintAnyMatch && block->hexaObjectAttribute.IsBare(BlockType::UFO)) {
    // All four sides are needed here, because a plain piece is never asked about a UFO beside it.
    return FindPair(*block, kFourSides, IsPlain);
  }
  return FindPattern(code, *block);
}

}  // namespace

std::optional<HintList> FindHint(const std::vector<int>& order) {
  // Drawn once per search, so each kind is sought over the whole board in the same shuffled order
  // before the next kind gets its turn.
  const std::vector<int> columns = LinesInRandomOrder();
  const std::vector<int> rows = LinesInRandomOrder();
  for (int code : order) {
    for (int x : columns) {
      for (int y : rows) {
        if (auto hint = FindAt({x, y}, code)) return hint;
      }
    }
  }
  return std::nullopt;
}

std::optional<HintList> FindSpecialPair() {
  for (int x = kBoardSize - 1; x >= 0; --x) {
    for (int y = 0; y < kBoardSize; ++y) {
      if (auto hint = FindAt({x, y}, kHintTwoSpecials)) return hint;
    }
  }
  return std::nullopt;
}
