// Stands in for the attribution service, without leaving the machine. It knows of no campaign:
// a test that wants one calls `deliverConversionData`.
#pragma once

#include "platform/attribution_sdk.h"
#include "standins/event_recorder.h"

class LocalAttribution final : public AttributionSdk, public EventRecorder {
 public:
  void Init(std::string_view /*developerKey*/,
            Callback<const std::string&> onConversionData) override {
    deliverConversionData = std::move(onConversionData);
  }
  void SetAppID(std::string_view id) override { appId = id; }
  std::string GetAppsFlyerId() const override { return "local"; }
  void TrackRichEvent(std::string_view name, const EventFields& parameters) override {
    Record({std::string(name), std::nullopt, parameters});
  }

  std::string appId;
  Callback<const std::string&> deliverConversionData;
};
