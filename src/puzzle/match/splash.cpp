/*
 * Tells whether pieces stand on paint and passes the paint on, either to the tiles at once or as a
 * mark on the pieces for later. Looking for paint copes with a missing piece and other game modes,
 * while painting asks only that the cell has a tile, so the decision to paint lies with whoever
 * calls it.
 */
#include "puzzle/match/splash.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/tile_object.h"

namespace {

bool StandsOnPaint(const Ref<HexaObject>& block) {
  if (!block || Globals().GAME_MODE != GameGlobalData::GAME_SPLASH) return false;
  const Ref<TileObject> tile = TileAt(block->Cell());
  return tile && tile->Is(TileType::Splash_Tile);
}

void PaintUnder(const HexaObject& block) {
  if (const Ref<TileObject> tile = TileAt(block.Cell())) tile->ChangeSplashTile();
}

}  // namespace

bool CheckSplashTile(const BlockList& blocks) { return std::ranges::any_of(blocks, StandsOnPaint); }

bool IsSplashTile(const Ref<HexaObject>& block) {
  return StandsOnPaint(block) && !block->hexaObjectAttribute.HasLayer() &&
         !block->hexaObjectAttribute.isObstacle;
}

void SpreadSplashOver(const BlockList& match) {
  if (!CheckSplashTile(match)) return;
  // One painted cell is enough: if only the second of three pieces stands on paint, all three are
  // marked. The list may hold no null here, although the check above would pass over one.
  for (const Ref<HexaObject>& block : match) block->isRemoveSplashTile = true;
}

bool ShareSplash(const BlockList& pair) {
  if (!CheckSplashTile(pair)) return false;
  for (const Ref<HexaObject>& block : pair) PaintUnder(*block);
  return true;
}

void ChangeSplashTileForSpectial(const Ref<HexaObject>& block) {
  if (block && !block->hexaObjectAttribute.HasLayer()) PaintUnder(*block);
}
