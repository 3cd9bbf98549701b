// What a player can bring into a level.
#pragma once

// The one-clear event's reward ids are these numbers plus one.
enum class BoosterType { BOOMERANG, ROCKET, TNT, TURTLE, UF0, MOVE3, MOVE1, MAX };

inline constexpr int kBoosterTypeCount = static_cast<int>(BoosterType::MAX);
