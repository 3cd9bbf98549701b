/*
 * Creates the long-lived singletons in a fixed order, then leaves the boot scene for the login
 * scene. BuildBootScene calls each Instance() for its side effect, and OnStart starts the
 * measurements and the consent check before the MoveToScene routine begins. That routine waits
 * kBootSeconds before it loads the next scene.
 */
#include "title/game_start.h"

#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "analytics/performance_checker.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/services/coppa_gdpr_checker.h"
#include "features/services/notifications/local_push_manager.h"
#include "net/internet_reachability_watcher.h"
#include "net/network_manager.h"
#include "platform/device.h"
#include "title/persistent_root.h"
#include "title/title_scenery.h"
#include "ui/locale_manager.h"

namespace {

constexpr float kBootSeconds = 0.1f;

}  // namespace

void BuildBootScene(Scene& scene) {
  PrepareTitleScenery(scene.backdrop);
  scene.root.AddChild("PersistentRoot").Add<PersistentRoot>();
  GameStart::Instance();
  GameDataManager::Instance();
  LocaleManager::Instance();
  InternetReachabilityWatcher::Instance();
  NetworkManager::Instance();
  FacebookManager::Instance();
  LocalPushManager::Instance();
}

void GameStart::OnStart() {
  PerformanceChecker::Initialize();
  InitialLaunchFunnelManager::Initialize();
  CoppaGDPRChecker::Instance()->Initialize();
  // With any other value of CURRENT_SCENE, the measurements and the consent check still start, but
  // no scene is loaded from here.
  if (Globals().CURRENT_SCENE == 0) StartRoutine(MoveToScene());
}

Routine GameStart::MoveToScene() {
  Service<Device>().KeepScreenAwake(true);
  co_await Wait(kBootSeconds);
  LoadScene("Login");
  PerformanceChecker::SendAppEvent("02. Login Scene Loading");
}
