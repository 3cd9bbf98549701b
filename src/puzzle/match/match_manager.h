// The match engine. After every swap and every fall it tests the cells that changed, decides which
// specials their patterns make and hands the matched pieces over to be destroyed. It also plays two
// specials against each other when the player swaps them.
#pragma once

#include <optional>
#include <vector>

#include "core/board/data_pos.h"
#include "core/singleton.h"
#include "engine/pool.h"
#include "puzzle/board/board_fwd.h"
#include "puzzle/cascade/data_special_match.h"
#include "puzzle/level/timeline_manager.h"

class SpecialAniControl;
struct SpecialPair;

class MatchManager final : public Singleton<MatchManager> {
 public:
  // The special that the tested cell makes, once a detector has found one.
  using Slot = std::optional<Data_SpecialMatch>;

  // The turn (match_manager.cpp).

  // Queues a cell for the next test, whichever kind that is.
  void AddChangedPosition(int x, int y);
  void ResetChangedPosition();
  Routine CheckMatchSwapForDelay();
  // What follows a fall: waiting specials drop in, two TNTs blast again, or the board is tested.
  Routine CheckMatchForDelay();
  void CheckMatchBySwap();
  void CheckMatchByDrop();
  void AllMatchCheck();
  void AllBlockRemve();
  // Collects a bring-down object that stands on its exit.
  void CheckBringDown(Ref<HexaObject> bringBlock);

  // Detectors (detectors.cpp). A hit adds its pieces to the list, each once, and sets allMatched.
  // Those with a slot fill it, and do nothing if it is filled. None of them touches the board, so
  // they serve for trial swaps too.

  void CheckMatch_5LineMatch_re(BlockList& mainMatchList, DataPos data, Slot& resultType);
  // T, L and plus shapes.
  void CheckMatchXType(BlockList& mainMatchList, DataPos data, Slot& resultType);
  // Four in a line, with the tested cell on the inside.
  void CheckMatch_4LineMatch(BlockList& mainMatchList, DataPos data, Slot& resultType);
  // Exactly four in a line, wherever the tested cell is in it.
  void Check4Line_re(BlockList& mainMatchList, DataPos pos, Slot& resultType);
  void CheckMatchTwoByTwo(BlockList& mainMatchList, DataPos data, Slot& resultType);
  void CheckMatch_3LineMatch(BlockList& mainMatchList, DataPos data);
  // Of two specials that share a piece, drops the weaker, or else the earlier.
  static void CompareSpecialBlock(std::vector<Data_SpecialMatch>& specials);

  // Pairs (special_pairs.cpp). Both play the two cells that the swap queued.

  void CheckSpecial();
  void CheckRainBowMatch();

  std::vector<DataPos> changedPositionList;
  BlockList matchList;
  bool allMatched = false;
  // Two TNTs have blasted once, and wait for the board to refill.
  bool isTntNow = false;

 private:
  // What two TNTs keep between their blasts.
  struct DoubleBlast {
    Spawned<HexaObject> TntXTntBlock;  // Hidden, but it falls with the refill.
    Spawned<SpecialAniControl> createFXTntXTnt;
    DataPos firstCell;
  };

  void OnCreate() override;
  void OnGameEvent(EventType event);
  Slot FindSpecial(DataPos cell);
  void MatchLines(DataPos cell);
  void EndTest();
  void MatchMiss();

  void Take(BlockList& mainMatchList, const BlockList& pattern);
  void Report(BlockList& mainMatchList, Slot& resultType, BlockType kind, BlockList pattern);
  // Both answer the line that they matched, if any.
  BlockList CheckMatchLine_HorizonTal(BlockList& mainMatchList, DataPos data);
  BlockList CheckMatchLine_Vertical(BlockList& mainMatchList, DataPos data);

  BlockList TakeSwappedPieces();
  void PlayPair(const SpecialPair& pair);
  void GetTriangleXTriangleBlock(const SpecialPair& pair);
  void MatchTntAfterDrop();

  DoubleBlast doubleBlast;
  int pendingTests = 0;
};
