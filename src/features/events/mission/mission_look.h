// What the gift mission's button and dialogs show alike.
#pragma once

#include <string>

namespace MissionLook {

// By STMManger::DulcieStatus.
std::string DulcieIn(int mood);
// 23:59:59, or whole days.
std::string TimeLeft(int seconds);

}  // namespace MissionLook
