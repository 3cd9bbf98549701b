// Rearranges a board that offers no move, so that it has one and no match stands ready. Specials
// and shields move only when the plain pieces alone could never make a move.
#pragma once

#include <vector>

#include "core/singleton.h"
#include "puzzle/cascade/data_special_match.h"

class ShuffleManager final : public Singleton<ShuffleManager> {
 public:
  // Whether the board has a move, or a shuffle would give it one. Moves nothing, and what it
  // promises the next shuffle keeps.
  bool isShuffle();
  // Raises Shuffle_Start, and in the end Shuffle_End or Shuffle_Fail.
  void InitShuffle();

  // Slides the "no more matches" banner in and out; a level that cannot be shuffled ends with it.
  Routine ShowBanner();

  Ref<Node> ShuffleText;

 private:
  void OnCreate() override;
  bool IsWorthTrying();
  void Collect();
  bool Decide();
  bool IsShuffleAble() const;
  bool IsSuffleAblePos() const;
  bool IsSuffleAbleForSpecial() const;
  bool OnShuffleAble();
  bool ShuffleRun();
  // Answers whether the board can be played like that.
  bool PlacePieces();
  Routine SettingColor();
  void SendAppEventBlockShuffle() const;

  BlockList shufflAbleBlocks;
  BlockList shufflAbleSpecialBlocks;
  // Entry i is the cell that the last trial gave to piece i.
  std::vector<DataPos> BlocksPos;
  std::vector<DataPos> promisedPos;
};
