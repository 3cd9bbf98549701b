// Stands in for the social network, without leaving the machine.
#pragma once

#include "platform/social_sdk.h"
#include "standins/event_recorder.h"

class LocalSocialNetwork final : public SocialSdk, public EventRecorder {
 public:
  void Init(Action onCompleted) override;
  bool IsInitialized() const override { return isInitialized; }
  void ActivateApp() override { ++activations; }
  void LogAppEvent(std::string_view name, std::optional<float> valueToSum,
                   const EventFields& parameters) override;

  bool failsToInitialize = false;
  bool isInitialized = false;
  int activations = 0;
};
