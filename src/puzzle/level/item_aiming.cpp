// While an item is aimed, what it can act on stands in front of the dimmer.
#include "core/board/tile_object_define.h"
#include "core/game_global_data.h"
#include "core/records/user_records.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/input_manager.h"

namespace {

constexpr float kLiftedDepth = -500;

// Both halves go together: the piece moves forward and its tile is marked. SetItemUse(false)
// resets the two for every cell.
void Lift(HexaObject& piece, TileObject& tile) {
  piece.node->position.z = kLiftedDepth;
  tile.SetItemTile();
}

void MarkHitTarget(const Ref<HexaObject>& piece, TileObject& tile) {
  if (piece) {
    // A piece that the item can't hit stays where it is.
    if (InputManager::IsAbleToUseItem(*piece)) Lift(*piece, tile);
  } else if (IsSand(tile.tileObjectAttribute.tileType)) {
    // Sand without a piece gets a placeholder, because TouchedPiece finds pieces and placeholders,
    // not tiles. Without one, bare sand could not be aimed at.
    CreateManager::Instance()->MakeFakeBlock(tile.Cell().x, tile.Cell().y);
    tile.SetItemTile();
  }
}

}  // namespace

// Switching on prepares just the cells that the given item can act on, and any other type changes
// no cell. Switching off ignores the type and resets the whole board.
void GameManager::SetItemUse(bool isActive, int type) {
  const bool isShovel = isActive && type == ItemId::kSandShovel;
  const bool isHit = isActive && (type == ItemId::kPunchGun || type == ItemId::kCrossDart ||
                                  type == ItemId::kNetGun);
  // Not cleared when switching off. InputManager::CancelItem does that for an item called off.
  if (isActive) Globals().isCheckItemTurn = true;
  for (const DataPos cell : kCellsByRow) {
    const Ref<TileObject> tile = TileAt(cell);
    const Ref<HexaObject> piece = BlockAt(cell);
    if (!tile) continue;
    if (isHit) MarkHitTarget(piece, *tile);
    if (isShovel && piece && InputManager::CanShovel(*piece)) Lift(*piece, *tile);
    if (!isActive) {
      if (piece) piece->SetTutorialBlockInit();
      tile->initItemTile();
    }
  }
  // The shovel hides the toys while it is aimed, and switching off brings them back whichever item
  // it was.
  if (isShovel || !isActive) ShowHiddenToys(!isActive);
  if (!isActive) CreateManager::Instance()->DeleteFakeBlocks();
}

// A toy is wider than the cell that carries it, and would be lifted over its neighbours.
void GameManager::ShowHiddenToys(bool isShown) {
  if (Globals().GAME_MODE != GameGlobalData::GAME_TILE) return;
  for (const MiddleObject& toy : middleObjects) {
    const Ref<TileObject> tile = TileAt({toy.x, toy.y});
    if (tile && tile->MiddleObj && showedSubLevelCount == 0) tile->MiddleObj->SetActive(isShown);
  }
}
