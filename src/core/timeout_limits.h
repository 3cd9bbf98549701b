// The server sets the time-outs of its own requests, and they last into later runs. With less than
// these the player would be cut off for good, and with more the game would seem to hang.
#pragma once

inline constexpr int kShortestTimeout = 1;
inline constexpr int kLongestTimeout = 60;
