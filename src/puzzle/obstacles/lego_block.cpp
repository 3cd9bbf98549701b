/*
 * Counts, removes and scores a brick when its last stage goes, and shows an effect for every hit
 * that counts, numbered by HitTrigger.
 */
#include "puzzle/obstacles/lego_block.h"

#include "core/game_global_data.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kPoints = 150;
constexpr float kEffectSeconds = 0.8f;

}  // namespace

void Lego_Block::Break() {
  ++Globals().quest_legoblock_remove;
  Collect(kPoints);
}

void Lego_Block::ShowHit() {
  AudioManager::PlayEffect(SoundCommon::LEGO_BLOCK);
  ShowHitEffect("FX_WoodBlock", HitTrigger("WoodBlock"), kEffectSeconds);
}
