// The flourishes with which the events hand over a prize.
#pragma once

#include <string>

#include "engine/effect.h"
#include "ui/theme.h"

// A ring, stars and confetti that go off `at` seconds into a clip.
EffectLayers Confetti(float at, float scale);
// Shows the node after a delay, springing up from nothing.
void PopOut(Node& prize, float delay);
// A check mark that is stamped on with confetti, each time that its node is switched on.
Node& AddCompletedStamp(Node& parent);
// As Effect::SetHue takes it.
std::string HueName(Hue hue);
