#include <httplib.h>

#include <chrono>
#include <mutex>
#include <thread>

#include "core/local_data_manager.h"
#include "engine/draw/picture.h"
#include "features/services/developer/screen_capture_and_send.h"
#include "features/store/lives/life_manager.h"
#include "lobby/settings/option_popup.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/score_manager.h"
#include "support/online_game.h"
#include "support/play.h"
#include "support/quiet_lobby.h"
#include "support/start.h"
#include "support/wayfinder.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/text_field.h"

namespace {

using Id = POPUP_DEFINE;

Game& Press(Game& game, const std::string& label, const char* page = "Cheats") {
  if (!game.IsShown("CheatList")) game.Tap("DEV").Step();
  return game.Tap(std::string("CheatList/") + page).Step().Tap("CheatList/" + label);
}

void ListButtons(const Node& branch, std::vector<std::string>& labels) {
  if (!branch.IsActiveSelf()) return;
  if (branch.Get<PushButton>()) labels.push_back(branch.name);
  for (const auto& child : branch.Children()) ListButtons(*child, labels);
}

class Panels : public testing::Test {
 protected:
  Panels() {
    StartAsReturningPlayer(game, {.level = 20, .coins = 5000});
    ReturnToMap(game.Run(1));
    EXPECT_FALSE(game.IsShown("DEV"));
    game.Tap("Settings").Run(0.8).PressBack().Run(0.8);
    Wire().isRecording = true;
  }

  void GoLevel(int level) {
    const Ref<Scene> before = CurrentScene();
    Press(game, "Number").Get("CheatList/Number").Get<TextField>()->SetText("");
    game.Type(std::to_string(level)).Tap("Go to level").Until([&] { return !before; });
    game.Until([this] {
      if (Id::IsDisplayed() && FrameCount() % 60 == 0) Dismiss(game);
      return IsAwaitingMove() && !Id::IsDisplayed();
    });
  }

  // Presses every button of that page but `others`, and backs out of whatever it opens.
  void PressEverything(const char* page, std::vector<std::string> others) {
    others.insert(others.end(), {"Number", "Go to level", "Cheats", "Dialogs", "Off"});
    std::vector<std::string> labels;
    ListButtons(Press(game, page).Get("CheatList"), labels);
    for (const std::string& label : labels) {
      if (std::ranges::count(others, label) > 0) continue;
      SCOPED_TRACE(label);
      Press(game, label, page).Run(1);
      if (game.IsShown("CheatList")) game.Tap("DEV");
      for (int wait = 0; wait < 30 && (Id::IsDisplayed() || !game.CanTap("DEV")); ++wait) {
        Dismiss(game);
        game.Run(1);
      }
      ASSERT_FALSE(Id::IsDisplayed());
      if (NetworkManager::IsPlayScene()) WaitForRest(game);
      EXPECT_THAT(TestLog().TakeErrors(), testing::IsEmpty());
    }
  }

