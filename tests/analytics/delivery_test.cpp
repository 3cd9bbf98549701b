// The ways out of the game: the event stream, the attribution service and the messenger.

#include <gmock/gmock.h>
#include <httplib.h>

#include <chrono>
#include <mutex>
#include <nlohmann/json.hpp>
#include <thread>

#include "analytics/app_event_manager.h"
#include "analytics/facebook_manager.h"
#include "analytics/stream/app_event_data_cache.h"
#include "analytics/stream/app_event_item.h"
#include "analytics/stream/brindle_events_setting.h"
#include "analytics/tune_manager.h"
#include "core/local_data_manager.h"
#include "engine/record.h"
#include "platform/http_client.h"
#include "platform/settings_store.h"
#include "reporting_game.h"
#include "standins/attribution/local_attribution.h"
#include "support/test_log.h"

namespace {

using namespace AppEvents;
using testing::ElementsAre;

// The web as a list of requests, which the test answers or not.
class RecordingWeb final : public HttpClient {
 public:
  // One request with the real time at which it was sent, which the interval test reads, and the
  // callback that would answer it.
  struct Sent {
    double time;
    HttpRequest request;
    Callback<const HttpResponse&> answer;
  };

  void Send(HttpRequest request, Callback<const HttpResponse&> onDone) override {
    // Requests to other addresses are dropped, so counts and positions in the list concern this
    // address alone. Callbacks are kept but not run, so a batch stays unanswered unless a test
    // calls its callback.
    if (request.url.starts_with(kAddress)) sent.push_back({RealTime(), std::move(request), onDone});
  }
  void Poll() override {}

  static constexpr char kAddress[] = "https://events.example";
  std::vector<Sent> sent;
};

GameOptions WithStreamAt(std::string address) {
  GameOptions options;
  options.configuration.eventStreamUrl = std::move(address) + "/stream/api/v1/events";
  options.configuration.eventStreamKey = "key";
  options.configuration.attributionKey = "key";
  return options;
}

std::vector<std::string> NamesIn(const Json& batch) {
  std::vector<std::string> names;
  for (const Json& event : batch) names.push_back(event["event_name"]);
  return names;
}

void Report(std::string_view name) { AppEventManager::LogInternalEvent(name, std::nullopt, {}); }

// Gives "*" for a slot whose key does not exist. The tests tell this apart from "-", which is what
// a slot holds after it has been emptied.
std::string Slot(int index) {
  return Service<SettingsStore>().GetString("AE_CACHED_DATA_" + std::to_string(index), "*");
}

LocalAttribution& Attribution() {
  return dynamic_cast<LocalAttribution&>(Service<AttributionSdk>());
}

// A game whose event stream ends in a RecordingWeb. After game.Restart a test calls Launch again,
// which points web at a new, empty list, so anything needed from the old one is copied beforehand.
class Stream : public testing::Test {
 protected:
  Stream() { Launch(); }

  void Launch() {
    web = &dynamic_cast<RecordingWeb&>(Provide<HttpClient>(std::make_shared<RecordingWeb>()));
    // The recording client has to be in place before the manager starts, or the first events could
    // leave through another one.
    AppEventManager::Instance();
    game.Step();
  }
  // A second to the frame.
  void Pass(int seconds) {
    for (int i = 0; i < seconds; ++i) {
      // The frame's own time is taken off, so a step adds up to 1.0001 seconds. The small excess
      // keeps rounding from leaving a sum just short of a whole second: Pass(10) gives 10.001.
      game.clock.Advance(1.0001 - Game::kFrameSeconds);
      game.Step();
    }
  }
  // Losing focus sends off what has gathered, and the newest request is that batch. Regaining it
  // starts the next batch with br_app_activated.
  Json NextBatch() {
    game.LoseFocus();
    const Json batch = Json::parse(web->sent.at(web->sent.size() - 1).request.body);
    game.RegainFocus();
    return batch;
  }

