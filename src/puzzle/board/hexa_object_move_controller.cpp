/*
 * Drives a fall frame by frame: RunDrop steers the node to TargetPos, Arrive decides what follows
 * at each cell, and Land ends the fall. A step refiles the piece before its node moves, so the
 * searches of other pieces see the new board at once. A fall begins with FindRoute, SetTargetSlot
 * or AddMovePosition, and Arrive calls FindRoute again while a neighbouring cell below is open.
 * The state tells whether a target is set, while move tells whether a landing is still owed.
 */
#include "puzzle/board/hexa_object_move_controller.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/game_global_data.h"
#include "engine/clock.h"
#include "engine/random.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/match/match_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

using enum PositionType;
using State = HexaObjectMoveController::State;

// In units per second, so about eight cells a second unless dropMaxVelocity is lower.
constexpr float kFallSpeed = 8;
// A piece closer than this to its target is not marked as moving, so that distance alone earns no
// landing.
constexpr float kShortestMove = 0.001f;
// How much steeper than a slide a straight fall is while it corrects a sideways offset.
constexpr float kStraightSlope = 2.5f;
constexpr float kWarpHeadStart = 0.4f;
constexpr float kWarpScale = 0.1f;
constexpr float kWarpSeconds = 0.32f;
constexpr float kBringDownHold = 0.6f;

bool IsSkipCell(DataPos cell) {
  const Ref<TileObject> tile = TileAt(cell);
  return tile && tile->Is(TileType::Skip_Tile);
}

// An empty cell in which a piece may come to rest.
bool IsFree(DataPos cell) { return TileAt(cell) && !BlockAt(cell) && !IsSkipCell(cell); }

// Only slides heed isStopToLint; a straight fall asks IsFree alone.
bool CanSlideTo(DataPos cell) {
  return IsFree(cell) && !DropManager::Instance()->isStopToLint[cell.x];
}

// The first cell from here down that is not an empty skip cell.
DataPos CheckSkipTile(DataPos cell) {
  while (IsSkipCell(cell) && !BlockAt(cell)) cell = cell + Down;
  // An occupied skip cell also ends the walk, and IsFree then rejects it. Off the board there is
  // no tile, which ends it too.
  return cell;
}

// Whether something is falling towards the cell from above, which goes before any slide.
bool CheckLeftMove(DataPos cell) {
  // Climbs from the cell itself to the first gap in the tiles. Resting pieces are looked past, a
  // piece that cannot drop shuts off all above it, and one in motion settles the answer.
  for (; TileAt(cell); cell = cell + Top) {
    const Ref<HexaObject> block = BlockAt(cell);
    if (!block) continue;
    if (!block->hexaObjectAttribute.isDropAble) return false;
    if (block->hexaObjectMoveController->currentStateType != State::None) return true;
  }
  return false;
}

float Sign(float value) { return value > 0 ? 1.0f : (value < 0 ? -1.0f : 0.0f); }

}  // namespace

void HexaObjectMoveController::OnDisable() {
  InitMoving();
  // Removed on its way out of a warp, whose exit would otherwise stay lit.
  LeaveWarp();
  move = false;
  isGotToSkipTile = false;
}

void HexaObjectMoveController::InitMoving() { currentStateType = State::None; }

void HexaObjectMoveController::FindRoute(bool isAbleSkip) {
  // Kept so that Arrive can continue the fall with the same permission.
  isGotToSkipTile = isAbleSkip;
  const DataPos cell = piece.Cell();
  // With empty skip cells in rows 3 and 4, a piece in row 2 heads directly for row 5.
  const DataPos below = isAbleSkip ? CheckSkipTile(cell + Down) : cell + Down;
  if (IsFree(below)) return StartStep(below, false);

  // The first side to try is random; the other gets its turn only if that one fails.
  const bool rightFirst = RandomInt(0, 2) == 1;
  for (const PositionType side :
       {rightFirst ? RightDown : LeftDown, rightFirst ? LeftDown : RightDown}) {
    if (CanSlideTo(cell + side) && !CheckLeftMove(cell + side)) return StartStep(cell + side, true);
  }
}

void HexaObjectMoveController::StartStep(DataPos pos, bool diagonal) {
  AudioManager::PlayEffect(SoundCommon::BLOCK_DROP);
  ChangeGlobalData(pos);
  SetTargetSlot(pos);
  isDiagonol = diagonal;
}

void HexaObjectMoveController::SetTargetSlot(DataPos pos) {
  currentStateType = State::Moving;
  TargetPos = ObjectUtils::GetPos(pos.x, pos.y);
}

