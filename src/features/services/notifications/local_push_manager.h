// The reminders that reach a player who has left: full lives, a waiting reward, the end of a
// season, a long absence. Leaving the game schedules them all afresh, and coming back cancels them.
// It lasts for the run.
#pragma once

#include <string_view>

#include "core/singleton.h"

struct Notification;

class LocalPushManager final : public Singleton<LocalPushManager> {
 public:
  // Also the notification's id.
  enum Type {
    FullLife = 1,
    AppExitAfter24H,
    AppExitAfter48H,
    AppExitAfter96H,  // Comes after 72 hours.
    OneLife,
    Test,
    FirstLaunchAfter4H,
    MissGetQuestReward,
    StartLeague,
    EndLeagueBefore2Hours,
    EndLeague,
    VIP_AppExitAfter48H,
    FreeGachaForget,
    FreeGachaRechargeComplete,
  };

  void Initialize();
  void AllCancelNoti() const;
  void SetLocalNoti() const;
  // Does nothing for a type that has no text.
  void ShowLocalNotification(Type type, int seconds, bool repeat = false) const;

 private:
  void OnCreate() override;
  void OnFocus(bool hasFocus) override;
  void OnQuit() override;

  void RemindOfLives() const;
  void RemindOfAbsence() const;
  void RemindAfterFirstLaunch() const;
  void RemindOfQuestReward() const;
  void RemindOfLeague() const;
  void RemindOfGacha() const;

  static void OnNotificationClicked(const Notification& notification);
  static void SendLocalPushAppEvent(int id, std::string_view text);

  double pausedTime = 0;
  bool isInitialized = false;
};
