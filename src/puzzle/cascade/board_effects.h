// The short way to show an effect on the board:
//
//   Effect& puff = ShowEffect(CollectEffectPool(), "FX_Rope", place, "Rope1");
//   Pool::DespawnAfter(puff.node, 0.767f);
#pragma once

#include <string_view>

#include "core/board/data_pos.h"
#include "engine/effect.h"
#include "puzzle/board/board_pools.h"

// `place` is one of ObjectUtils' places; the effect grows with an enlarged board.
Effect& ShowEffect(Pool& pool, std::string_view templateName, Vec3 place,
                   std::string_view trigger = {});
// Over a cell, in front of the pieces.
Vec3 EffectPlace(DataPos cell);
// In front of those effects too: a new special is not hidden by the piece that bursts under it.
Vec3 CreationPlace(DataPos cell);
