// The score of a won level, counted up before the player's eyes.
#pragma once

#include "engine/component.h"

class Text;

Routine ShowScore(Ref<Text> label, int score);
