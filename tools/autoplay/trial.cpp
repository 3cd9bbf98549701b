/*
 * Plays one level in the current process and gathers what came of it in an Outcome of fixed size.
 * The game is built under a log capture, played to its end, and then read through its managers,
 * whether the play was won, lost or cut short by an exception. An error or exception also leaves a
 * picture, whose path opens the trouble text.
 */
#include "trial.h"

#include <fmt/format.h>

#include <ctime>
#include <numeric>

#include "core/game_global_data.h"
#include "engine/log.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "support/auto_player.h"
#include "support/play.h"

namespace {

std::filesystem::path Photograph(Game& game, const Trial& trial, std::string_view moment) {
  std::filesystem::create_directories(trial.pictures);
  const std::filesystem::path file =
      trial.pictures / fmt::format("{}-{:03}-seed-{}-{}.png",
                                   trial.isTreasure ? "treasure" : "level", trial.level->record.gid,
                                   trial.seed, moment);
  game.SavePicture(file);
  return file;
}

}  // namespace

Outcome RunTrial(const Trial& trial) {
  const std::clock_t began = std::clock();
  LogCapture log;
  PlayedLevel game(*trial.level, {.seed = static_cast<std::uint64_t>(trial.seed),
                                  .isTreasure = trial.isTreasure,
                                  .waitsForFirstTurn = false});
  // Set at the start, yet the parent sees it only if this function returns, as RunApart stores the
  // result afterwards.
  Outcome outcome{.isDone = true};
  std::string trouble;
  try {
    if (trial.picturesAll) Photograph(game.UntilAtRest().Run(0.5), trial, "start");
    outcome.isWon = PlayToTheEnd(game);
    if (trial.picturesAll) Photograph(game, trial, "end");
  } catch (const std::exception& problem) {
    outcome.isStuck = true;
    trouble = problem.what();
  }

  // Taken before the trouble picture, so what saving that logs is not counted.
  const std::vector<std::string> errors = log.TakeErrors();
  outcome.errors = static_cast<int>(errors.size());
  if (!errors.empty()) trouble = fmt::format("{} {}", errors.front(), trouble);
  if (!trouble.empty())
    trouble = fmt::format("{}\n    {}", Photograph(game, trial, "trouble").string(), trouble);
  // Copies at most 599 characters into the zeroed 600, so a zero ends the text that Report prints.
  trouble.copy(outcome.trouble.data(), outcome.trouble.size() - 1);

  const auto& goals = GoalManager::Instance()->colCount;
  outcome.goalsLeft = std::accumulate(goals.begin(), goals.end(), 0);
  outcome.movesLeft = Globals().remainMoveCount;
  outcome.score = game.Score();
  outcome.stars = ScoreManager::Instance()->TrophyIndex;
  outcome.gameSeconds = game.clock.Seconds();
  outcome.processorSeconds = static_cast<double>(std::clock() - began) / CLOCKS_PER_SEC;
  return outcome;
}
