// What the game asks of the social network on the device.
#pragma once

#include <optional>
#include <string_view>

#include "engine/callback.h"
#include "platform/event_fields.h"

class SocialSdk {
 public:
  virtual ~SocialSdk() = default;

  // Answers in a later frame, also when it has failed.
  virtual void Init(Action onCompleted) = 0;
  virtual bool IsInitialized() const = 0;
  virtual void ActivateApp() = 0;

  virtual void LogAppEvent(std::string_view name, std::optional<float> valueToSum,
                           const EventFields& parameters) = 0;
};
