// Kills the game with SIGKILL again and again, online and offline, often between two writes to its
// data folder. It must start every time, with each level, star and coin that it had promised.
//
//   crashtest --kills 200
//
// A player lives through a few kills on one data folder; `--first-seed S --kills 10` repeats one.
#include <fmt/format.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <CLI/CLI.hpp>
#include <nlohmann/json.hpp>

#include "engine/log.h"
#include "engine/random.h"
#include "support/temporary_folder.h"
#include "victim.h"

namespace {

constexpr int kKillsOfOnePlayer = 10;
constexpr int kLatestFrames[] = {15, 150, 1200};
constexpr int kMostWrites = 12;

struct Totals {
  int kills = 0;
  int offline = 0;
  int checks = 0;
  int wins = 0;
  int payments = 0;
  std::vector<int> failed;
};

// Answers the status with which the process ended.
int InOwnProcess(const std::function<void()>& work) {
  const pid_t child = fork();
  if (child == 0) {
    try {
      work();
      _exit(0);
    } catch (const std::exception& error) {
      fmt::print(stderr, "{}\n", error.what());
      _exit(1);
    }
  }
  int status = -1;
  if (child > 0) waitpid(child, &status, 0);
  return status;
}

bool SurvivesKills(int seed, int kills, Promises& promises, Totals& totals) {
  const TemporaryFolder folder;
  Random random(seed);
  if (InOwnProcess([&] { CreatePlayer(folder.Path(), 2 + seed * 7 % 50); }) != 0) return false;
  const auto run = [&](const Fate& fate) {
    return InOwnProcess([&] { LiveAndDie(folder.Path(), fate, promises); });
  };
  for (int kill = 1; kill <= kills; ++kill) {
    const Fate fate{.seed = random.Next(),
                    .network = static_cast<Network>(random.Int(0, 3)),
                    .frame = random.Int(1, kLatestFrames[random.Int(0, 3)]),
                    .countsFromGain = random.Int(0, 3) > 0,
                    .writes = random.Int(0, 2) * random.Int(1, kMostWrites)};
    const int status = run(fate);
    if (!WIFSIGNALED(status) || WTERMSIG(status) != SIGKILL) {
      fmt::print(stderr, "seed {}: run {} (network {}) failed\n", seed, kill,
                 static_cast<int>(fate.network));
      return false;
    }
    ++totals.kills;
    totals.offline += fate.network == Network::Offline;
  }
  return run({.network = Network::Offline}) == 0 && run({.network = Network::Online}) == 0;
}

}  // namespace

int main(int argc, char** argv) try {
  int kills = 20;
  int firstSeed = 1;
  CLI::App app("Kills the game at random moments, and sees that nothing is lost.");
  app.add_option("--kills", kills, "How often")->check(CLI::PositiveNumber);
  app.add_option("--first-seed", firstSeed, "The seed of the first player");
  CLI11_PARSE(app, argc, argv);
  SetLogLevel(LogLevel::Off);

  void* shared =
      mmap(nullptr, sizeof(Promises), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  if (shared == MAP_FAILED) return 2;
  Totals totals;
  for (int seed = firstSeed; kills > 0; ++seed, kills -= kKillsOfOnePlayer) {
    Promises& promises = *new (shared) Promises;
    if (!SurvivesKills(seed, std::min(kills, kKillsOfOnePlayer), promises, totals)) {
      totals.failed.push_back(seed);
    }
    totals.checks += promises.checks;
    totals.wins += promises.wins;
    totals.payments += promises.payments;
  }
  const nlohmann::ordered_json summary{{"kills", totals.kills},       {"offline", totals.offline},
                                       {"checks", totals.checks},     {"wins", totals.wins},
                                       {"payments", totals.payments}, {"failed", totals.failed}};
  fmt::print("{}\n", summary.dump());
  return totals.failed.empty() ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "crashtest: {}\n", error.what());
  return 2;
}
