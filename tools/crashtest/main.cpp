// Kills the game with SIGKILL again and again, online and offline, often between two writes to its
// data folder. It must start every time, with each level, star and coin that it had promised.
// Half of the kills come while a reward is claimed, and the player must end up with exactly what
// one has who was left in peace.
//
//   crashtest --kills 200
//
// Each seed has ten kills, so `--first-seed S --kills 10` repeats one.
#include <fmt/format.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <CLI/CLI.hpp>
#include <nlohmann/json.hpp>

#include "claimant.h"
#include "engine/log.h"
#include "engine/random.h"
#include "rewards.h"
#include "support/temporary_folder.h"
#include "victim.h"

namespace {

constexpr int kKillsOfOneSeed = 10;
constexpr int kLatestFrames[] = {15, 150, 1200};
constexpr int kMostWrites = 12;
constexpr int kKillsOfOneClaimant = 3;
constexpr int kLatestFramesOfAClaim[] = {2, 2, 5, 200};

struct Totals {
  int kills = 0;
  int offline = 0;
  int checks = 0;
  int wins = 0;
  int payments = 0;
  std::map<std::string, int> killsByReward;
  std::map<std::string, std::optional<Holdings>> inPeace;  // What each reward leaves a player with.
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

// It outlives the processes that write to it.
template <class T>
class Shared {
 public:
  Shared()
      : memory(
            mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) {
    if (memory == MAP_FAILED) throw std::runtime_error("cannot share memory");
    new (memory) T;
  }
  Shared(const Shared&) = delete;
  ~Shared() { munmap(memory, sizeof(T)); }

  T& operator*() const { return *static_cast<T*>(memory); }

 private:
  void* memory;
};

bool WasKilled(int status) { return WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL; }

bool KeepsItsPromises(int seed, int kills, Totals& totals) {
  const Shared<Promises> shared;
  Promises& promises = *shared;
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
    if (!WasKilled(run(fate))) {
      fmt::print(stderr, "seed {}: run {} (network {}) failed\n", seed, kill,
                 static_cast<int>(fate.network));
      return false;
    }
    ++totals.kills;
    totals.offline += fate.network == Network::Offline;
  }
  totals.checks += promises.checks;
  totals.wins += promises.wins;
  totals.payments += promises.payments;
  return run({.network = Network::Offline}) == 0 && run({.network = Network::Online}) == 0;
}

// What a player has in the end who is killed up to so often on the way to the reward.
std::optional<Holdings> Collect(const Reward& reward, int kills, Random& random, Totals& totals) {
  const TemporaryFolder folder;
  const Shared<Diary> diary;
  if (InOwnProcess([&] { EarnReward(folder.Path(), reward, *diary); }) != 0) return {};
  const auto run = [&](const Fate& fate) {
    return InOwnProcess([&] { ClaimAndDie(folder.Path(), reward, fate, *diary); });
  };
  for (int kill = 1; kill <= kills; ++kill) {
    const int status =
        run({.seed = random.Next(),
             .network = random.Int(0, 5) == 0 ? Network::FallsSilent : Network::Online,
             .frame = random.Int(1, kLatestFramesOfAClaim[random.Int(0, 4)]),
             .countsFromGain = random.Int(0, 6) > 0,
             .writes = random.Int(0, kMostWrites)});
    if (status == 0) break;
    if (!WasKilled(status)) return {};
    ++totals.kills;
    ++totals.killsByReward[reward.name];
    if (random.Int(0, 3) == 0 && run({.network = Network::Offline}) != 0) return {};
  }
  if (run({.network = Network::Online}) != 0) return {};
  return (*diary).holdings;
}

bool PaysEachRewardOnce(int seed, int kills, Totals& totals) {
  Random random(seed);
  for (const int end = totals.kills + kills; totals.kills < end;) {
    const Reward& reward = Rewards()[random.Int(0, static_cast<int>(Rewards().size()))];
    std::optional<Holdings>& inPeace = totals.inPeace[reward.name];
    if (!inPeace) inPeace = Collect(reward, 0, random, totals);
    const auto harried =
        Collect(reward, std::min(end - totals.kills, kKillsOfOneClaimant), random, totals);
    if (inPeace && harried == inPeace) continue;
    fmt::print(stderr, "seed {}: {} should end with\n  {}\nbut ends with\n  {}\n", seed,
               reward.name, inPeace ? inPeace->Text() : "a failure",
               harried ? harried->Text() : "a failure");
    return false;
  }
  return true;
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

  Totals totals;
  for (int seed = firstSeed; kills > 0; ++seed, kills -= kKillsOfOneSeed) {
    const auto survives = seed % 2 == 1 ? KeepsItsPromises : PaysEachRewardOnce;
    if (!survives(seed, std::min(kills, kKillsOfOneSeed), totals)) totals.failed.push_back(seed);
  }
  const nlohmann::ordered_json summary{
      {"kills", totals.kills},  {"offline", totals.offline},   {"checks", totals.checks},
      {"wins", totals.wins},    {"payments", totals.payments}, {"claims", totals.killsByReward},
      {"failed", totals.failed}};
  fmt::print("{}\n", summary.dump());
  return totals.failed.empty() ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "crashtest: {}\n", error.what());
  return 2;
}
