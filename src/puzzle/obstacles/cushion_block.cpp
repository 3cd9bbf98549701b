/*
 * Removes the shield at its first hit, scores it and counts it for the quest. A hit does nothing
 * while it is flagged or under a layer, or once it is removed, so one shield is not counted twice.
 */
#include "puzzle/obstacles/cushion_block.h"

#include "core/game_global_data.h"
#include "puzzle/cascade/destroy_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kPoints = 30;
constexpr float kEffectSeconds = 0.75f;

}  // namespace

void Cushion_Block::SetState() {
  if (isFlag || Attribute().HasLayer() || IsRemoved()) return;
  DestroyManager::Instance()->DeleteImmediately(piece);
  Score(kPoints);
  ++Globals().quest_shiled_remove;
  ShowHitEffect("FX_Shield", {}, kEffectSeconds);
  AudioManager::PlayEffect(SoundCommon::CUSHION_BLOCK);
}
