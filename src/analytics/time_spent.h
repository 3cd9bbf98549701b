// Measures how long the player stays in one place of the game, and reports each stay when the place
// changes. Stays of ten minutes or more are taken for a device left lying, and dropped.
#pragma once

#include <string>

class TimeSpent {
 public:
  enum class WHERE { Etc = -1, Lobby, Ingame_Level, Ingame_TreasureHunt, Ingame_ChampsLeague };

  TimeSpent();

  void SetWhere(WHERE newWhere);
  // Whole seconds of the running interval. Asking starts the next one.
  int GetElapsedSec();

 private:
  static constexpr int kNotKnownYet = -1;

  WHERE where = WHERE::Etc;
  int isUnlimitLife = kNotKnownYet;
  double dtPrevious;
  std::string level = "-1";
  std::string stage = "-1";
  std::string playType = "N/A";
};
