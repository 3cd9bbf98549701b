// What the game asks of an advertising network: one rewarded video and one interstitial.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/event.h"

struct AdRequest {
  bool isChildDirected = false;
  std::map<std::string, std::string> extras;
};

struct AdReward {
  std::string type;
  double amount = 0;
};

// A load is answered in a later frame, and is good for one showing.
class FullScreenAd {
 public:
  virtual ~FullScreenAd() = default;

  virtual void Load(const AdRequest& request, std::string_view unitId) = 0;
  virtual bool IsLoaded() const = 0;
  // Does nothing unless loaded.
  virtual void Show() = 0;

  Event<> loaded;
  Event<const std::string&> failedToLoad;
  Event<> opened;
  Event<> started;
  // Only of a rewarded video. Networks differ in whether it comes before or after `closed`.
  Event<const AdReward&> rewarded;
  Event<> closed;
  Event<> leftApplication;
};

class AdSdk {
 public:
  virtual ~AdSdk() = default;

  virtual void Initialize(std::string_view applicationId) = 0;
  virtual FullScreenAd& RewardedVideo() = 0;
  virtual FullScreenAd& Interstitial() = 0;
};
