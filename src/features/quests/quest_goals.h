// Everything that a quest can ask for, by its `q_goal`: what counts towards it, what it looks like,
// and on which levels it can advance.
#pragma once

struct QuestCounters;

struct QuestGoal {
  static constexpr int kReachLevel = 1;
  static constexpr int kWinLevels = 31;
  static constexpr int kCrystalTrophies = 50;
  static constexpr int kCatchTheBunny = 52;

  // A goal that the game does not know never advances and has no icon.
  static QuestGoal Of(int id);

  int id = 0;
  // Null for the goals that count levels won.
  int QuestCounters::* counter = nullptr;
  const char* icon = "";
  // The other special of a pair.
  const char* partnerIcon = "";
  // Null when any level will do.
  bool (*levelTest)(int level) = nullptr;
};

// Whether the goal can advance on that level of the map.
bool CheckGoal(int goal, int level);
// The highest level that the player has reached on which it can; 0 if there is none.
int FindLevelForGoal(int goal);
