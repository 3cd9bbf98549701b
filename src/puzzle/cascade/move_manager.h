// The player's moves: the swap of two pieces, the swing back of one that matched nothing, and the
// counter of moves left, which turns red and throbs from five down.
#pragma once

#include <optional>

#include "core/singleton.h"
#include "engine/tween.h"
#include "puzzle/board/position_type.h"

class HexaObject;
class Text;

class MoveManager final : public Singleton<MoveManager> {
 public:
  enum class BlockMovePositionType { Swap, Revert, Move, Drop, RainBowSwap, SpecialSwap, SapSwap };

  // ---- Swapping (move_manager.cpp) ----

  void SwapBlock(Ref<HexaObject> srcHexaObject, Ref<HexaObject> dstHexaObject);
  void RevertSwapBlock();
  void RevertSwapBlock_Reset();
  // Sideways, this names the side that the piece came from.
  static PositionType GetSwipeDirection(DataPos src, DataPos dst);
  // Both bring the piece filed under the cell to its place, and then raise the kind's event.
  void BlockMovePosition(DataPos cell, BlockMovePositionType type, bool showAnimation);
  void BlockReturnPosition(DataPos cell, BlockMovePositionType type);

  PositionType swipeDirection = PositionType::Top;
  DataPos lastConvertSrcPos;
  DataPos lastConvertDstPos;

  // ---- The counter (move_counter.cpp) ----

  void InitMoveCount();
  // Uses one move.
  void MoveCount();
  void AddMoveCount(int count);
  void Add3MoveCount();
  // These two are the continue offers' grants.
  void Add3MoveADCount();
  void Add5MoveCount();
  void ShowFinaleMoveCount(int cnt);
  void StopWarningPulse();

  int moveCount = 0;
  bool isAddMoveFlag = false;
  int movesToCome = 0;  // Granted, but not counted up yet.
  // Holds both displays, 170 x 180; the HUD takes it in.
  Ref<Node> display;
  Ref<Node> MoveObj;
  Ref<Node> MoveObj_5LEft;
  Ref<Text> MoveCountText;
  Ref<Text> MoveCountText_5Left;

 private:
  void OnCreate() override;
  Routine AddMoveShow(int count);
  void ContinueWith(int moves);
  void ShowNumber(int number);
  void ShowWarning();

  Tween tr1;
};
