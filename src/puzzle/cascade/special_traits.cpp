/*
 * Keeps one constant row per special type and finds it by a linear search. The two rockets share
 * counters, effect and points but differ in their later triggers: HorizontalRocket, which clears a
 * column, plays the V ones, and VerticalRocket the H ones.
 */
#include "puzzle/cascade/special_traits.h"

#include <algorithm>
#include <array>

#include "ui/sound_common.h"

namespace {

using Q = QuestCounters;

// clang-format off
constexpr std::array<SpecialTraits, 5> kTraits{{
    {BlockType::Boomerang, &Q::quest_boomerang_create, &Q::quest_boomerang_remove, "FX_Block2x2",
     "Block2x2Creation1", "Block2x2Creation2", SoundCommon::FLY_CREATIVE,
     "Block2x2Creation2", SoundCommon::ROCKET_CREATIVE, 120, 0.3f},
    {BlockType::HorizontalRocket, &Q::quest_rocket_create, &Q::quest_rocket_remove, "FX_BlockRocket",
     "BlockRocketCreation_1", "BlockRocketCreationV_2", SoundCommon::ROCKET_CREATIVE,
     "BlockRocketCreationV_2", SoundCommon::ROCKET_CREATIVE, 100, 0.5f},
    {BlockType::VerticalRocket, &Q::quest_rocket_create, &Q::quest_rocket_remove, "FX_BlockRocket",
     "BlockRocketCreation_1", "BlockRocketCreationH_2", SoundCommon::ROCKET_CREATIVE,
     "BlockRocketCreationH_2", SoundCommon::ROCKET_CREATIVE, 100, 0.5f},
    {BlockType::TNT, &Q::quest_tnt_create, &Q::quest_tnt_remove, "FX_BlockTNT",
     "BlockTNTCreation1", "BlockTNTCreation2", SoundCommon::TNT_ACTION,
     "BlockTNTCreation2", SoundCommon::TNT_ACTION, 150, 0.467f},
    {BlockType::UFO, &Q::quest_ufo_create, &Q::quest_ufo_remove, "FX_Block_W",
     "BlockWildCreation1", "BlockWildCreation1_1", SoundCommon::WILD_CREATION,
     "BlockWildCreation2", SoundCommon::WILD_CREATION, 300, 0},
}};
// clang-format on

}  // namespace

const SpecialTraits* TraitsOf(BlockType type) {
  const auto found = std::ranges::find(kTraits, type, &SpecialTraits::type);
  // The pointer leads into a table that lasts for the whole run, so callers may keep it. A type
  // without a row, such as Normal, ends the search at the end of the table.
  return found == kTraits.end() ? nullptr : &*found;
}
