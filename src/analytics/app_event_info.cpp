/*
 * Looks each tracker up by its type, so all callers share one object.
 */
#include "analytics/app_event_info.h"

#include "engine/run.h"

TimeSpent& AppEventInfo::timeSpent() { return RunState<TimeSpent>(); }

LeagueFinished& AppEventInfo::leagueFinished() { return RunState<LeagueFinished>(); }
