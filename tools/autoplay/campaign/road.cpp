/*
 * Takes one simulated player through the game in a loop of sittings and pauses, until their level
 * passes the road's last one. Travel builds the game and the log capture, hands both to Walk, and
 * turns an exception into a diary entry, so a road that got stuck returns an Arrival too. The
 * diary inside the game holds that Arrival, which the steps fill in as they go.
 */
#include "road.h"

#include <fmt/format.h>

#include "diary.h"
#include "engine/log.h"
#include "engine/random.h"
#include "holdings.h"
#include "net/network_manager.h"
#include "sitting.h"
#include "support/sign_in.h"

namespace {

constexpr int kHoursADay = 24;
constexpr int kFewestPlays = 4, kMostPlays = 9;
// The clock starts at noon. On one day in so many the player comes again in the evening.
constexpr int kDaysPerEvening = 4;
constexpr int kHoursToEvening = 6;
constexpr int kLevelOfTheHoliday = 55;
constexpr int kDaysAway = 7;
constexpr int kMostDays = 120;

class WatchedGame final : public Game {
 public:
  explicit WatchedGame(const Road& road)
      : Game({.seed = static_cast<std::uint64_t>(road.seed),
              .screenSize = road.seed % 3 == 0 ? kLongScreen : kShortScreen}),
        diary(*this, road) {}

  Diary diary;

 private:
  void RunFrame() override {
    Game::RunFrame();
    diary.WatchRewards();
  }
};

void TakeStock(Diary& diary) {
  const Holdings here(*NetworkManager::userInfo());
  const Holdings there(PlayerOnServer());
  diary.Note("leaves with " + here.Describe());
  if (here != there) {
    diary.Complain(
        fmt::format("the device has {}, but the server {}", here.Describe(), there.Describe()));
  }
  diary.arrival.level = here.level;
  diary.arrival.coins = here.coins;
  diary.arrival.items = here.ItemCount();
}

void Walk(WatchedGame& game, const Road& road, LogCapture& log) {
  Diary& diary = game.diary;
  Random random(~static_cast<std::uint64_t>(road.seed));
  bool hasBeenAway = false;
  for (int hour = 0; hour < kMostDays * kHoursADay;) {
    diary.arrival.days = hour / kHoursADay + 1;
    Sitting(game, diary, road.lastLevel, random.Int(kFewestPlays, kMostPlays + 1)).Play();
    TakeStock(diary);
    for (const std::string& error : log.TakeErrors()) diary.Complain(error);
    log.Clear();
    if (diary.arrival.level > road.lastLevel) return diary.See("Arrival");

    // At hour 30 this is 6, an evening, so the pause of 18 leads to hour 48, the next noon.
    const int sinceNoon = hour % kHoursADay;
    int pause = kHoursADay - sinceNoon;
    // The flag is exchanged only once the level is reached, so the week is added a single time:
    // from noon, 24 + 168 = 192 hours.
    if (diary.arrival.level >= kLevelOfTheHoliday && !std::exchange(hasBeenAway, true)) {
      pause += kDaysAway * kHoursADay;
    } else if (sinceNoon == 0 && random.Int(0, kDaysPerEvening) == 0) {
      pause = kHoursToEvening;
    }
    game.Restart(pause);
    hour += pause;
  }
  throw std::runtime_error("the road does not end");
}

}  // namespace

Arrival Travel(const Road& road) {
  LogCapture log;
  WatchedGame game(road);
  try {
    Walk(game, road, log);
  } catch (const std::exception& problem) {
    // For a sitting that threw, Walk did not get to collect the errors, so they are taken here.
    for (const std::string& error : log.TakeErrors()) game.diary.Complain(error);
    game.diary.GiveUp(problem.what());
  }
  game.diary.arrival.isDone = true;
  return game.diary.arrival;
}
