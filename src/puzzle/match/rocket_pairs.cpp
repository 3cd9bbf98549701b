/*
 * Plays a rocket swapped into another rocket or into a TNT. The effect is shown first, then each
 * half line is swept: its pieces are claimed at once, but destroyed after a wind-up in which the
 * rockets get ready to leave. The columns involved are held meanwhile, and the pair itself is
 * taken off the board by a later timer. Timers keep their own copy of the pair, since the caller's
 * is gone by the time they fire.
 */
#include <span>

#include "core/game_global_data.h"
#include "engine/timer.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/board_shaker.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/cascade/effects/rocket_flight.h"
#include "puzzle/cascade/special_ani_control.h"
#include "puzzle/match/match_manager.h"
#include "puzzle/match/reach.h"
#include "puzzle/match/special_pair.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

using enum PositionType;

constexpr float kWindUp = 0.45f;
// Covers the late columns of the wide cross too: their pieces go at 0.3 + 0.45 = 0.75 s, well
// within the hold.
constexpr float kColumnHold = 1.2f;

constexpr float kCrossLaunches = 0.2f;
constexpr float kCrossEffectEnds = 1.467f;

constexpr float kWideColumnsFollow = 0.3f;
constexpr float kWidePairVanishes = 0.4f;
constexpr float kWideEffectEnds = 1.767f;
// The three lanes of the wide cross, in the order in which they are swept.
constexpr int kLanes[] = {0, -1, 1};

// Another rocket may free the column sooner, but the drop stays open until this one does.
Routine HoldColumn(int column) {
  // Lives in the routine's frame, so it lasts across the wait and until the routine ends.
  const DropManager::KeepOpen open;
  DropManager::Instance()->isStopToLint[column] = true;
  co_await Wait(kColumnHold);
  DropManager::Instance()->isStopToLint[column] = false;
  // Raised after the column is released, so that the fall it asks for finds this column free.
  Globals().isDropStart = true;
}

// Next to the edge a lane can lie off the board: with the pair in column 0, lane -1 gives column
// -1, which would be a bad index for isStopToLint.
void CheckDropLine(int column) {
  if (column >= 0 && column < kBoardSize) DropManager::Instance()->StartRoutine(HoldColumn(column));
}

void CheckBlocks(const SpecialPair& pair, Ref<Effect> rockets, std::span<const DataPos> halfLine,
                 PositionType way) {
  // Comes before the sweep, while a shield on the half line is still unclaimed and so still marks
  // its end.
  if (rockets) StopAtShield(*rockets, pair.cell, halfLine, way);
  // A fresh copy for each half line, so that paint picked up on one arm doesn't carry over to the
  // others.
  bool trail = pair.isSplash;
  DestroyManager::Instance()->DestroyBlocks_Routine(SweepHalfLine(halfLine, way, trail), kWindUp,
                                                    /*isNotDrop=*/false);
}

void SweepBothWays(const SpecialPair& pair, Ref<Effect> rockets, DataPos offset,
                   PositionType oneWay, PositionType otherWay) {
  for (const PositionType way : {oneWay, otherWay}) {
    CheckBlocks(pair, rockets,
                ObjectUtils::GetPositionsOfDirection_StarStripe(pair.cell + offset, way), way);
  }
}

// The seconds have to cover the length with which the trigger is defined, or the effect is
// despawned before it has played out.
SpecialAniControl& ShowRockets(DataPos cell, std::string_view trigger, float seconds) {
  SpecialAniControl& effect = SpecialAniControl::Show(
      "FX_BlockRocketCombi", ObjectUtils::GetPosFX(cell.x, cell.y), trigger);
  Pool::DespawnAfter(effect.node, seconds);
  return effect;
}

}  // namespace

void GetStripeXStripeBlock(const SpecialPair& pair) {
  CheckDropLine(pair.cell.x);
  SpecialAniControl& show = ShowRockets(pair.cell, "BlockRocketxRocket", kCrossEffectEnds);
  show.SetCombiImage(*pair.first, *pair.second, 1);
  for (const PositionType way : {Top, Down, Left, Right}) {
    CheckBlocks(pair, show.node->Get<Effect>(),
                ObjectUtils::GetPositionsOfDirection(pair.first.ToRef(), way), way);
  }
  pair.second->isRemoveTile = false;
  AudioManager::PlayEffect(SoundCommon::ROCKETXROCKET_SHOOT);
  After(MatchManager::Instance(), kCrossLaunches, [pair] {
    ShakeBoard(ShakeType::ROCKET_X_ROCKET);
    pair.Remove();
  });
}

void GetTriangleXStripeBlock(const SpecialPair& pair) {
  SpecialAniControl& show = ShowRockets(pair.cell, "BlockRocketxTNT", kWideEffectEnds);
  const Ref<Effect> rockets = show.node->Get<Effect>();
  // The rocket is passed first and the TNT second, whichever of them was dragged.
  show.SetCombiImage(*pair.PartnerOf(BlockType::TNT), *pair.Find(BlockType::TNT), 0);
  for (const int lane : kLanes) CheckDropLine(pair.cell.x + lane);
  // The rows claim first. Where the columns cross them 0.3 s later, pieces that are still claimed
  // are out of reach, so the columns take what the rows have left.
  for (const int lane : kLanes) SweepBothWays(pair, rockets, {0, lane}, Left, Right);
  AudioManager::PlayEffect(SoundCommon::TNTXROCKET_ACTION);
  ShakeBoard(ShakeType::TNT_X_ROCKET_1);

  After(MatchManager::Instance(), kWideColumnsFollow, [pair, rockets] {
    for (const int lane : kLanes) SweepBothWays(pair, rockets, {lane, -1}, Top, Down);
    ShakeBoard(ShakeType::TNT_X_ROCKET_2);
  });
  // At 0.4 s, when the columns have been swept at 0.3 s. Remove copes with a piece that is off the
  // board by then.
  After(MatchManager::Instance(), kWidePairVanishes, [pair] { pair.Remove(); });
}
