// What the device remembers of the player's last finished league, until it has been reported.
#pragma once

#include <string>

class LeagueFinished {
 public:
  void SaveToDevice(int tier, int rank, int medals);
  void IncreaseIconClickCount();
  void Reset();

  int IconClickCount() const;
  // In decimal, or "N/A" when no league has finished.
  std::string FinishedLeague() const;
  std::string LeagueRank() const;
  std::string Medal() const;  // To the nearest 500.
};
