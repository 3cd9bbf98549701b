// The video that a level's start dialog offers to a player who keeps failing it, and the booster
// that it wins for the next try. The level map and the treasure hunt each keep their own books.
#pragma once

#include <map>

#include "core/game_constant.h"
#include "engine/callback.h"

class NetworkManager;
class Popup;
class UILevelInfo;

struct BoosterVideo {
  // Of the level that is about to be played.
  static BoosterVideo OfMapLevel();
  static BoosterVideo OfTreasureLevel();

  // Fills the dialog's fourth slot with the offer or with its prize, or hides the slot.
  void ShowIn(UILevelInfo& view, bool isForced = false) const;
  // The dialog steps aside for what comes of it.
  void Watch(Popup& dialog) const;
  // The next offer needs a new run of failures.
  void Spend() const;
  // What a video has won for this level; 0 if nothing waits.
  int StoredReward() const;

  GameConstant::ADType type;
  const char* scene;
  int dialogID;
  int level;
  int unlockLevel;
  int lastFailedLevel;
  int videosLeft;
  int& failures;
  std::map<int, int>& rewards;
  void (NetworkManager::*report)(int rewardID, Action onSuccessed, Action onFailed);

 private:
  bool IsDeserved() const;
  void RewardVideoResult(Popup& dialog) const;
};
