/*
 * Switches one pooled piece between its looks and carries its removal through to the cell below
 * it. GotoDelete claims the piece and remembers a tile; TileDelete later spends that tile, once,
 * to wear or paint it. The looks are separate child nodes, and SetActive, PlayStandIn, SetDrop and
 * SetBubbleDrop hide one as they show another. OnEnable clears what an earlier piece left in the
 * object, and Later skips steps meant for that earlier piece.
 */
#include "puzzle/board/hexa_object.h"

#include <algorithm>
#include <utility>

#include "core/game_global_data.h"
#include "engine/animator.h"
#include "engine/draw/sprite.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/block_selectors.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/obstacles/button_block.h"
#include "puzzle/obstacles/pocket_block.h"

namespace {

constexpr float kTutorialDepth = -1100;

void Show(const Ref<Node>& look, bool isShown) {
  if (look) look->SetActive(isShown);
}

}  // namespace

bool Contains(const BlockList& blocks, const Ref<HexaObject>& block) {
  return std::ranges::find(blocks, block) != blocks.end();
}

void AddOnce(BlockList& blocks, const Ref<HexaObject>& block) {
  if (!Contains(blocks, block)) blocks.push_back(block);
}

Vec3 HexaObject::RestPosition() const {
  return {ObjectUtils::GetPos(Cell().x, Cell().y) + Vec2{0, kBlockRaise}, RestingDepth()};
}

// Each row of grass overlaps the row above.
float HexaObject::RestingDepth() const {
  // Row 3 gives -0.3 and row 4 gives -0.4; the cast keeps the division from truncating to whole
  // numbers.
  return IsGrass(hexaObjectAttribute.obstacleLayerType) ? -static_cast<float>(Cell().y) / 10 : 0;
}

bool HexaObject::IsWaitingPocketBall() const {
  if (hexaObjectAttribute.obstacleType != ObstacleType::PocketBall) return false;
  const auto* pocket = node->Get<Pocket_Block>();
  return pocket && !pocket->isActive;
}

bool HexaObject::HasReachedExit() const {
  if (hexaObjectAttribute.obstacleType != ObstacleType::BringDown_1) return false;
  const Ref<TileObject> tile = TileAt(Cell());
  return tile && tile->Is(TileType::Bringdown_Tile);
}

// A new piece inherits nothing from the one that this object was before.
void HexaObject::OnEnable() {
  // An unchanged generation means that the same piece was only enabled again, so its claim and
  // lock must survive.
  if (std::exchange(generation, node->Generation()) == node->Generation()) return;
  isFlag = false;
  isRemoveTile = true;
  willBeDeleteTile = nullptr;
  for (const Ref<Node>& look : {IdleObj, LayerObject}) {
    // A tween still running would overwrite the scale that is reset next.
    KillTweens(look);
    look->SetScale(1);
  }
}

void HexaObject::Later(float seconds, void (HexaObject::*step)()) {
  // The handle is taken now, not when the timer fires, so it stands for the present piece.
  After(this, seconds, [self = Spawned(this), step] {
    if (self) (*self.*step)();
  });
}

void HexaObject::InitBlock() {
  isDeleting = false;
  isRemoveSplashTile = false;
  isTileAnimation = false;
  node->position.z = RestingDepth();
  SetActive(true);
}

void HexaObject::SetActive(bool isActive) {
  Show(BlockFXObject, false);
  Show(BubbleDropObj, false);
  Show(IdleObj, isActive);
  if (isActive) {
    ShowCover();
  } else {
    Show(LayerObject, false);
  }
}

// A repeated claim keeps the first tile for as long as it is held. After TileDelete has emptied
// it, or InitBlock has ended the claim, the tile under the current cell is taken instead.
void HexaObject::GotoDelete() {
  // No hit will follow to end the claim, and it would wake up out of every effect's reach.
  if (IsImmune()) return;
  // A piece that survived an earlier claim may have fallen since.
  if (!isDeleting || !willBeDeleteTile) willBeDeleteTile = TileAt(Cell());
  isDeleting = true;
}

