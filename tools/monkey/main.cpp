// Lets a seeded monkey loose on the whole game. Nothing may crash or log an error, the map must
// stay within reach, and coins, lives and items must not fall below 0. At the end it says
// what it reached, and which dialogs it did not open.
//
//   monkey --seeds 96 --minutes 5 --jobs 3
//
// Each seed has a process of its own, and `--first-seed S --seeds 1 --trace` repeats it aloud.
#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <CLI/CLI.hpp>
#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

#include "dialogs.h"
#include "monkey.h"

namespace {

struct Arguments {
  int seeds = 4;
  int firstSeed = 1;
  double minutes = 5;
  int jobs = 1;
  bool isTraced = false;
};

// The monkey lives outside the try block, so after a throw the game is still there to be pictured
// and described. The tally is written either way, and a failed seed still counts for what it
// reached.
bool PlaySeed(const Arguments& arguments, int seed, const std::filesystem::path& tallyFile) {
  Monkey monkey(seed, arguments.isTraced);
  bool isSound = true;
  try {
    monkey.Play(arguments.minutes * 60);
  } catch (const std::exception& error) {
    isSound = false;
    const auto picture =
        std::filesystem::temp_directory_path() / fmt::format("monkey-{}.png", seed);
    monkey.game.SavePicture(picture, 0.5f);
    fmt::print(stderr, "{}\nseed {}: {} ({})\n", monkey.Describe(), seed, error.what(),
               picture.string());
  }
  monkey.reached["game seconds"] = static_cast<int>(monkey.secondsPlayed);
  std::ofstream(tallyFile) << nlohmann::json(monkey.reached);
  return isSound;
}

// A process that died before writing its tally leaves no file; its seed then adds nothing here and
// shows up only among the failed.
void AddTally(Tally& total, const std::filesystem::path& tallyFile) {
  std::ifstream file(tallyFile);
  if (!file) return;
  for (const auto& [name, count] : nlohmann::json::parse(file).get<Tally>()) total[name] += count;
}

// One loop both starts and collects. With 4 seeds and 3 jobs it forks three, waits until one of
// them ends, forks the fourth, then waits for the rest. Until the loop is over it prints to stderr
// only: text still buffered for stdout would be copied into later children and printed again when
// they exit.
bool PlayAll(const Arguments& arguments) {
  const TemporaryFolder folder;
  const auto tallyFile = [&](int seed) { return folder.Path() / std::to_string(seed); };
  std::map<pid_t, int> running;
  std::vector<int> failed;
  Tally total;
  const int end = arguments.firstSeed + arguments.seeds;
  for (int next = arguments.firstSeed; next < end || !running.empty();) {
    if (next < end && std::ssize(running) < arguments.jobs) {
      const pid_t child = fork();
      if (child < 0) throw std::runtime_error("cannot start a process");
      // The child must end here, or it would go on forking seeds itself. std::exit does not
      // destroy the locals of this function, so the child's copy of the folder is left alone.
      if (child == 0) std::exit(PlaySeed(arguments, next, tallyFile(next)) ? 0 : 1);
      running[child] = next++;
      continue;
    }
    int status = 0;
    // Children end in any order, so the process id leads back to the seed.
    const int seed = running.extract(wait(&status)).mapped();
    AddTally(total, tallyFile(seed));
    // The raw status is nonzero for an exit code of 1 and also for a child killed by a signal.
    if (status != 0) failed.push_back(seed);
    fmt::print(stderr, "seed {} {}\n", seed, status == 0 ? "is sound" : "FAILED");
  }
  for (const auto& [name, count] : total) fmt::print("{:7} {}\n", count, name);
  const std::vector<std::string> missed = ReportUnopenedDialogs(total);
  // Seconds divided by 36 are hundredths of an hour: 1200 seconds give 33.3, cut to 33, hence
  // 0.33.
  const nlohmann::ordered_json summary{
      {"seeds", arguments.seeds},
      {"game_hours", std::floor(total["game seconds"] / 36.0) / 100},
      {"missed", missed},
      {"failed", failed}};
  fmt::print("{}\n", summary.dump());
  return failed.empty();
}

}  // namespace

int main(int argc, char** argv) try {
  Arguments arguments;
  CLI::App app("Plays the whole game at random, on an unreliable phone.");
  app.add_option("--seeds", arguments.seeds, "How many monkeys")->check(CLI::PositiveNumber);
  app.add_option("--first-seed", arguments.firstSeed, "The seed of the first");
  app.add_option("--minutes", arguments.minutes, "Game time for each");
  app.add_option("--jobs", arguments.jobs, "Monkeys at a time")->check(CLI::PositiveNumber);
  app.add_flag("--trace", arguments.isTraced, "Print every deed and the game's log");
  CLI11_PARSE(app, argc, argv);

  // Set before the first fork, so that each child inherits it.
  SetLogLevel(arguments.isTraced ? LogLevel::Info : LogLevel::Off);
  return PlayAll(arguments) ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "monkey: {}\n", error.what());
  return 2;
}