void HexaObjectMoveController::ChangeGlobalData(DataPos pos) {
  // Cell() still names the cell being left, because the refiling happens inside this call.
  CreateManager::Instance()->ConvertBlockData(piece.Cell(), pos);
}

void HexaObjectMoveController::AddMovePosition(DataPos pos, bool isWarp) {
  // An earlier exit must go dark before warpExit is overwritten, or nothing would remember it.
  LeaveWarp();
  if (isWarp) warpExit = TileAt(pos);
  ChangeGlobalData(pos);
  SetTargetSlot(pos);
  // For row 3 the start is 0.4 below row 1, about 1.6 units above the target.
  node->position = ObjectUtils::GetPos(pos.x, pos.y - 2) - Vec2{0, kWarpHeadStart};

  Node& body = *piece.IdleObj;
  piece.SetDrop(false);
  KillTweens(body);
  body.SetScale(kWarpScale);
  TweenScale(body, 1, kWarpSeconds);
}

void HexaObjectMoveController::LeaveWarp() {
  if (warpExit) warpExit->SetTopLayer1Object(false);
  warpExit = nullptr;
}

void HexaObjectMoveController::RunDrop() {
  const bool isUnderWay = currentStateType == State::Moving;
  // A piece that has stopped but still has move set must get through, since Land is yet to run.
  if ((!isUnderWay && !move) || Globals().isOnSkip) return;

  Vec3& position = node->position;
  if (!isUnderWay || position.XY() == TargetPos) return Land();

  if (!move && (TargetPos - position.XY()).Length() > kShortestMove) {
    move = true;
    piece.SetBubbleDrop(true);
  }
  const float travel = std::min<float>(kFallSpeed, Globals().dropMaxVelocity) * DeltaTime();
  // Each axis snaps once it is nearer than one frame's travel, about 0.13 at 60 frames a second.
  // Otherwise the piece could overshoot, and the exact comparison with TargetPos might never hold.
  if (std::abs(position.x - TargetPos.x) < travel) position.x = TargetPos.x;
  if (std::abs(position.y - TargetPos.y) < travel) position.y = TargetPos.y;
  if (position.XY() == TargetPos) Arrive();
  // After the arrival, so that the next step of the fall follows without a hitch.
  position += Heading() * travel;
}

Vec2 HexaObjectMoveController::Heading() const {
  const Vec2 way = TargetPos - node->position.XY();
  // Down and to the right, a slide heads along (0.71, -0.71) and a straight fall along (0.37,
  // -0.93). An axis already reached contributes 0.
  return Vec2{Sign(way.x), Sign(way.y) * (isDiagonol ? 1 : kStraightSlope)}.Normalized();
}

void HexaObjectMoveController::Arrive() {
  LeaveWarp();
  // Tested before the route, so an exit takes the piece even where it could fall further.
  if (piece.HasReachedExit()) {
    CollectBringDown();
  } else if (IsFinishMoving()) {
    isGotToSkipTile = false;
    // With move still set, this makes RunDrop call Land on the next frame.
    currentStateType = State::None;
  } else {
    FindRoute(isGotToSkipTile);
  }
}

void HexaObjectMoveController::Land() {
  currentStateType = State::None;
  // Clearing move here makes each fall announce its landing once; a piece that never moved stays
  // silent.
  if (!std::exchange(move, false)) return;
  MatchManager::Instance()->AddChangedPosition(piece.Cell().x, piece.Cell().y);
  piece.SetBubbleDrop(false);
  piece.SetDrop(true);
  After(this, kLandingSeconds, [landed = Spawned(piece)] {
    if (landed) landed->SetDrop(false);
  });
}

bool HexaObjectMoveController::IsFinishMoving() const {
  const DataPos cell = piece.Cell();
  return !IsFree(cell + Down) && !CanSlideTo(cell + LeftDown) && !CanSlideTo(cell + RightDown);
}

void HexaObjectMoveController::CollectBringDown() {
  const HexaObjectAttribute object = piece.hexaObjectAttribute;
  const Ref<DropManager> drop = DropManager::Instance();
  drop->isStopToLint[object.x] = true;
  // Started on the drop manager with the column held by value, so it does not depend on the piece,
  // which is deleted below.
  After(drop, kBringDownHold, [drop, column = object.x] { drop->isStopToLint[column] = false; });

  ScoreManager::Instance()->AddScore(kBringDownScore, piece, true, nullptr);
  GoalManager::Instance()->CollectCheck(object.blockType, object.colorType, object.obstacleType,
                                        piece, nullptr, 0);
  // Last, because the score and the goal still take the piece as an argument.
  DestroyManager::Instance()->DeleteImmediatelyOnly(piece);
}
