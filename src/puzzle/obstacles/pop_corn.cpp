/*
 * Fills a bucket hit by hit, then bursts it after a short swell. Break hides the picture, stops
 * the drop and adds to `pendingPops`, a count shared by all buckets; Pop takes its share off again
 * and destroys the cells around.
 */
#include "puzzle/obstacles/pop_corn.h"

#include "core/game_global_data.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/obstacles/effects/obstacle_effects.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kPoints = 150;
constexpr int kFullBag = 3;
constexpr float kHitSeconds = 0.7f;
constexpr float kFirstHitSeconds = 0.8f;
constexpr float kBurstSeconds = 1;

}  // namespace

void PopCorn::SetImage() {
  HidePicture(false);
  SetStage(Attribute().modeIndex);
}

void PopCorn::Break() {
  ++Globals().quest_popcorn_remove;
  ++GameManager::Instance()->pendingPops;
  Globals().isAllObastacleEnd = true;
  Globals().isDropStart = false;
  HidePicture();
  After(this, kPopcornSwells, &PopCorn::Pop);
}

void PopCorn::ShowHit() {
  const bool bursts = stage < 0;
  AudioManager::PlayEffect(bursts ? SoundCommon::POPCORN_END : SoundCommon::POPCORN_POP);
  const float seconds = bursts ? kBurstSeconds : stage == kFullBag ? kFirstHitSeconds : kHitSeconds;
  ShowHitEffect("FX_Popcorn", HitTrigger("Popcorn0"), seconds);
}

void PopCorn::Pop() {
  // The flag is true while bursts are still to come. With two buckets swelling, the first Pop
  // leaves 1 and true, the second 0 and false.
  Globals().isAllObastacleEnd = --GameManager::Instance()->pendingPops > 0;
  const Ref<DestroyManager> destroyer = DestroyManager::Instance();
  // A bucket removed during the swell scores nothing here, but still bursts.
  if (!IsRemoved()) {
    piece->InitBlock();
    destroyer->CheckTileObject(piece);
    Collect(kPoints);
  }
  destroyer->GetPocornBlocksAndDestroy(piece, /*isNotDrop=*/false);
}
