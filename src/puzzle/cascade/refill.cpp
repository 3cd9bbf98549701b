// The pieces that join a board in play: those that fall in, and the specials of a cascade.
#include <algorithm>

#include "core/game_global_data.h"
#include "engine/random.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/hexa_object_move_controller.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/cascade/special_ani_control.h"
#include "puzzle/cascade/special_traits.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "ui/audio_manager.h"

namespace {

// Shared by the effect's lifetime and FinishCreation, so both end together. No hiddenFor in the
// traits exceeds it; the rockets' 0.5 just equals it.
constexpr float kCreationSeconds = 0.5f;
constexpr float kEntryFadeSeconds = 0.1f;

// A bring-down column gives nothing else while the board has room for more of them. The entry
// that it uses up stays rewritten, and stands for a piece of any colour whenever there is no room.
DropObjectType ApplyBringDownRule(DropObjectType drawn, int column) {
  const Ref<GameManager> game = GameManager::Instance();
  const bool hasRoom = game->bringdownObjectCount < GamePlay::Instance()->bringDownMaxCount &&
                       GoalManager::Instance()->bringDownCount > 0;
  // With a maximum of 2 and 2 objects counted there is no room: an ordinary draw passes unchanged,
  // and a BringDown_1 entry becomes a Normal piece of random colour.
  if (!hasRoom) {
    if (drawn.obstacleType != ObstacleType::BringDown_1) return drawn;
    return {BlockType::Normal, ColorType::Random, ObstacleType::None, drawn.modeIndex};
  }
  if (!game->isBringLineDown.at(column)) return drawn;

  const DropObjectType bringDown{.obstacleType = ObstacleType::BringDown_1,
                                 .modeIndex = RandomInt(0, kBringDownPictures)};
  // Rewrites the entries of this column that equal the draw, so later draws can return BringDown_1
  // themselves; that is why the branch without room has to turn them back.
  std::ranges::replace(game->GetRandomBlockList.at(column), drawn, bringDown);
  ++game->bringdownObjectCount;
  return bringDown;
}

// Queued pieces go first, from the front, and skip the bring-down rule. A random draw happens only
// once the column's queue is empty.
DropObjectType NextOfColumn(int column) {
  const Ref<GameManager> game = GameManager::Instance();
  // Taken by reference, so that the erase uses up the entry; on a copy the same piece would come
  // again at each call.
  std::vector<DropObjectType>& queue = game->dropAddList.at(column);
  if (!queue.empty()) {
    const DropObjectType queued = queue.front();
    queue.erase(queue.begin());
    return queued;
  }
  const DropObjectType drawn = RandomPick(game->GetRandomBlockList.at(column));
  const bool bringsDown = Globals().GAME_MODE == GameGlobalData::GAME_BRINGDOWN;
  return bringsDown ? ApplyBringDownRule(drawn, column) : drawn;
}

}  // namespace

// A given genObject leaves the column's queue and list untouched. The piece is spawned for its
// final cell but drawn one row higher: for cell (3, 0) the view starts at the place of (3, -1),
// and the move controller brings it in.
void CreateManager::MakeNormalBlock_Re(DataPos cell,
                                       const std::optional<DropObjectType>& genObject) {
  const Ref<HexaObject> piece = SpawnBlocks(cell, genObject ? *genObject : NextOfColumn(cell.x));
  Node& view = *piece->node;
  view.position = ObjectUtils::GetPos(cell.x, cell.y - 1);
  // It starts outside the board, where it would otherwise pop up out of thin air.
  view.alpha = 0;
  TweenFade(view, 1, kEntryFadeSeconds).SetEase(Ease::InQuad);
  piece->hexaObjectMoveController->SetTargetSlot(cell);
}

void CreateManager::MakeSpecialBlock(const Data_SpecialMatch& match, Action onComplete) {
  const Ref<DestroyManager> destroyer = DestroyManager::Instance();
  const HeldBlocks sources = Hold(match.sourceBlocks);
  if (const Ref<HexaObject> old = BlockAt(match.Cell())) destroyer->DeleteImmediatelyOnly(old);

  const Spawned<HexaObject> target =
      SpawnBlocks(match.Cell(), {match.specialMatchType, match.specialMatchColorType});
  target->hexaObjectMoveController->InitMoving();
  for (const Ref<HexaObject>& source : StillTheSame(sources)) {
    destroyer->ShowSpecialEffectMatch(source, *target->node);
  }

  const SpecialTraits* traits = TraitsOf(match.specialMatchType);
  // A type without traits still gets its piece, but no score, no effect and no FinishCreation, so
  // onComplete is not called for it.
  if (!traits) return;
  // The brackets are needed, because ++ binds tighter than the member pointer. Both rockets raise
  // the same counter.
  ++(Globals().*traits->questMade);
  ScoreManager::Instance()->AddScore(traits->points, target.ToRef(), false, nullptr);
  AudioManager::PlayEffect(traits->creationSound);
  SpecialAniControl& effect = SpecialAniControl::Show(traits->effect, CreationPlace(match.Cell()));
  effect.SetImage(match.specialMatchType, match.specialMatchColorType);
  effect.SetAnimation(traits->creationTrigger);
  Pool::DespawnAfter(effect.node, kCreationSeconds);

  if (traits->hiddenFor > 0) {
    target->SetActive(false);
    // The piece may be gone when the time is up, hence the test inside. A UFO has hiddenFor 0 and
    // is never hidden here.
    After(this, traits->hiddenFor, [target] {
      if (target) target->SetActive(true);
    });
  }
  StartRoutine(FinishCreation(std::move(onComplete)));
}

// The guard lives as long as the coroutine, so it also covers onComplete, which runs before
// isDropStart is set.
Routine CreateManager::FinishCreation(Action onComplete) {
  const DropManager::KeepOpen open;
  co_await Wait(kCreationSeconds);
  onComplete();
  Globals().isDropStart = true;
}
