/*
 * Presses the buttons of the developer panel in the lobby and in a level and waits for the effect
 * of each: a dialog, a request to the server, a changed global or a log line. Press opens the
 * panel and taps, Try runs a table of labels and checks, and BackOut restores a free screen before
 * the next button. GoLevel enters a level through the panel itself. The later tests cover what a
 * table can't: repeated taps, an account reset, screenshot uploads over real HTTP, and who gets to
 * see the panel at all.
 */
#include <httplib.h>

#include <chrono>
#include <mutex>
#include <thread>

#include "core/local_data_manager.h"
#include "engine/draw/picture.h"
#include "features/services/developer/screen_capture_and_send.h"
#include "features/store/item_shop_popup.h"
#include "features/store/lives/life_manager.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "lobby/settings/option_popup.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/score_manager.h"
#include "support/friends.h"
#include "support/online_game.h"
#include "support/play.h"
#include "support/quests.h"
#include "support/quiet_lobby.h"
#include "support/start.h"
#include "support/wayfinder.h"
#include "ui/widgets/text_field.h"

namespace {

using Id = POPUP_DEFINE;

// Taps DEV only while the list is hidden, since DEV also closes it. The page is chosen anew on
// every call, so the caller needn't know which one was open. The steps in between let the list and
// the page appear before the next tap.
Game& Press(Game& game, const std::string& label, const char* page = "Cheats") {
  if (!game.IsShown("CheatList")) game.Tap("DEV").Step();
  return game.Tap(std::string("CheatList/") + page).Step().Tap("CheatList/" + label);
}

using Check = std::function<bool()>;

// The check is polled frame by frame and must be false before the press, otherwise Try could not
// tell that the button did anything.
struct Case {
  const char* label;
  Check hasWorked;
};

Check Displayed(int popupID) {
  return [popupID] { return Id::POPUP_STATE() == popupID; };
}

// The shop is one dialog for many items, so being open is not enough and the item on sale is
// compared too.
Check Selling(int item) {
  return [item] {
    const ItemShopPopup& shop = *ItemShopPopup::Instance();
    return shop.IsOpen() && shop.CurrentItem == item;
  };
}

// Counts over the whole recording, which Try doesn't clear. A second button that sends the same
// command therefore needs times = 2, as the bundles do.
Check Sent(const char* command, std::size_t times = 1) {
  return [=] { return Wire().Sent(command).size() >= times; };
}

class Panels : public testing::Test {
 protected:
  // Brings a returning player to a free map and then opens and closes the settings once, because
  // the DEV button isn't there before that. Recording starts last, which keeps the requests of the
  // start out of the counts.
  Panels() {
    StartAsReturningPlayer(game, {.level = 20, .coins = 5000});
    ReturnToMap(game.Run(1));
    EXPECT_FALSE(game.IsShown("DEV"));
    game.Tap("Settings").Run(0.8).PressBack().Run(0.8);
    Wire().isRecording = true;
  }

  void GoLevel(int level) {
    // The reference turns empty when the old scene is gone. Waiting for that also works when the
    // new scene has the same name, as when level 12 is entered from level 12.
    const Ref<Scene> before = CurrentScene();
    // Typing adds to what the field holds, so a number left by an earlier call is cleared first.
    Press(game, "Number").Get("CheatList/Number").Get<TextField>()->SetText("");
    game.Type(std::to_string(level)).Tap("Go to level").Until([&] { return !before; });
    game.Until([this] {
      // Dialogs that greet the player in the level are dismissed, but only on every 60th frame,
      // which leaves each attempt time to take effect.
      if (Id::IsDisplayed() && FrameCount() % 60 == 0) Dismiss(game);
      return IsAwaitingMove() && !Id::IsDisplayed();
    });
  }

  // Presses each button, sees its effect come about, and backs out of whatever it has opened.
  void Try(const char* page, const std::vector<Case>& cases) {
    for (const auto& [label, hasWorked] : cases) {
      SCOPED_TRACE(label);
      // Catches a state left over from an earlier case, which would let this one pass without its
      // button.
      EXPECT_FALSE(hasWorked());
      Press(game, label, page);
      EXPECT_TRUE(game.RunUntil(hasWorked, 3)) << "at dialog " << Id::POPUP_STATE();
      BackOut();
    }
  }

