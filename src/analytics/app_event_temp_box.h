// The moments from which the catalogue's first-launch steps are timed, on the local clock. Both
// start with the social network's manager.
#pragma once

#include "analytics/clocks.h"

struct AppEventTempBox {
  double dateTimeLoadGame = LocalSeconds();
  double timeLastStep = dateTimeLoadGame;
};
