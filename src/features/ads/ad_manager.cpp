/*
 * Loads and shows two kinds of full-screen advertisement and passes their outcome to the caller.
 * InitAdMobMediation must run first; until then both pointers are null and nothing counts as
 * loaded. A rewarded video goes from Watch through the consent check to the network, whose events
 * come back to the handlers; the close then announces the result a moment later through
 * OnAdResult, which ends the watching. Each close also requests the next advertisement.
 */
#include "features/ads/ad_manager.h"

#include <utility>

#include "analytics/app_event_manager.h"
#include "engine/scene.h"
#include "engine/timer.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/services/coppa_gdpr_checker.h"
#include "net/network_manager.h"
#include "platform/ad_sdk.h"
#include "platform/configuration.h"
#include "ui/audio_manager.h"

namespace {

using GameConstant::AD_RETRY_COUNT;
using GameConstant::ADActionType;

// Dialogs hear of a result once the game is back on the screen, never from inside the network.
constexpr float kResultDelay = 0.1f;

// A player who still owes us their age is asked before the first advertisement.
void AfterConsent(const Action& show) {
  // If consent is due, `show` is handed to the dialog instead of being run here, so callers must
  // not count on it having run when this returns.
  const auto consent = CoppaGDPRChecker::Instance();
  consent->NeedToAgreeCoppaPolicy() ? consent->ShowReservedCoppaPopup(show) : show();
}

void ReportImpression(const char* kind) {
  AppEventManager::LogAdTrackerEvent("af_ad_impression", {{"af_ad_type", kind}});
}

void TellTracker(const VideoPlacement& placement, const char* event) {
  if (placement.scene.empty()) return;
  AppEventManager::LogAdTrackerEvent(event, {{"br_scene", placement.scene}});
}

void TellServer(const VideoPlacement& placement, ADActionType act) {
  if (placement.type == GameConstant::ADType::NONE) return;
  NetworkManager::Instance()->Statistics_WatchingAD(placement.type, act, placement.level);
}

}  // namespace

void AdManager::OnCreate() { KeepAcrossScenes(*node); }

void AdManager::InitAdMobMediation() {
  // A second call would add every listener again and handle each event twice.
  if (rewardBasedVideo) return;
  AdSdk& sdk = Service<AdSdk>();
  sdk.Initialize(Service<Configuration>().adApplicationId);
  rewardBasedVideo = &sdk.RewardedVideo();
  interstitial = &sdk.Interstitial();
  // Listeners come before the first requests, so that even an immediate answer is heard.
  ListenToRewardedVideo();
  ListenToInterstitial();
  RequestInterstitial();
  RequestRewardBasedVideo();
}

// Built anew for each request, so a changed age grade takes effect with the next load. A grade
// without a case of its own gets a plain request.
AdRequest AdManager::CreateAdRequest() {
  switch (GoogleFamilyPolicyManager::GetSavedAgeGrade()) {
    case Enum_AgeGrade::Unter13:
      return {.isChildDirected = true};
    case Enum_AgeGrade::Teen:
      return {.extras = {{"max_ad_content_rating", "T"}}};
    case Enum_AgeGrade::MaturAudience:
      return {.extras = {{"max_ad_content_rating", "MA"}}};
    default:
      return {};
  }
}

void AdManager::ListenToRewardedVideo() {
  FullScreenAd& video = *rewardBasedVideo;
  video.loaded.Add(this, &AdManager::HandleRewardBasedVideoLoaded);
  video.failedToLoad.Add(this, &AdManager::HandleRewardBasedVideoFailedToLoad);
  video.opened.Add(this, &AdManager::HandleRewardBasedVideoOpened);
  video.started.Add(this, &AdManager::HandleRewardBasedVideoStarted);
  video.rewarded.Add(this, &AdManager::HandleRewardBasedVideoRewarded);
  video.closed.Add(this, &AdManager::HandleRewardBasedVideoClosed);
  video.leftApplication.Add(this, [this] { OnAdLeavingApplication(); });
}

void AdManager::RequestRewardBasedVideo() {
  // Lets one load run at a time. The flag is raised here and lowered when the video has loaded or
  // failed; without a video the test stops early and leaves it alone.
  if (!rewardBasedVideo || std::exchange(isLoadingRewardAD, true)) return;
  const std::string& unitId = Service<Configuration>().adRewardedUnitId;
  rewardBasedVideo->Load(CreateAdRequest(), unitId);
  AppEventManager::LogAdTrackerEvent("br_ad_rv_requested", {{"br_placementID", unitId}});
}

bool AdManager::IsAdLoaded() const { return rewardBasedVideo && rewardBasedVideo->IsLoaded(); }

bool AdManager::IsAdBlocked() const {
  if (retryCount < AD_RETRY_COUNT) return false;
  LogInfo("[QF_AD] AD BLOCKED");
  return true;
}

void AdManager::HandleRewardBasedVideoLoaded() {
  LogInfo("[QF_AD] OnAdLoaded");
  // One success clears the count, which also ends the blocked state.
  retryCount = 0;
  isLoadingRewardAD = false;
  OnAdLoaded();
}

