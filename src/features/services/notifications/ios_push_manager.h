// Decides when to ask the player for permission to send notifications. This platform needs none, so
// the answer is always no; the server's rules and their counts are kept for one that does.
#pragma once

#include <string_view>
#include <vector>

#include "core/event_types.h"
#include "core/singleton.h"
#include "engine/record.h"

struct IosPushSettingInfo {
  enum Type { LOADING, LEVEL_CLEAR, EARLY_LEVEL_CLEAR, NO_MORE_LIFE, LAST_LEVEL_CLEAR };

  // These two keep `started_level` and `showCount` on the device.
  void Load();
  void Save() const;

  int nid = 0;
  int is_activated = 0;
  int type = LOADING;
  int min_level = 0;
  int repeat_con = 0;  // With 0, one asking spends the rule.
  int interval_con = 0;
  int end_con = 0;  // The count of askings at which it is spent.
  int started_level = 0;
  int showCount = 0;
  RECORD_FIELDS(nid, is_activated, type, min_level, repeat_con, interval_con, end_con,
                started_level, showCount)
};

struct IosPushSettings {
  void SaveAll() const;

  bool success = false;
  std::vector<IosPushSettingInfo> result;
  RECORD_FIELDS(success, result)
};

class IosPushManager final : public Singleton<IosPushManager> {
 public:
  static bool IsEnabledNotification() { return false; }
  static bool CheckEarlyLevelClearPushAsking(int /*level*/) { return false; }
  static bool CheckLastLevelClearPushAsking(int /*level*/) { return false; }
  static bool CheckLevelClearPushAsking(int /*level*/) { return false; }
  static bool CheckNoMoreHeartPushAsking() { return false; }

  // Takes the answer to "get_push_setting", and keeps the rules that are live and not spent.
  void UpdateValue(std::string_view raw);
  void OnAsk(IosPushSettingInfo& rule);
  bool IsAsked() const;
  static void ShowSystemAskingPopup();

  IosPushSettings settings;
  AppEvtInfo appevt;

 private:
  void OnCreate() override;

  bool bAsked = false;
};
