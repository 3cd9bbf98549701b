// Turns a recipe into samples. Every sound comes out at its set loudness and well below clipping,
// and what a loop leaves ringing at its end sounds on at its start, so it comes round without a
// click.
#pragma once

#include <span>
#include <stop_token>
#include <vector>

#include "engine/audio/recipe.h"

inline constexpr int kSampleRate = 44100;

// One channel, from -1 to 1. Touches nothing else, so any thread may call it. Gives up, with
// no samples, when it is called off.
std::vector<float> Synthesise(const Recipe& recipe, const std::stop_token& calledOff = {});

// The root mean square of the loudest tenth of a second.
float Loudness(std::span<const float> samples);
