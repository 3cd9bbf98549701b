/*
 * Reports each loading step with the time since the step before it, and chooses the step name for
 * entering the lobby. The clock, the parameters and the way of entry are shared through one run
 * state. Initialize should come first: it starts the clock and adds the parameters that later
 * steps carry along.
 */
#include "analytics/performance_checker.h"

#include "analytics/catalogue/facts.h"
#include "analytics/clocks.h"
#include "analytics/facebook_manager.h"
#include "engine/run.h"

using namespace EventFacts;

namespace {

struct Loading {
  LapClock clock;
  EventParams dicParams;
  PerformanceChecker::LobbyEnterBy enterBy = PerformanceChecker::LobbyEnterBy::PREVIOUS_HISTORY;
};

}  // namespace

void PerformanceChecker::Initialize() {
  Loading& loading = RunState<Loading>();
  loading.dicParams.Add({PLATFORM, PLAYER_APP_VERSION});
  loading.clock.Start();
}

void PerformanceChecker::SendAppEvent(std::string_view stepName) {
  EventParams& params = RunState<Loading>().dicParams;
  // Read once into a variable because reading starts the next lap; both events below must carry
  // the same time. No step is filtered, so one sent twice is reported twice.
  const float stepTime = SinceTimeLap();
  params.Add({{"STEP", stepName},
              IS_FPS_BELOW_10,
              TIME_ELAPSED_SINCE_LAUNCH_IN_SECONDS,
              {"TIME_ELAPSED_SINCE_LAST_STEP_IN_SECONDS", static_cast<int>(stepTime)}});
  FacebookManager::SendAppEvent("LOADING_M", stepTime, params);
  // On a first run the step goes out a second time under its own name, with identical parameters.
  if (IsFirstRun()) FacebookManager::SendAppEvent("FIRST_LOADING_M", stepTime, params);
}

void PerformanceChecker::SetEnterBy(LobbyEnterBy reason) { RunState<Loading>().enterBy = reason; }

std::string_view PerformanceChecker::EnterBy() {
  // Unless SetEnterBy has been called, the reason is PREVIOUS_HISTORY. The guest button has no
  // case of its own and falls to the default.
  switch (RunState<Loading>().enterBy) {
    case LobbyEnterBy::PREVIOUS_HISTORY:
      return "21. Player Entered Lobby by default";
    case LobbyEnterBy::LOGIN_BUTTON:
      return "13-1. Player Entered Lobby as FB User";
    default:
      return "13-2. Player Entered Lobby as Guest";
  }
}

float PerformanceChecker::SinceCheckStart() { return RunState<Loading>().clock.SinceStart(); }

float PerformanceChecker::SinceTimeLap() { return RunState<Loading>().clock.Lap(); }
