// What the player would lose by giving the level up now.
#pragma once

#include <vector>

struct QuestStakes {
  static QuestStakes OfThisPlay();

  bool IsEmpty() const { return medals <= 0 && quests.empty() && hatStep == 0; }

  struct Progress {
    int goal;
    int count;
  };

  // For the trophy reached so far, and what the medal buff would add.
  int medals = 0;
  int buffMedals = 0;
  std::vector<Progress> quests;
  // Of the one-clear booster.
  int hatStep = 0;
};
