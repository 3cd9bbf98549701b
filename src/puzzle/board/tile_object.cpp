/*
 * Builds a board cell from layered sprites and keeps them in step with the cell's attribute.
 * OnCreate makes the lasting parts, and SetTile then dresses them, so the attribute's types and
 * index must be filled in before SetTile runs. Wear and paint write the new floor type first and
 * leave the picture to ShowFloor. A generator loads its products while it is dressed, and
 * ActiveGenerate later draws from them and keeps count. Lift moves the cell in front of a dimmer
 * by depth alone.
 */
#include "puzzle/board/tile_object.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/board/level_parts.h"
#include "core/game_global_data.h"
#include "engine/animator.h"
#include "engine/draw/sprite.h"
#include "engine/random.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "puzzle/board/board_templates.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/obstacles/warp_hole.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/sound_common.h"

namespace {

// From the back. Cells lie so far behind the pieces that only kFixtureDepth is in front of them.
constexpr float kLipDepth = 3;
constexpr float kRimDepth = 2;
constexpr float kBackDepth = 1;
// Between the floor at 0 and the toy at -1, so water and fresh paint cover the floor but not a
// toy.
constexpr float kWaterDepth = -0.5f;
constexpr float kToyDepth = -1;
// In front of the toy, which is how sand hides it.
constexpr float kSandDepth = -2;
constexpr float kFlashDepth = -3;
constexpr float kFixtureDepth = -98;
constexpr float kItemDepth = -500;
constexpr float kTutorialDepth = -1180;

constexpr int kSandScore = 100;
constexpr int kSplashScore = 200;
constexpr float kSandLock = 0.1f;
constexpr float kEffectSeconds = 0.7f;
constexpr float kFlashSeconds = 0.4f;

constexpr float kWarpHoleOffset = 0.6f;
constexpr std::array kWarpHues{"pink", "blue", "green", "orange", "purple", "yellow"};
constexpr float kGeneratorIconSize = 0.42f;
// The width that the icons share: two at 0.42 take 0.84 and fit, three have to shrink.
constexpr float kGeneratorWindow = 0.86f;

// Codes count from 1, so code n is row n - 1 of kGenerated; 0 has no row.
bool IsGeneratorCode(int type) { return type >= 1 && type <= std::ssize(kGenerated); }

}  // namespace

void TileObject::OnCreate() {
  // Each plate overlaps those of the neighbours, so all that shows of them is the board's outline.
  BackImage = node->AddChild("BackImage");
  AddBoardSprite(*BackImage, "Lip", "board/cell_lip", {0, -0.03f, kLipDepth});
  AddBoardSprite(*BackImage, "Rim", "board/cell_rim", {0, 0, kRimDepth});
  AddBoardSprite(*BackImage, "Back", "board/cell_back", {0, 0, kBackDepth});

  IdleObj = AddBoardSprite(*node, "Floor", "board/cell_dark");
  MiddleObj = AddBoardSprite(*node, "Toy", "board/toy_square").node;
  TopLayerObj = node->AddChild("TopLayer");
  GeneratorObject =
      AddBoardSprite(*node, "Generator", "board/generator", {0, 0.68f, kFixtureDepth}).node;
  BringDownStartObject = AddBoardSprite(*node, "BringDownStart", "board/bring_down_entry",
                                        {0, 0.68f, kFixtureDepth + 1})
                             .node;

  Sprite& flash = AddBoardSprite(*node, "Flash", "", {0, 0, kFlashDepth});
  flash.color = Color::Hex(0xfff1b8, 0.7f);
  flash.node->size = {0.95f, 0.95f};
  AlphaTileObject = flash.node;
}

