// The counters at the top of the screen, for dialogs that serve both the lobby and a level.
#pragma once

#include "features/store/goods.h"

namespace TopCounters {

// Lifts the coin counter over the dialogs, or puts it back. In a level it shows only while lifted.
void RaiseCoins(bool raised);
void RaiseCoinsAndLives(bool raised);
// The icon to which hearts, coins or medals fly; null in a scene without one.
Node* Find(Goods::Type type);
// Lights a counter up for a moment.
void Glow(Goods::Type type);

}  // namespace TopCounters
