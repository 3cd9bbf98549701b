// The cross dart, which clears the row and the column of its target.
#include "core/records/user_records.h"
#include "engine/timer.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/position_type.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/level/input_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "puzzle/match/reach.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

// The strike, the release of the column and the end are all counted from the start of the use. The
// strike at 0.4 must come before the release at 0.6, or the column would start to fall before it
// is hit.
constexpr float kStrikes = 0.4f;
constexpr float kColumnHeld = 0.6f;
constexpr float kEnds = 1.333f;
constexpr float kRayStarts = 0.01f;
constexpr PositionType kRays[] = {PositionType::Top, PositionType::Down, PositionType::Left,
                                  PositionType::Right};

}  // namespace

// The pieces on the four rays, then the target itself. Empty cells are skipped, and AddOnce
// matters because a ray can list the target's own cell when it stands on the edge.
BlockList InputManager::GetDartBlocks(const Ref<HexaObject>& piece) {
  BlockList pieces;
  for (const PositionType ray : kRays) {
    for (const DataPos cell : ObjectUtils::GetPositionsOfDirection(piece, ray)) {
      if (BlockAt(cell)) AddOnce(pieces, BlockAt(cell));
    }
  }
  AddOnce(pieces, piece);
  return pieces;
}

// Sets everything up at once and leaves the rest to three timers: the strike, StartDrop and
// EndItemUse. The last one fires after kEnds, the same length that the effect is given.
void InputManager::UseDartItem(Ref<HexaObject> piece, bool isTutorial) {
  const Target target(piece);
  BeginItemUse();
  AudioManager::PlayEffect(SoundCommon::INGAME_ITEM_DART);
  LeaveAiming();
  if (isTutorial) TutorialManager::Instance()->CLoseNextStep();
  ShowItemEffect("FX_Dart", "DartAction", target.cell, kEnds, kBehindPoints);
  target.Mark();
  DestroyManager::Instance()->BlockBlocker->SetActive(true);
  // Set here because StartDrop only waits and clears it. Only the target's column is held; the
  // other columns of the row are not.
  DropManager::Instance()->isStopToLint.at(target.cell.x) = true;
  StartRoutine(StartDrop(target.cell.x));

  After(this, kStrikes, [this, target, isTutorial] {
    ReportItemUse(ItemId::kCrossDart, isTutorial);
    // Asked once, before the first ray destroys anything, so that all four rays go by the same
    // answer.
    const bool splash = DestroyManager::IsSplashTile(target.piece);
    for (const PositionType ray : kRays) FireDartRay(target, ray, splash);
    target.Strike();
    AudioManager::PlayEffect(SoundCommon::ROCKET_ACTION);
  });
  After(this, kEnds, &InputManager::EndItemUse);
}

Routine InputManager::StartDrop(int column) {
  co_await Wait(kColumnHeld);
  DropManager::Instance()->isStopToLint.at(column) = false;
}

// Strikes one half of the row or column. The cells are first flashed and then swept for the pieces
// to destroy, so the target's own cell has to be gone from the list before either step.
void InputManager::FireDartRay(const Target& target, PositionType direction, bool splash) {
  std::vector<DataPos> cells = ObjectUtils::GetPositionsOfDirection(target.piece, direction);
  // A target on the edge is listed too, but it is struck by the dart itself.
  std::erase(cells, target.cell);
  FlashHalfLine(cells);
  const BlockList hit = SweepHalfLine(cells, direction, splash);
  DestroyManager::Instance()->DestroyBlocks_Routine(hit, kRayStarts, false);
}
