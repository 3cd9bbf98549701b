// Measures how light the game is on the machine, beside a bare SDL loop in the same window.
//
//   bench                  everything (docs/performance.md says how long that takes)
//   bench --only level     one part, for a profiler
//
// Use a release build. A trial plays the same frames each time, so each frame counts with the best
// of its tries: that leaves the game's own hitches in, and most of what else the machine does out.
#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <CLI/CLI.hpp>
#include <algorithm>
#include <cstdio>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/log.h"
#include "support/virtual_display.h"
#include "trials.h"

namespace {

constexpr int kEarlyLevel = 20, kLateLevel = 200, kLevelsInMean = 5;
constexpr int kShortMap = 90, kLongMap = 5000;

// Runs a trial in a forked child, so that what it loads and allocates is gone before the next. The
// records travel as raw bytes, so they must be plain data. A trial that throws or crashes writes
// none, and the parent then throws.
template <class Trial>
auto InFreshProcess(Trial trial) {
  decltype(trial()) results;
  // A file takes however many records there are, while a pipe could fill up and leave child and
  // parent waiting for each other.
  const std::unique_ptr<FILE, int (*)(FILE*)> file(std::tmpfile(), std::fclose);
  // Text still in the buffer would be copied into the child and could be printed twice.
  std::fflush(stdout);
  const pid_t child = file ? fork() : -1;
  if (child == 0) {
    try {
      results = trial();
    } catch (const std::exception& error) {
      fmt::print(stderr, "bench: {}\n", error.what());
    }
    std::fwrite(results.data(), sizeof results[0], results.size(), file.get());
    _exit(std::fflush(file.get()));
  }
  // The two processes share one file position, which the child's writing left at the end, hence
  // the seek.
  if (child > 0 && waitpid(child, nullptr, 0) == child &&
      std::fseek(file.get(), 0, SEEK_SET) == 0) {
    for (typename decltype(results)::value_type one; std::fread(&one, sizeof one, 1, file.get());) {
      results.push_back(one);
    }
  }
  if (results.empty()) throw std::runtime_error("a trial did not finish");
  return results;
}

// Sorts once for each clock, so the two times may come from different frames. Of 300 frames the
// 50th percentile is index 149, the 99th is 296 and the 100th is 299, the slowest. There must be
// at least one frame, which InFreshProcess sees to.
Took Percentile(std::vector<Took> frames, int percent) {
  const auto of = [&](double Took::* time) {
    std::ranges::sort(frames, {}, time);
    return frames[(frames.size() - 1) * percent / 100].*time;
  };
  return {of(&Took::wall), of(&Took::processor)};
}

Took Median(const std::vector<Took>& frames) { return Percentile(frames, 50); }

class Bench {
 public:
  int tries = 3;
  bool judgesProcessorTime = false;
  nlohmann::ordered_json figures = nlohmann::ordered_json::object();
  bool isAllWithinLimits = true;

  void Start() {
    const Took bare = Row("bare loop, first frame", Best(BareFirstFrame)[0]);
    Ratio("first_frame_ratio", Row("title, first frame", Best(TitleFirstFrame)[0]), bare, 2);
  }

  void Cascade() {
    const Took bare = Row("bare loop, median frame", Median(Best(BareFrames)));
    // This is the only figure here that is held to a limit; the rows below are just printed.
    Ratio("frame_ratio", Row("cascade, median frame", Median(Best(CascadeFrames))), bare, 3);
    Row("the same without OpenGL", Median(Best(CascadeFramesWithoutOpenGL)));
    const std::vector<Took> logic = Best(CascadeLogic);
    Row("cascade logic, median frame", Median(logic));
    Row("cascade logic, 99th percentile", Percentile(logic, 99));
    Row("cascade logic, worst frame", Percentile(logic, 100));
  }

  void Level() {
    const std::vector<Took> frames = Best(LevelFrames);
    const Took median = Row("level, median frame", Median(frames));
    // Both ratios compare the level with its own median. The slowest frame goes into hitch_ratio,
    // while worst_frame_ratio, despite its key, takes the 99th percentile.
    Ratio("hitch_ratio", Row("level, worst frame", Percentile(frames, 100)), median, 10);
    Ratio("worst_frame_ratio", Row("level, 99th percentile", Percentile(frames, 99)), median, 3);
  }

  // Opening a map of 5000 levels may take at most 1.2 times as long as one of 90, so the cost must
  // hardly depend on the length.
  void Map() {
    const auto open = [this](int levels) {
      return Row(fmt::format("lobby with {} levels", levels),
                 Best([=] { return OpenLobby(levels); })[0]);
    };
    const Took shortMap = open(kShortMap);
    Ratio("map_ratio", open(kLongMap), shortMap, 1.2);
  }

