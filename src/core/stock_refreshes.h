// How often in this run the server's figures have replaced the player's coins and items. A reward
// that the server paid before such a refresh is in them already, and must not be added again.
#pragma once

#include "engine/run.h"

struct StockRefreshes {
  static StockRefreshes& SoFar() { return RunState<StockRefreshes>(); }

  int coins = 0;
  int items = 0;
};
