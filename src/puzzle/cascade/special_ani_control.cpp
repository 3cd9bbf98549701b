/*
 * Dresses the effects of special pieces and turns the effect of a swap-made special into the real
 * piece. On that path SetImage comes first and stores type and colour, SetDelayAni stores the
 * cell, and DownAnimation starts ChangeBlock. After the fall ChangeBlock picks a way by what lies
 * in the cell: an empty one takes the special, a bring-down object makes it fire on the spot, and
 * other occupants are hit first. Wherever a piece is left in the cell by these steps, Follow hangs
 * the effect on it.
 */
#include "puzzle/cascade/special_ani_control.h"

#include <algorithm>

#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/hexa_object_move_controller.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/board_shaker.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/cascade/piece_sprites.h"
#include "puzzle/cascade/special_traits.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/match/match_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kFallSeconds = 0.3f;
constexpr float kDropAfterEmptyCell = 0.2f;

// The flying halves of a rocket are turned to their heading, so both start nose up.
std::string RocketHalf(ColorType color) {
  return SpecialBlockSprite(BlockType::HorizontalRocket, color);
}

Ref<HexaObject> NearestPlainPiece(DataPos cell) {
  BlockList plain = CreateManager::BlocksByRow();
  std::erase_if(plain, [](const Ref<HexaObject>& block) {
    return !block->hexaObjectAttribute.IsBare(BlockType::Normal) || block->isDeleting;
  });
  // ranges::min must not be given an empty range, so this test has to come first.
  if (plain.empty()) return nullptr;
  // Distance is columns plus rows: from (4, 4), a piece at (6, 4) is 2 away and beats one at (5,
  // 6), which is 3 away. On a tie the first in row order wins.
  return std::ranges::min(plain, {}, [cell](const Ref<HexaObject>& block) {
    return std::abs(block->Cell().x - cell.x) + std::abs(block->Cell().y - cell.y);
  });
}

}  // namespace

SpecialAniControl& SpecialAniControl::Show(std::string_view templateName, Vec3 place,
                                           std::string_view trigger) {
  // A pooled effect may already carry the component, which is then used again. Its old type,
  // colour and cell last until SetImage and SetDelayAni overwrite them.
  return ShowEffect(SpecialEffectPool(), templateName, place, trigger)
      .node->GetOrAdd<SpecialAniControl>();
}

void SpecialAniControl::SetImage(BlockType block, ColorType color) {
  blockType = block;
  // A UFO is stored without colour, so it is later spawned colourless, while the effect's hue
  // still follows the given colour.
  colorType = block == BlockType::UFO ? ColorType::None : color;
  node->Get<Effect>()
      ->SetHue(HueOf(color))
      .SetPicture("Block", SpecialBlockSprite(block, color))
      .SetPicture("UpRocketImage", RocketHalf(color))
      .SetPicture("DownRocketImage", RocketHalf(color));
}

// The order of the two pieces matters: form 0 draws the TNT in the second one's colour, and form 1
// the vertical rocket in the first one's and the horizontal in the second one's. Any other form
// changes nothing.
void SpecialAniControl::SetCombiImage(const HexaObject& block1, const HexaObject& block2, int idx) {
  if (idx != 0 && idx != 1) return;
  const ColorType first = block1.hexaObjectAttribute.colorType;
  const ColorType second = block2.hexaObjectAttribute.colorType;
  Effect& effect = *node->Get<Effect>();
  effect.SetHue(HueOf(first))
      .SetPicture("UpRocketImageCombi", RocketHalf(first))
      .SetPicture("DownRocketImageCombi", RocketHalf(second));
  if (idx == 1) {
    effect.SetPicture("VerticalRocketImage", SpecialBlockSprite(BlockType::VerticalRocket, first))
        .SetPicture("HorizontalRocketImage",
                    SpecialBlockSprite(BlockType::HorizontalRocket, second));
  } else {
    effect.SetPicture("TNTImage", SpecialBlockSprite(BlockType::TNT, second));
  }
}

void SpecialAniControl::SetAnimation(std::string_view triggerStr) {
  node->Get<Effect>()->Play(triggerStr);
}

