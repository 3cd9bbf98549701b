// The pictures and words of the pages that explain the leagues.
#pragma once

#include "ui/theme.h"

namespace LeaguePages {

Widget Opening();
Widget Rewards();
Widget TierSteps();
Widget Rejoin();

}  // namespace LeaguePages
