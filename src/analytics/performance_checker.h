// Times the road from launch through the title screen into the lobby, one report for each step.
#pragma once

#include <string_view>

class PerformanceChecker {
 public:
  enum class LobbyEnterBy { PREVIOUS_HISTORY, GUEST_BUTTON, LOGIN_BUTTON };

  static void Initialize();
  static void SendAppEvent(std::string_view stepName);

  static void SetEnterBy(LobbyEnterBy reason);
  // The step that the lobby reports on arrival.
  static std::string_view EnterBy();

  static float SinceCheckStart();
  // Reading the lap starts the next one.
  static float SinceTimeLap();
};
