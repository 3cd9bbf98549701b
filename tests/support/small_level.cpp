/*
 * Swaps one level's record for a four by four board written as text, then loads the game scene on
 * it. The move is fixed to that board, so the two must change together.
 */
#include "support/small_level.h"

#include <fmt/format.h>

#include "core/game_global_data.h"
#include "net/network_manager.h"
#include "support/play.h"

void EnterSmallLevel(Game& game, int level, std::string_view rules, std::array<int, 3> starScores) {
  const std::string text =
      fmt::format("board / R R B G / G Y R O / K O K P / O K O P / stars {} {} {} / {}",
                  starScores[0], starScores[1], starScores[2], rules);
  // Levels count from 1 and the list from 0: level 5 replaces element 4.
  NetworkManager::levelInfoList().at(level - 1) = Board(text, level).record;
  NetworkManager::tutorialList().clear();
  Globals().NowPlayLevel = level;
  WaitForRest(game.Load("GamePlay"));
}

void MakeSmallLevelMove(Game& game) {
  // Swaps the R of the second row with the B above it, so the top row R R B G becomes R R R G.
  game.Drag(ScreenPositionOf({2, 1}), ScreenPositionOf({2, 0}), 1);
}