  void Dialogs() {
    const auto worst = [this](const char* dialog, auto trial) {
      return Row(fmt::format("{}, worst frame", dialog), Percentile(Best(trial), 100));
    };
    const Took shop = worst("shop", OpenShop);
    // With a limit of 1, the worst frame of these dialogs may not be slower than the shop's.
    Ratio("ranking_ratio", worst("ranking", OpenRanking), shop, 1);
    Ratio("chat_ratio", worst("chat", OpenChat), shop, 1);
  }

  void Memory() {
    // Entry i belongs to level i + 1: the mean up to level 20 uses entries 15 to 19 and is printed
    // as levels 16-20.
    const std::vector<Megabytes> after = InFreshProcess([] { return LongSitting(kLateLevel); });
    // It differs from one level to the next by the tunes and pictures in use, hence a mean.
    const auto meanUpTo = [&after](int level) {
      double sum = 0;
      for (int i = level - kLevelsInMean; i < level; ++i) sum += after[i].resident;
      fmt::print("{:<32}{:>9.1f} MB\n",
                 fmt::format("memory after levels {}-{}", level - kLevelsInMean + 1, level),
                 sum / kLevelsInMean);
      return sum / kLevelsInMean;
    };
    const double early = meanUpTo(kEarlyLevel);
    const double late = meanUpTo(kLateLevel);
    Figure("peak_mb", after.back().peak, 120);
    Figure("memory_growth", late / early, 1.05);
  }

 private:
  // Each frame gets the least wall time and, separately, the least processor time of its tries: 4
  // and 9 ms give 4. Frames are matched by index, so a try of another length throws.
  template <class Trial>
  std::vector<Took> Best(Trial trial) const {
    std::vector<Took> best = InFreshProcess(trial);
    for (int attempt = 1; attempt < tries; ++attempt) {
      const std::vector<Took> again = InFreshProcess(trial);
      if (again.size() != best.size()) throw std::runtime_error("a trial did not repeat itself");
      std::ranges::transform(best, again, best.begin(), [](Took a, Took b) {
        return Took{std::min(a.wall, b.wall), std::min(a.processor, b.processor)};
      });
    }
    return best;
  }

  static Took Row(std::string_view name, Took took) {
    fmt::print("{:<32}{:>12.2f}{:>15.2f}\n", name, took.wall, took.processor);
    return took;
  }

  void Ratio(const char* key, Took over, Took under, double limit) {
    Figure(key, judgesProcessorTime ? over.processor / under.processor : over.wall / under.wall,
           limit);
  }

  void Figure(const char* key, double value, double limit) {
    fmt::print("  {} = {:.2f}, at most {}{}\n", key, value, limit,
               value > limit ? ": TOO HIGH" : "");
    // The limit is applied to the value before rounding: 1.0504 against 1.05 is stored as 1.05 and
    // still fails.
    figures[key] = std::round(value * 1000) / 1000;
    isAllWithinLimits = isAllWithinLimits && value <= limit;
  }
};

// Parts run in this order, whatever the order given to --only. A new name must also go into the
// IsMember list in main, or --only rejects it.
constexpr std::pair<std::string_view, void (Bench::*)()> kParts[] = {
    {"start", &Bench::Start}, {"cascade", &Bench::Cascade}, {"level", &Bench::Level},
    {"map", &Bench::Map},     {"dialogs", &Bench::Dialogs}, {"memory", &Bench::Memory}};

}  // namespace

// Exits with 0 when the measured figures are within their limits, 1 when one is not, and 2 when a
// trial or the display failed.
int main(int argc, char** argv) try {
  Bench bench;
  std::vector<std::string> only;
  CLI::App app("Measures the game's speed and memory. Without a display it starts Xvfb.");
  app.add_option("--only", only, "Parts to run")
      ->delimiter(',')
      ->check(CLI::IsMember({"start", "cascade", "level", "map", "dialogs", "memory"}));
  app.add_option("--tries", bench.tries, "Of each timed trial")->check(CLI::PositiveNumber);
  app.add_flag("--processor-time", bench.judgesProcessorTime,
               "Takes the ratios from processor time, for a machine that is busy with other work");
  CLI11_PARSE(app, argc, argv);

  SetLogLevel(LogLevel::Error);
  // Waiting for the display would hide what a frame costs.
  setenv("SDL_RENDER_VSYNC", "0", 1);
  try {
    // Must be up before the first part forks, and lives until the last one has ended.
    std::optional<VirtualDisplay> display;
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) display.emplace(1920, 1080);
    fmt::print("{:<32}{:>12}{:>15}\n", "", "wall ms", "processor ms");
    for (const auto& [name, measure] : kParts) {
      if (only.empty() || std::ranges::count(only, name) > 0) (bench.*measure)();
    }
  } catch (const std::exception& error) {
    fmt::print(stderr, "bench: {}\n", error.what());
    return 2;
  }
  fmt::print("{}\n", bench.figures.dump());
  return bench.isAllWithinLimits ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "bench: {}\n", error.what());
  return 2;
}
