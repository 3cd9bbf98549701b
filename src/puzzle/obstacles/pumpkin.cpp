/*
 * Breaks small and big pumpkins, with their points, sounds and splatter. A hit on an outer cell of
 * the big one goes from PumpkinNear to the anchor, which alone keeps the stage. ShowSplatter
 * serves both sizes and gives each effect back to the pool after 0.8 seconds.
 */
#include "puzzle/obstacles/pumpkin.h"

#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/board_effects.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kSmallPoints = 60;
constexpr int kBigPoints = 200;
constexpr float kEffectSeconds = 0.8f;

void ShowSplatter(std::string_view name, DataPos cell, Vec2 offset, float scale) {
  AudioManager::PlayEffect(SoundCommon::PUMPKIN1);
  const Vec3 place = ObjectUtils::GetPosFXForGoal_2(cell.x, cell.y, offset.x, offset.y);
  Node& splatter = *ShowEffect(GameEffectPool(), name, place).node;
  splatter.SetScale(scale);
  Pool::DespawnAfter(splatter, kEffectSeconds);
}

}  // namespace

void Pumpkin::DestroyPumpkin() {
  // A second hit in the same cascade must not score again.
  if (IsRemoved()) return;
  AudioManager::PlayEffect(SoundCommon::LEGO_BLOCK);
  Collect(kSmallPoints);
  ShowSplatter("FX_Pumpkin1", piece->Cell(), {}, 0.5f);
}

void Pumpkin_1::Build() {
  piece->IdleObj->size = {2, 2};
  piece->IdleObj->position = kLargeObstacleMiddle;
}

void Pumpkin_1::Break() {
  Collect(kBigPoints);
  ObstaclePart::RemoveAllOf(*piece);
}

void Pumpkin_1::ShowHit() {
  // Stages other than 0 and 1 share the small pumpkin's effect, here at full scale instead of
  // half.
  const char* name = stage == 0 ? "FX_Pumpkin2_1" : stage == 1 ? "FX_Pumpkin2_2" : "FX_Pumpkin1";
  ShowSplatter(name, piece->Cell(), kLargeObstacleMiddle, 1);
}

void PumpkinNear::ReducePumpkin() {
  if (Pumpkin_1* pumpkin = FindAnchor<Pumpkin_1>()) pumpkin->ReducePumpkin();
}
