// The three boosters that a player can take into a level, and where the game keeps what it knows
// about each.
#pragma once

#include <array>
#include <string>

class LifeManager;
struct GameGlobalData;

struct StartBooster {
  static constexpr int kCount = 3;
  // In the order of the slots: rocket, UFO, TNT.
  static const std::array<StartBooster, kCount> kAll;
  // Null for any other item.
  static const StartBooster* Find(int iid);

  bool& Chosen() const;
  // A recommendation dialog has chosen it beforehand.
  bool& Recommended() const;
  // While its timed buff runs, it is free and always chosen.
  bool IsBuffed() const;
  std::string BuffTimeLeft() const;

  int iid;
  const char* name;
  int usualPrice;  // Where the catalogue names none.
  bool GameGlobalData::* chosen;
  bool GameGlobalData::* recommended;
  int LifeManager::* buff;
  std::string (LifeManager::*buffTime)();
};
