// The hats of the one-clear booster.
#pragma once

#include <array>

#include "ui/theme.h"

// Of "events/hat", from step 1 on. The last is for a player who has stayed at the top.
inline constexpr std::array kHatHues{Hue::Green, Hue::Blue, Hue::Purple, Hue::Red};
