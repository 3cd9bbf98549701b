// Decides when to ask the player for permission to send notifications.
#pragma once

class IosPushManager {
 public:
  static bool CheckNoMoreHeartPushAsking();
  static bool CheckLastLevelClearPushAsking(int level);
  static bool CheckLevelClearPushAsking(int level);
};
