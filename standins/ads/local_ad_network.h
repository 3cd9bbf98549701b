// Stands in for an advertising network. Its video is a card that counts down a few seconds and says
// what it is; closing the card early forfeits the reward. Like a real one, it loads nothing
// offline.
#pragma once

#include <vector>

#include "platform/ad_sdk.h"

class LocalAd final : public FullScreenAd, public Object {
 public:
  explicit LocalAd(bool isRewarded) : isRewarded(isRewarded) {}

  void Load(const AdRequest& request, std::string_view unitId) override;
  bool IsLoaded() const override { return isLoaded; }
  void Show() override;

  // For tests.
  bool failsToLoad = false;
  float loadSeconds = 0;
  std::vector<AdRequest> requests;

 private:
  const bool isRewarded;
  bool isLoaded = false;
};

class LocalAdNetwork final : public AdSdk {
 public:
  void Initialize(std::string_view /*applicationId*/) override {}
  LocalAd& RewardedVideo() override { return video; }
  LocalAd& Interstitial() override { return interstitial; }

 private:
  LocalAd video{true};
  LocalAd interstitial{false};
};
