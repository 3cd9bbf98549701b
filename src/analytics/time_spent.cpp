/*
 * Each SetWhere closes one stay and opens the next. The fields still describe the stay that is
 * ending, so it is sent before they are overwritten.
 */
#include "analytics/time_spent.h"

#include <utility>

#include "analytics/catalogue/facts.h"
#include "analytics/clocks.h"
#include "analytics/facebook_manager.h"

namespace {

// The count is in whole seconds, so 599.9 is cut to 599 and sent, while 600 is not.
constexpr int kLongestStaySeconds = 599;

std::string InLevelText(ParamType type) { return ToText(InLevel({type}).begin()->value); }

}  // namespace

TimeSpent::TimeSpent() : dtPrevious(LocalSeconds()) {}

int TimeSpent::GetElapsedSec() {
  const double now = LocalSeconds();
  return static_cast<int>(now - std::exchange(dtPrevious, now));
}

void TimeSpent::SetWhere(WHERE newWhere) {
  const int sec = GetElapsedSec();
  const int isFreeLife = EventFacts::Lives().isFreeLife;
  if (sec >= 1 && sec <= kLongestStaySeconds) {
    FacebookManager::SendAppEventTimeSpent(
        where, sec, level, stage, playType,
        isUnlimitLife == kNotKnownYet ? isFreeLife : isUnlimitLife);
  }
  where = newWhere;
  isUnlimitLife = isFreeLife;
  const bool isLevel = where != WHERE::Etc && where != WHERE::Lobby;
  level = isLevel ? InLevelText(ParamType::LEVEL_NUMBER) : "-1";
  stage = isLevel ? InLevelText(ParamType::STAGE_NUMBER) : "-1";
  playType = isLevel ? InLevelText(ParamType::LEVEL_PLAY_TYPE) : EventFacts::kNotApplicable;
}
