/*
 * Brings up the social SDK and resumes the player's session with it. Init completes at once if the
 * SDK is already running and otherwise waits for its callback; both ways meet in
 * OnFBInitCompleted. From there ResumeSession takes over the login state and sends the launch
 * events.
 */
#include "analytics/facebook_manager.h"

#include "analytics/app_event_temp_box.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "analytics/performance_checker.h"
#include "core/local_data_manager.h"
#include "engine/clock.h"
#include "engine/scene.h"
#include "features/services/android_native_utils.h"
#include "net/network_manager.h"
#include "platform/social_sdk.h"

void FacebookManager::OnCreate() {
  KeepAcrossScenes(*node);
  RunState<AppEventTempBox>();  // Its clocks start now.
}

void FacebookManager::Init() {
  InitSendToJandi();
  // Read before the next line marks the launch as done, or the first launch could not be told from
  // later ones.
  isFirstAppEvent = LocalDataManager::getAppEventFirstLaunchFunnel() == 0;
  LocalDataManager::SetAppEventFirstLaunchFunnel();

  SocialSdk& sdk = Service<SocialSdk>();
  if (sdk.IsInitialized()) {
    OnFBInitCompleted();
  } else {
    sdk.Init({this, &FacebookManager::OnFBInitCompleted}, {this, OnHideNimbus});
  }
}

// At time scale 0, whatever runs on scaled time stands still while the game is hidden.
void FacebookManager::OnHideNimbus(bool isGameShown) { SetTimeScale(isGameShown ? 1 : 0); }

void FacebookManager::OnFBInitCompleted() {
  if (Service<SocialSdk>().IsInitialized()) {
    ResumeSession();
  } else {
    LogError("Failed to Initialize the Facebook SDK");
  }
  // This runs even when the SDK failed to start, so the game init does not depend on the social
  // login.
  if (LocalDataManager::GetFirstTitleShow() != 0) {
    NetworkManager::Instance()->proxy.SetGameInitDataAfterSendAuth();
  }
}

void FacebookManager::ResumeSession() {
  PerformanceChecker::SendAppEvent("01. Facebook SDK Reset");
  SocialSdk& sdk = Service<SocialSdk>();
  isFBLogin = sdk.IsLoggedIn();
  // Without a login, neither the permissions nor the stored token are touched.
  if (isFBLogin) {
    CheckPermissions();
    fbAccessToken = sdk.AccessToken();
  }
  sdk.ActivateApp();
  AndroidNativeUtils::CheckFBPushOpen();
  InitialLaunchFunnelManager::SendAppEvent("00. App Launched");
  if (LocalDataManager::GetFreeLifeUp() != 0) {
    constexpr int kEndedBetweenRuns = 2;
    SendAppEventFreeLife(kEndedBetweenRuns, "NULL",
                         std::to_string(LocalDataManager::GetGameLevel()));
  }
  isLaunchFunnel = true;
}
