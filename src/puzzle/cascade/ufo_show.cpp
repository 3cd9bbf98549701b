/*
 * Constructing the show raises the UFO and starts its sound. SendBeam then launches one beam per
 * call and remembers its node, and FlyOff removes those nodes first, so a beam still under way at
 * that moment would vanish before it arrived.
 */
#include "puzzle/cascade/ufo_show.h"

#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/effects/cascade_effects.h"
#include "puzzle/cascade/special_ani_control.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kFlyOffSeconds = 0.833f;

}  // namespace

UfoShow::UfoShow(DataPos origin, ColorType color)
    : origin(origin),
      color(color),
      ufo(SpecialAniControl::Show("FX_Block_W", ObjectUtils::GetPosCollectFX(origin.x, origin.y),
                                  "BlockWildAction1")) {
  AudioManager::PlayEffect(SoundCommon::WILD_RAISER);
}

// Nothing here waits for the returned flight, so the caller decides when the target is hit.
Tween UfoShow::SendBeam(DataPos target) {
  Node& beam = *ShowEffect(SpecialEffectPool(), "FX_Block_WActionTail", EffectPlace(origin)).node;
  AnchorRay(beam, EffectPlace(origin).XY(), color);
  beams.emplace_back(beam);
  return TweenLocalMove(beam, EffectPlace(target), kBeamSeconds);
}

Routine UfoShow::FlyOff() {
  ufo->SetAnimation("BlockWildAction2");
  AudioManager::PlayEffect(SoundCommon::WILD_DESTROY);
  AudioManager::StopEffect(SoundCommon::WILD_RAISER);
  // The beams go at once, while the UFO's own node stays for the 0.833 seconds of its leaving
  // animation.
  for (const Ref<Node>& beam : beams) Pool::Despawn(beam);
  co_await Wait(kFlyOffSeconds);
  Pool::Despawn(ufo->node);
}
