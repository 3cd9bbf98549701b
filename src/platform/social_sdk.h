// What the game asks of the social network on the device.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/callback.h"
#include "platform/event_fields.h"

struct SocialResult {
  std::string error;      // Empty when the call went through.
  std::string rawResult;  // JSON.
};

struct SocialRequest {
  std::string title;
  std::string message;
  std::vector<std::string> recipients;  // Without any, the network lets the player pick them.
};

class SocialSdk {
 public:
  virtual ~SocialSdk() = default;

  // Answers in a later frame, also when it has failed. `onGameShown` hears when a screen of the
  // network covers the game, and when it has gone.
  virtual void Init(Action onCompleted, Callback<bool> onGameShown) = 0;
  virtual bool IsInitialized() const = 0;
  virtual void ActivateApp() = 0;

  // A login lasts from run to run. Results come in a later frame.
  virtual void LogIn(const std::vector<std::string>& readPermissions,
                     Callback<const SocialResult&> onResult) = 0;
  virtual void LogOut() = 0;
  virtual bool IsLoggedIn() const = 0;
  virtual std::string AccessToken() const = 0;
  virtual void GraphGet(std::string_view path, Callback<const SocialResult&> onResult) = 0;
  // Shows the network's own dialog, in which the player sends the request or cancels it.
  virtual void AppRequest(const SocialRequest& request, Callback<const SocialResult&> onResult) = 0;

  virtual void LogAppEvent(std::string_view name, std::optional<float> valueToSum,
                           const EventFields& parameters) = 0;
};
