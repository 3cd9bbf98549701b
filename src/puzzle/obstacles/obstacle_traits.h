// What sets the kinds of obstacles apart for those who ask about them rather than to them. Every
// kind has a row, also those that are only a goal's name for something else.
#pragma once

#include <cstddef>
#include <iterator>

#include "core/board/hexa_object_define.h"

struct ObstacleTraits {
  ObstacleType type;
  // A level may place it, drop it or queue it.
  bool isPiece;
  // An item may be used on it even without a cover.
  bool takesItems;
  // Counted for a goal, its picture flies to the panel. Others are taken off the number at once, or
  // fly by themselves.
  bool fliesToPanel;
  // A goal can ask for no more of it than the board starts with.
  bool isLimited;
};

// clang-format off
inline constexpr ObstacleTraits kObstacleTraits[] = {
    //                                   piece  items  flies  limited
    {ObstacleType::None,                 false, false, false, false},
    {ObstacleType::WoodBlock,            true,  true,  true,  true},
    {ObstacleType::JackInTheBox,         true,  true,  false, false},
    {ObstacleType::TeddyBear,            true,  false, true,  true},
    {ObstacleType::Shield,               true,  true,  true,  false},
    {ObstacleType::Nibs,                 false, false, true,  true},
    {ObstacleType::MiddleLayerObstacle,  false, false, true,  true},
    {ObstacleType::BringDown_1,          true,  false, true,  false},
    {ObstacleType::SplashTile,           false, false, false, false},
    {ObstacleType::ButtonBlock,          true,  true,  false, true},
    {ObstacleType::ButtonBlock_2,        true,  true,  false, true},
    {ObstacleType::Popcorn,              true,  true,  true,  true},
    {ObstacleType::Bubble,               true,  false, true,  false},
    {ObstacleType::Yarn,                 true,  true,  true,  true},
    {ObstacleType::YarnNear,             true,  true,  false, false},
    {ObstacleType::PocketBall,           true,  false, false, false},
    {ObstacleType::BubbleFish,           true,  true,  false, false},
    {ObstacleType::Pumpkin,              true,  true,  true,  false},
    {ObstacleType::PumpkinNear,          true,  true,  false, false},
    {ObstacleType::MagicPotion,          true,  true,  false, false},
};
// clang-format on

static_assert(
    [] {
      int kind = 0;
      for (const ObstacleTraits& row : kObstacleTraits) {
        if (static_cast<int>(row.type) != kind++) return false;
      }
      return kind == static_cast<int>(ObstacleType::OBSTACLE_MAX);
    }(),
    "every ObstacleType needs its row, in the order of their numbers");

// A kind that does not exist, as a level from outside may name, has no trait.
constexpr const ObstacleTraits& TraitsOf(ObstacleType type) {
  const auto kind = static_cast<std::size_t>(type);
  return kObstacleTraits[kind < std::size(kObstacleTraits) ? kind : 0];
}
