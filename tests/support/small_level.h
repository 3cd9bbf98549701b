// A level that one move decides, for the tests of what comes after it.
#pragma once

#include <array>
#include <string_view>

class Game;

// Rules, by what the one move of MakeSmallLevelMove then does.
inline constexpr char kWins[] = "moves 1 / goals red 3";
inline constexpr char kRunsOut[] = "moves 1 / goals red 90";
inline constexpr char kGoesOn[] = "moves 9 / goals red 90";

// Puts it in the place of that level, and returns at its first turn.
void EnterSmallLevel(Game& game, int level, std::string_view rules,
                     std::array<int, 3> starScores = {10, 20, 30});
// Matches three red pieces.
void MakeSmallLevelMove(Game& game);
