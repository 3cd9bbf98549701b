/*
 * Mows the grass stage by stage and keeps the bunny's whereabouts in step with it. The inherited
 * SetState lowers the stage, calls Break when none is left, and then calls ShowHit. A hop switches
 * obstacleType and isBunny at once on both pieces, but BunnyObjects gains the new piece only at
 * the end of Arrive.
 */
#include "puzzle/obstacles/jandi_block.h"

#include <fmt/format.h>

#include "core/game_global_data.h"
#include "engine/effect.h"
#include "puzzle/level/game_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kGrassPoints = 100;
constexpr int kBunnyPoints = 200;
constexpr float kLockSeconds = 0.5f;
constexpr float kCrushSeconds = 1;
constexpr float kCatchSeconds = 0.833f;
constexpr float kDiveSeconds = 1;
constexpr float kSurfaceSeconds = 1;

}  // namespace

Jandi_Block::Jandi_Block() : StagedObstacle("obstacles/grass_", kLockSeconds) {}

void Jandi_Block::Build() { jandiAnim = AddAnimation("BunnyIdleObject"); }

void Jandi_Block::SetImage(int index) {
  isAbleToReady = false;
  SetStage(index);
}

void Jandi_Block::SetIdleAi() {
  if (isAbleMoveBunny()) jandiAnim->Play("NibsIdle");
}

void Jandi_Block::Break() {
  if (isBunny) CatchBunny();
  ++Globals().quest_jandi_remove;
  Remove();
  // CatchBunny leaves isBunny set, so this gives 200 with him and 100 without.
  Score(isBunny ? kBunnyPoints : kGrassPoints);
}

void Jandi_Block::CatchBunny() {
  CountForGoal(ObstacleType::Nibs);
  ++Globals().quest_bunny_remove;
  std::erase(GameManager::Instance()->BunnyObjects, piece);
  AudioManager::PlayEffect(SoundCommon::BLOCK_COLLECT);
  ShowHitEffect("FX_NibsHidden", "NibsCollect", kCatchSeconds);
}

void Jandi_Block::ShowHit() {
  AudioManager::PlayEffect(SoundCommon::LEGO_BLOCK);
  // Left out only for the hit that catches him, as CatchBunny has just played a sound of its own.
  if (stage >= 0 || !isBunny) AudioManager::PlayEffect(SoundCommon::JANDI_BUNNY_POP);
  // Break has already removed the piece, so the last hit is shown by a separate effect and not by
  // jandiAnim.
  if (stage < 0) {
    ShowHitEffect("FX_NibsHidden", "NibsCrushLv1", kCrushSeconds);
  } else if (isAbleMoveBunny()) {
    // The hit that uncovers him also starts his wait in the open afresh.
    isAbleToReady = false;
    AudioManager::PlayEffect(SoundCommon::JANDI_BUNNY_IN);
    jandiAnim->Play("NibsCrushLv2_1");
  } else {
    jandiAnim->Play(HitTrigger("NibsCrushLv"));
  }
}

void Jandi_Block::ShowBunnyOutAnimation() {
  Attribute().obstacleType = ObstacleType::None;
  isBunny = false;
  std::erase(GameManager::Instance()->BunnyObjects, piece);
  jandiAnim->Play("NibsOut");
}

void Jandi_Block::ShowBunnyInAnimation() {
  Attribute().obstacleType = ObstacleType::Nibs;
  isBunny = isAbleToReady = true;
  // On the referee, so that the turn goes on whatever becomes of this piece.
  GameManager::Instance()->StartRoutine(Arrive());
}

Routine Jandi_Block::Arrive() {
  co_await Wait(kDiveSeconds);
  // The grass may have been cleared during the wait. The routine still runs to its end, because
  // the turn is held until ReleaseTurn.
  if (!IsRemoved()) {
    jandiAnim->Play(fmt::format("NibsInLv{}", stage + 1));
    Wobble();
    AudioManager::PlayEffect(SoundCommon::JANDI_BUNNY_IN);
    AudioManager::PlayEffect(stage == 0 ? SoundCommon::JANDI_BUNNY_OUT
                                        : SoundCommon::JANDI_BUNNY_RUSTLE);
  }
  co_await Wait(kSurfaceSeconds);
  if (!IsRemoved()) AddOnce(GameManager::Instance()->BunnyObjects, piece);
  // The turn was settled before he hopped, and settling it again would send him on.
  GameManager::Instance()->ReleaseTurn(/*settlesAgain=*/false);
}
