// Makes a piece of any kind: picks its template, gives it the kind's flags and sets its obstacle
// up.
#include <algorithm>

#include "core/game_global_data.h"
#include "engine/random.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/block_selectors.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/obstacles/bring_down_block.h"
#include "puzzle/obstacles/bubble_fish_block.h"
#include "puzzle/obstacles/button_block.h"
#include "puzzle/obstacles/cushion_block.h"
#include "puzzle/obstacles/jandi_block.h"
#include "puzzle/obstacles/lego_block.h"
#include "puzzle/obstacles/magic_potion.h"
#include "puzzle/obstacles/pocket_block.h"
#include "puzzle/obstacles/pop_corn.h"
#include "puzzle/obstacles/pumpkin.h"
#include "puzzle/obstacles/yarn.h"

namespace {

struct ObstacleTemplate {
  ObstacleType type;
  std::string_view name;
};

// The names are keys into the block pool and have to match its templates letter for letter, odd
// spellings included. A type that is not listed here is made as a special piece.
constexpr ObstacleTemplate kObstacleTemplates[] = {
    {ObstacleType::WoodBlock, "LegoBlcok"},
    {ObstacleType::JackInTheBox, "JackBlock"},
    {ObstacleType::TeddyBear, "PackBlock"},
    {ObstacleType::Shield, "Cushion"},
    {ObstacleType::BringDown_1, "Bringdown"},
    {ObstacleType::ButtonBlock, "ButtonBlcok"},
    {ObstacleType::ButtonBlock_2, "ButtonBlcok_2"},
    {ObstacleType::Popcorn, "PopCorn"},
    {ObstacleType::Yarn, "Yarn"},
    {ObstacleType::YarnNear, "YarnNear"},
    {ObstacleType::PocketBall, "Poketball_Block"},
    {ObstacleType::BubbleFish, "BubbleFishBlock"},
    {ObstacleType::Pumpkin, "Pumpkin"},
    {ObstacleType::PumpkinNear, "PumpkinNear"},
    {ObstacleType::MagicPotion, "MagicPotion"},
};
// Shares its type with the small pumpkin, so the search by type cannot find it; modeIndex decides
// before the table is searched.
constexpr ObstacleTemplate kBigPumpkin{ObstacleType::Pumpkin, "Pumpkin_1"};

// Null means that the kind is no obstacle with a template of its own, which Make takes as a
// special.
const ObstacleTemplate* FindObstacleTemplate(const DropObjectType& kind) {
  if (kind.obstacleType == ObstacleType::Pumpkin && kind.modeIndex != 0) return &kBigPumpkin;
  const auto* found =
      std::ranges::find(kObstacleTemplates, kind.obstacleType, &ObstacleTemplate::type);
  return found == std::end(kObstacleTemplates) ? nullptr : found;
}

// A waiting board has colours of its own, which are not known until it is played.
ColorType SettleColor(ColorType color, int isSub) {
  const std::vector<ColorType>& colors = Globals().randomColorList;
  // Picking needs at least one colour, so with an empty list Random stays Random, as it does for a
  // waiting board.
  return color == ColorType::Random && isSub == 0 && !colors.empty() ? RandomPick(colors) : color;
}

HexaObject& Take(std::string_view templateName, Node& parent, const HexaObjectAttribute& start) {
  const Ref<HexaObject> piece = BlockPool().Spawn(templateName, parent).Get<HexaObject>();
  // The attributes carry the cell, so they go in before the resting position is asked for. They
  // also replace whatever the pooled piece kept from its last use.
  piece->hexaObjectAttribute = start;
  piece->node->position = piece->RestPosition();
  return *piece;
}

// Plain and special pieces start out free to be removed, swapped and dropped. A cover may take
// that back later, in ApplyCover.
void SetFree(HexaObjectAttribute& attribute) {
  attribute.obstacleType = ObstacleType::None;
  attribute.isRemoveAble = attribute.isSwapAble = attribute.isDropAble = true;
}

HexaObject& MakePlain(HexaObjectAttribute attribute, Node& parent) {
  SetFree(attribute);
  // Only plain pieces get this flag here; specials are made without it.
  attribute.isShuffleAble = true;
  HexaObject& piece = Take("Normal_Block", parent, attribute);
  piece.node->Get<NormalBlockSelector>()->SetColor(attribute.colorType);
  return piece;
}

HexaObject& MakeSpecial(HexaObjectAttribute attribute, Node& parent) {
  SetFree(attribute);
  attribute.isSpecialBlock = true;
  // Settled before the piece is taken, so that its attributes and its picture name the same
  // rocket.
  if (attribute.blockType == BlockType::RandomRocket)
    attribute.blockType = ObjectUtils::PickRocket();
  // A UFO has no colour, even if the level gives it one.
  if (attribute.blockType == BlockType::UFO) attribute.colorType = ColorType::None;
  HexaObject& piece = Take("Special_Block", parent, attribute);
  piece.node->Get<SpecialBlockSelector>()->SetTypeAndColor(attribute.blockType,
                                                           attribute.colorType);
  return piece;
}

HexaObject& MakeGrass(HexaObjectAttribute attribute, Node& parent) {
  // Read before obstacleType is cleared below, since Nibs is the only sign that a figure hides
  // under this grass.
  const bool hidesFigure = attribute.obstacleType == ObstacleType::Nibs;
  attribute.blockType = BlockType::None;
  attribute.colorType = ColorType::None;
  attribute.obstacleType = ObstacleType::None;
  attribute.isObstacle = true;
  HexaObject& piece = Take("JandiBlock", parent, attribute);
  Jandi_Block& grass = *piece.node->Get<Jandi_Block>();
  grass.isBunny = hidesFigure;
  // Pictures count from 0: grass with one hit left shows picture 0, with three left picture 2.
  grass.SetImage(HitsLeft(attribute.obstacleLayerType) - 1);
  // Listed with the game manager as well, as are the fish and the potions further down.
  if (hidesFigure) GameManager::Instance()->BunnyObjects.push_back(piece);
  return piece;
}

// Runs once the piece stands in its cell with its final flags. Kinds without a case need no more
// than their template.
void SetUpObstacle(HexaObject& piece, ColorType color) {
  const Node& node = *piece.node;
  const int modeIndex = piece.hexaObjectAttribute.modeIndex;
  switch (piece.hexaObjectAttribute.obstacleType) {
    using enum ObstacleType;
    case WoodBlock:
      return node.Get<Lego_Block>()->SetImage();
    case Popcorn:
      return node.Get<PopCorn>()->SetImage();
    case ButtonBlock:
    case ButtonBlock_2:
      return node.Get<SewnButton>()->SetImage();
    case Shield:
      return node.Get<Cushion_Block>()->SetCushion();
    case BringDown_1:
      return node.Get<BringDownBlock>()->SetImage(modeIndex);
    case Yarn:
      return node.Get<::Yarn>()->SetYarn(modeIndex);
    case Pumpkin:
      // Both pumpkins arrive here with the same type. Only the big template carries this
      // component, so for the small one the pointer is null and nothing is left to do.
      if (auto* big = node.Get<Pumpkin_1>()) big->SetBigPumpkin(modeIndex);
      return;
    case PocketBall:
      // Counted for each ball that is spawned, including those on a waiting board.
      ++Globals().pocketBallCount;
      return node.Get<Pocket_Block>()->SetActive();
    case BubbleFish:
      GameManager::Instance()->BubbleFishObject.push_back(piece);
      return node.Get<BubbleFish_Block>()->SetImage(modeIndex);
    case MagicPotion:
      GameManager::Instance()->MagicPotionObject.push_back(piece);
      return node.Get<::MagicPotion>()->SetMagicPotion(color);
    default:
      return;
  }
}

HexaObject& MakeObstacle(HexaObjectAttribute attribute, const ObstacleTemplate& from,
                         Node& parent) {
  if (from.type == ObstacleType::YarnNear || from.type == ObstacleType::PumpkinNear) {
    // Set on the copy before Take, so the piece starts with no block type. Other obstacles keep
    // the one that the level gave them.
    attribute.blockType = BlockType::None;
  }
  HexaObject& piece = Take(from.name, parent, attribute);
  // A pocket ball turns into an ordinary piece when its number comes up.
  if (from.type != ObstacleType::PocketBall) {
    HexaObjectAttribute& obstacle = piece.hexaObjectAttribute;
    obstacle.isObstacle = true;
    obstacle.colorType = ColorType::None;
    // isFixed belongs to the spawned piece, not to the level's data, so it can be read only after
    // Take. A fixed obstacle neither swaps nor falls.
    obstacle.isSwapAble = obstacle.isDropAble = !piece.isFixed;
  }
  // The colour comes from the local copy, because the piece's own has just been set to None and a
  // magic potion still needs it.
  SetUpObstacle(piece, attribute.colorType);
  return piece;
}

// The order of the tests decides mixed entries. Grass wins over everything: a Normal entry with a
// grass layer becomes grass. Next, blockType Normal gives a plain piece and drops any obstacleType
// written beside it. Only then is the obstacle table asked, and what it does not know becomes a
// special.
HexaObject& Make(DataPos cell, const DropObjectType& kind, ObstacleLayerType layer, Node& parent) {
  const HexaObjectAttribute attribute{kind.blockType, kind.colorType, kind.obstacleType, layer,
                                      cell.x,         cell.y,         kind.modeIndex};
  if (IsGrass(layer)) return MakeGrass(attribute, parent);
  if (kind.blockType == BlockType::Normal) return MakePlain(attribute, parent);
  const ObstacleTemplate* obstacle = FindObstacleTemplate(kind);
  return obstacle ? MakeObstacle(attribute, *obstacle, parent) : MakeSpecial(attribute, parent);
}

// Has to follow Make, which sets the free flags that are taken back here. A plain piece under clay
// can no longer be swapped, dropped or shuffled, but can still be removed; under a pack it cannot
// be removed either. Other layers change nothing.
void ApplyCover(HexaObject& piece) {
  HexaObjectAttribute& attribute = piece.hexaObjectAttribute;
  const bool isPacked = IsPack(attribute.obstacleLayerType);
  if (!isPacked && !IsClay(attribute.obstacleLayerType)) return;
  attribute.isSwapAble = attribute.isDropAble = attribute.isShuffleAble = false;
  attribute.isObstacle = true;
  if (isPacked) {
    attribute.isRemoveAble = false;
    piece.StopDeleteLayer();
  }
}

}  // namespace

