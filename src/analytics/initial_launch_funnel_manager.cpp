// Steps enter the funnel by two routes, the manager's and the catalogue's. Each has its own clock,
// parameters and memory of what it has sent.
#include "analytics/initial_launch_funnel_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>
#include <vector>

#include "analytics/app_event_temp_box.h"
#include "analytics/catalogue/facts.h"
#include "analytics/clocks.h"
#include "analytics/facebook_manager.h"
#include "net/network_manager.h"

using namespace EventFacts;

namespace {

// Both routes report under this one name.
constexpr char kFunnelEvent[] = "INITIAL_LAUNCH_FUNNEL_M_1";
constexpr char kSinceLastStep[] = "TIME_ELAPSED_SINCE_LAST_STEP_IN_SECONDS";

// The manager's route. dicParams lives on between steps: the platform and the login state stay in
// it, while the rows of a step overwrite those of the step before.
struct Funnel {
  LapClock clock;
  EventParams dicParams;
  std::string sLastStep = kNotApplicable;
  std::string sParameter = kNotApplicable;
  std::vector<std::string> sentSteps;
  bool isFirstLobby = false;
};

// Kept apart from sentSteps, so a step sent by one route does not stop the other from sending it.
struct CatalogueRoute {
  std::vector<std::string> pastStep;
};

// Matched by the whole text, so a caller that words a step differently gets neither the repeats
// nor the exemption from timing.
bool IsLevelResult(std::string_view step) {
  return step == "90. Level Cleared" || step == "91. Level Failed";
}

// These can come at any point of the funnel, so they must not break the lap between two others.
bool IsUntimed(std::string_view step) { return IsLevelResult(step) || step == "81. No More Lives"; }

// Answers whether the step is to be reported, and remembers it.
bool Admit(std::string_view step, std::vector<std::string>& sent) {
  if (!IsFirstRun()) return false;
  // Results leave before the list is touched. They may therefore repeat, and they never appear
  // among the remembered steps.
  if (IsLevelResult(step)) return true;
  if (std::ranges::find(sent, step) != sent.end()) return false;
  sent.emplace_back(step);
  return true;
}

}  // namespace

// The login state starts as "N/A" and holds its place among the keys until UpdateLoggedIn replaces
// it.
void InitialLaunchFunnelManager::Initialize() {
  Funnel& funnel = RunState<Funnel>();
  funnel.dicParams.Add({PLATFORM, {"PLAYER_LOGGED_IN_AS", kNotApplicable}});
  funnel.clock.Start();
}

void InitialLaunchFunnelManager::SetParameter(std::string_view value) {
  RunState<Funnel>().sParameter = value;
}

void InitialLaunchFunnelManager::SendAppEvent(std::string_view stepName) {
  Funnel& funnel = RunState<Funnel>();
  // Refused steps return before anything changes, so the waiting parameter, the last step and the
  // running lap are kept for the next one.
  if (!Admit(stepName, funnel.sentSteps)) return;
  funnel.sLastStep = stepName;
  // An untimed step must not read the lap, as reading restarts it. With timed steps at 10 and 18
  // seconds and a lost life at 14, the last still reports 8.
  const float lap = IsUntimed(stepName) ? 0 : SinceTimeLap();
  // The exchange uses the parameter up, so that it goes out with one step only. The lap is cut to
  // whole seconds here, while the value to sum keeps its fraction.
  funnel.dicParams.Add({{"STEP", stepName},
                        {"PARAMETER", std::exchange(funnel.sParameter, kNotApplicable)},
                        PLAYER_UID,
                        TIME_ELAPSED_SINCE_LAUNCH_IN_SECONDS,
                        {kSinceLastStep, static_cast<int>(lap)}});
  FacebookManager::SendAppEvent(kFunnelEvent, lap, funnel.dicParams);
}

std::string InitialLaunchFunnelManager::StepPrefix(int level) {
  constexpr int kStepsBeforeTheLevels = 3;
  // Level 1 gives "04", level 7 gives "10" and level 97 gives "100".
  return fmt::format("{:02}", level + kStepsBeforeTheLevels);
}

std::string InitialLaunchFunnelManager::GetSLastStep() { return RunState<Funnel>().sLastStep; }

// Copies the name as it stands now, so it has to be called before the next step is sent, which
// overwrites it.
void InitialLaunchFunnelManager::SetLastStepAsParamater() { SetParameter(GetSLastStep()); }

void InitialLaunchFunnelManager::UpdateLoggedIn() {
  RunState<Funnel>().dicParams.Add({PLAYER_LOGGED_IN_AS});
}

float InitialLaunchFunnelManager::SinceCheckStart() {
  return RunState<Funnel>().clock.SinceStart();
}

float InitialLaunchFunnelManager::SinceTimeLap() { return RunState<Funnel>().clock.Lap(); }

// A reference to the stored flag, so callers both set and clear it through this.
bool& InitialLaunchFunnelManager::isFirstLobby() { return RunState<Funnel>().isFirstLobby; }

void FacebookManager::SendAppEventInitialLaunchFunnel(Text stepIndex,
                                                      InitialLaunchFunnelParameter param,
                                                      int level) {
  std::vector<std::string>& pastStep = RunState<CatalogueRoute>().pastStep;
  if (!Admit(stepIndex, pastStep)) return;

  AppEventTempBox& times = RunState<AppEventTempBox>();
  const double now = LocalSeconds();
  float lap = 0;
  if (!IsUntimed(stepIndex)) {
    // The local clock can go backwards, hence the floor: a last step at 130 and a present of 100
    // report 0, not -30. The stored time still moves to 100, so the next lap is measured from
    // there.
    lap = std::max(0.0f, static_cast<float>(now - std::exchange(times.timeLastStep, now)));
    NetworkManager::Instance()->SendOurServerCount(stepIndex, fmt::to_string(lap));
  }

  const std::string levelText = std::to_string(level);
  // For a step that Admit remembers, the last entry is the step itself, so its predecessor is
  // second from the end. The size check keeps the index within the list.
  const std::string stepBefore = pastStep.size() < 2 ? kNotApplicable : pastStep.end()[-2];
  // The numeric value of param picks the text, so the order of the list must follow that of the
  // enum.
  SendAppEvent(kFunnelEvent, lap,
               {{"STEP", stepIndex},
                {"PARAMETER", Pick(static_cast<int>(param),
                                   {kNotApplicable, "Guest", "Facebook", levelText, stepBefore})},
                {"TIME_ELAPSED_SINCE_LAUNCH_IN_SECONDS",
                 std::max(0, static_cast<int>(now - times.dateTimeLoadGame))},
                {kSinceLastStep, static_cast<int>(lap)},
                PLAYER_LOGGED_IN_AS,
                PLATFORM});
}
