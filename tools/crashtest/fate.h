// How one run of the game is going to end.
#pragma once

#include <cstdint>
#include <filesystem>

enum class Network { Online, Offline, FallsSilent };

struct Fate {
  std::uint64_t seed = 0;
  Network network = Network::Online;
  // SIGKILL comes at this frame. Without one, the run ends after its check.
  int frame = 0;
  // The frames count from the first win, payment or claim, not from the start.
  bool countsFromGain = false;
  // It then waits for so many more writes to the data folder.
  int writes = 0;
};

// The fate's frame has come: the process goes on for a moment, or for its writes, and is killed.
void Doom(const Fate& fate, const std::filesystem::path& folder);