void AdManager::HandleRewardBasedVideoFailedToLoad(const std::string& message) {
  LogInfo("[QF_AD] OnAdFailedToLoad : {}", message);
  // Must be lowered before the retry below, or RequestRewardBasedVideo would return at once.
  isLoadingRewardAD = false;
  OnAdFailedToLoad(message);
  // With a limit of 3, the first three failures each start another load and the fourth stops. From
  // then on IsAdBlocked is true, though a request from elsewhere may still succeed and reset it.
  // Listeners are told before the count rises.
  if (retryCount >= AD_RETRY_COUNT) return;
  ++retryCount;
  LogInfo("[QF_AD] Load retrying... {}", retryCount);
  RequestRewardBasedVideo();
}

// `onResult` must hold a function: it is called at the end, and its presence in `viewer` is what
// marks a video as being watched.
bool AdManager::Watch(VideoPlacement placement, Callback<bool> onResult) {
  if (!IsAdLoaded() || IsBeingWatched()) return false;
  viewer = std::move(onResult);
  TellTracker(placement, "br_ad_rv_initiated");
  TellServer(placement, ADActionType::START);
  // Keeps this object to a single listener, so an outcome is reported once and with the placement
  // of this call.
  OnAdResult.Remove(this);
  OnAdResult.Add(this, [this, placement](bool isRewarded) { EndWatching(placement, isRewarded); });
  ShowAd();
  return true;
}

void AdManager::EndWatching(const VideoPlacement& placement, bool isRewarded) {
  OnAdResult.Remove(this);
  if (placement.reportsOutcome) {
    // The two outcomes go to different places: the tracker hears of a finished video, the server
    // of a failed one. The server has already had its START from Watch.
    isRewarded ? TellTracker(placement, "br_ad_rv_completed")
               : TellServer(placement, ADActionType::FAILED);
  }
  // `viewer` is emptied before the call, so the callback can already start another video.
  std::exchange(viewer, nullptr)(isRewarded);
}

void AdManager::ShowAd() { AfterConsent({this, &AdManager::implShowAD}); }

void AdManager::implShowAD() {
  // Both flags describe a single showing, and what the last one left would falsify this one's
  // result.
  isClosed = false;
  adResult = false;
  // The network would never report a close, and the game would stay silent and waiting.
  if (!IsAdLoaded()) return NotifyRewardAdResult(false);
  // Comes after the check above, because only the close handler turns the sound on again.
  AudioManager::PauseAll();
  rewardBasedVideo->Show();
  ReportImpression("Rewarded");
}

void AdManager::HandleRewardBasedVideoOpened() {
  LogInfo("[QF_AD] OnAdOpening");
  OnAdOpening();
}

void AdManager::HandleRewardBasedVideoStarted() {
  LogInfo("[QF_AD] OnAdStarted");
  OnAdStarted();
}

void AdManager::HandleRewardBasedVideoRewarded(const AdReward& reward) {
  LogInfo("[QF_AD] OnAdRewarded");
  // Only noted while the video is still open; the close handler passes it on.
  adResult = true;
  OnAdRewarded(reward);
  if (isClosed) NotifyRewardAdResult(true);
}

void AdManager::HandleRewardBasedVideoClosed() {
  LogInfo("[QF_AD] OnAdClosed");
  // The sound returns before the listeners run, so whatever they play is heard.
  AudioManager::ResumeAll();
  OnAdClosed();
  isClosed = true;
  NotifyRewardAdResult(adResult);
  // The shown video is used up, so the next is requested right away, without waiting for the
  // delayed result.
  RequestRewardBasedVideo();
}

void AdManager::NotifyRewardAdResult(bool bResult) {
  // The result is captured by value, so a showing that resets adResult in the meantime does not
  // change it. With nobody listening, no timer starts.
  if (OnAdResult.HasListeners())
    AfterRealTime(this, kResultDelay, [this, bResult] { OnAdResult(bResult); });
}

void AdManager::ListenToInterstitial() {
  interstitial->loaded.Add(this, [] { LogInfo("HandleInterstitialLoaded event received"); });
  interstitial->failedToLoad.Add(this, [](const std::string& message) {
    LogInfo("HandleInterstitialFailedToLoad event received with message: {}", message);
  });
  interstitial->opened.Add(this, [] { LogInfo("HandleInterstitialOpened event received"); });
  interstitial->closed.Add(this, &AdManager::HandleInterstitialClosed);
  interstitial->leftApplication.Add(
      this, [] { LogInfo("HandleInterstitialLeftApplication event received"); });
}

void AdManager::RequestInterstitial() {
  interstitial->Load(CreateAdRequest(), Service<Configuration>().adInterstitialUnitId);
}

bool AdManager::IsInterstitialReady() const { return interstitial && interstitial->IsLoaded(); }

void AdManager::ShowInterstitial(std::string_view /*sceneDesc*/, Action onComplete) {
  AfterConsent({this, [this, onComplete] { implShowInterstitial(onComplete); }});
}

void AdManager::implShowInterstitial(const Action& onComplete) {
  // The caller's flow goes on even without an advertisement. Consent may have taken a while, so
  // readiness is tested here and not in ShowInterstitial.
  if (!IsInterstitialReady()) {
    LogInfo("Interstitial is not ready yet - call onComplete()");
    return onComplete();
  }
  // Stored before the showing, since HandleInterstitialClosed takes it from here.
  OnInterstitialComplete = onComplete;
  ReportImpression("Interstitial");
  interstitial->Show();
}

void AdManager::HandleInterstitialClosed() {
  // Emptied before it runs, so that a new action stored by the callback is not wiped out
  // afterwards.
  std::exchange(OnInterstitialComplete, nullptr)();
  RequestInterstitial();
  LogInfo("HandleInterstitialClosed event received");
}
