// The lessons of the early levels, shown one step at each rest of the board.
#pragma once

#include <vector>

#include "board/data_pos.h"
#include "core/singleton.h"

class TutorialManager final : public Singleton<TutorialManager> {
 public:
  static constexpr int kLiftedOrder = 110;
  void firstCheckTutorial(int level);
  void firstCheckTutorialSubLevel(int level, int subIdx);
  // Both show the next step, and answer false when there is none.
  bool CheckInGameTutotrial(int level);
  bool CheckInGameTutotrialSubLevel(int level, int subIdx);
  void CLoseNextStep();
  void CloseTutorial();

  // The cells that the step lets the player touch.
  std::vector<DataPos> movePos;
  bool isSwapAction = false;
  // The item that is taught, and so is free in this play.
  int itemTutorialLevel = 0;
  int itemTutoIndex = 0;
  // While set, a boomerang must strike `bmData`.
  bool isBoomerang = false;
  DataPos bmData;
};
