// Uploads the screen as a level's picture to the developers' server. Put on a node, it shows a
// button that does so; no scene of the game has one.
#pragma once

#include <string>

#include "engine/callback.h"
#include "engine/component.h"

class ScreenCaptureAndSend final : public Component {
 public:
  static constexpr const char* kAppName = "fwk";

  // Empty without a configured host.
  static std::string Endpoint();
  // `onComplete` hears whether the server took the picture. Nothing is retried or kept.
  static Routine RecordFrame(std::string uri, int level, bool isDev, std::string appName,
                             Callback<bool> onComplete);
  static void RemindOfRetries();

 private:
  void OnCreate() override;
};