void SpecialAniControl::SetDelayAni(DataPos place) {
  cell = place;
  AudioManager::PlayEffect(SoundCommon::SPECIAL_CREATION);
  // The type must already be that of a special: TraitsOf answers null for the initial None, and
  // the result is used without a test.
  SetAnimation(TraitsOf(blockType)->delayTriggerStr);
}

void SpecialAniControl::DownAnimation() {
  SetAnimation(TraitsOf(blockType)->downTriggerStr);
  AudioManager::PlayEffect(TraitsOf(blockType)->downSound);
  StartRoutine(ChangeBlock());
}

Routine SpecialAniControl::ChangeBlock() {
  {
    // The inner scope ends the guard when the 0.3 seconds are over, before the cell is looked at.
    const DropManager::KeepOpen open;
    co_await Wait(kFallSeconds);
  }
  ShakeBoard(ShakeType::CREATE_SPECIAL);
  // Read only after the wait, because the cell's content can change during the fall.
  const Ref<HexaObject> occupant = BlockAt(cell);
  if (!occupant) {
    PlaceSpecial();
    // On the referee, since the effect may go back to its pool with its piece.
    const Ref<GameManager> game = GameManager::Instance();
    game->StartRoutine(game->StartDropDelay(kDropAfterEmptyCell));
  } else if (occupant->hexaObjectAttribute.obstacleType == ObstacleType::BringDown_1) {
    FireUnderBringDown(occupant);
  } else {
    TakeCellFrom(occupant);
  }
}

void SpecialAniControl::TakeCellFrom(const Ref<HexaObject>& occupant) {
  const Ref<DestroyManager> destroyer = DestroyManager::Instance();
  ObstacleLayerType& layer = occupant->hexaObjectAttribute.obstacleLayerType;
  if (layer == ObstacleLayerType::Bubble) {
    // Reported while the occupant still has its bubble. The layer is a reference, so the line
    // after this block strips the piece itself.
    GoalManager::Instance()->CollectCheck(BlockType::None, ColorType::None, ObstacleType::Bubble,
                                          occupant, nullptr, 0);
  }
  layer = ObstacleLayerType::None;
  destroyer->DestroBlockOne(occupant);

  // An obstacle may shrug the hit off; the player keeps the special all the same.
  if (BlockAt(cell)) {
    const Ref<HexaObject> nearest = NearestPlainPiece(cell);
    if (!nearest) return;
    // Moving the stored cell is enough to redirect the special, since PlaceSpecial and Follow both
    // read it.
    cell = nearest->Cell();
    destroyer->DeleteImmediately(nearest);
  }
  PlaceSpecial();
}

// The object must not be lost, so the special goes off on the spot and gives the cell back.
void SpecialAniControl::FireUnderBringDown(const Ref<HexaObject>& bringDown) {
  const Ref<DestroyManager> destroyer = DestroyManager::Instance();
  const Ref<CreateManager> creator = CreateManager::Instance();
  // The picture index is copied before the object is deleted, so that the new object looks like
  // the old one.
  const DropObjectType kind{.obstacleType = ObstacleType::BringDown_1,
                            .modeIndex = bringDown->hexaObjectAttribute.modeIndex};
  // The order counts: the object leaves the cell, the special is spawned there and hit, and only
  // then does a new object take the cell. References to the old object do not lead to the new one.
  destroyer->DeleteImmediatelyOnly(bringDown);
  destroyer->DestroBlockOne(creator->SpawnBlocks(cell, {blockType, colorType}));
  Follow(*creator->SpawnBlocks(cell, kind));
}

void SpecialAniControl::PlaceSpecial() {
  Follow(*CreateManager::Instance()->SpawnBlocks(cell, {blockType, colorType}));
}

// What is left of the effect rides on the new piece, which may fall on at once.
void SpecialAniControl::Follow(HexaObject& piece) {
  MatchManager::Instance()->AddChangedPosition(cell.x, cell.y);
  piece.hexaObjectMoveController->InitMoving();
  node->SetParent(*piece.node);
  // Set after the new parent, so the offset is measured from the piece; the depth is kept.
  node->position = {0, -kBlockRaise, node->position.z};
}
