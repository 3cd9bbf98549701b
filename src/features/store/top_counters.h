// The counters at the top of the screen, for dialogs that serve both the lobby and a level.
#pragma once

#include "features/store/goods.h"
#include "ui/popup_layer.h"

namespace TopCounters {

// What a dialog about coins lifts. The lobby never lifts them without the lives.
LiftedCounters Coins();
// The icon to which hearts, coins or medals fly; null in a scene without one.
Node* Find(Goods::Type type);
// Lights a counter up for a moment.
void Glow(Goods::Type type);

}  // namespace TopCounters
