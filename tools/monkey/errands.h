// The rare roads, which chance alone would hardly take. An errand sets the scene as days of play
// would have, and names the buttons along its road; the monkey walks it as carelessly as ever.
#pragma once

#include <span>
#include <string_view>
#include <vector>

class Random;

struct Errand {
  const char* name;
  // Beginnings of "Dialog/Button", or of "/Button" wherever it lies.
  std::vector<std::string_view> buttons;
  int fromLevel = 2;
  // On the map, for a player whom the server knows.
  void (*prepare)(Random&) = nullptr;
  // The game is then closed for so long, if at all.
  double hoursAway = 0;
  double seconds = 40;
};

std::span<const Errand> Errands();
