// The game's one way to the advertising network. It keeps a rewarded video and an interstitial
// loaded, suited to the player's age, and tells the dialogs whether a video was watched to its end.
// It lasts for the run.
#pragma once

#include <string>
#include <string_view>

#include "core/game_constant.h"
#include "core/singleton.h"
#include "engine/event.h"

class FullScreenAd;
struct AdRequest;
struct AdReward;

// How a video is reported. Without a type the server hears nothing, without a scene the tracker.
struct VideoPlacement {
  GameConstant::ADType type = GameConstant::ADType::NONE;
  int level = 0;
  std::string scene;
  bool reportsOutcome = true;
};

class AdManager final : public Singleton<AdManager> {
 public:
  void InitAdMobMediation();

  void RequestRewardBasedVideo();
  bool IsAdLoaded() const;
  bool IsRewardedAdsAvailable() const { return IsAdLoaded(); }
  // Loading has failed so often that the player should be told there is no video.
  bool IsAdBlocked() const;

  // What a watch button does: shows the video, reports its start and its outcome, and tells
  // `onResult` once whether it has paid. False, and nothing happens, when no video is loaded or one
  // is being watched already.
  bool Watch(VideoPlacement placement, Callback<bool> onResult);
  bool IsBeingWatched() const { return static_cast<bool>(viewer); }
  // The bare showing, whose outcome goes to OnAdResult.
  void ShowAd();

  // `onComplete` runs when it closes, or at once when none is loaded.
  void ShowInterstitial(std::string_view sceneDesc, Action onComplete);
  bool IsInterstitialReady() const;

  Event<> OnAdLoaded;
  Event<const std::string&> OnAdFailedToLoad;
  Event<> OnAdOpening;
  Event<> OnAdStarted;
  Event<> OnAdClosed;
  Event<const AdReward&> OnAdRewarded;
  Event<> OnAdLeavingApplication;
  // Shortly after a video has closed: whether the reward was earned.
  Event<bool> OnAdResult;

 private:
  void OnCreate() override;
  static AdRequest CreateAdRequest();
  void ListenToRewardedVideo();
  void ListenToInterstitial();
  void RequestInterstitial();
  void implShowAD();
  void implShowInterstitial(const Action& onComplete);
  void NotifyRewardAdResult(bool bResult);
  void EndWatching(const VideoPlacement& placement, bool isRewarded);

  void HandleRewardBasedVideoLoaded();
  void HandleRewardBasedVideoFailedToLoad(const std::string& message);
  void HandleRewardBasedVideoOpened();
  void HandleRewardBasedVideoStarted();
  void HandleRewardBasedVideoRewarded(const AdReward& reward);
  void HandleRewardBasedVideoClosed();
  void HandleInterstitialClosed();

  FullScreenAd* rewardBasedVideo = nullptr;
  FullScreenAd* interstitial = nullptr;
  bool adResult = false;
  bool isClosed = false;
  bool isLoadingRewardAD = false;
  int retryCount = 0;
  Callback<bool> viewer;
  Action OnInterstitialComplete;
};
