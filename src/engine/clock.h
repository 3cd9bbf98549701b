// Time. Everything the game knows of it comes from one clock, which tests drive by hand.
#pragma once

#include <compare>
#include <cstdint>

class Clock {
 public:
  virtual ~Clock() = default;
  // From an arbitrary start, and never backwards. Stands still while the device sleeps.
  virtual double Seconds() const = 0;
  // The same, but sleep counts.
  virtual double SecondsWithSleep() const = 0;
  // The wall clock, which the player may set to anything.
  virtual std::int64_t UnixMilliseconds() const = 0;
  // Local time minus UTC at that moment.
  virtual int UtcOffsetSeconds(std::int64_t unixSeconds) const = 0;
};

class SystemClock final : public Clock {
 public:
  double Seconds() const override;
  double SecondsWithSleep() const override;
  std::int64_t UnixMilliseconds() const override;
  int UtcOffsetSeconds(std::int64_t unixSeconds) const override;
};

class DrivenClock final : public Clock {
 public:
  double Seconds() const override { return elapsed; }
  double SecondsWithSleep() const override { return elapsed + asleep; }
  std::int64_t UnixMilliseconds() const override;
  int UtcOffsetSeconds(std::int64_t) const override { return utcOffset; }

  void Advance(double seconds) { elapsed += seconds; }
  void Sleep(double seconds) { asleep += seconds; }

  // The wall clock before the first Advance: noon on 2026-06-15. Change it to make it jump.
  std::int64_t unixStart = 1'781'524'800;
  int utcOffset = 0;

 private:
  double elapsed = 0;
  double asleep = 0;
};

inline constexpr float kFixedStepSeconds = 0.02f;

// Scaled seconds since the start of the run, and since the last frame.
double GameTime();
float DeltaTime();
// Unscaled seconds since the start of the run, and since the last frame.
double RealTime();
// From an arbitrary start, and for times that go on while the device sleeps.
double RealTimeWithSleep();
float UnscaledDeltaTime();
std::int64_t FrameCount();
// At 0 game time stands still, while frames, input and real time go on.
float TimeScale();
void SetTimeScale(float scale);

struct DateTime {
  int year = 1970;
  int month = 1;
  int day = 1;
  int hour = 0;
  int minute = 0;
  int second = 0;
  int millisecond = 0;

  static DateTime FromUnixMilliseconds(std::int64_t milliseconds);
  // Reads the fields as UTC.
  std::int64_t ToUnixSeconds() const;
  // 1 on the first of January.
  int DayOfYear() const;
  // 0 on Sunday.
  int DayOfWeek() const;
  bool IsValid() const;

  auto operator<=>(const DateTime&) const = default;
};

std::int64_t UnixSeconds();
std::int64_t UnixMilliseconds();
int UtcOffsetSeconds();
DateTime UtcNow();
DateTime LocalNow();