  Game game{WithStreamAt(RecordingWeb::kAddress)};
  RecordingWeb* web = nullptr;
};

TEST(StreamFormat, IsWrittenExactly) {
  Game game;
  // Covers the conversions in one item: names turn to lower case, true becomes 1, an empty value
  // becomes "", and the invalid byte becomes the replacement character. The shared "Android"
  // replaces the event's own platform but keeps its place, while "half" is appended. As a float,
  // 0.99 widens to 0.990000009536743, and only fractional numbers get a type hint.
  const AppEventItem item = {7,
                             "LEVEL_M",
                             std::nullopt,
                             {{"PRICE", 0.99f},
                              {"PLATFORM", "own"},
                              {"ON", true},
                              {"NOTHING", EventValue()},
                              {"TEXT", "a\"\n\xff"},
                              {"BIG", 2'000'000'000}}};
  EXPECT_EQ(item.JSONify(true, {{"user_id", "77"}}, {{"platform", "Android"}, {"half", 0.5}}),
            R"({"user_id":"77","event_time":"2026-06-15T12:00:00.0000000Z","event_name":"level_m",)"
            R"("params":{"price":0.990000009536743,"platform":"Android","on":1,"nothing":"",)"
            R"("text":"a\"\n�","big":2000000000,"half":0.5,"session_step":7,"value_to_sum":null},)"
            R"("params_type_hint":{"price":"float","half":"float"}})");
}

TEST(StreamSettings, NeedAnEndpointAndAKey) {
  EXPECT_THROW(BrindleEventsSetting::ReadSettings({}), std::invalid_argument);
  EXPECT_THROW(BrindleEventsSetting::ReadSettings({{"SETTING_ENDPOINT", "x"}}),
               std::invalid_argument);
}

TEST(StreamCache, ReusesItsSlotsAndGivesBackThoseAtTheEnd) {
  Game game;
  AppEventDataCache cache;
  // Offers one entry more than there are slots. The extra one neither opens slot 50 nor pushes out
  // the oldest, which is still retrieved first.
  for (int i = 0; i <= AppEventDataCache::MAX_SLOTS; ++i) cache.Cache(std::to_string(i));
  EXPECT_EQ(Slot(50), "*");
  EXPECT_EQ(cache.Retrieve(false)->data, "0");
  EXPECT_EQ(cache.Retrieve(true)->data, "1");
  // Retrieving with true moved on from the first entry and freed its slot, so the new entry lands
  // in slot 0.
  cache.Cache("again");
  EXPECT_EQ(Slot(0), "again");

  // Leaves only slot 1 filled. After the restart slot 0 remains as "-" because a filled slot
  // follows it, while the keys from slot 2 on are gone.
  for (int i = 0; i < AppEventDataCache::MAX_SLOTS; ++i) {
    if (i != 1) cache.EmptyIndex(i);
  }
  game.Restart();
  AppEventDataCache::GetInstance();
  EXPECT_THAT((std::vector{Slot(0), Slot(1), Slot(2), Slot(49)}), ElementsAre("-", "1", "*", "*"));
}

TEST_F(Stream, FlushesOnAGrowingIntervalOfRealTime) {
  // With game time stopped, only real time can trigger the flushes.
  SetTimeScale(0);
  for (int i = 0; i < 56; ++i) {
    Report("tick");
    Pass(10);
  }
  std::vector<int> times;
  for (const auto& sent : web->sent) times.push_back(static_cast<int>(sent.time));
  // The gaps are 60, 120, 180 and 180 seconds: the interval grows by a minute each time until it
  // reaches three.
  EXPECT_THAT(times, ElementsAre(10, 70, 190, 370, 550));
}

TEST_F(Stream, FlushesWithTheThirtiethEvent) {
  // Launching has already logged four events, so these 25 make 29 and nothing is sent yet. The
  // next one is the thirtieth.
  for (int i = 0; i < 25; ++i) Report("event");
  EXPECT_TRUE(web->sent.empty());
  Report("event");
  ASSERT_EQ(web->sent.size(), 1);
  EXPECT_EQ(Json::parse(web->sent[0].request.body).size(), 30);
}

TEST_F(Stream, ReportsTheTimeUpToThePlayersLastEvent) {
  Pass(4);
  Report("move");
  Pass(3);
  const Json batch = NextBatch();
  EXPECT_THAT(NamesIn(batch),
              ElementsAre("br_app_installed", "br_app_launched", "br_app_activated",
                          "new_contextual_session", "move", "br_app_deactivated", "br_time_spent"));
  // The move came after 4 seconds and the focus went after 7, so the 3 idle seconds at the end are
  // not counted.
  EXPECT_EQ(batch.back()["params"]["value_to_sum"], 4);
  EXPECT_EQ(batch.back()["params"]["is_first_session"], "YES");
  EXPECT_EQ(batch.back()["params"]["screen_resolution"], "1080x1920");
  Pass(3);
  // No event of the player's fell into this stretch, so no br_time_spent is sent.
  EXPECT_THAT(NamesIn(NextBatch()), ElementsAre("br_app_activated", "br_app_deactivated"));
}

TEST_F(Stream, ASessionOutlastsAShortBreakOnly) {
  const Json first = NextBatch().front();
  // The breaks are in hours: 0.2 is 12 minutes and keeps the session, while 24 hours start a new
  // one on the day after the install.
  game.Restart(0.2);
  Launch();
  const Json soon = NextBatch();
  EXPECT_EQ(soon[0]["session_id"], first["session_id"]);
  EXPECT_THAT(NamesIn(soon),
              ElementsAre("br_app_launched", "br_app_activated", "br_app_deactivated"));

  game.Restart(24);
  Launch();
  const Json nextDay = NextBatch();
  EXPECT_NE(nextDay[0]["session_id"], first["session_id"]);
  EXPECT_EQ(nextDay[2]["event_name"], "new_contextual_session");
  EXPECT_EQ(nextDay[0]["params"]["device_id"], first["params"]["device_id"]);
  EXPECT_EQ(nextDay[0]["params"]["days_since_install"], 1);

  // A pause of 36 minutes within one run also leads to a new session.
  game.SkipHours(0.6);
  Report("move");
  EXPECT_NE(NextBatch()[0]["session_id"], nextDay[0]["session_id"]);
}

TEST_F(Stream, WhatIsUnansweredAtQuitGoesOutInTheNextRun) {
  NextBatch();
  const std::string unanswered = web->sent[0].request.body;
  Report("last");
  game.Restart();
  // The batch still under way takes the first slot, and the events that had not been sent follow
  // in a slot of their own.
  EXPECT_EQ(Slot(0), unanswered);
  EXPECT_THAT(NamesIn(Json::parse(Slot(1))),
              ElementsAre("br_app_activated", "last", "br_app_quit"));

  Launch();
  // The stored batch has gone out by 31 seconds after the launch. As it gets no answer, slot 1 is
  // still untouched at 329 seconds and is emptied by 332.
  Pass(31);
  EXPECT_EQ(web->sent.back().request.body, unanswered);
  Pass(298);
  EXPECT_NE(Slot(1), "-");
  Pass(3);
  EXPECT_EQ(Slot(1), "-");
}

TEST_F(Stream, TheCampaignIsRememberedAndSurvivesUnreadableData) {
  // Starts a new run, hands over the conversion data as the attribution service would, and returns
  // the parameters of the first event.
  const auto launchWith = [this](const char* conversionData) {
    game.Restart();
    Launch();
    TuneManager::Instance();
    game.Step();
    Attribution().deliverConversionData(conversionData);
    Pass(3);
    return NextBatch()[0]["params"];
  };
  const Json params = launchWith(R"({"af_status": "Organic", "campaign": null})");
  EXPECT_EQ(params["ad_is_organic"], "Organic");
  EXPECT_EQ(params["ad_campaign"], "");
  // The unreadable data leaves the answer from the previous run in force.
  EXPECT_EQ(launchWith("{not json")["ad_is_organic"], "Organic");
}

TEST_F(Stream, AttributionEventsCarryThePlayerAndHonourTheAgeGate) {
  LocalDataManager::SetBRUID("77");
  AppEventManager::SetUserProperty();
  FacebookManager::AppsFlyerRetentionEvent("br_retention_d1");
  FacebookManager::AppsFlyerRetentionEvent("br_retention_d1");
  AppEventManager::LogAppsFlyer("gated", {}, false);
  AppEventManager::LogAdTrackerEventForce("af_purchase", {{"BR_UID", "old"}, {"af_quantity", 1}});

  // Of the four calls, the repeated retention event and "gated" do not arrive. In the purchase the
  // current id replaces "old", and the number 1 arrives as text.
  ASSERT_EQ(Attribution().events.size(), 2);
  EXPECT_THAT(Attribution().events[1].parameters,
              ElementsAre(EventField{"BR_UID", "77"}, EventField{"af_quantity", "1"}));
  const Json batch = NextBatch();
  EXPECT_THAT(NamesIn(batch), testing::IsSupersetOf({"br_retention_d1", "af_purchase"}));
  // The first event was logged before the id was set and still carries it, so the id is added when
  // the batch is put together.
  EXPECT_EQ(batch[0]["user_id"], "77");
}

// Hangs up on the first batch, and refuses the others.
class GrumpyServer {
 public:
  GrumpyServer() {
    server.Put("/stream/api/v1/events",
               [this](const httplib::Request& request, httplib::Response& response) {
                 // The handler runs on the server's thread while the test reads the list, so both
                 // sides take the lock.
                 const std::lock_guard lock(mutex);
                 requests.push_back(request);
                 response.status = 500;
                 // Promises one byte and then breaks off, so the client sees a failed transfer and
                 // not an answer with status 500.
                 if (requests.size() == 1)
                   response.set_content_provider(
                       1, "text/plain", [](size_t, size_t, httplib::DataSink&) { return false; });
               });
    // Any free port will do, which keeps runs side by side from clashing.
    address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
    thread = std::jthread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
  }
  // Ends the listening loop, without which joining the thread would wait forever.
  ~GrumpyServer() { server.stop(); }

  std::vector<httplib::Request> Requests() {
    const std::lock_guard lock(mutex);
    // A copy, so the caller can go through it without holding the lock.
    return requests;
  }

  std::string address;

 private:
  httplib::Server server;
  std::mutex mutex;
  std::vector<httplib::Request> requests;
  // Declared last so that it is joined first, while the server, the mutex and the list it uses
  // still exist.
  std::jthread thread;
};

// The game's clocks stand still meanwhile.
bool PollUntil(const std::function<bool()>& condition, int milliseconds = 20'000) {
  // Sleeps a millisecond a round, so the default allows at least 20 seconds before giving up, and
  // returns as soon as the condition holds.
  for (int i = 0; i < milliseconds && !condition(); ++i) {
    Service<HttpClient>().Poll();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return condition();
}

TEST(StreamOverHttp, ALostBatchIsSentAgainAndAnyAnswerCountsAsDelivered) {
  GrumpyServer server;
  ReportingGame game(WithStreamAt(server.address));
  game.LoseFocus();
  // The batch reaches the slot only once the broken connection has been noticed, which takes real
  // time.
  ASSERT_TRUE(PollUntil([] { return Slot(0) != "*"; }));
  const std::string lost = Slot(0);

  // Moves the game's clock far enough for the stored batch to be sent again.
  game.Run(31);
  ASSERT_TRUE(PollUntil([&] { return server.Requests().size() == 2; }));
  // The slot must stay "-" through 200 rounds: the status 500 counts as an answer, so the batch is
  // not stored again.
  EXPECT_FALSE(PollUntil([] { return Slot(0) != "-"; }, 200));
  for (const httplib::Request& request : server.Requests()) {
    EXPECT_EQ(request.body, lost);
    EXPECT_EQ(request.get_header_value("x-api-key"), "key");
    EXPECT_EQ(request.get_header_value("Content-Type"), "application/json");
  }
  EXPECT_THAT(NamesIn(Json::parse(lost)), testing::Contains("loading_m"));
}

TEST(Unconfigured, NothingIsKeptButDevelopersSeeEventsInTheLog) {
  ReportingGame game({.isDevelopment = true});
  FacebookManager::SendAppEventBUNNYTUTO("waiting");
  EXPECT_TRUE(TestLog().Contains("NOT_RECEIVE_BUNNY_TUTO (0) STATE=waiting"));
  EXPECT_EQ(Attribution().appId, "");
  game.Restart();
  // Even a quit writes no slot when no stream is configured, so the key does not exist at all.
  EXPECT_EQ(Slot(0), "*");
  EXPECT_FALSE(Service<SettingsStore>().HasKey("GAE_INSTALL_ID"));
}

TEST(Messenger, MirrorsChosenEventsInDevelopmentOnly) {
  for (const bool isDevelopment : {true, false}) {
    ReportingGame game({.isDevelopment = isDevelopment,
                        .configuration = {.eventWebhookUrl = RecordingWeb::kAddress}});
    const auto web = std::make_shared<RecordingWeb>();
    // Provided after the game has started, so the list holds only what the two events below cause.
    Provide<HttpClient>(web);
    FacebookManager::SendAppEvent("LEVEL_CLEARED_M_3", 1, {});
    FacebookManager::SendAppEvent("TEAM_ASKLIFE_M", std::nullopt, {{"A", 1}});
    // In development only TEAM_ASKLIFE_M is mirrored and LEVEL_CLEARED_M_3 is not; otherwise
    // neither is. The missing value appears in the message as "null".
    ASSERT_EQ(web->sent.size(), isDevelopment ? 1 : 0);
    if (!isDevelopment) continue;
    EXPECT_EQ(web->sent[0].request.body,
              R"({"body":"TEAM_ASKLIFE_M","connectColor":"#FAC11B","connectInfo":[)"
              R"({"title":"_vts","description":"null"},{"title":"A","description":"1"}]})");
  }
}

}  // namespace
