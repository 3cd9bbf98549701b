// Follows a new player step by step through the first run on a device, and is silent ever after.
// Each step is reported once, except the results of levels.
#pragma once

#include <string>
#include <string_view>

class InitialLaunchFunnelManager {
 public:
  static void Initialize();
  // Goes out with the next step that is reported.
  static void SetParameter(std::string_view value);
  static void SendAppEvent(std::string_view stepName);

  // The two or more digits with which the steps of a level begin, so that they sort in play order.
  static std::string StepPrefix(int level);

  static std::string GetSLastStep();
  static void SetLastStepAsParamater();
  static void UpdateLoggedIn();
  static float SinceCheckStart();
  // Reading the lap starts the next one.
  static float SinceTimeLap();

  // Asks the lobby to report its next start as the player's first.
  static bool& isFirstLobby();
};
