/*
 * Keeps one table of countdowns by key for the run, and each countdown checks every frame how many
 * whole seconds have passed. Those seconds are taken off its time, and the listeners then get the
 * new value. The functions of the namespace find a countdown by key and pass the call on, while
 * the parse functions only turn seconds into text.
 */
#include "core/time_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "engine/log.h"
#include "engine/run.h"
#include "engine/timer.h"

namespace {

constexpr int kMinute = 60;
constexpr int kHour = 60 * kMinute;
constexpr int kDay = 24 * kHour;

struct Countdowns {
  std::map<std::string, TimeCounter, std::less<>> byKey;
};

}  // namespace

TimeCounter::TimeCounter(int time) : currentTime(time) {
  interval = EveryFrame(this, &TimeCounter::Tick);
}

void TimeCounter::refreshTime(int time) {
  // Discards the seconds gathered so far, which would otherwise be taken off the new time at the
  // next tick.
  passed.Take();
  currentTime = time;
}

void TimeCounter::AddIntervalListener(Callback<int> tickCallBack) {
  intervalCallBack.Add(std::move(tickCallBack));
}

void TimeCounter::RemoveIntervalListener(const Owner& listener) {
  intervalCallBack.Remove(listener);
}

void TimeCounter::Dispose() {
  interval.Cancel();
  intervalCallBack.Clear();
  currentTime = 0;
  isPause = false;
}

void TimeCounter::Tick() {
  // Taken before the pause is tested, so seconds that pass during a pause are dropped and not
  // charged on resuming.
  const int seconds = passed.Take();
  if (seconds == 0 || isPause || currentTime < 0) return;
  // Stops at -1, which is reported once, as the test above then ends each later tick. With 3 left
  // and 5 seconds passed, listeners get a single -1.
  currentTime = std::max(currentTime - seconds, -1);
  intervalCallBack(currentTime);
}

namespace TimeManager {

void Add(std::string_view key, int time) {
  const auto [entry, isNew] = RunState<Countdowns>().byKey.try_emplace(std::string(key), time);
  if (isNew) {
    entry->second.Start();
  } else {
    // Listeners stay attached, and a paused countdown stays paused.
    entry->second.refreshTime(time);
  }
}

void Remove(std::string_view key) { RunState<Countdowns>().byKey.erase(std::string(key)); }

bool HasTimer(std::string_view key) { return RunState<Countdowns>().byKey.contains(key); }

void RefreshTime(std::string_view key, int time) {
  if (const auto counter = getTimeCounter(key)) counter->refreshTime(time);
}

Ref<TimeCounter> getTimeCounter(std::string_view key) {
  auto& counters = RunState<Countdowns>().byKey;
  const auto found = counters.find(key);
  return found == counters.end() ? nullptr : &found->second;
}

int getRemainTime(std::string_view key) {
  if (const auto counter = getTimeCounter(key)) return counter->getRemainTime();
  LogError("등록된 시간이 없음");
  return 0;
}

void AddTickListener(std::string_view key, Callback<int> tickListener) {
  if (const auto counter = getTimeCounter(key)) {
    counter->AddIntervalListener(std::move(tickListener));
  }
}

void RemoveTickListener(std::string_view key, const Owner& listener) {
  if (const auto counter = getTimeCounter(key)) counter->RemoveIntervalListener(listener);
}

std::string MakeTwoDigit(int n) { return fmt::format("{:02}", n); }

std::string parseMinSec(int sec) {
  return MakeTwoDigit(sec / kMinute) + ":" + MakeTwoDigit(sec % kMinute);
}

std::string parseHourMinSec(int sec) {
  // 3725 seconds are 1 hour and 125 seconds over, which parseMinSec turns into 02:05.
  return MakeTwoDigit(sec / kHour) + ":" + parseMinSec(sec % kHour);
}

std::string parseDayHourMinSec(int sec) {
  // Exactly one day still reads 24:00:00; one second more gives 1D00:00:01.
  if (sec <= kDay) return parseHourMinSec(sec);
  return fmt::format("{}D{}", sec / kDay, parseHourMinSec(sec % kDay));
}

}  // namespace TimeManager
