// What one hit does to one piece.
#include <array>

#include "core/game_global_data.h"
#include "engine/draw/sprite.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/effects/cascade_effects.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/obstacles/bubble_fish_block.h"
#include "puzzle/obstacles/button_block.h"
#include "puzzle/obstacles/cushion_block.h"
#include "puzzle/obstacles/jandi_block.h"
#include "puzzle/obstacles/lego_block.h"
#include "puzzle/obstacles/magic_potion.h"
#include "puzzle/obstacles/pierot_block.h"
#include "puzzle/obstacles/pocket_block.h"
#include "puzzle/obstacles/pop_corn.h"
#include "puzzle/obstacles/pumpkin.h"
#include "puzzle/obstacles/yarn.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

// The effect outlives the piece, which is despawned at once, by this long.
constexpr float kCrushSeconds = 0.5f;

// By colour, from red.
constexpr std::array kQuestsByColor{
    &QuestCounters::quest_red_block_remove,    &QuestCounters::quest_orange_block_remove,
    &QuestCounters::quest_yellow_block_remove, &QuestCounters::quest_green_block_remove,
    &QuestCounters::quest_blue_block_remove,   &QuestCounters::quest_purple_block_remove,
    &QuestCounters::quest_pink_block_remove};

// A set may hand over a piece that an effect has taken already.
bool IsOnBoard(const HexaObject& block) { return Pool::IsSpawned(block.node); }

bool IsPocketBall(const HexaObject& block) {
  return block.hexaObjectAttribute.obstacleType == ObstacleType::PocketBall;
}

void CountForGoals(HexaObject& block) {
  // However it goes, a ball has to fly to the panel, or the number there would never reach zero.
  if (IsPocketBall(block)) return block.node->Get<Pocket_Block>()->DeleteEffectPocketBall();
  const HexaObjectAttribute& piece = block.hexaObjectAttribute;
  GoalManager::Instance()->CollectCheck(piece.blockType, piece.colorType, piece.obstacleType, block,
                                        nullptr, 0);
}

void Crush(const HexaObject& block) {
  const ColorType color = block.hexaObjectAttribute.colorType;
  // The list starts at red, so red must be 1 in ColorType to land on index 0, and the order of the
  // list has to follow the enum. Pieces without a real colour are left out, since None would ask
  // for an index outside it.
  if (IsRealColor(color)) ++(Globals().*kQuestsByColor.at(static_cast<int>(color) - 1));
  AudioManager::PlayEffect(SoundCommon::DESTROY_BLOCK);
  Effect& effect = ShowEffect(SpecialEffectPool(), CrushEffectOf(color), EffectPlace(block.Cell()));
  effect.SetPicture("Block", block.objImg->name);
  Pool::DespawnAfter(effect.node, kCrushSeconds);
}

// The obstacles that mind a match next to them as much as a direct hit.
void HitObstacle(const HexaObject& block) {
  const Node& node = *block.node;
  // Grass is known by its layer alone: its obstacleType is None, so the switch below would pass it
  // over.
  if (IsGrass(block.hexaObjectAttribute.obstacleLayerType)) {
    return node.Get<Jandi_Block>()->SetState();
  }
  switch (block.hexaObjectAttribute.obstacleType) {
    using enum ObstacleType;
    case WoodBlock:
      return node.Get<Lego_Block>()->SetState(false);
    case Popcorn:
      return node.Get<PopCorn>()->SetState(false);
    case ButtonBlock:
    case ButtonBlock_2:
      return node.Get<SewnButton>()->SetState(false);
    case Shield:
      return node.Get<Cushion_Block>()->SetState();
    case JackInTheBox:
      return node.Get<PierotBlock>()->SetState();
    case Yarn:
      // The enumerators brought in by using enum hide the classes of the same name, hence the
      // leading colons here and in the cases like it.
      return node.Get<::Yarn>()->ReduceOneBall(1);
    case YarnNear:
      return node.Get<::YarnNear>()->ReduceOneYarn();
    case BubbleFish:
      return node.Get<BubbleFish_Block>()->SetState();
    case MagicPotion:
      return node.Get<::MagicPotion>()->ActionMagicPotion();
    // Pumpkins end up here too, so a match next to one does nothing to it; HitObstacleDirectly
    // handles them before it comes to this function.
    default:
      return;
  }
}

void HitObstacleDirectly(const HexaObject& block) {
  const HexaObjectAttribute& piece = block.hexaObjectAttribute;
  if (piece.obstacleType == ObstacleType::PumpkinNear) {
    block.node->Get<PumpkinNear>()->ReducePumpkin();
  } else if (piece.obstacleType != ObstacleType::Pumpkin) {
    // Everything but the pumpkins reacts to a direct hit just as to a match beside it.
    HitObstacle(block);
  } else if (piece.modeIndex == 0) {
    block.node->Get<Pumpkin>()->DestroyPumpkin();
  } else {
    block.node->Get<Pumpkin_1>()->ReducePumpkin();
  }
}

}  // namespace

