/*
 * Wires one run together. The constructor sets up the engine, provides the services and defines
 * the scenes; Boot then makes the long-lived managers and loads the first scene. Services are
 * found by type through Service, so each must be provided before the first code that asks for it.
 * The frame callbacks added here keep the network, notifications, settings and audio going.
 */
#include "app/application.h"

#include "analytics/app_event_manager.h"
#include "analytics/tune_manager.h"
#include "app/scenes.h"
#include "core/progress_keeper.h"
#include "core/publish_setting.h"
#include "core/version_qf.h"
#include "engine/audio/audio.h"
#include "engine/input/input.h"
#include "engine/run.h"
#include "platform/device.h"
#include "platform/files.h"
#include "platform/http_client.h"
#include "platform/notifications.h"
#include "platform/settings_store.h"
#include "standins/ads/local_ad_network.h"
#include "standins/attribution/local_attribution.h"
#include "standins/server/stand_in_http_client.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/teams/stand_in_web_sockets.h"
#include "standins/social/local_share_sheet.h"
#include "standins/social/local_social_network.h"
#include "standins/store/stand_in_store.h"

namespace {

// A game that is given no server plays on the stand-in, which keeps its player in the data folder.
void ProvideNetwork(const Application::Options& options,
                    const Application::Surroundings& surroundings) {
  // The changes below go to this provided copy, so the options keep what the player asked for.
  auto& configuration = Provide(std::make_shared<Configuration>(options.configuration));
  if (configuration.ServerHost(options.isDevelopment).empty()) {
    configuration.UseServer(StandInHttpClient::kHost);
    if (configuration.chatUrl.empty()) configuration.chatUrl = StandInHttpClient::kHost;
  }
  auto& server = Provide(std::make_shared<StandInServer>(options.dataFolder, surroundings.clock));
  server.hasPolicyPage = !configuration.policyHost.empty();
  // Without a region the server keeps its own default country.
  if (std::string region = surroundings.device->Region(); !region.empty()) {
    server.countryCode = std::move(region);
  }
  auto route = std::make_shared<StandInHttpClient>(server, surroundings.clock, *surroundings.device,
                                                   surroundings.web);
  // One object is provided under two types: game code asks for the HttpClient interface, and
  // Service<StandInHttpClient> finds the same object. The chat route below and the store are
  // provided in the same way.
  Provide<HttpClient>(route);
  Provide(route);
  auto chatRoute =
      std::make_shared<StandInWebSockets>(server, *surroundings.device, surroundings.webSockets);
  Provide<WebSocketClient>(chatRoute);
  Provide(chatRoute);
}

}  // namespace

Application::Application(const Options& options, const Surroundings& surroundings)
    : engine(surroundings.clock, options.seed) {
  engine.SetScreenSize(options.screenSize);
  // Made now, so that it is the first to hear of each frame.
  Input::Get();
  ProvideServices(options, surroundings);
  DefineScenes(engine);
  PublishSetting::Instance();
  Version_QF::Instance()->isDevVersion = options.isDevelopment;
}

// Must follow the constructor's work: TuneManager, for one, reads the Configuration and
// AttributionSdk services when it starts.
void Application::Boot() {
  TuneManager::Instance();
  AppEventManager::Instance();
  ProgressKeeper::Instance();
  LoadScene("Boot");
}

void Application::ProvideAudio(const std::shared_ptr<Audio>& audio) {
  // Audio is updated at the end of a frame, after the game has run.
  if (audio) engine.OnFrameEnd.Add(&Provide(audio), &Audio::Update);
}

void Application::ProvideServices(const Options& options, const Surroundings& surroundings) {
  Provide(std::make_shared<Files>(options.dataFolder));
  Provide(std::make_shared<SettingsStore>(options.dataFolder / "settings.db"));
  Provide(surroundings.device);
  Provide<NotificationService>(surroundings.notifications
                                   ? surroundings.notifications
                                   : std::make_shared<RecordedNotifications>());
  Provide<ShareSheet>(std::make_shared<LocalShareSheet>());
  Provide<AttributionSdk>(std::make_shared<LocalAttribution>());
  Provide<AdSdk>(std::make_shared<LocalAdNetwork>());
  const auto store = std::make_shared<StandInStore>();
  Provide<AppStore>(store);
  Provide(store);
  ProvideNetwork(options, surroundings);
  // Has to come after ProvideNetwork, which provides the Configuration that is read here and may
  // have changed its server.
  Provide<SocialSdk>(std::make_shared<LocalSocialNetwork>(
      Service<Configuration>().ServerHost(options.isDevelopment)));

  // Polling comes at the start of a frame and the settings are committed at its end, so what a
  // frame writes while handling a reply is committed with that same frame. The lambdas look the
  // service up at each call and hold no pointer to it.
  engine.OnFrameBegin.Add(WholeRun(), [] { Service<HttpClient>().Poll(); });
  engine.OnFrameBegin.Add(WholeRun(), [] { Service<NotificationService>().Poll(); });
  engine.OnFrameEnd.Add(WholeRun(), [] { Service<SettingsStore>().Commit(); });
  ProvideAudio(surroundings.audio);
}
