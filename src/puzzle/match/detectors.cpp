// The patterns that match, and the specials that they make.

#include <algorithm>
#include <array>
#include <utility>

#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/position_type.h"
#include "puzzle/match/match_manager.h"

namespace {

using enum PositionType;

// The cells of a pattern besides the tested one, which is where the special appears.
template <std::size_t N>
using Shape = std::array<DataPos, N>;

// In each table the first shape that fits wins.
constexpr Shape<4> kTntShapes[] = {
    {{{0, -1}, {0, 1}, {-1, 0}, {-2, 0}}},   // T, stem to the left
    {{{0, -1}, {0, 1}, {1, 0}, {2, 0}}},     // T, stem to the right
    {{{-1, 0}, {1, 0}, {0, 1}, {0, 2}}},     // T, stem down
    {{{-1, 0}, {1, 0}, {0, -1}, {0, -2}}},   // T, stem up
    {{{0, -1}, {0, -2}, {-1, 0}, {-2, 0}}},  // L, up and left
    {{{0, -1}, {0, 1}, {-1, 0}, {1, 0}}},    // plus
    {{{0, 1}, {0, 2}, {1, 0}, {2, 0}}},      // L, down and right
    {{{0, 1}, {0, 2}, {-1, 0}, {-2, 0}}},    // L, down and left
    {{{0, -1}, {0, -2}, {1, 0}, {2, 0}}},    // L, up and right
};

constexpr Shape<3> kColumnsOfFour[] = {
    {{{0, -1}, {0, -2}, {0, 1}}},
    {{{0, -1}, {0, 1}, {0, 2}}},
};

constexpr Shape<3> kRowsOfFour[] = {
    {{{-1, 0}, {-2, 0}, {1, 0}}},
    {{{-1, 0}, {1, 0}, {2, 0}}},
};

constexpr Shape<3> kSquares[] = {
    {{{1, 0}, {0, 1}, {1, 1}}},
    {{{-1, 0}, {0, 1}, {-1, 1}}},
    {{{0, -1}, {-1, -1}, {-1, 0}}},
    {{{0, -1}, {1, -1}, {1, 0}}},
};

ColorType ColorAt(DataPos cell) {
  const Ref<HexaObject> block = BlockAt(cell);
  return block ? block->hexaObjectAttribute.colorType : ColorType::None;
}

bool Matches(DataPos cell, ColorType color) {
  const Ref<HexaObject> block = BlockAt(cell);
  return block && color != ColorType::None && block->hexaObjectAttribute.colorType == color &&
         block->hexaObjectAttribute.isRemoveAble;
}

// The tested piece and then the rest of the shape, or nothing.
template <class Shapes>
BlockList FirstFit(DataPos cell, const Shapes& shapes) {
  const ColorType color = ColorAt(cell);
  for (const auto& shape : shapes) {
    if (!std::ranges::all_of(shape, [&](DataPos step) { return Matches(cell + step, color); }))
      continue;
    BlockList pattern{BlockAt(cell)};
    for (const DataPos step : shape) pattern.push_back(BlockAt(cell + step));
    return pattern;
  }
  return {};
}

// The tested piece, then those of its colour on one side and on the other, each going outwards.
// Nothing if they are fewer than `least`.
BlockList Line(DataPos cell, PositionType oneWay, PositionType otherWay, std::size_t least) {
  const ColorType color = ColorAt(cell);
  BlockList line{BlockAt(cell)};
  for (const PositionType way : {oneWay, otherWay}) {
    for (DataPos next = cell + way; Matches(next, color); next = next + way)
      line.push_back(BlockAt(next));
  }
  return line.size() >= least ? line : BlockList{};
}

BlockList LineOfFour(DataPos cell, PositionType oneWay, PositionType otherWay) {
  BlockList line = Line(cell, oneWay, otherWay, 4);
  return line.size() == 4 ? line : BlockList{};
}

bool Overlap(const Data_SpecialMatch& a, const Data_SpecialMatch& b) {
  return std::ranges::find_first_of(a.sourceBlocks, b.sourceBlocks) != a.sourceBlocks.end();
}

}  // namespace