Ref<HexaObject> CreateManager::SpawnBlocks(DataPos cell, DropObjectType kind,
                                           ObstacleLayerType layer, Node& parent, int isSub) {
  // A bubble is no piece of its own but a layer over a plain one. The entry is rewritten before
  // the colour is settled, so that the Random set here is still turned into a real colour. A layer
  // given by the caller is replaced.
  if (kind.obstacleType == ObstacleType::Bubble) {
    kind = {BlockType::Normal, ColorType::Random, ObstacleType::None, kind.modeIndex};
    layer = ObstacleLayerType::Bubble;
  }
  // Levels may write "no layer" as -1.
  layer = std::max(layer, ObstacleLayerType::None);
  kind.colorType = SettleColor(kind.colorType, isSub);

  HexaObject& piece = Make(cell, kind, layer, parent);
  ApplyCover(piece);
  // Flags and cover are final by now, and the board data receives the piece last, when it is
  // complete.
  piece.InitBlock();
  InsertBlockData(piece, isSub);
  return piece;
}

// For the live board, without a cover. A Bubble kind still gets its bubble, since the call below
// sets that layer itself.
Ref<HexaObject> CreateManager::SpawnBlocks(DataPos cell, DropObjectType kind) {
  return SpawnBlocks(cell, kind, ObstacleLayerType::None, LiveBlocks());
}
