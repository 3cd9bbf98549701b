// The clock of the player's lives and timed buffs.
#pragma once

#include <string>

#include "core/singleton.h"
#include "engine/event.h"

class LifeManager final : public Singleton<LifeManager> {
 public:
  int GetCurrentHeartCount() const;
  void InitLifeTick();
  void InitOneMoveTick();
  void InitTurtleTick();
  void InitUFOTick();
  void InitRocketTick();

  std::string RefreshLifeTime();
  void RemoveOneLife();
  void AddLife1();
  void AddLifeMax();

  int life = 0;

  // Each is 1 while its buff runs.
  int isFreeLife = 0;
  int isMedalBuff = 0;
  int isTurtleBuff = 0;
  int isUFOBuff = 0;
  int isOneMoveBuff = 0;
  int isRocketBuff = 0;
  int freeFeedTime = 0;
  int OneMoveBuffTime = 0;
  int TurtleBuffTime = 0;
  int UFOBuffTime = 0;
  int RocketBuffTime = 0;
  int adCoinFeedTime = 14400;
  Event<int> OnTicking;  // once a second, with the whole seconds that have passed

 private:
  void OnCreate() override;

};
