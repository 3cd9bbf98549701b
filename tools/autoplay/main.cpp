// Plays levels without a window, to see whether they can be won and whether the game ever hangs.
//
//   autoplay --levels 1-15 --seeds 20 --jobs 4
//
// Levels are read from their sources, so a change to one needs no build. Each play has a process of
// its own, so a crash costs that play only, and `--first-seed S --seeds 1` repeats it.
//
//   autoplay --campaign --seeds 3 --jobs 3 --pictures road
//
// plays the whole game instead, as campaign/campaign.h describes.
#include <fmt/format.h>

#include <CLI/CLI.hpp>
#include <algorithm>
#include <cstdio>
#include <fstream>
#include <nlohmann/json.hpp>
#include <numeric>
#include <span>

#include "campaign/campaign.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/strings.h"
#include "processes.h"
#include "puzzle/board/level_text.h"
#include "trial.h"

namespace {

// A play that takes this long is in an endless loop within one frame.
constexpr unsigned kSecondsForOnePlay = 300;

struct Arguments {
  std::string levels = "1-9999";
  int seeds = 5;
  int firstSeed = 1;
  int jobs = 1;
  bool isTreasure = false;
  bool isCampaign = false;
  bool isTraced = false;
  std::string folder;
  std::string pictures;
  std::string plays;
};

// Gaps in the range are skipped, so the default of 1-9999 takes whatever the folder has, but a
// range without a single level throws. The result is therefore never empty, as Autoplay needs for
// levels.back(). A source that does not parse ends the whole run.
std::vector<LevelSource> ReadLevels(const Arguments& arguments) {
  const std::vector<int> range = SplitInts(arguments.levels, '-');
  if (range.empty()) throw std::runtime_error("--levels takes a number or a range, such as 1-15");
  std::filesystem::path folder = arguments.folder;
  if (folder.empty()) folder = AssetPath(arguments.isTreasure ? "levels/treasure" : "levels");

  std::vector<LevelSource> levels;
  // A lone number is both front and back. File names have at least three digits: 7 is read from
  // 007.txt, 1234 from 1234.txt.
  for (int number = range.front(); number <= range.back(); ++number) {
    const std::filesystem::path file = folder / fmt::format("{:03}.txt", number);
    const std::optional<std::string> text = ReadWholeFile(file);
    if (!text) continue;
    try {
      levels.push_back(ParseLevelText(*text, number));
    } catch (const LevelTextError& error) {
      throw std::runtime_error(fmt::format("{}:{}: {}", file.string(), error.line, error.what()));
    }
  }
  if (levels.empty())
    throw std::runtime_error(fmt::format("no such levels in {}", folder.string()));
  return levels;
}

// Of the won or of the lost plays, in rising order.
std::vector<int> Sorted(std::span<const Outcome> plays, bool won, int Outcome::* field) {
  std::vector<int> values;
  for (const Outcome& play : plays) {
    // Crashed plays come back as all zeros and stuck ones stopped halfway, so both are left out of
    // either group, or they would distort the means.
    if (play.isDone && !play.isStuck && play.isWon == won) values.push_back(play.*field);
  }
  std::ranges::sort(values);
  return values;
}

std::string Mean(const std::vector<int>& values) {
  if (values.empty()) return "-";
  return fmt::format("{:.1f}", std::accumulate(values.begin(), values.end(), 0.0) /
                                   static_cast<double>(values.size()));
}

constexpr auto kRow = "{:>5} {:>5} {:>5} {:>10} {:>5}  {:>26} {:>16}\n";

// Expects at least one play. The share of wins counts crashed and stuck plays in the total and is
// rounded down: 2 of 3 is 66%. The middle score is at index size / 2, so of four scores it is the
// third.
void PrintRow(const LevelSource& level, std::span<const Outcome> plays) {
  const std::vector<int> scores = Sorted(plays, true, &Outcome::score);
  fmt::print(
      kRow, level.record.gid, level.record.moves,
      fmt::format("{}%", 100 * scores.size() / plays.size()),
      Mean(Sorted(plays, true, &Outcome::movesLeft)), Mean(Sorted(plays, true, &Outcome::stars)),
      scores.empty()
          ? "-"
          : fmt::format("{} / {} / {}", scores.front(), scores[scores.size() / 2], scores.back()),
      Mean(Sorted(plays, false, &Outcome::goalsLeft)));
}

// Answers whether every play was sound.
bool Report(const std::vector<Trial>& trials, std::span<const Outcome> outcomes,
            std::size_t seeds) {
  // Relies on the order in which Autoplay makes the trials: all seeds of a level side by side, and
  // outcome i belonging to trial i. With 5 seeds the second row covers outcomes 5 to 9 and takes
  // its level from trial 5.
  std::vector<int> unwon;
  fmt::print(kRow, "level", "moves", "won", "moves left", "stars", "score: low / middle / high",
             "short when lost");
  for (std::size_t first = 0; first < trials.size(); first += seeds) {
    const std::span plays = outcomes.subspan(first, seeds);
    PrintRow(*trials[first].level, plays);
    // Lists a level that no seed won, be the plays lost, stuck or crashed. This alone does not
    // make the run unsound.
    if (std::ranges::none_of(plays, &Outcome::isWon))
      unwon.push_back(trials[first].level->record.gid);
  }

  int errors = 0;
  double gameSeconds = 0;
  double processorSeconds = 0;
  for (std::size_t i = 0; i < trials.size(); ++i) {
    const Outcome& play = outcomes[i];
    // A crashed play has no count of its own to give, so it adds one error, which is enough to
    // make the answer false.
    errors += play.isDone ? play.errors : 1;
    gameSeconds += play.gameSeconds;
    processorSeconds += play.processorSeconds;
    if (play.isDone && !play.isStuck && play.errors == 0) continue;
    fmt::print("level {} seed {}: {} {}\n", trials[i].level->record.gid, trials[i].seed,
               !play.isDone   ? "CRASHED"
               : play.isStuck ? "STUCK"
                              : "ERROR",
               play.trouble.data());
  }
  const auto stuck = std::ranges::count_if(outcomes, &Outcome::isStuck);
  // The speedup is seconds in the game per second of processor time: 300 over 8 gives 37.5. It is
  // 0 when every play crashed, since nothing was then measured.
  const nlohmann::ordered_json summary{
      {"plays", trials.size()},
      {"wins", std::ranges::count_if(outcomes, &Outcome::isWon)},
      {"stuck", stuck},
      {"errors", errors},
      {"unwon", unwon},
      {"speedup", processorSeconds > 0 ? std::round(gameSeconds / processorSeconds * 10) / 10 : 0}};
  fmt::print("{}\n", summary.dump());
  return stuck == 0 && errors == 0;
}

void SavePlays(const std::string& path, const std::vector<Trial>& trials,
               std::span<const Outcome> outcomes) {
  std::ofstream file(path);
  file << "level,seed,won,moves_left,score,goals_left\n";
  for (std::size_t i = 0; i < trials.size(); ++i) {
    const Outcome& play = outcomes[i];
    file << fmt::format("{},{},{:d},{},{},{}\n", trials[i].level->record.gid, trials[i].seed,
                        play.isWon, play.movesLeft, play.score, play.goalsLeft);
  }
  // Failures to open or to write only set the stream's state, so this one test after a flush
  // catches both.
  if (!file.flush()) throw std::runtime_error(fmt::format("cannot write {}", path));
}

bool Autoplay(const Arguments& arguments) {
  const std::vector<LevelSource> levels = ReadLevels(arguments);
  const bool wantsPictures = !arguments.pictures.empty();
  // Without --pictures there must still be a place for the picture of a play that goes wrong,
  // hence the temporary folder.
  const std::filesystem::path pictures =
      wantsPictures ? std::filesystem::path(arguments.pictures)
                    : std::filesystem::temp_directory_path() / "fennelwick-autoplay";
  // Of the range only the end matters here: 10-15 also starts with a new player, who goes on to
  // level 15.
  if (arguments.isCampaign) {
    return PlayCampaign({.seed = arguments.firstSeed,
                         .lastLevel = levels.back().record.gid,
                         .pictures = pictures,
                         .picturesAll = wantsPictures,
                         .isTraced = arguments.isTraced},
                        arguments.seeds, arguments.jobs);
  }
  std::vector<Trial> trials;
  for (const LevelSource& level : levels) {
    for (int i = 0; i < arguments.seeds; ++i) {
      // Trials point into `levels`, which must not change or go while they are in use. Seeds count
      // up from the first: from 3, two seeds give each level 3 and 4.
      trials.push_back({&level, arguments.firstSeed + i, arguments.isTreasure, pictures,
                        wantsPictures && i == 0});
    }
  }
  // Each call happens in a forked child with its own copy of the trials and levels, so only the
  // returned Outcome gets back.
  const std::vector<Outcome> outcomes =
      RunApart(trials.size(), arguments.jobs, kSecondsForOnePlay,
               [&](std::size_t i) { return RunTrial(trials[i]); });
  const bool isSound = Report(trials, outcomes, arguments.seeds);
  if (!arguments.plays.empty()) SavePlays(arguments.plays, trials, outcomes);
  return isSound;
}

}  // namespace

