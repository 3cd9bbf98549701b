// Fills the gaps in the board. While the game-wide drop flag is set it tells, every frame, which
// piece moves into which empty cell: straight down, sliding past what blocks it, through a warp,
// or new from the top. When all is still it hands the board to the match test.
#pragma once

#include <array>

#include "core/board/data_pos.h"
#include "core/singleton.h"

class HexaObject;

class DropManager final : public Singleton<DropManager> {
 public:
  // While one of these exists a running drop does not end, so that a strike which is still under
  // way leaves no hole behind and the turn is not settled over its head.
  class KeepOpen {
   public:
    KeepOpen() : manager(Instance()) { ++manager->strikesUnderWay; }
    KeepOpen(const KeepOpen&) = delete;
    KeepOpen& operator=(const KeepOpen&) = delete;
    ~KeepOpen() {
      if (manager) --manager->strikesUnderWay;
    }

   private:
    Ref<DropManager> manager;
  };

  void CheckTileList();
  void CheckBlockState();
  // No column is held.
  bool isEndDrop() const;

  // Nothing slides sideways into a held column, and the drop does not end.
  std::array<bool, kBoardSize> isStopToLint{};

 private:
  void OnFrame() override;
  void ChangeBlockState(DataPos cell);
  bool ChecjWarpStart(int warpIndex, DataPos exit);
  void CreateImitationBlock(DataPos entry, const HexaObject& block);

  int strikesUnderWay = 0;
};
