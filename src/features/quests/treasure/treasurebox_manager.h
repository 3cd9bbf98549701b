// Runs the map of the treasure hunt, which the lobby shows in place of the level map: the box that
// drops in when a hunt is new, the step to the next ball after a win, and the taps on both.
#pragma once

#include "core/singleton.h"

class TreasureMap;
class UserPicture;

class TreasureboxManager final : public Singleton<TreasureboxManager> {
 public:
  // Lays the map out from the player's progress, and plays whatever is due.
  void SetTreasureStage();

  // The intro or a step is running, and the map takes no taps and cannot be left.
  bool isMoveTreasureLevel = false;

 private:
  void ShowBalls(int current);
  Routine ShowIntro();
  Routine showBoxAni();
  void showIdleTbox();
  void InitRewardGold();
  void ShakeTopUI(int idx);
  Routine MoveNextLevel();
  void OfferCurrentLevel();

  // Null for a level that the hunt does not have.
  Node* FindLevelball(int level) const;
  Ref<Node> SpawnOnBall(const char* effect, int level) const;
  void ShowIdleEffect();
  void LoadUserPictures();
  Ref<UserPicture> SpawnUserPicture() const;

  void ClickTreasureLevelBall(int idx);
  void ClickTreasureBox(int idx);

  Ref<TreasureMap> map;
  Ref<UserPicture> myPicture;
  Ref<Node> idleFX;
};
