/*
 * Starts the social SDK at launch and sends the first launch events once it is ready. Init goes
 * straight on to OnFBInitCompleted if the SDK is already up, and otherwise hands it over as the
 * callback. The login methods call NotBuiltYet, and those that report back do so at once.
 */
#include "social/facebook_manager.h"

#include "analytics/app_event_temp_box.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "analytics/performance_checker.h"
#include "core/local_data_manager.h"
#include "engine/scene.h"
#include "platform/social_sdk.h"
#include "services/android_native_utils.h"

void FacebookManager::OnCreate() {
  KeepAcrossScenes(*node);
  RunState<AppEventTempBox>();  // Its clocks start now.
}

void FacebookManager::Init() {
  InitSendToJandi();
  // This is read before the next line records the launch, or a first run could not be told from a
  // later one.
  isFirstAppEvent = LocalDataManager::getAppEventFirstLaunchFunnel() == 0;
  LocalDataManager::SetAppEventFirstLaunchFunnel();

  SocialSdk& sdk = Service<SocialSdk>();
  if (sdk.IsInitialized()) {
    OnFBInitCompleted();
  } else {
    sdk.Init({this, &FacebookManager::OnFBInitCompleted});
  }
}

void FacebookManager::OnFBInitCompleted() {
  SocialSdk& sdk = Service<SocialSdk>();
  // The callback carries no result, so success is checked here. On failure no event goes out and
  // `isLaunchFunnel` is not set.
  if (!sdk.IsInitialized()) {
    LogError("Failed to Initialize the Facebook SDK");
    return;
  }
  PerformanceChecker::SendAppEvent("01. Facebook SDK Reset");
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

void FacebookManager::CallFBLoginByTitle(Action /*loginCallback*/) { NotBuiltYet(); }

void FacebookManager::CallFBLogin(Action onLoginFinished) {
  NotBuiltYet();
  onLoginFinished();
}

void FacebookManager::FBLogInWithFriendsPermissions(std::string /*scene*/,
                                                    Callback<bool> onAnswer) {
  NotBuiltYet();
  // The caller is answered with a refusal, not left waiting.
  onAnswer(false);
}

void FacebookManager::CallFBLogout() { NotBuiltYet(); }

void FacebookManager::FBLogOut() { NotBuiltYet(); }
