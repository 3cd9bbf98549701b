// Sees to it that a start without a network shows all that the player had, however the last run
// ended, and warns them while the device cannot save.
#pragma once

#include <vector>

#include "core/singleton.h"

class ProgressKeeper final : public Singleton<ProgressKeeper> {
 public:
  // A win is reported a moment before the game data books it. The note bridges that moment.
  static void NoteWin(int level, int grade);
  static void NoteTreasureWin(int level);
  static void ForgetNotedWin();
  static void BookNotedWin();

 private:
  void OnCreate() override;
  void OnLateFrame() override;

  void SaveChangedBelongings();
  void WarnWhileUnsaved();

  std::vector<int> belongings;  // A member, so that looking each frame allocates nothing.
  std::vector<int> savedBelongings;
  double retryAt = 0;
  Ref<Node> warning;
};
