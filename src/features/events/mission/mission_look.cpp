/*
 * Turns a mood into a picture name and a number of seconds into a short text.
 */
#include "features/events/mission/mission_look.h"

#include <algorithm>
#include <array>

#include "core/game_constant.h"
#include "core/game_utils.h"
#include "ui/locale_manager.h"

namespace MissionLook {

std::string DulcieIn(int mood) {
  constexpr std::array kMoods{"mascot/angry", "mascot/bored", "mascot/happy", "mascot/cheer"};
  // A mood outside 0 to 3 throws here.
  return kMoods.at(mood);
}

std::string TimeLeft(int seconds) {
  // Days are rounded down, so a day and a half reads as 1; a negative time is shown as 0.
  return seconds < GameConstant::ONE_DAY ? GameUtils::SecToDHMS(std::max(seconds, 0))
                                         : Tr("Mission_Days", seconds / GameConstant::ONE_DAY);
}

}  // namespace MissionLook
