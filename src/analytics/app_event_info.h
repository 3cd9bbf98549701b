// The two analytics trackers that last for the whole run. Each is made on its first use.
#pragma once

#include "analytics/time_spent.h"
#include "features/leagues/league_finished.h"

struct AppEventInfo {
  static TimeSpent& timeSpent();
  static LeagueFinished& leagueFinished();
};
