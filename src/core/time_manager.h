// Countdowns of whole seconds that any screen can start, read and listen to by name, and the
// clock texts that show them. They last across scenes, and go on while the device sleeps.
#pragma once

#include <string>
#include <string_view>

#include "engine/event.h"
#include "engine/second_counter.h"

// Reports each second down to -1, then falls silent until it is given more time. Seconds that were
// slept through are reported as one.
class TimeCounter final : public Object {
 public:
  // Paused at first.
  explicit TimeCounter(int time);

  void Start() { isPause = false; }
  void Pause() { isPause = true; }
  int getRemainTime() const { return currentTime; }
  void refreshTime(int time);
  void AddIntervalListener(Callback<int> tickCallBack);
  void RemoveIntervalListener(const Owner& listener);
  void Dispose();

 private:
  void Tick();

  Event<int> intervalCallBack;
  Subscription interval;
  SecondCounter passed;
  int currentTime;
  bool isPause = true;
};

// Apart from getRemainTime, which logs an error, these do nothing for a key that is not there.
namespace TimeManager {

// Starts a countdown, or sets the time of the one that has this key.
void Add(std::string_view key, int time);
void Remove(std::string_view key);
bool HasTimer(std::string_view key);
void RefreshTime(std::string_view key, int time);
Ref<TimeCounter> getTimeCounter(std::string_view key);
int getRemainTime(std::string_view key);
void AddTickListener(std::string_view key, Callback<int> tickListener);
void RemoveTickListener(std::string_view key, const Owner& listener);

std::string MakeTwoDigit(int n);
// 62:05
std::string parseMinSec(int sec);
// 01:02:05
std::string parseHourMinSec(int sec);
// 1D01:01:01, once there is more than a day.
std::string parseDayHourMinSec(int sec);

}  // namespace TimeManager
