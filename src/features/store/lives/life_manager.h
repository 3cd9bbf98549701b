// The player's lives and timed buffs, and the clock that runs them.
//
// There are at most five lives, and one comes back every twenty minutes. Lives and buffs follow the
// device's UTC clock, so they go on while the game is closed, and they are kept only on the device.
// The same tick counts down the times that the server gives, and tells listeners of each second.
#pragma once

#include <string>

#include "core/singleton.h"
#include "engine/event.h"
#include "engine/second_counter.h"

class LifeManager final : public Singleton<LifeManager> {
 public:
  enum class Buff { Medal, Turtle, Rocket, UFO, OneMove };

  // ---- Lives: life_manager.cpp ----

  // Catches up with the time that the game was closed, and starts the tick.
  void StartLifeManager();
  // "MM:SS", or "H:MM:SS" from one hour on.
  static std::string MakeTimeString(int seconds);

  // Credits what has come due, and answers the text for the time label.
  std::string RefreshLifeTime();
  int GetLifeRemainTimeSec() const;
  int GetFreeLifeRemainTimeSec() const;
  int GetCurrentHeartCount() const { return life; }
  bool IsLifeFull() const { return life >= maxLifeCount; }
  bool HasLifeToPlay() const { return life > 0 || isFreeLife == 1; }

  // These two do nothing while lives are unlimited.
  void AddLife1();
  void RemoveOneLife();
  void AddLifeMax();
  void DecreaseLife();
  // Starts the period or extends it, and stores it.
  void GrantUnlimitedLives(int seconds);
  void InitLifeTick();
  void LoadLifeData();
  void SaveLifeData();

  static constexpr int maxLifeCount = 5;
  static constexpr int feedHeartTimeSec = 1200;
  int life = maxLifeCount;
  // When the running refill began, or the unlimited period.
  int lastLifeTick = 0;
  int isFreeLife = 0;
  int freeFeedTime = 0;
  // The account is being reset, so nothing may be written back until the next start.
  bool isPure = false;

  // ---- Buffs: life_buffs.cpp ----

  // Starts the buff or extends it, and stores it.
  void GrantBuff(Buff buff, int seconds);
  void EndBuff(Buff buff);
  int GetBuffRemainTimeSec(Buff buff) const;
  // Ends a buff whose time is up. Answers its time text, which is empty while it is off.
  std::string RefreshBuffTime(Buff buff);

  std::string RefreshMedalTime() { return RefreshBuffTime(Buff::Medal); }
  std::string RefreshTurtleTime() { return RefreshBuffTime(Buff::Turtle); }
  std::string RefreshRocketTime() { return RefreshBuffTime(Buff::Rocket); }
  std::string RefreshUFOTime() { return RefreshBuffTime(Buff::UFO); }
  std::string RefreshOneMoveTime() { return RefreshBuffTime(Buff::OneMove); }

  // For each: 1 while it runs, its length in seconds, and when it began.
  int isMedalBuff = 0, medalBuffTime = 3600, lastMedalTick = 0;
  int isTurtleBuff = 0, TurtleBuffTime = 0, lastTurtleTick = 0;
  int isRocketBuff = 0, RocketBuffTime = 0, lastRocketTick = 0;
  int isUFOBuff = 0, UFOBuffTime = 0, lastUFOTick = 0;
  int isOneMoveBuff = 0, OneMoveBuffTime = 0, lastOneMoveTick = 0;

  // ---- Countdowns: life_countdowns.cpp ----

  // The handler gets the whole seconds of real time that have passed.
  Subscription CreateTimer(Callback<int> handler);
  static void KillTimer(Subscription timer) { timer.Cancel(); }

  // A time that the server has just given begins with a whole second.
  void StartServerSecond() { stepsIntoSecond = 0; }

  // The wait between two videos for coins.
  void StartCoinADWaiting();
  int GetFreeCoinRemainTimeSec() const;

  // Once a second, with the whole seconds that have passed.
  Event<int> OnTicking;
  int adCoinFeedTime = 14400;
  int AdCoinLifeTick = 0;
  bool isCoinADWaiting = false;
  // The gift-card challenge is counting down.
  bool initAWSChallenge = false;

 private:
  static int Now();
  static int SecondsLeft(int start, int length);

  void OnCreate() override;
  void OnFixedStep() override;
  void ReadLifeData();
  void UpdateLives();
  void EndUnlimitedLives();

  void LoadBuffs();
  void SaveBuff(Buff buff);
  void UpdateBuff(Buff buff);
  void UpdateBuffs();

  void TickingEvt();
  void CountDownChallenge();
  void CountDownServerTimes();
  void LoadCoinADWaiting();
  void UpdateCoinADWaiting();
  static int GetAdCoinTime();
  static void SetAdCoinTime(int timestamp);

  bool isTicking = false;
  SecondCounter tickingSeconds;
  SecondCounter challengeSeconds;
  int stepsIntoSecond = 0;
};