void MatchManager::Take(BlockList& mainMatchList, const BlockList& pattern) {
  for (const Ref<HexaObject>& block : pattern) AddOnce(mainMatchList, block);
  if (!pattern.empty()) allMatched = true;
}

void MatchManager::Report(BlockList& mainMatchList, Slot& resultType, BlockType kind,
                          BlockList pattern) {
  if (resultType || pattern.empty()) return;
  Take(mainMatchList, pattern);
  const HexaObjectAttribute& tested = pattern.front()->hexaObjectAttribute;
  resultType = Data_SpecialMatch{
      .posX = tested.x,
      .posY = tested.y,
      .specialMatchType = kind,
      .specialMatchColorType = kind == BlockType::UFO ? ColorType::None : tested.colorType,
      .sourceBlocks = std::move(pattern)};
}

void MatchManager::CheckMatch_5LineMatch_re(BlockList& mainMatchList, DataPos data,
                                            Slot& resultType) {
  if (!IsRealColor(ColorAt(data))) return;
  Report(mainMatchList, resultType, BlockType::UFO, Line(data, Top, Down, 5));
  Report(mainMatchList, resultType, BlockType::UFO, Line(data, Left, Right, 5));
}

void MatchManager::CheckMatchXType(BlockList& mainMatchList, DataPos data, Slot& resultType) {
  if (!IsRealColor(ColorAt(data))) return;
  Report(mainMatchList, resultType, BlockType::TNT, FirstFit(data, kTntShapes));
}

void MatchManager::CheckMatch_4LineMatch(BlockList& mainMatchList, DataPos data, Slot& resultType) {
  Report(mainMatchList, resultType, BlockType::VerticalRocket, FirstFit(data, kColumnsOfFour));
  Report(mainMatchList, resultType, BlockType::HorizontalRocket, FirstFit(data, kRowsOfFour));
}

void MatchManager::Check4Line_re(BlockList& mainMatchList, DataPos pos, Slot& resultType) {
  if (!IsRealColor(ColorAt(pos))) return;
  Report(mainMatchList, resultType, BlockType::VerticalRocket, LineOfFour(pos, Top, Down));
  Report(mainMatchList, resultType, BlockType::HorizontalRocket, LineOfFour(pos, Right, Left));
}

void MatchManager::CheckMatchTwoByTwo(BlockList& mainMatchList, DataPos data, Slot& resultType) {
  Report(mainMatchList, resultType, BlockType::Boomerang, FirstFit(data, kSquares));
}

void MatchManager::CheckMatch_3LineMatch(BlockList& mainMatchList, DataPos data) {
  CheckMatchLine_HorizonTal(mainMatchList, data);
  CheckMatchLine_Vertical(mainMatchList, data);
}

BlockList MatchManager::CheckMatchLine_HorizonTal(BlockList& mainMatchList, DataPos data) {
  if (!Matches(data, ColorAt(data))) return {};
  BlockList row = Line(data, Left, Right, 3);
  Take(mainMatchList, row);
  return row;
}

BlockList MatchManager::CheckMatchLine_Vertical(BlockList& mainMatchList, DataPos data) {
  BlockList column = Line(data, Top, Down, 3);
  Take(mainMatchList, column);
  return column;
}

void MatchManager::CompareSpecialBlock(std::vector<Data_SpecialMatch>& specials) {
  // Every pair is judged first, so a special can lose to one that loses in its turn.
  std::vector<bool> lost(specials.size());
  for (std::size_t i = 0; i < specials.size(); ++i) {
    for (std::size_t j = i + 1; j < specials.size(); ++j) {
      if (!Overlap(specials[i], specials[j])) continue;
      lost[specials[i].specialMatchType > specials[j].specialMatchType ? j : i] = true;
    }
  }
  std::vector<Data_SpecialMatch> winners;
  for (std::size_t i = 0; i < specials.size(); ++i) {
    if (!lost[i]) winners.push_back(std::move(specials[i]));
  }
  specials = std::move(winners);
}
