// How paint spreads in splash levels. Outside them nothing here finds any.
#pragma once

#include "puzzle/board/board_fwd.h"

// Some piece of the list, of whatever kind, stands on paint.
bool CheckSplashTile(const BlockList& blocks);
// The piece stands on paint, and is neither covered nor an obstacle.
bool IsSplashTile(const Ref<HexaObject>& block);

// If one piece of a match stands on paint, all of them will paint their cells as they go.
void SpreadSplashOver(const BlockList& match);
// If one of two swapped pieces stands on paint, paints both cells now and answers true.
bool ShareSplash(const BlockList& pair);
// Paints the cell under a bare piece.
void ChangeSplashTileForSpectial(const Ref<HexaObject>& block);
