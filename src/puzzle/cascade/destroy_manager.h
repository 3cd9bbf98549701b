// Everything that takes pieces off the board: matched sets, single hits, and the specials, which
// fire instead of vanishing. Chains need no rule of their own, since every effect hands what it
// reaches back to the same few routines. Whatever is set off here ends by starting the drop,
// unless `isNotDrop` says that another effect will.
//
// The play controller counts the effects that are running. Whoever sets off a boomerang or a UFO
// raises that count, and the effect lowers it when it ends.
#pragma once

#include <vector>

#include "core/singleton.h"
#include "engine/pool.h"
#include "puzzle/board/position_type.h"
#include "puzzle/cascade/data_special_match.h"

class SpecialAniControl;

// Pieces that are kept across a wait, during which the refill may reuse their objects.
using HeldBlocks = std::vector<Spawned<HexaObject>>;
HeldBlocks Hold(const BlockList& blocks);
// Those that have not become another piece since.
BlockList StillTheSame(const HeldBlocks& blocks);
// Those that have not been removed either.
BlockList StillOnBoard(const HeldBlocks& blocks);

class DestroyManager final : public Singleton<DestroyManager> {
 public:
  using SpecialMatches = std::vector<Data_SpecialMatch>;

  // ---- Sets of pieces (destroy_manager.cpp) ----

  // With `isAround`, each piece also hits its four neighbours.
  void DestroyBlocks_All_Swap(BlockList matchList, const SpecialMatches& specialMatchList,
                              bool isAround);
  void DestroyBlocks_All_Drop(BlockList matchList, const SpecialMatches& specialMatchList,
                              bool isAround, bool isNotDrop);
  // Strikes claimed pieces one by one, in order. Starts its own routine.
  void DestroyBlocks_Routine(const BlockList& matchList, float destroyDelay, bool isNotDrop);
  void DestroBlockOne(Ref<HexaObject> block);
  // Does not start the drop.
  void DestroyDelayBlock(Ref<HexaObject> block, float delay);
  void ResetDeleteList();

  Ref<Node> BlockBlocker;
  // These three last for a turn.
  std::vector<ColorType> UseColorList;
  HeldBlocks _deleteList;
  HeldBlocks FlyExceptList;

  // ---- One piece (piece_destruction.cpp) ----

  // A direct hit: removes the piece, peels its cover, or passes the hit to its obstacle.
  void DestroyBlock(Ref<HexaObject> block);
  // The hit that a matched piece deals its neighbours.
  void DeleteBlock_LogicEffect(Ref<HexaObject> block);
  // Crushes and counts the piece, whatever covers it.
  void DeleteImmediately(Ref<HexaObject> block);
  // Counts the piece and takes it away unseen; a covered one only loses a layer.
  void DeleteImmediately1(Ref<HexaObject> block);
  // Crushes the piece without counting it.
  void DeleteImmediatelyOnly(Ref<HexaObject> block);
  void ShowDestroyEffectAndDespawnBlock(Ref<HexaObject> block, bool isEffect);
  // Wears or paints the cell under a piece that is being removed.
  void CheckTileObject(Ref<HexaObject> block);
  // Whether a bare piece carries paint; the second also asks that it be no obstacle.
  static bool isCheckSplashTile(const Ref<HexaObject>& block);
  static bool IsSplashTile(const Ref<HexaObject>& block);

  // ---- Specials made by a swap (swap_specials.cpp) ----

  void DeleteSpecialBlcoksForSwap(const Data_SpecialMatch& match);
  void MakeSpecialBlockForDelay(const Data_SpecialMatch& blockInfo);
  // Drops in the specials that the last swap announced. False when there were none.
  bool CheckSpecialAni();

  std::vector<Spawned<SpecialAniControl>> specialAniList;

  // ---- Rockets and blasts (rockets_and_blasts.cpp) ----

  // Fires a special piece.
  void GetBlockBySpecialBlock(Ref<HexaObject> block, bool isNotDrop);
  void GetHorizontalRocketBlocks(Ref<HexaObject> block, bool isNotDrop);  // Its column.
  void GetVerticalRocketBlocks(Ref<HexaObject> block, bool isNotDrop);    // Its row.
  void GetTriangleBlocks(Ref<HexaObject> block, bool isNotDrop);          // A TNT's ring.
  void NetGunDestroy(Ref<HexaObject> block, bool isNotDrop);
  void GetPocornBlocksAndDestroy(Ref<HexaObject> block, bool isNotDrop);
  // The pieces in the ring around one; changes nothing.
  static BlockList GetTriangleOnlyBlocks(const Ref<HexaObject>& block);

  // ---- The boomerang (boomerang.cpp) ----

  // Flies to the target's cell, strikes it and starts the drop.
  void ShowFlyBlockFX(Ref<HexaObject> block, Ref<HexaObject> target, bool isSplashTile);

  // ---- The colour bomb (colour_bomb.cpp) ----

  // Takes the colour of the first source piece, or else one at random.
  void EffectUFO(Ref<HexaObject> ufoBlock, const BlockList& sourceBlocks);
  // Fires the specials of the list one after another. Starts its own routine.
  void DestoryBlocks_reByRainBow(const BlockList& matchList);

  // ---- For show only (launch_effects.cpp) ----

  // With `isRemoveList`, it lowers the count of running effects once the launch is over.
  void ShowSpecialMakeBlockFX(Ref<HexaObject> block, BlockType blockType, bool isRemoveList);
  // At the cell of `effectTargetBlock`, if there is one.
  void ShowSpecialBlockFX(Ref<HexaObject> block, Ref<HexaObject> effectTargetBlock);
  void ShowSpecialEffectMatch(Ref<HexaObject> block, const Node& matchTarget);

 private:
  void OnCreate() override;

  // These two answer whether the piece fired.
  bool FireOrDestroy(const Ref<HexaObject>& block, bool isNotDrop);
  bool DestroyInSet(const Ref<HexaObject>& block, bool isAround, bool flashes, bool isNotDrop);
  bool WasDeleted(const Spawned<HexaObject>& block) const;
  void NoteDeleted(const Ref<HexaObject>& block);
  Routine StrikeOneByOne(HeldBlocks held, float destroyDelay, bool isNotDrop);
  Routine StrikeLater(Spawned<HexaObject> block, float delay);
  Routine StartSwapDelay();
  Routine StartDrop(int pos);
  void Sweep(const Ref<HexaObject>& block, PositionType first, PositionType second, bool isNotDrop);
  Routine StartDelayTNT(HeldBlocks blocks, bool isNotDrop);
  Routine BlastPopcornRing(HeldBlocks ring, bool isNotDrop);
  Routine ReleaseEffectAfterLaunch();
  Ref<HexaObject> ThrowBoomerang(const Ref<HexaObject>& block);
  Routine Fly(DataPos from, ColorType color, DataPos to, bool paints);
  Routine ShowRainbowEffect(DataPos origin, ColorType color, HeldBlocks mainMatchList);
  Routine FireOneByOne(HeldBlocks blocks);
};

// What a UFO of that colour takes, row by row.
BlockList GetBlockByRainBowSwap(ColorType matchColor);

// Whether a hit sets the piece off instead of destroying it.
bool IsFiringPiece(const HexaObject& block);
