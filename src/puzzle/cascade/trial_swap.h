// Two neighbouring pieces, exchanged in the index for as long as this object lives.
#pragma once

#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/position_type.h"
#include "puzzle/cascade/create_manager.h"

class TrialSwap {
 public:
  TrialSwap(const HexaObject& first, const HexaObject& second) {
    CreateManager::Instance()->ConvertBlockData(first.Cell(), second.Cell());
  }
  TrialSwap(const TrialSwap&) = delete;
  TrialSwap& operator=(const TrialSwap&) = delete;
  ~TrialSwap() { CreateManager::Instance()->RevertBlockData(); }
};

// The piece on that side, if the player may swap it.
inline Ref<HexaObject> SwapPartner(const HexaObject& block, PositionType side) {
  Ref<HexaObject> partner = BlockAt(block.Cell() + side);
  return partner && partner->hexaObjectAttribute.isSwapAble ? partner : nullptr;
}

inline bool IsBareSpecial(const HexaObject& block) {
  return block.hexaObjectAttribute.isSpecialBlock && !block.hexaObjectAttribute.HasLayer();
}

inline constexpr std::array kFourSides{PositionType::Top, PositionType::Right, PositionType::Down,
                                       PositionType::Left};
// A scan of the whole board meets every pair of neighbours through these two.
inline constexpr std::array kRightAndDown{PositionType::Right, PositionType::Down};
