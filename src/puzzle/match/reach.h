// What the sweeps and blasts of specials do to the cells that they cover. Each claims the
// pieces that it reaches and answers them, wears the sand of empty cells, and passes over bare
// UFOs.
#pragma once

#include <array>
#include <span>

#include "core/board/data_pos.h"
#include "puzzle/board/board_fwd.h"
#include "puzzle/board/position_type.h"
#include "puzzle/match/splash.h"

// One half of a rocket's line, from the start outwards. A bare shield ends it, and rockets in its
// way are turned to fire across it. Paint is picked up from pieces that pass `hasPaint`, lost on
// the way, and kept in `trail`.
BlockList SweepHalfLine(std::span<const DataPos> cells, PositionType direction, bool& trail,
                        bool (*hasPaint)(const Ref<HexaObject>&) = IsSplashTile);
// Whether such a sweep would end on that cell.
bool EndsASweep(DataPos cell);

inline constexpr std::array kRing{
    PositionType::Top,       PositionType::LeftTop,  PositionType::LeftDown, PositionType::Down,
    PositionType::RightDown, PositionType::RightTop, PositionType::Left,     PositionType::Right};

// The eight cells around a TNT, in that order.
BlockList BlastRing(DataPos centre, bool paints);

enum class BlastForce {
  Usual,
  // Also takes pieces that are claimed already, or locked by a hit on their cover.
  Overwhelming,
};

// The 5 x 5 square of two TNTs. An empty painted cell turns `paints` on for the rest of it.
BlockList BlastSquare(DataPos centre, BlastForce force, bool& paints);

// Has a cell flash as its piece goes, whoever has claimed it.
void Flash(DataPos cell);
// The cells of such a sweep, before it claims them.
void FlashHalfLine(std::span<const DataPos> cells);

// Claims a piece in an area, which paints its cell as it goes unless it is an obstacle.
void ClaimInArea(HexaObject& block, bool paints);
// Bare UFOs and claimed pieces are out of reach.
bool IsWithinReach(const HexaObject& block);
