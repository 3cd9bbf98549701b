// Points an idle player to a move. The server sets, by level, which kinds of move are looked for
// first; new players get their hints sooner.
#pragma once

#include <optional>
#include <vector>

#include "core/singleton.h"
#include "puzzle/cascade/hint_list.h"

class HintManager final : public Singleton<HintManager> {
 public:
  // Counts idle time; touch input calls it every frame.
  void initHintManager();
  void ShowHint(bool isForce);
  // Stops the motion but keeps the hint, which is shown again after the idle time.
  void StopHint();
  // For when the board has changed.
  void ResetHintList();
  // Looks for two specials side by side, which are hinted early.
  void CheckSpecialXSpecial();

  // The board waits for a move, and no item, lesson or dialog has the player's attention.
  static bool IsPlayerIdle();

  std::optional<HintList> nowHintList;
  bool isForceHint = false;
  bool isFirstSpecialXSpecail = false;
  bool isShowFirstFastHintLevel = false;

 private:
  void OnStart() override;
  void ShowSpecialHintWhenDue();
  void ShowHintWhenDue();
  void Keep(std::optional<HintList> hint);
  void Rearm();

  std::vector<int> hintOrderList;
  float HINT_TIME = 0;  // Idle so far.
  float HintTime = 3;   // Idle before an ordinary hint.
  bool isHint = true;   // The count is armed.
  bool isForceSpecial = false;
  bool isExistSepcialHint = false;
};
