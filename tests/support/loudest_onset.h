// For tests that an effect is heard when it is seen.
#pragma once

#include <string_view>

// Where that sound is struck hardest, in seconds from its start.
double LoudestOnset(std::string_view sound);
