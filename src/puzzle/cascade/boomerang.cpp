// The boomerang winds up, flies to the most useful piece, and strikes whatever stands on that cell
// when it arrives.
#include "core/game_global_data.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/piece_sprites.h"
#include "puzzle/cascade/special_ani_control.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kWindUpSeconds = 0.5f;
constexpr float kFlightSeconds = 0.5f;
// The move outlasts the flight, so its curve arrives early.
constexpr float kJumpSeconds = 0.65f;
constexpr float kJumpHeight = 0.5f;

Node& ShowBoomerang(Vec3 place, ColorType color, std::string_view trigger) {
  SpecialAniControl& effect = SpecialAniControl::Show("FX_Block2x2", place, trigger);
  effect.SetImage(BlockType::Boomerang, color);
  return *effect.node;
}

void StrikeCell(DataPos cell, bool paints) {
  // The cell is looked up on arrival, not at the throw: the chosen piece may have gone by now, and
  // another may stand there.
  if (const Ref<HexaObject> block = BlockAt(cell)) {
    // The marks go on before DestroBlockOne, which destroys the piece or sets it off at once.
    if (paints) block->isRemoveSplashTile = true;
    block->isTileAnimation = true;
    block->GotoDelete();
    return DestroyManager::Instance()->DestroBlockOne(block);
  }
  if (const Ref<TileObject> tile = TileAt(cell); tile && paints) tile->ChangeSplashTile();
  // Any other effect's drop may be over by now, and only a drop leads to the end of the turn.
  Globals().isDropStart = true;
}

}  // namespace

// Chooses a target, starts the show, and removes the thrown piece at once. The tutorial's cell
// comes first; if it is empty, or no tutorial asks for one, the choice falls to
// GetRandomBlockByFly.
Ref<HexaObject> DestroyManager::ThrowBoomerang(const Ref<HexaObject>& block) {
  const Ref<TutorialManager> tutorial = TutorialManager::Instance();
  Ref<HexaObject> target = tutorial->isBoomerang ? BlockAt(tutorial->bmData) : nullptr;
  // The thrower is listed before the choice and the target after it, so that a later throw is
  // given both as exceptions. The list lasts until ResetDeleteList.
  FlyExceptList.emplace_back(block);
  if (!target) target = ObjectUtils::GetRandomBlockByFly(block, StillTheSame(FlyExceptList));
  ShowFlyBlockFX(block, target, IsSplashTile(block));
  FlyExceptList.emplace_back(target);
  // One that a UFO made has not been struck.
  block->GotoDelete();
  DeleteImmediately1(block);
  return target;
}

void DestroyManager::ShowFlyBlockFX(Ref<HexaObject> block, Ref<HexaObject> target,
                                    bool isSplashTile) {
  // A piece that is its own target does not fly. After the wind-up time the drop is started
  // directly, since no strike will follow to do it.
  if (target == block) {
    After(this, kWindUpSeconds, [] {
      Globals().isDropStart = true;
      GameManager::Instance()->RemoveDeletedSpecialBlock();
    });
    return;
  }
  block->SetActive(false);
  // Fly receives the cells and the colour as values: the thrower is deleted as soon as this
  // returns, and the target may be gone before the flight ends.
  StartRoutine(
      Fly(block->Cell(), block->hexaObjectAttribute.colorType, target->Cell(), isSplashTile));
}

Routine DestroyManager::Fly(DataPos from, ColorType color, DataPos to, bool paints) {
  const Ref<Node> windUp = ShowBoomerang(EffectPlace(from), color, "Block2x2Action");
  ShowEffect(SpecialEffectPool(), "FX_Block2x2Target", EffectPlace(to)).SetHue(HueOf(color));
  AudioManager::PlayEffect(SoundCommon::FLY_CREATIVE);
  co_await Wait(kWindUpSeconds);

  Pool::Despawn(windUp);
  const Ref<Node> flight =
      ShowBoomerang(ObjectUtils::GetPosFXTuto(from.x, from.y), color, "Block2x2ActionFly");
  AudioManager::PlayEffect(SoundCommon::FLY_SHOOT);
  // The curve reaches its end at 0.5 / 0.65, about 0.77 of the move. The boomerang is therefore on
  // the target after 0.5 s, when the wait below ends, and not after 0.65 s.
  TweenLocalJump(*flight, ObjectUtils::GetPosFXTuto(to.x, to.y), kJumpHeight, 1, kJumpSeconds)
      .SetEase(Curve{{0, 0}, {kFlightSeconds / kJumpSeconds, 1}});
  co_await Wait(kFlightSeconds);

  Pool::Despawn(flight);
  StrikeCell(to, paints);
  // Called once for each throw: here after the strike, or in ShowFlyBlockFX when there is no
  // flight.
  GameManager::Instance()->RemoveDeletedSpecialBlock();
}