void HexaObject::TileDelete() {
  // Emptied before use, so a second call finds nothing and returns.
  const Ref<TileObject> tile = std::exchange(willBeDeleteTile, nullptr);
  if (!tile) return;
  if (isTileAnimation) tile->SetAlpahAnimation();
  // One removal never does both: a tile that is not Tile_Normal is worn, even if
  // isRemoveSplashTile is set.
  if (!tile->Is(TileType::Tile_Normal)) {
    tile->SetSandTile();
  } else if (isRemoveSplashTile && Globals().GAME_MODE == GameGlobalData::GAME_SPLASH) {
    tile->ChangeSplashTile();
  }
}

void HexaObject::ChangeColor(ColorType color) {
  if (auto* plain = node->Get<NormalBlockSelector>()) plain->SetColor(color);
  if (auto* special = node->Get<SpecialBlockSelector>())
    special->SetTypeAndColor(hexaObjectAttribute.blockType, color);
  if (auto* pocket = node->Get<Pocket_Block>()) pocket->SetColor(color);
}

void HexaObject::PlayStandIn(std::string_view trigger) {
  Animator* animator = BlockFXObject ? BlockFXObject->Get<Animator>() : nullptr;
  // Returning before anything is hidden keeps the body visible on a piece that lacks this
  // animation.
  if (!animator || !animator->Has(trigger)) return;
  if (auto* picture = BlockFXObject->Get<Sprite>()) picture->name = objImg->name;
  IdleObj->SetActive(false);
  BlockFXObject->SetActive(true);
  animator->SetTrigger(trigger);
}

void HexaObject::StartWildAni() {
  if (hexaObjectAttribute.obstacleType == ObstacleType::Shield) return;
  // Hidden here too, because PlayStandIn may return early and leave the body showing.
  IdleObj->SetActive(false);
  PlayStandIn("BlockReady");
}

bool HexaObject::IsLanding() const {
  if (!BlockFXObject || !BlockFXObject->IsActiveSelf()) return false;
  const auto* animator = BlockFXObject->Get<Animator>();
  // The shiver uses the same node, so only the animator's state tells the two apart.
  return animator && animator->IsState("BlockDrop");
}

// A piece that an effect has hidden stays hidden, whatever it falls onto.
void HexaObject::SetDrop(bool isStart) {
  if (isStart) {
    if (IdleObj->IsActiveSelf() || IsLanding()) PlayStandIn("BlockDrop");
  } else if (IsLanding()) {
    BlockFXObject->SetActive(false);
    IdleObj->SetActive(true);
  }
}

void HexaObject::SetBubbleDrop(bool isShow) {
  if (hexaObjectAttribute.obstacleLayerType != ObstacleLayerType::Bubble || !BubbleDropObj) return;
  // Must come first: SetActive hides BubbleDropObj, which the last line may show.
  SetActive(!isShow);
  BubbleBlockImg->name = objImg->name;
  BubbleDropObj->SetActive(isShow);
}

void HexaObject::StopHintMotion() { node->position = RestPosition(); }

std::array<bool, 4> HexaObject::HintArroundCheck() const {
  std::array open{true, true, true, true};
  const auto& hint = HintManager::Instance()->nowHintList;
  // Without a hint the loop never runs and all four sides stay open.
  for (int side = 0; hint && side < 4; ++side) {
    // Relies on PositionType numbering the sides 0 to 3, clockwise from the top.
    const Ref<HexaObject> other = BlockAt(Cell() + static_cast<PositionType>(side));
    if (!other) continue;
    // A swapped piece of another colour leaves the group, so the side towards it counts as open.
    const bool makesWay = (other == hint->moveBlock || other == hint->targetBlock) &&
                          other->hexaObjectAttribute.colorType != hint->color;
    open[side] = !makesWay && !Contains(hint->hintAbleList, other);
  }
  return open;
}

void HexaObject::SetTutorialBlock() {
  node->position.z = kTutorialDepth;
  if (auto* button = node->Get<SewnButton>()) button->SetTutorialDepth();
}

void HexaObject::SetTutorialBlockInit() {
  node->position.z = RestingDepth();
  if (auto* button = node->Get<SewnButton>()) button->InitDepth();
}
