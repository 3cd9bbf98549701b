// Two specials that the player has swapped into each other, and what each pairing does. All of them
// go off on the cell that the drag ended on.
#pragma once

#include "core/board/data_pos.h"
#include "core/board/hexa_object_define.h"
#include "engine/pool.h"
#include "puzzle/board/board_fwd.h"

struct SpecialPair {
  // The first piece of that kind, and the one beside it.
  Ref<HexaObject> Find(BlockType kind) const;
  Ref<HexaObject> PartnerOf(BlockType kind) const;
  // Counts both pieces and takes them off the board, as far as they are still on it.
  void Remove() const;

  Spawned<HexaObject> first;  // The one that was dragged.
  Spawned<HexaObject> second;
  DataPos cell;
  bool isSplash = false;  // One of them stood on paint.
};

// Counts the piece and takes it off the board, unless something else has done so.
void RemoveUnseen(const Spawned<HexaObject>& block);

// boomerang_pairs.cpp: three boomerangs, after whatever the partner does by itself.
void GetFlyXFlyBlock(const SpecialPair& pair);
void GetFlyXStripeBlock(const SpecialPair& pair);
void GetFlyXTriangleBlock(const SpecialPair& pair);

// rocket_pairs.cpp: a cross, and with a TNT a cross three cells wide.
void GetStripeXStripeBlock(const SpecialPair& pair);
void GetTriangleXStripeBlock(const SpecialPair& pair);

// ufo_pairs.cpp: the whole board; a special for every piece of a colour; every piece of a colour.
void CheckRainBowXRainBow(const SpecialPair& pair);
Routine CheckRainBowXSpecial(SpecialPair pair);
Routine CheckRainBowXColor(DataPos origin, ColorType color, bool isSplash);
