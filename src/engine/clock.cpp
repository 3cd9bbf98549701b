/*
 * Answers questions about time from the engine's clock and turns Unix time into calendar fields
 * and back. The game and frame times are values that the engine holds, while the wall clock and
 * the time with sleep are asked of the clock at each call. DateTime carries no time zone: its
 * conversions treat the fields as UTC, and LocalNow gets local fields by shifting the moment
 * beforehand.
 */
#include "engine/clock.h"

#include <chrono>
#include <cmath>
#include <ctime>

#include "engine/engine.h"

namespace {

namespace chrono = std::chrono;

chrono::year_month_day DateOf(const DateTime& time) {
  return chrono::year(time.year) / time.month / time.day;
}

}  // namespace

double SystemClock::Seconds() const {
  return chrono::duration<double>(chrono::steady_clock::now().time_since_epoch()).count();
}

double SystemClock::SecondsWithSleep() const {
  std::timespec now{};
  // Unlike the monotonic clock, this one also counts the time that the device is suspended.
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

std::int64_t SystemClock::UnixMilliseconds() const {
  return chrono::floor<chrono::milliseconds>(chrono::system_clock::now().time_since_epoch())
      .count();
}

int SystemClock::UtcOffsetSeconds(std::int64_t unixSeconds) const {
  const std::time_t moment = unixSeconds;
  std::tm local{};
  // The offset in force at that moment, daylight saving included, or 0 if the moment cannot be
  // converted.
  return localtime_r(&moment, &local) ? static_cast<int>(local.tm_gmtoff) : 0;
}

std::int64_t DrivenClock::UnixMilliseconds() const {
  // Follows both Advance and Sleep, so a test need not move the wall clock separately. Rounding
  // keeps sums such as ten times 0.1 s from losing a millisecond.
  return unixStart * 1000 + std::llround(SecondsWithSleep() * 1000);
}

double GameTime() { return Engine::Current().time.game; }
float DeltaTime() { return Engine::Current().time.delta; }
double RealTime() { return Engine::Current().time.real; }
double RealTimeWithSleep() { return Engine::Current().clock.SecondsWithSleep(); }
float UnscaledDeltaTime() { return Engine::Current().time.unscaledDelta; }
std::int64_t FrameCount() { return Engine::Current().time.frame; }
float TimeScale() { return Engine::Current().time.scale; }
void SetTimeScale(float scale) { Engine::Current().time.scale = scale; }

DateTime DateTime::FromUnixMilliseconds(std::int64_t milliseconds) {
  const chrono::sys_time<chrono::milliseconds> moment{chrono::milliseconds(milliseconds)};
  // Rounds down and not towards zero, so the time of day is never negative: -1 ms becomes
  // 23:59:59.999 on 1969-12-31.
  const auto midnight = chrono::floor<chrono::days>(moment);
  const chrono::year_month_day date(midnight);
  const chrono::hh_mm_ss time(moment - midnight);
  return {.year = static_cast<int>(date.year()),
          .month = static_cast<int>(static_cast<unsigned>(date.month())),
          .day = static_cast<int>(static_cast<unsigned>(date.day())),
          .hour = static_cast<int>(time.hours().count()),
          .minute = static_cast<int>(time.minutes().count()),
          .second = static_cast<int>(time.seconds().count()),
          .millisecond = static_cast<int>(time.subseconds().count())};
}

std::int64_t DateTime::ToUnixSeconds() const {
  // The milliseconds are left out. 1970-01-02 00:01:00 gives 86400 + 60 = 86460.
  const auto moment = chrono::sys_days(DateOf(*this)) + chrono::hours(hour) +
                      chrono::minutes(minute) + chrono::seconds(second);
  return moment.time_since_epoch().count();
}

int DateTime::DayOfYear() const {
  // Subtracting real dates takes care of leap years: 1 March is day 61 in 2024 and day 60 in 2023.
  const auto sinceNewYear =
      chrono::sys_days(DateOf(*this)) - chrono::sys_days(chrono::year(year) / 1 / 1);
  return static_cast<int>(sinceNewYear.count()) + 1;
}

int DateTime::DayOfWeek() const {
  return static_cast<int>(chrono::weekday(chrono::sys_days(DateOf(*this))).c_encoding());
}

bool DateTime::IsValid() const {
  const auto within = [](int value, int low, int high) { return value >= low && value <= high; };
  // The plain ranges come first because chrono's month and day are only sure to hold values up to
  // 255. The check of the whole date then turns down 31 April, or 29 February in a common year.
  return within(year, 1, 9999) && within(month, 1, 12) && within(day, 1, 31) &&
         DateOf(*this).ok() && within(hour, 0, 23) && within(minute, 0, 59) &&
         within(second, 0, 59) && within(millisecond, 0, 999);
}

std::int64_t UnixMilliseconds() { return Engine::Current().clock.UnixMilliseconds(); }
std::int64_t UnixSeconds() { return UnixMilliseconds() / 1000; }
int UtcOffsetSeconds() { return Engine::Current().clock.UtcOffsetSeconds(UnixSeconds()); }
DateTime UtcNow() { return DateTime::FromUnixMilliseconds(UnixMilliseconds()); }

DateTime LocalNow() {
  // The result is for reading as local fields. Its ToUnixSeconds is off from the true Unix time by
  // the UTC offset.
  return DateTime::FromUnixMilliseconds(UnixMilliseconds() + UtcOffsetSeconds() * 1000LL);
}