// The address goes in first because ShowFloor picks the shade from it. The optional parts are
// hidden before ShowTopLayer, which may show the generator again; the toy and the bring-down mark
// stay off until SetMiddleLayer and SetBringDownMode are called.
void TileObject::SetTile(int x, int y) {
  tileObjectAttribute.x = x;
  tileObjectAttribute.y = y;
  isGenerateTile = false;
  for (const Ref<Node>& part : {MiddleObj, BringDownStartObject, AlphaTileObject, GeneratorObject})
    part->SetActive(false);

  // Brings back what HideRim hid, so HideRim has to be called after SetTile.
  for (const auto& plate : BackImage->Children()) plate->SetActive(true);
  BackImage->SetActive(!Is(TileType::Skip_Tile));
  IdleObj->node->SetActive(!Is(TileType::Skip_Tile));
  ShowFloor();
  if (Is(TileType::Bringdown_Tile)) {
    Node& water = BlockPool().Spawn("FX_Bringdown", *node);
    water.position = {0, 0, kWaterDepth};
    bringDownAnimator = water.Get<Animator>();
  }
  ShowTopLayer();
}

void TileObject::HideRim() {
  for (const char* plate : {"Lip", "Rim"}) BackImage->Find(plate)->SetActive(false);
}

void TileObject::ShowFloor() {
  const TileType type = tileObjectAttribute.tileType;
  // Set on each call, because a floor that is no longer sand must drop behind the toy to reveal
  // it.
  IdleObj->node->position.z = IsSand(type) ? kSandDepth : 0;
  if (IsSand(type)) {
    IdleObj->name = type == TileType::Sand_Tile_Lv1 ? "board/sand_1" : "board/sand_2";
  } else if (type == TileType::Splash_Tile) {
    IdleObj->name = "board/splash";
  } else {
    // Neighbours alternate: (2, 3) sums to 5 and is light, (3, 3) sums to 6 and is dark.
    IdleObj->name = (Cell().x + Cell().y) % 2 == 0 ? "board/cell_dark" : "board/cell_light";
  }
}

void TileObject::ShowTopLayer() {
  const TopLayerType top = tileObjectAttribute.topLayerType;
  if (top == TopLayerType::Generator) SetGenerate();
  if (top != TopLayerType::Warp_Start && top != TopLayerType::Warp_End) return;

  const bool isExit = top == TopLayerType::Warp_End;
  Node& hole = BoardInterfacePool().Spawn(isExit ? "WarpHole_1" : "WarpHole_2", *TopLayerObj);
  hole.position = {0, isExit ? kWarpHoleOffset : -kWarpHoleOffset, kFixtureDepth};
  warpHole = hole.Get<WarpHole>();
  // Holes with the same index share a hue. The remainder wraps round the six hues, so index 7
  // gives 1, blue, just as index 1 does.
  const auto hue = static_cast<std::size_t>(tileObjectAttribute.tileIndex) % kWarpHues.size();
  warpHole->SetImage(fmt::format("board/warp_hole@{}", kWarpHues[hue]));
}

void TileObject::SetSandTile() {
  const bool isLastLevel = Is(TileType::Sand_Tile_Lv1);
  // Here isSand is a lock, not a sign of sand. A second hit within 0.1 seconds returns at once, so
  // a Lv2 cell cannot lose both levels to it.
  if (isSand || !(isLastLevel || Is(TileType::Sand_Tile_Lv2))) return;
  isSand = true;
  After(this, kSandLock, [this] { isSand = false; });

  // Written before ShowFloor, which draws from it, and before CheckMiddleTile, so that the cell
  // already counts as bare there.
  tileObjectAttribute.tileType = isLastLevel ? TileType::Tile_Normal : TileType::Sand_Tile_Lv1;
  ShowFloor();
  if (isLastLevel) {
    ++Globals().quest_paperflight_remove;
    GameManager::Instance()->CheckMiddleTile();
  }
  const Vec3 place = ObjectUtils::GetPosFX_TilePaper(Cell().x, Cell().y);
  Pool::DespawnAfter(ShowEffect(CollectEffectPool(), "FX_SandTile", place).node, kEffectSeconds);
  AudioManager::PlayEffect(SoundCommon::SAND_TILE);
  ScoreManager::Instance()->AddScore(kSandScore, nullptr, true, this);
}