  // Leaves the panel and whatever the button opened. Dismissing one dialog can let the next one
  // in, so it tries up to 30 times, a second apart, until none is left and DEV can be tapped
  // again. In a level the board must also come to rest. Errors logged so far are checked here,
  // while the label of the button is still in the trace.
  void BackOut() {
    if (game.Run(1).IsShown("CheatList")) game.Tap("DEV");
    for (int wait = 0; wait < 30 && (Id::IsDisplayed() || !game.CanTap("DEV")); ++wait) {
      Dismiss(game);
      game.Run(1);
    }
    ASSERT_FALSE(Id::IsDisplayed());
    if (NetworkManager::IsPlayScene()) WaitForRest(game);
    EXPECT_THAT(TestLog().TakeErrors(), testing::IsEmpty());
  }

  // The page addresses use a reserved domain that never resolves, so the buttons can't reach a
  // real site.
  Game game{{.isDevelopment = true,
             .configuration = {.storePageUrl = "https://a.invalid",
                               .socialPageUrl = "https://a.invalid"}}};
};

TEST_F(Panels, EachDialogButtonOfTheLobbyOpensItsDialog) {
  // The labels differ from the item names in places: the TNT shop sells kTurtle and the Rocket
  // shop kThreeMoves. For League start any dialog will do, while the others name theirs.
  Try("Dialogs", {{"Unlock punch", Displayed(Id::POPUP_ITEMUNLOCK)},
                  {"Unlock shovel", Displayed(Id::POPUP_ITEMUNLOCK)},
                  {"Unlock dart", Displayed(Id::POPUP_ITEMUNLOCK)},
                  {"Unlock net", Displayed(Id::POPUP_ITEMUNLOCK)},
                  {"UFO shop", Selling(ItemId::kUfo)},
                  {"TNT shop", Selling(ItemId::kTurtle)},
                  {"Rocket shop", Selling(ItemId::kThreeMoves)},
                  {"Starter pack", Displayed(Id::POPUP_STARTERPACK)},
                  {"Ad booster", Displayed(Id::POPUP_AD_REWARD)},
                  {"Ad life", Displayed(Id::POPUP_AD_REWARD)},
                  {"No ads left", Displayed(Id::POPUP_AD_EXHAUSTED)},
                  {"Free lives", Displayed(Id::POPUP_FREELIFE)},
                  {"Lives are full", Displayed(Id::POPUP_FULLLIFE)},
                  {"Level start", Displayed(Id::POPUP_LEVELINFO)},
                  {"Loading", Displayed(Id::POPUP_LOADING)},
                  {"No connection", Displayed(Id::POPUP_CONNECTION)},
                  {"Review", Displayed(Id::POPUP_REVIEW)},
                  {"Sign in", Displayed(Id::POPUP_FACEBOOKLOGIN)},
                  {"Signed in", Displayed(Id::POPUP_FACEBOOKSUCCESS)},
                  {"League start", Id::IsDisplayed},
                  {"League result", Displayed(Id::POPUP_LEAGUERESULT)},
                  {"League info", Displayed(Id::POPUP_LEAGUESTARTINFORM)}});
  EXPECT_TRUE(game.CanTap("Settings"));
}

TEST_F(Panels, EachCheatOfTheLobbyHasItsEffect) {
  using G = GameGlobalData;
  const LifeManager& clock = *LifeManager::Instance();
  // Turns a flag of the globals into a check that reads it afresh at each poll.
  const auto raised = [](bool G::* flag) { return [flag] { return Globals().*flag; }; };
  // Hidden by hand, so that the Fan page case starts from false.
  Lobby::Instance()->FanPageButtonObject->SetShown(false);
  // The order matters, since cases build on each other: a life is taken (5 to 4) before Full lives
  // gives it back, and a buff has to be on before it can be ended. UFO buff is one button that
  // switches both ways, hence its two rows.
  Try("Cheats",
      {{"Life -1", [&] { return clock.life == 4; }},
       {"Full lives", [&] { return clock.life == 5; }},
       {"One more fail", [] { return Globals().lastFailedCount == 1; }},
       {"New quests", Sent("quest_test")},
       {"TNT buff", [&] { return clock.isTurtleBuff == 1; }},
       {"End TNT buff", [&] { return clock.isTurtleBuff == 0; }},
       {"UFO buff", [&] { return clock.isUFOBuff == 1; }},
       {"UFO buff", [&] { return clock.isUFOBuff == 0; }},
       {"Pick rocket", raised(&G::useRocket)},
       {"Pick TNT", raised(&G::useTNT)},
       {"Pick boomerang", raised(&G::useBoomerang)},
       {"Fan page", [] { return Lobby::Instance()->FanPageButtonObject->node->IsActiveSelf(); }},
       {"Offer coins", raised(&G::isShowCoinRV)},
       {"Offer life", raised(&G::isShowLifeRV)},
       {"Offer booster", raised(&G::isShowItemRV)},
       {"Ad after level", raised(&G::isShowInterStitial)},
       {"Log a line", [] { return TestLog().Contains("The test button works"); }},
       {"Game init", Sent("game_init_v2")}});
  // The ads stay outside the table because they finish only after a tap on their own card, and
  // their result shows in the log.
  for (const auto& [label, line] :
       {std::pair{"Interstitial", "Interstitial Finished"}, {"Video", "success ad"}}) {
    Press(game, label).UntilShown("AdCard/Button_Continue").Tap("AdCard/Button_Continue").Run(1);
    EXPECT_TRUE(TestLog().Contains(line)) << label;
  }

  Press(game, "Faster").Tap("Faster").Tap("Slower");
  EXPECT_EQ(TimeScale(), 1.5f);
  // Twelve taps are enough to reach the lower limit. The scale stops at 0.1 and never gets to 0,
  // where game time would stand still.
  for (int tap = 0; tap < 12; ++tap) game.Tap("Slower");
  EXPECT_EQ(TimeScale(), 0.1f);

  Press(game, "Number").Type("7").Tap("Load level").UntilScene("GamePlay");
  EXPECT_EQ(Globals().NowPlayLevel, 7);
  // Load level enters the level without telling the server.
  EXPECT_FALSE(Sent("game_start")());
}

TEST_F(Panels, EachButtonOfALevelHasItsEffect) {
  SignInToSocialNetwork(game);
  // Raised beforehand to show that entering a level through the panel lowers it.
  Globals().isTreauseLevel = true;
  GoLevel(12);
  // Giving the page's own name as the label just opens that page. Screenshot is missing from it
  // here, whereas the screenshot test sets an upload host before using that button.
  EXPECT_FALSE(Globals().isTreauseLevel || Press(game, "Cheats").IsShown("Screenshot"));
  Try("Dialogs", {{"Punch gun", Selling(2)},
                  {"Shovel", Selling(3)},
                  {"Dart", Selling(4)},
                  {"Net gun", Selling(5)},
                  {"Buy bundle 1", Sent("item_buy", 1)},
                  {"Buy bundle 2", Sent("item_buy", 2)},
                  {"Buy bundle 3", Sent("item_buy", 3)},
                  {"Loading", Displayed(Id::POPUP_LOADING)},
                  {"No connection", Displayed(Id::POPUP_CONNECTION)}});
  for (const char* label : {"Send lives", "Ask for lives"}) {
    Press(game, label, "Dialogs").Run(0.5).Tap("RequestSheet/Button_Cancel").Run(1);
  }
  const auto moves = [] { return MoveManager::Instance()->moveCount; };
  // The captured values are taken while the table is built, before any button is pressed. Shuffle
  // is recognised by the board being busy, and Reload by the old scene's reference turning empty.
  Try("Cheats", {{"Move -1", [=, before = moves()] { return moves() == before - 1; }},
                 {"Shuffle", [] { return !IsAwaitingMove(); }},
                 {"Recommend", [] { return Globals().lastFailedCount == 4; }},
                 {"Reload", [before = Ref<Scene>(CurrentScene())] { return !before; }}});
  // First waits for the board to get busy. Waiting for rest straight away could succeed before the
  // removal has begun.
  WaitForRest(Press(game, "Remove all").Until([] { return !IsAwaitingMove(); }));
  WaitForRest(Press(game, "Reload").Run(1));
  // Reload must also work from under the dialog that offers more moves.
  Press(game, "Out of moves").UntilShown("ComtinuePopup/Main");
  WaitForRest(Press(game, "Reload").Run(1));
  Press(game, "Leave").UntilScene("Lobby");
  // Off has to outlast the scene: the level entered next shows no DEV button.
  Press(game, "Off");
  GoOnTo(game, 12);
  EXPECT_FALSE(game.IsShown("DEV"));
}

TEST_F(Panels, AQuestsButtonCompletesThatQuestAlone) {
  for (int quest = 1; quest <= 3; ++quest) {
    GoLevel(12);
    // A goal of 900 is far beyond what the level yields by itself, so a quest that reaches it was
    // completed by the button.
    GiveQuests(
        {MedalQuest("1", 1, 0, 900), MedalQuest("2", 1, 0, 900), MedalQuest("3", 1, 0, 900)});
    // The progress is read from the server, which must have handled the request first.
    UntilServerIsIdle(Press(game, fmt::format("Quest {}", quest)).Run(1));
    const std::vector<QuestInfo_Json> quests = QuestsOnServer();
    for (int i = 1; i <= 3; ++i) EXPECT_EQ(quests.at(i - 1).process_value >= 900, i == quest);
  }
}

TEST_F(Panels, AForcedClearCountsOnceHoweverOftenItIsTapped) {
  const std::pair<const char*, int> kCases[] = {
      {"1 star", 1}, {"2 stars", 2}, {"3 stars", 3}, {"Quest 1", 3}, {"Meet goals", 3}};
  for (const auto& [label, stars] : kCases) {
    SCOPED_TRACE(label);
    GoLevel(12);
    // One clear gives one life, 2 to 3. A clear counted twice would show as 4.
    LifeManager::Instance()->life = 2;
    // Emptied in each round, so that exactly one game_end can be expected below.
    Wire().recorded.clear();
    // The first tap decides. After 1 star, the taps on 3 stars and Meet goals must leave the
    // trophy count at 1.
    for (const char* tapped : {label, label, "3 stars", "Meet goals"}) Press(game, tapped);
    game.UntilShown("LevelClearPopup/Main").Run(2);
    // Tapped once more after the result is up. Waiting for the server lets a second game_end, if
    // there were one, arrive before the count.
    UntilServerIsIdle(Press(game, label));
    EXPECT_EQ(Wire().Sent("game_end").size(), 1);
    EXPECT_EQ(LifeManager::Instance()->life, 3);
    EXPECT_EQ(ScoreManager::Instance()->TrophyIndex, stars);
  }
}

TEST_F(Panels, ResettingTheAccountForgetsThePlayerOnlyOnceTheServerHas) {
  Wire().SetFault(ServerFault::Refusal, "user_reset");
  ReturnToMap(Press(game, "Reset account").Run(1));
  // The server refused, so the player keeps the id and can go on playing.
  EXPECT_TRUE(NetworkManager::HasUserId());
  Wire().SetFault(ServerFault::None);
  // Even if a level starts meanwhile.
  Wire().latencySeconds = 1;
  game.Tap("Level20").Run(1);
  // With a second of latency, Play is tapped while the reset is still on its way. The game must
  // nevertheless quit and forget the id when the answer comes.
  Press(game, "Reset account").Tap("LevelInfoPopup/Button_Play");
  game.Until([] { return Engine::Current().quitRequested; });
  EXPECT_FALSE(NetworkManager::HasUserId());
  StartAsNewPlayer(game.Restart());
  EXPECT_EQ(Player().game_level, 1);
}

TEST_F(Panels, ScreenshotsWalkThroughTheLevelsUpToTheLast) {
  httplib::Server server;
  // The handler runs on the server's thread while the test owns the list, so additions are locked.
  std::mutex mutex;
  std::vector<std::string> uploads;
  server.Post("/ambermoth/ad__min/level_screenshot_upload.php", [&](const auto& request, auto&) {
    const auto field = [&](const char* name) { return request.get_file_value(name).content; };
    const std::string jpeg = field("screenshot");
    // FF D8 are the bytes that open a JPEG. Anything else, or a picture that can't be decoded, is
    // recorded with width 0 and fails the comparison at the end.
    const auto picture = jpeg.starts_with("\xFF\xD8") ? Picture::FromBytes(jpeg) : nullptr;
    const std::scoped_lock lock(mutex);
    uploads.push_back(fmt::format("{} {} {} {}", field("level"), field("version"),
                                  field("app_name_abbrev"), picture ? picture->Width() : 0));
  });
  // The port is bound before the listener starts, so the address is known and a free port is used
  // on any machine.
  Service<Configuration>().screenshotUploadHost =
      fmt::format("http://127.0.0.1:{}", server.bind_to_any_port("127.0.0.1"));
  std::jthread listener([&] { server.listen_after_bind(); });
  // The upload takes real time while the game's clock is driven, so each poll sleeps 2 ms to let
  // the other threads work. The log is cleared afterwards, or the next wait would end at once on
  // the old line.
  const auto untilUploaded = [this] {
    EXPECT_TRUE(game.RunUntil([] {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      return TestLog().Contains("Finished Uploading Screenshot");
    }));
    TestLog().Clear();
    game.Run(0.5);
  };

  GoLevel(11);
  // Makes 12 the last level. The first shot moves on from 11 to 12, and the second finds no
  // further level and stays.
  Globals().GameMaxLevel = 12;
  for (int shot = 0; shot < 2; ++shot) {
    Press(game, "Screenshot");
    untilUploaded();
    EXPECT_EQ(Globals().NowPlayLevel, 12);
  }
  CurrentScene().interface.AddChild("Camera").Add<ScreenCaptureAndSend>();
  game.Step().Tap("Capture");
  untilUploaded();
  // Stopping makes the listening call return, without which the join would wait forever. After the
  // join no other thread touches the list, so it is read without the lock.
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
  // Makes sure that the list really covers the cell swiped next, otherwise an unchanged board
  // would prove nothing.
  ASSERT_TRUE(
      game.Tap("DEV").Step().Get("CheatList").ScreenRect().Contains(ScreenPositionOf({2, 4})));
  game.Swipe({2, 4}, Up).Run(2);
  game.Arm(ItemId::kPunchGun).Run(0.5).Tap("CheatList/Cheats").Run(2);
  EXPECT_EQ(game.MovesLeft(), moves);
  EXPECT_EQ(game.Grid(), grid);
  // The gun is still armed, so the tap on the list was not taken as its target.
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

  // The player's id comes second and after a space, so the list has to be split and trimmed.
  Service<Configuration>().developerIds = "7, " + Player().br_uid;
  open();
  for (int tap = 1; tap <= 10; ++tap) {
    // The fifth tap switches the panel on and the tenth switches it off: DEV shows after taps 5 to
    // 9.
    EXPECT_EQ(game.Tap("TestButton").IsShown("DEV"), tap >= 5 && tap < 10) << tap;
    EXPECT_EQ(Globals().isRealServerCheat, game.IsShown("DEV"));
  }
  // Five more taps switch it on again, for the check that it survives closing the dialog and
  // changing the scene.
  for (int tap = 0; tap < 5; ++tap) game.Tap("TestButton");
  game.Tap("OptionPopup/Close").Run(0.8);
  Press(game, "Number").Type("2").Tap("Go to level").UntilScene("GamePlay");
  EXPECT_TRUE(game.Run(1).IsShown("DEV"));
}

TEST(OlderSettings, ShareTheSwitchesAndChangeTheLanguageEitherWay) {
  Game game;
  OpenQuietLobby(game, 3);
  OptionPopup::Instance()->ShowPopup();
  game.Run(0.8).Tap("Option_Hints").Tap("Choice").Tap("DropDownList/Deutsch").Run(1);
  EXPECT_FALSE(Globals().isHint);
  EXPECT_EQ(LocaleManager::Instance()->LocaleCode(), LOCALE_CODE::de);
  game.Tap("Button_Language").Run(0.8).Tap("LanguagePopup/Italiano").Run(1);
  // The language was chosen in the other dialog, and the drop-down must follow it.
  EXPECT_EQ(game.TextOf("Choice"), "Italiano");
  EXPECT_FALSE(game.Tap("OptionPopup/Close").Run(0.8).IsShown("OptionPopup/Main"));
}

}  // namespace