  Game game{{.isDevelopment = true}};
};

TEST_F(Panels, EveryButtonOfTheLobbyLeavesItUsable) {
  PressEverything("Dialogs", {});
  PressEverything("Cheats", {"Reset account"});
  EXPECT_TRUE(game.CanTap("Settings"));
  EXPECT_EQ(LifeManager::Instance()->isUFOBuff, 1);
  Press(game, "UFO buff").Tap("Faster").Tap("Faster").Tap("Slower");
  EXPECT_EQ(LifeManager::Instance()->isUFOBuff, 0);
  EXPECT_EQ(TimeScale(), 1.5f);
  for (int tap = 0; tap < 12; ++tap) game.Tap("Slower");
  EXPECT_EQ(TimeScale(), 0.1f);
}

TEST_F(Panels, EveryButtonOfALevelLeavesItPlayable) {
  Globals().isTreauseLevel = true;
  GoLevel(12);
  EXPECT_FALSE(Globals().isTreauseLevel || Press(game, "Cheats").IsShown("Screenshot"));
  PressEverything("Dialogs", {});
  EXPECT_EQ(Wire().Sent("item_buy").size(), 3);
  PressEverything("Cheats", {"Meet goals", "1 star", "2 stars", "3 stars", "Quest 1", "Quest 2",
                             "Quest 3", "Out of moves", "Leave", "Remove all"});
  WaitForRest(Press(game, "Remove all").Run(1));
  WaitForRest(Press(game, "Reload").Run(1));
  Press(game, "Out of moves").UntilShown("ComtinuePopup/Main");
  WaitForRest(Press(game, "Reload").Run(1));
  Press(game, "Leave").UntilScene("Lobby");
  Press(game, "Off");
  GoOnTo(game, 12);
  EXPECT_FALSE(game.IsShown("DEV"));
}

TEST_F(Panels, AForcedClearCountsOnceHoweverOftenItIsTapped) {
  const std::pair<const char*, int> kCases[] = {
      {"1 star", 1}, {"2 stars", 2}, {"3 stars", 3}, {"Quest 1", 3}, {"Meet goals", 3}};
  for (const auto& [label, stars] : kCases) {
    SCOPED_TRACE(label);
    GoLevel(12);
    LifeManager::Instance()->life = 2;
    Wire().recorded.clear();
    for (const char* tapped : {label, label, "3 stars", "Meet goals"}) Press(game, tapped);
    game.UntilShown("LevelClearPopup/Main").Run(2);
    UntilServerIsIdle(Press(game, label));
    EXPECT_EQ(Wire().Sent("game_end").size(), 1);
    EXPECT_EQ(LifeManager::Instance()->life, 3);
    EXPECT_EQ(ScoreManager::Instance()->TrophyIndex, stars);
  }
}

TEST_F(Panels, ResettingTheAccountForgetsThePlayerOnlyOnceTheServerHas) {
  Wire().SetFault(ServerFault::Refusal, "user_reset");
  ReturnToMap(Press(game, "Reset account").Run(1));
  EXPECT_TRUE(NetworkManager::HasUserId());
  Wire().SetFault(ServerFault::None);
  Press(game, "Reset account").Until([] { return Engine::Current().quitRequested; });
  EXPECT_FALSE(NetworkManager::HasUserId());
  StartAsNewPlayer(game.Restart());
  EXPECT_EQ(Player().game_level, 1);
}

TEST_F(Panels, ScreenshotsWalkThroughTheLevelsUpToTheLast) {
  httplib::Server server;
  std::mutex mutex;
  std::vector<std::string> uploads;
  server.Post("/ambermoth/ad__min/level_screenshot_upload.php", [&](const auto& request, auto&) {
    const auto field = [&](const char* name) { return request.get_file_value(name).content; };
    const std::string jpeg = field("screenshot");
    const auto picture = jpeg.starts_with("\xFF\xD8") ? Picture::FromBytes(jpeg) : nullptr;
    const std::scoped_lock lock(mutex);
    uploads.push_back(fmt::format("{} {} {} {}", field("level"), field("version"),
                                  field("app_name_abbrev"), picture ? picture->Width() : 0));
  });
  Service<Configuration>().screenshotUploadHost =
      fmt::format("http://127.0.0.1:{}", server.bind_to_any_port("127.0.0.1"));
  std::jthread listener([&] { server.listen_after_bind(); });
  const auto untilUploaded = [this] {
    EXPECT_TRUE(game.RunUntil([] {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      return TestLog().Contains("Finished Uploading Screenshot");
    }));
    TestLog().Clear();
    game.Run(0.5);
  };

  GoLevel(11);
  Globals().GameMaxLevel = 12;
  for (int shot = 0; shot < 2; ++shot) {
    Press(game, "Screenshot");
    untilUploaded();
    EXPECT_EQ(Globals().NowPlayLevel, 12);
  }
  CurrentScene().interface.AddChild("Camera").Add<ScreenCaptureAndSend>();
  game.Step().Tap("Capture");
  untilUploaded();
  server.stop();
  listener.join();
  EXPECT_THAT(uploads, testing::ElementsAre("11 production fwk 750", "12 production fwk 750",
                                            "2 development fwk 750"));
}

TEST(LevelPanel, ATouchOnItDoesNotReachTheBoard) {
  auto game = Play(Board("B G Y R / G Y R G / Y B G B / R R B R / G Y R G / B G Y B / Y B G Y"),
                   {.prepare = [] { Globals().isRealServerCheat = true; }});
  const int moves = game.MovesLeft();
  const std::string grid = game.Grid();
  ASSERT_TRUE(
      game.Tap("DEV").Step().Get("CheatList").ScreenRect().Contains(ScreenPositionOf({2, 4})));
  game.Swipe({2, 4}, Up).Run(2);
  game.Arm(ItemId::kPunchGun).Run(0.5).Tap("CheatList/Cheats").Run(2);
  EXPECT_EQ(game.MovesLeft(), moves);
  EXPECT_EQ(game.Grid(), grid);
  EXPECT_TRUE(Globals().isUseInGameItem);
}

TEST(OlderSettings, OnlyAListedDevelopersFifthTapOpensThePanels) {
  Game game;
  OpenQuietLobby(game, 3);
  const auto open = [&] {
    OptionPopup::Instance()->ShowPopup();
    game.Run(0.8);
  };
  EXPECT_FALSE(game.Tap("Settings").Run(0.8).IsShown("DEV"));
  game.PressBack().Run(0.8);
  open();
  EXPECT_FALSE(game.IsShown("TestButton"));
  game.PressBack().Run(0.8);

  Service<Configuration>().developerIds = "7, " + Player().br_uid;
  open();
  for (int tap = 1; tap <= 10; ++tap) {
    EXPECT_EQ(game.Tap("TestButton").IsShown("DEV"), tap >= 5 && tap < 10) << tap;
    EXPECT_EQ(Globals().isRealServerCheat, game.IsShown("DEV"));
  }
}

TEST(OlderSettings, ShareTheSwitchesAndChangeTheLanguageEitherWay) {
  Game game;
  OpenQuietLobby(game, 3);
  OptionPopup::Instance()->ShowPopup();
  game.Run(0.8).Tap("Option_Hints").Tap("Choice").Tap("DropDownList/Deutsch").Run(1);
  EXPECT_FALSE(Globals().isHint);
  EXPECT_EQ(LocaleManager::Instance()->LocaleCode(), LOCALE_CODE::de);
  game.Tap("Button_Language").Run(0.8).Tap("LanguagePopup/Italiano").Run(1);
  EXPECT_EQ(game.TextOf("Choice"), "Italiano");
  EXPECT_FALSE(game.Tap("OptionPopup/Close").Run(0.8).IsShown("OptionPopup/Main"));
}

}  // namespace