void TileObject::ChangeSplashTile() {
  if (!Is(TileType::Tile_Normal)) return;
  ScoreManager::Instance()->AddScore(kSplashScore, nullptr, true, this);
  // The type changes now and the picture 0.7 seconds later, so another call in between is refused
  // and scores nothing.
  tileObjectAttribute.tileType = TileType::Splash_Tile;

  // The paint spreads over the old floor, which changes once it is covered.
  Node& paint = CollectEffectPool().Spawn("FX_Splashmode", *node);
  paint.position = {0, 0, kWaterDepth};
  After(this, kEffectSeconds, &TileObject::ShowFloor);
  Pool::DespawnAfter(paint, kEffectSeconds);
  AudioManager::PlayEffect(SoundCommon::SPLASH_TILE);
  GoalManager::Instance()->SplashTileCountCheck();
}

void TileObject::SetGenerate() {
  isGenerateTile = true;
  products = {};
  const auto& settings = GamePlay::Instance()->genObjectList;
  const auto setting =
      std::ranges::find(settings, tileObjectAttribute.tileIndex, &GenerateObject::generateType);
  // Without a matching setting the cell is still a generator, but its blank products have chance 0
  // and ActiveGenerate returns nothing.
  if (setting == settings.end()) return;

  for (std::size_t i = 0; i < products.size(); ++i) {
    const GenerateObject::Product& product = setting->products[i];
    products[i] = {.type = product.type,
                   .chance = product.prob,
                   .limit = product.type == 0 ? 0 : product.show};
  }
  ShowGeneratorIcons();
}

void TileObject::ShowGeneratorIcons() {
  std::vector<std::string> icons;
  for (const Product& product : products) {
    if (IsGeneratorCode(product.type)) icons.push_back(GetGenerateIcon(product.type));
  }
  GeneratorObject->SetActive(!icons.empty());
  GeneratorObject->DestroyChildren();
  const auto count = static_cast<float>(icons.size());
  // Three icons get 0.86 / 3, about 0.287 each, and start at x = -0.287, which centres the row.
  // The max keeps an empty list from dividing by zero.
  const float size = std::min(kGeneratorIconSize, kGeneratorWindow / std::max(count, 1.0f));
  float x = (1 - count) * size / 2;
  for (const std::string& icon : icons) {
    AddBoardSprite(*GeneratorObject, "Icon", icon, {x, 0.045f}).node->size = {size, size};
    x += size;
  }
}

std::optional<DropObjectType> TileObject::ActiveGenerate() {
  int roll = RandomInt(1, 101);
  // Each chance takes a slice of 1 to 100. With chances 30, 50 and 0, a roll of 60 falls to 30 and
  // then to -20, so the second product wins; rolls from 81 up pass them all and yield nothing.
  for (Product& product : products) {
    roll -= product.chance;
    if (roll > 0) continue;
    ++product.drawn;
    // A spent product does not hand its share to the next one. With limit 2, the third draw makes
    // drawn 3 and yields nothing.
    if (product.limit > 0 && product.drawn > product.limit) break;
    return GetGenerateType(product.type);
  }
  return std::nullopt;
}

DropObjectType TileObject::GetGenerateType(int type) {
  if (!IsGeneratorCode(type)) return {BlockType::Normal, ColorType::Random};
  // A copy, so the picture chosen below is not written into the shared table.
  DropObjectType kind = kGenerated[type - 1];
  if (kind.obstacleType == ObstacleType::BringDown_1)
    kind.modeIndex = RandomInt(0, kBringDownPictures);
  return kind;
}

