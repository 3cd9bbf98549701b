// Moves one piece down the board, a cell at a time: straight down where it can, else diagonally.
// The piece is filed under a cell as soon as it sets off for it, so the cell that it leaves is free
// at once for the next.
#pragma once

#include "core/board/data_pos.h"
#include "engine/component.h"
#include "puzzle/board/board_fwd.h"

class HexaObjectMoveController final : public Component {
 public:
  enum class State { None, WaitForMove, Moving, MovingEnd };

  explicit HexaObjectMoveController(HexaObject& piece) : piece(piece) {}

  // At rest, without a landing.
  void InitMoving();
  // Starts the next step of the fall, if there is one.
  void FindRoute(bool isAbleSkip);
  // Sets off for the cell under which the piece is filed already.
  void SetTargetSlot(DataPos pos);
  // The piece comes out of a warp above that cell.
  void AddMovePosition(DataPos pos, bool isWarp);

  State currentStateType = State::None;

 private:
  void OnDisable() override;
  void OnFrame() override { RunDrop(); }

  void RunDrop();
  void Arrive();
  void Land();
  Vec2 Heading() const;
  void StartStep(DataPos pos, bool diagonal);
  void ChangeGlobalData(DataPos pos);
  void LeaveWarp();
  bool IsFinishMoving() const;
  void CollectBringDown();

  HexaObject& piece;
  Vec2 TargetPos;
  bool move = false;  // Under way, so its landing will be announced.
  bool isGotToSkipTile = false;
  bool isDiagonol = false;
  Ref<TileObject> warpExit;  // Lit until the piece has come out of it.
};