// Exits with 0 or 1 by what Autoplay answers, and with 2 when something threw. For plays of single
// levels, 1 means that one got stuck, crashed or logged an error; a lost play does not count.
int main(int argc, char** argv) try {
  Arguments arguments;
  CLI::App app("Plays levels without a window, through real touch input.");
  app.add_option("--levels", arguments.levels,
                 "A level, or a range such as 1-15; all if not given");
  app.add_option("--seeds", arguments.seeds, "Plays of each level")->check(CLI::PositiveNumber);
  app.add_option("--first-seed", arguments.firstSeed, "The seed of each level's first play");
  app.add_option("--jobs", arguments.jobs, "Plays at a time")->check(CLI::PositiveNumber);
  app.add_flag("--treasure", arguments.isTreasure, "The levels of the treasure hunt");
  app.add_option("--folder", arguments.folder, "Level sources other than the game's");
  app.add_option("--pictures", arguments.pictures,
                 "Where to save each level's start and end, or each screen of a campaign");
  app.add_option("--plays", arguments.plays, "A CSV file to write, with a line for each play");
  // The excluded options are looked up by name at once, so they must have been added before this
  // one.
  CLI::Option* campaign =
      app.add_flag("--campaign", arguments.isCampaign,
                   "A new player for each seed, from the first launch to the last of the levels")
          ->excludes("--treasure", "--folder", "--plays");
  app.add_flag("--trace", arguments.isTraced, "Print the diary of each campaign")->needs(campaign);
  CLI11_PARSE(app, argc, argv);

  SetLogLevel(LogLevel::Off);
  return Autoplay(arguments) ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "autoplay: {}\n", error.what());
  return 2;
}