std::string TileObject::GetGenerateIcon(int type) {
  if (!IsGeneratorCode(type)) return {};
  const DropObjectType& kind = kGenerated[type - 1];
  ColorType color = ColorType::Red;
  if (kind.blockType == BlockType::Boomerang) color = ColorType::Orange;
  if (kind.blockType == BlockType::VerticalRocket) color = ColorType::Purple;
  if (kind.blockType == BlockType::HorizontalRocket) color = ColorType::Blue;
  return ImageManager::GetImageName(kind.blockType, color, kind.obstacleType);
}

void TileObject::SetWarpHole(TopLayerType end, bool isActive) {
  // Cells without a hole or with the other end ignore the call, so both setters can be used on any
  // cell.
  if (warpHole && tileObjectAttribute.topLayerType == end) warpHole->SetActive(isActive);
}

void TileObject::SetTopLayer1Object(bool isActive) {
  SetWarpHole(TopLayerType::Warp_End, isActive);
}

void TileObject::SetTopLayer2Object(bool isActive) {
  SetWarpHole(TopLayerType::Warp_Start, isActive);
}

void TileObject::SetBringDownTrigger() {
  if (!bringDownAnimator) return;
  // Looks at the type of the cell above, which must therefore be set before this is called.
  const Ref<TileObject> above = TileAt(Cell() + PositionType::Top);
  const bool isUnderWater = above && above->Is(TileType::Bringdown_Tile);
  bringDownAnimator->SetTrigger(isUnderWater ? "BringdownWater2" : "BringdownWater1");
}

void TileObject::SetBringDownMode() {
  const DataPos cell = Cell();
  BringDownStartObject->SetActive(
      GameManager::Instance()->isBringLineDown.at(cell.x) &&
      CreateManager::Instance()->CheckAddMakinBlockPosition(cell.x, cell.y) &&
      !TileAt(cell + PositionType::Top));
}

void TileObject::SetMiddleLayer(int idx) {
  const auto [columns, rows] = SizeOfToy(idx);
  if (columns == 0) return;
  const Vec2 size{static_cast<float>(columns), static_cast<float>(rows)};
  MiddleObj->Get<Sprite>()->name =
      columns == rows ? "board/toy_square" : (columns < rows ? "board/toy_tall" : "board/toy_wide");
  MiddleObj->size = size;
  // The toy hangs on its top-left cell and grows right and down. With 2 columns and 3 rows its
  // centre moves to (0.5, -1), so it spans x from -0.5 to 1.5 and y from 0.5 to -2.5.
  MiddleObj->position = {(size.x - 1) / 2, (1 - size.y) / 2, kToyDepth};
  MiddleObj->SetActive(true);
}

void TileObject::ClearMiddleTile() { MiddleObj->SetActive(false); }

void TileObject::SetAlpahAnimation() {
  if (Is(TileType::Skip_Tile)) return;
  Node& flash = *AlphaTileObject;
  // An earlier fade still running would pull the alpha down against the new one.
  KillTweens(flash);
  flash.alpha = 1;
  flash.SetActive(true);
  TweenFade(flash, 0, kFlashSeconds).OnComplete(this, [&flash] { flash.SetActive(false); });
}

// The rim stays behind, or it would frame the lifted cell and cover its neighbours.
void TileObject::Lift(float depth) {
  node->position.z = depth;
  // Children move with the node, so this cancels the lift: at -1180 the plates get 1180 and stay
  // at 0 overall. The toy gets 1179 and stays at -1.
  BackImage->position.z = -depth;
  // A toy hangs on one cell but lies under several, whose sand and pieces must go on hiding it.
  MiddleObj->position.z = kToyDepth - depth;
}

void TileObject::SetTutorialTile() { Lift(kTutorialDepth); }

void TileObject::initTutorialTile() { Lift(0); }

void TileObject::SetItemTile() { Lift(kItemDepth); }

// Lifts do not stack: 0 is the resting depth, so this would also end a tutorial lift.
void TileObject::initItemTile() { Lift(0); }
