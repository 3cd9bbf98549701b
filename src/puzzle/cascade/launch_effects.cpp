// What is seen and heard of a rocket or a TNT going off. None of it changes the board.
#include "engine/draw/sprite.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/board_shaker.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/cascade/effects/rocket_flight.h"
#include "puzzle/cascade/special_ani_control.h"
#include "puzzle/level/game_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kLaunchSeconds = 0.2f;
constexpr float kCarriedRocketHidden = 0.466f;
constexpr float kGlowSeconds = 0.5f;
// Swelling and shrinking take this long each, 0.4 seconds together, so the glow is back to size
// before its flight of 0.5 ends.
constexpr float kGlowSwellSeconds = 0.2f;

// One row holds all that a launch shows and plays. The effect and trigger must be names that the
// effect definitions use, and `seconds` is when the node goes back to its pool, equal to the
// clip's length.
struct Launch {
  BlockType type;
  ShakeType shake;
  std::string_view effect;
  std::string_view trigger;
  std::string_view sound;
  float seconds;
};

// HorizontalRocket plays the clip whose rockets fly up and down, and VerticalRocket the one that
// flies left and right.
constexpr Launch kLaunches[] = {
    {BlockType::HorizontalRocket, ShakeType::HROCKET, "FX_BlockRocket", "BlockRocketActionV",
     SoundCommon::ROCKET_ACTION, 1.083f},
    {BlockType::VerticalRocket, ShakeType::VROCKET, "FX_BlockRocket", "BlockRocketActionH",
     SoundCommon::ROCKET_ACTION, 1.083f},
    {BlockType::TNT, ShakeType::TNT, "FX_BlockTNT", "BlockTNTAction", SoundCommon::TNT_BOMB,
     0.667f},
};

void StopAtShields(Effect& effect, const Ref<HexaObject>& rocket, DataPos origin) {
  using enum PositionType;
  // The clip has flights for two of these.
  for (const PositionType way : {Top, Down, Left, Right})
    StopAtShield(effect, origin, ObjectUtils::GetPositionsOfDirection(rocket, way), way);
}

// Only rockets and TNTs have a launch.
void PlayLaunch(const Ref<HexaObject>& block, BlockType type, DataPos cell, Vec3 place) {
  // A type without a row falls through, with no shake, effect or sound.
  for (const Launch& launch : kLaunches) {
    if (launch.type != type) continue;
    ShakeBoard(launch.shake);
    SpecialAniControl& effect = SpecialAniControl::Show(launch.effect, place, launch.trigger);
    effect.SetImage(type, block->hexaObjectAttribute.colorType);
    // Comes after Show, because the flights to be shortened belong to the effect that it returns.
    if (IsRocket(type)) StopAtShields(*effect.node->Get<Effect>(), block, cell);
    AudioManager::PlayEffect(launch.sound);
    Pool::DespawnAfter(effect.node, launch.seconds);
  }
}

}  // namespace

// The type is passed in and may differ from the block's own; it chooses the row and the image,
// while the block gives the cell and the colour. A TNT plays the rocket sound on top of its own.
void DestroyManager::ShowSpecialMakeBlockFX(Ref<HexaObject> block, BlockType blockType,
                                            bool isRemoveList) {
  const DataPos cell = block->Cell();
  PlayLaunch(block, blockType, cell, ObjectUtils::GetPosFXTuto(cell.x, cell.y));
  if (blockType == BlockType::TNT) AudioManager::PlayEffect(SoundCommon::ROCKET_ACTION);
  if (isRemoveList) StartRoutine(ReleaseEffectAfterLaunch());
}

// `open` lives as long as the routine, so the drop is held open through the wait and until the
// effect has been released.
Routine DestroyManager::ReleaseEffectAfterLaunch() {
  // A drop that ended sooner would find the effect still counted, and nothing would ask again.
  const DropManager::KeepOpen open;
  co_await Wait(kLaunchSeconds);
  GameManager::Instance()->RemoveDeletedSpecialBlock();
}

void DestroyManager::ShowSpecialBlockFX(Ref<HexaObject> block, Ref<HexaObject> effectTargetBlock) {
  const HexaObjectAttribute& piece = block->hexaObjectAttribute;
  // The launch is seen at the target's cell if there is a target, and otherwise at the block's
  // own.
  const DataPos cell = (effectTargetBlock ? effectTargetBlock : block)->Cell();
  PlayLaunch(block, piece.blockType, cell, EffectPlace(cell));
  if (IsRocket(piece.blockType)) {
    // The carried rocket is hidden while its flights leave, and comes back after 0.466 seconds.
    // The handle is tested then because the piece may have been despawned meanwhile.
    block->SetActive(false);
    After(this, kCarriedRocketHidden, [rocket = Spawned<HexaObject>(block)] {
      if (rocket) rocket->SetActive(true);
    });
  }
}

void DestroyManager::ShowSpecialEffectMatch(Ref<HexaObject> block, const Node& matchTarget) {
  if (!block || !Pool::IsSpawned(block->node)) return;
  const Vec3 start = EffectPlace(block->Cell());
  Node& glow = *ShowEffect(SpecialEffectPool(), "FX_BlockSpecialGlow", start).node;
  Node& dummy = SpecialEffectPool().Spawn("DummyBlock", glow);
  // The flying copy wears the piece's current sprite, so the piece itself is neither moved nor
  // changed.
  dummy.Get<Sprite>()->name = block->objImg->name;
  dummy.position.z = -2;
  Sequence(dummy)
      .Append(TweenScale(dummy, matchTarget.scale * 1.15f, kGlowSwellSeconds).SetEase(Ease::InCirc))
      .Append(TweenScale(dummy, 1, kGlowSwellSeconds).SetEase(Ease::OutCirc));
  // Only x and y travel; the glow keeps its own depth. The move lasts as long as the glow lives,
  // so it is despawned on arrival.
  TweenLocalMove(glow, matchTarget.position.WithZ(start.z), kGlowSeconds).SetEase(Ease::InOutBack);
  Pool::DespawnAfter(glow, kGlowSeconds);
}