// One hit does one thing: it peels the cover, or removes the piece, or damages an obstacle that
// cannot be removed. The cover is tested first, so a covered piece survives the hit that opens it,
// and its neighbours feel nothing. Pieces with isFlag set are passed over.
void DestroyManager::DestroyBlock(Ref<HexaObject> block) {
  if (!block || block->isFlag) return;
  const HexaObjectAttribute& piece = block->hexaObjectAttribute;
  if (IsPeelable(piece.obstacleLayerType)) {
    if (IsOnBoard(*block)) block->SetLayerDelete();
  } else if (piece.isRemoveAble) {
    DeleteImmediately(block);
    // The piece has left the board by now, but its cell is still read from its own attributes, so
    // despawning must not wipe them.
    DeleteBlock_LogicEffect(block);
  } else if (IsOnBoard(*block)) {
    HitObstacleDirectly(*block);
    block->InitBlock();
  }
}

// Passes the removal on to the cells around. It goes one step only: neighbours are peeled or
// damaged through their own state, and DestroyBlock is not called for them.
void DestroyManager::DeleteBlock_LogicEffect(Ref<HexaObject> block) {
  const HexaObjectAttribute& piece = block->hexaObjectAttribute;
  if (!piece.isAround || piece.obstacleType == ObstacleType::WoodBlock) return;
  for (DataPos cell : ObjectUtils::GetAroundPositionList(piece.x, piece.y)) {
    const Ref<HexaObject> neighbour = BlockAt(cell);
    if (!neighbour) continue;
    // A pack takes the hit in place of whatever it covers, so this has to be asked before the
    // obstacle below is.
    if (IsPack(neighbour->hexaObjectAttribute.obstacleLayerType)) {
      neighbour->SetLayerDelete();
    } else {
      HitObstacle(*neighbour);
    }
  }
}

// The full removal: goals, the tile below, then the piece with its crush effect. Goals and tile
// need the piece while it is still on the board, so they come first. A piece that is gone already
// is ignored and not counted again.
void DestroyManager::DeleteImmediately(Ref<HexaObject> block) {
  if (!block || !IsOnBoard(*block)) return;
  CountForGoals(*block);
  CheckTileObject(block);
  DeleteImmediatelyOnly(block);
}

// Peels a cover and stops there, like DestroyBlock. Otherwise the piece goes without Crush, so
// there is no sound, no effect and no count for the colour quests, though the goals still get it.
// Neighbours are hit before the piece is despawned.
void DestroyManager::DeleteImmediately1(Ref<HexaObject> block) {
  if (!block) return;
  if (IsPeelable(block->hexaObjectAttribute.obstacleLayerType)) return block->SetLayerDelete();
  if (IsOnBoard(*block)) {
    CheckTileObject(block);
    CountForGoals(*block);
  }
  DeleteBlock_LogicEffect(block);
  block->InitBlock();
  ShowDestroyEffectAndDespawnBlock(block, false);
}

// Removes the piece with its crush effect but leaves the tile below alone, and counts nothing for
// the goals except the two kinds below.
void DestroyManager::DeleteImmediatelyOnly(Ref<HexaObject> block) {
  // The goal asks for every ball, also one that a new special replaces under its cover.
  if (IsPocketBall(*block)) CountForGoals(*block);
  // Fish blow no more bubbles than the goal needs, so none may go uncounted.
  if (block->hexaObjectAttribute.obstacleLayerType == ObstacleLayerType::Bubble) {
    GoalManager::Instance()->CollectCheck(BlockType::None, ColorType::None, ObstacleType::Bubble,
                                          block, nullptr, 0);
  }
  block->InitBlock();
  ShowDestroyEffectAndDespawnBlock(block, true);
}

// The last step of each removal. The check for the board makes a second call harmless, so a piece
// is crushed and taken out of the data once.
void DestroyManager::ShowDestroyEffectAndDespawnBlock(Ref<HexaObject> block, bool isEffect) {
  if (!block || !IsOnBoard(*block)) return;
  if (IsPocketBall(*block)) GameManager::Instance()->SetPoketIndex();
  // Crush copies the piece's picture and cell, so it has to run before the piece goes back to the
  // pool.
  if (isEffect) Crush(*block);
  Pool::Despawn(block->node);
  CreateManager::Instance()->DeleteBlockData(block);
}

void DestroyManager::CheckTileObject(Ref<HexaObject> block) {
  const ObstacleType type = block->hexaObjectAttribute.obstacleType;
  // These two leave the tile below them untouched, whatever isRemoveTile says.
  if (type == ObstacleType::Shield || type == ObstacleType::TeddyBear) return;
  if (block->isRemoveTile) block->TileDelete();
}

// True only in splash mode and for a piece without a layer. Either the piece's own flag or a
// splash tile under it is enough.
bool DestroyManager::isCheckSplashTile(const Ref<HexaObject>& block) {
  if (Globals().GAME_MODE != GameGlobalData::GAME_SPLASH) return false;
  if (!block || block->hexaObjectAttribute.HasLayer()) return false;
  const Ref<TileObject> tile = TileAt(block->Cell());
  return block->isRemoveSplashTile || (tile && tile->Is(TileType::Splash_Tile));
}

bool DestroyManager::IsSplashTile(const Ref<HexaObject>& block) {
  // Narrower than the check above: obstacles standing on a splash tile do not count.
  return isCheckSplashTile(block) && !block->hexaObjectAttribute.isObstacle;
}
