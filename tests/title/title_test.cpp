// From the boot scene to level 1 or the lobby, whatever the network does.
#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/local_data_manager.h"
#include "engine/scene.h"
#include "lobby/settings/language_popup.h"
#include "lobby/settings/profile_name_popup.h"
#include "platform/social_sdk.h"
#include "standins/server/call.h"
#include "support/friends.h"
#include "support/online_game.h"
#include "support/quiet_lobby.h"
#include "support/reported.h"
#include "support/server_world.h"
#include "support/start.h"
#include "support/teams.h"
#include "support/wayfinder.h"
#include "title/login.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"

namespace {

using enum LocalSocialNetwork::LoginOutcome;

constexpr int kCoins = 777;

// False both before the title decides to leave and after it has gone, so a waiting test has to
// catch the time in between.
bool IsLeavingTitle() { return Login::Existing() && Login::Existing()->IsLeaving(); }

Game& ShowButtons(Game& game) {
  AnswerTitleQuestions();
  return game.Boot().UntilShown("Button_Play");
}

// Leaves a copy of the player on the device, and a game that has not booted yet.
void PlayOnceAndQuit(Game& game) {
  PrepareReturningPlayer({.level = 3, .coins = kCoins});
  // By now the login has delivered the player, so the save below writes level 3 and 777 coins to
  // the device.
  game.Boot().Until(IsLeavingTitle);
  GameDataManager::Instance()->SaveTextFileFromJsonData();
  game.Restart();
}

// The handler below captures nothing: the kind of update reaches it as a template argument, and
// the link through the server's store.
template <int kForce>
void AnnounceUpdate(const char* link) {
  World& world = ServerWorld();
  world.Save("store", "link", std::string(link));
  world.commands.handlers["check_version"] = [](Call& call) {
    // Answers one more than the version the game reports, so an update is due whatever that is: 12
    // gets 13.
    call.answer["result"] = {{"version", call.Param<int>("version") + 1},
                             {"force_update", kForce},
                             {"link", call.world.Load<std::string>("store", "link")}};
  };
}

TEST(Title, ANewPlayerGivesTheirAgeAndIsInLevelOne) {
  Game game;
  // The back key must not get a player past the question of age.
  game.Boot().UntilShown("GoogleFamilyPolicyPopup/Age").Run(1).PressBack();
  EXPECT_FALSE(game.IsShown("Button_OK"));
  EXPECT_FALSE(game.IsShown("Button_Play"));

  // Enters 34, one digit on the dialog's keys and one on the keyboard, so both ways of typing are
  // covered.
  game.Tap("Key3").Type("4").Step(2).Tap("Button_OK").Run(1);
  game.Tap("Button_Play").UntilScene("GamePlay");
  EXPECT_EQ(Globals().NowPlayLevel, 1);
  EXPECT_EQ(PlayerOnServer().total_play, 1);
  EXPECT_TRUE(game.device->isKeptAwake);

  // The second run reaches the level without a tap, so neither the age nor Play is asked for
  // again.
  game.Restart().Boot().UntilScene("GamePlay");
}

TEST(Title, AReturningPlayerReachesTheLobbyWithoutATapOrAWait) {
  Game game;
  StartAsReturningPlayer(game, {.level = 4, .coins = kCoins});
  EXPECT_LT(RealTime(), 1.5);
  EXPECT_EQ(Player().game_level, 4);
  EXPECT_EQ(Player().coin, kCoins);
  // A player on level 4 has won levels 1 to 3 with one star each, so level 3 is the last that has
  // one.
  EXPECT_EQ(GameDataManager::Instance()->GetStarPoint(3), 1);
}

TEST(Title, EveryLanguageIsOpenOnceTheServerHasNamedItsOwn) {
  Game game;
  StartAsReturningPlayer(game);
  const Ref<LocaleManager> locale = LocaleManager::Instance();
  EXPECT_GT(locale->GetServerLanguageVersion(LOCALE_CODE::en), 0);
  for (const auto& language : LanguagePopup::kLanguages)
    EXPECT_TRUE(locale->CanBeChosen(language.code)) << language.ownName;
}

TEST(Title, OfflineANewPlayerCannotSignInButCanPlay) {
  Game game;
  ShowButtons(game.GoOffline()).Tap("Title_Button_SignIn").Run(1);
  EXPECT_TRUE(game.IsShown("LogInConnectionLostPopup/Main"));
  // The first Back closes the connection dialog, the second brings up the question that
  // Button_Stay answers.
  game.PressBack().Run(1).PressBack().Run(1).Tap("Button_Stay").Run(1);
  game.Tap("Button_Play").UntilScene("GamePlay");
  // With no server to take it, the start of the level has to wait in the queue.
  EXPECT_TRUE(Queue().IsOfflineDataExist());
}

TEST(Title, EveryFailedLoginEndsWithTheCopyOnTheDevice) {
  using enum ServerFault;
  const std::pair<ServerFault, const char*> cases[] = {
      {Absent, ""},
      {Timeout, ""},
      {Refusal, "check_auth"},
      {Absent, "game_init_v2"},
      {Timeout, "game_init_v2"},
      {Refusal, "game_init_v2"},
      {HtmlPage, "game_init_v2"},
      {EmptyBody, "game_init_v2"},
      {WrongTypes, "game_init_v2"},
      {Status500, "game_offline_sync"},
  };
  Game game;
  PlayOnceAndQuit(game);
  for (const auto& [fault, only] : cases) {
    SCOPED_TRACE(fmt::format("fault {} of '{}'", static_cast<int>(fault), only));
    // Gives the login something to send, so that the case of a failing game_offline_sync has a
    // request to fail.
    Queue().AddOfflineData(EnumOfflineDataType::game_start, {{"gid", 1}});
    Wire().SetFault(fault, only);
    game.Boot();
    // Moves the clock by a second at a time, for two minutes at most, so that timeouts and retries
    // run out. It stops as soon as the title is leaving, because IsLeavingTitle is false again
    // once the title has gone.
    for (int second = 0; second < 120 && !IsLeavingTitle(); ++second) {
      game.SkipHours(1.0 / 3600);
    }
    ASSERT_TRUE(IsLeavingTitle());
    EXPECT_EQ(Player().coin, kCoins);
    // The copy on the device outlives the restart, so one saved game serves the whole list of
    // cases.
    game.Restart();
  }
}

TEST(Title, TheCopyOnTheDeviceDoesNotSkipTheAgeGate) {
  Game game;
  // Makes the device look used while no age has been saved on it.
  LocalDataManager::SetFirstTitleShow(1);
  Wire().SetFault(ServerFault::Status500, "game_init_v2");
  game.Boot().Run(3);
  // The failed login still ends with data to play with, yet the keys for the age are there and
  // wait for an answer.
  EXPECT_TRUE(GameDataManager::IsDataInitialized());
  EXPECT_TRUE(game.CanTap("Key1"));
}

TEST(Title, ALateLoginLeavesTheRunningLevelAlone) {
  // Covers a login that works, one that gets no answer and one whose answer is not JSON, each in a
  // game of its own.
  for (const ServerFault fault : {ServerFault::None, ServerFault::Absent, ServerFault::HtmlPage}) {
    Game game;
    StartAsNewPlayer(game).Run(0.5);
    // The level may have a dialog of its own open, so the test compares with this state instead of
    // expecting none.
    const int displayed = POPUP_DEFINE::POPUP_STATE();
    Wire().SetFault(fault, "game_init_v2");
    Client().proxy.SetGameInitDataAfterSendAuth();
    UntilServerIsIdle(game);
    // One more frame lets the game act on the last reply before the checks.
    game.Step();
    EXPECT_EQ(CurrentScene().name, "GamePlay");
    EXPECT_EQ(Globals().NowPlayLevel, 1);
    EXPECT_EQ(POPUP_DEFINE::POPUP_STATE(), displayed);
    EXPECT_FALSE(POPUP_DEFINE::IsContain(POPUP_DEFINE::POPUP_CONNECTION));

    // Changes the coins in memory alone, so that reloading older data would show. The check
    // follows the offline login with no frame in between and so covers what the call does at once.
    Player().coin = kCoins;
    game.GoOffline();
    Client().proxy.SetGameInitDataAfterSendAuth();
    EXPECT_EQ(Player().coin, kCoins);
  }
}

TEST(Title, ALateLoginAddsTheLevelsThatItAnnounces) {
  Game game;
  ServerWorld().commands.onGameInit.push_back([](Call& call, UserGameDataContainer& data) {
    // Announces a copy of the first level under the next free number and raises MAX_LEVEL to
    // match. With 100 levels, the new one has gid 101 and the option reads "101".
    const int level = call.world.LevelCount() + 1;
    data.newLevelsInfo.game = {call.world.Levels().gameRankList[0]};
    data.newLevelsInfo.game[0].gid = level;
    std::ranges::find(data.optionList, "MAX_LEVEL", &OptionInfo_List::option_id)->option_value =
        std::to_string(level);
  });
  // The first login has to fail, so that the level is already running when the second one brings
  // the news.
  Wire().SetFault(ServerFault::Absent, "game_init_v2");
  StartAsNewPlayer(game);
  const int known = GameDataManager::GetCachedLevelDataCount();
  Wire().SetFault(ServerFault::None);
  Client().proxy.SetGameInitDataAfterSendAuth();
  UntilServerIsIdle(game);
  game.Step();
  EXPECT_EQ(Globals().GameMaxLevel, known + 1);
  EXPECT_TRUE(GameDataManager::FindLevel(known + 1));
  EXPECT_EQ(GameDataManager::GetCachedLevelDataCount(), known + 1);
}

TEST(Title, SigningInCanBeTriedAgainAndLastsUntilTheNextRun) {
  Game game;
  ShowButtons(game);
  // Each of these outcomes must leave the title usable, since the next round taps the same button
  // again.
  for (const auto outcome : {Cancelled, Error, NoUser}) {
    Social().loginOutcome = outcome;
    game.Tap("Title_Button_SignIn").Run(0.5);
    EXPECT_TRUE(game.CanTap("Button_Play"));
  }
  Social().loginOutcome = Success;
  SignInAs(game.Tap("Title_Button_SignIn"), "Ada").Until(IsLeavingTitle);
  EXPECT_EQ(ProfileNamePopup::ShownName(), "Ada");

  // Nobody signs in during this run: the login and the friends permission must have been kept from
  // the last one.
  game.Restart().Boot().Until(IsLeavingTitle);
  EXPECT_TRUE(FacebookManager::Instance()->isFBLogin);
  EXPECT_TRUE(FacebookManager::Instance()->Permission_User_Friends);
}

TEST(Title, AReturningPlayerLogsInEvenIfTheSocialNetworkDoesNotStart) {
  Game game;
  PrepareReturningPlayer();
  // Has to be set before the boot, which is when the network is started.
  Social().failsToInitialize = true;
  game.Boot().Until(IsLeavingTitle, 2);
  EXPECT_THAT(TestLog().TakeErrors(), testing::ElementsAre(testing::HasSubstr("Initialize")));
}

TEST(Title, AnOptionalUpdateCanBeDeclined) {
  Game game;
  PrepareReturningPlayer();
  // The link is a file and not a web page, so tapping Update must open nothing.
  AnnounceUpdate<2>("file:///etc/passwd");
  game.Boot().Run(2).Tap("Button_Update");
  EXPECT_THAT(game.device->openedAddresses, testing::IsEmpty());
  EXPECT_FALSE(IsLeavingTitle());
  // Backing out counts as declining, and the title then goes on to the game.
  game.PressBack().Until(IsLeavingTitle, 2);
  EXPECT_TRUE(Globals().updateUserCanceled);
}

TEST(Title, ACompulsoryUpdateOnlyLeadsToTheStore) {
  Game game;
  PrepareReturningPlayer();
  AnnounceUpdate<1>("https://store.example.org/fennelwick");
  // A failed login would otherwise let the title go on with the data on the device. Here the
  // dialog must hold even then.
  Wire().SetFault(ServerFault::Status500, "game_init_v2");
  // Button_Update can still be tapped after Back, which shows that Back did not close the dialog.
  game.Boot().Run(2).PressBack().Run(1).Tap("Button_Update").Run(1);
  EXPECT_THAT(game.device->openedAddresses, testing::SizeIs(1));
  EXPECT_FALSE(game.IsShown("ForceUpdatePopup/Close"));
  EXPECT_FALSE(IsLeavingTitle());
}

TEST(SettingsDialog, SignsInAndOutAndAFailedLoginLeavesTheMapUsable) {
  Game game;
  AnswerTitleQuestions();
  OpenQuietLobby(game, 5).Run(1);
  // The same taps sign in and out, depending on whether somebody is signed in at the time.
  const auto pressSocial = [&game] { game.Tap("Settings").Run(1).Tap("Social").Run(3); };
  pressSocial();
  SignInAs(game, "Ada").Run(3);
  EXPECT_TRUE(FacebookManager::Instance()->isFBLogin);
  EXPECT_NE(Player().fb_uid, "");
  EXPECT_EQ(Player().game_level, 5);

  // How many dialogs remain is left open. The loop stops once none is displayed, so that Back is
  // not pressed on the bare map.
  for (int i = 0; i < 5 && POPUP_DEFINE::IsDisplayed(); ++i) game.PressBack().Run(1);
  pressSocial();
  EXPECT_FALSE(FacebookManager::Instance()->isFBLogin);

  // Authentication still works here; it is the loading of the account's data that fails.
  Wire().SetFault(ServerFault::Status500, "game_init_v2");
  pressSocial();
  game.Tap("SignInSheet/Button_OK").Run(3);
  EXPECT_TRUE(game.IsShown("ConnetionPopup/Main"));
  EXPECT_TRUE(game.PressBack().Run(1).CanTap("Settings"));
}

TEST(SignIn, ThatFailsInALevelLeavesTheLobbyUsable) {
  Game game;
  OpenQuietLobby(game, 5);
  OpenLevelStart(game, 5).Tap("Button_Play").UntilScene("GamePlay").Run(5).PressBack().Run(1);
  ASSERT_TRUE(game.IsShown("InGameOptionPopup/Main"));
  // Queues a dialog while the level runs, so the failure has one to deal with. ReturnToMap below
  // does not return until the queue is empty.
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_FULLLIFE);
  Wire().SetFault(ServerFault::Status500, "game_init_v2");
  Client().SendCheckAuthWithFB(false);
  game.UntilScene("Lobby");
  ReturnToMap(game);
  EXPECT_TRUE(game.Tap("Settings").Run(1).IsShown("OptionPopup_Re/Main"));
}

using SignInLater = OnlineGame;

TEST_F(SignInLater, ReloadsTheLobbyWithTheAccount) {
  Outcome finished;
  FacebookManager::Instance()->CallFBLogin(finished.Success());
  // Asks again while the first login is still open. One success and no failure in the end show
  // that the second call reported nothing.
  FacebookManager::Instance()->CallFBLogin(finished.Failure());
  SignInAs(game, "Ada").UntilScene("Lobby");
  EXPECT_EQ(finished.successes, 1);
  EXPECT_EQ(finished.failures, 0);
  EXPECT_NE(Player().fb_uid, "");
  // back() is the latest login, the one that must carry the account's token.
  EXPECT_TRUE(Wire().Sent("game_init_v2").back()["params"].contains("access_token"));
}

TEST_F(SignInLater, AFailureLeavesNoBlockerAndNobodySignedIn) {
  Wire().SetFault(ServerFault::Refusal, "check_auth");
  // The first three end at the social network. Success comes twice to show that one refused login
  // does not spoil the next.
  for (const auto outcome : {Cancelled, Error, NoUser, Success, Success}) {
    Social().loginOutcome = outcome;
    FacebookManager::Instance()->CallFBLogin();
    if (outcome == Success) SignInAs(game, "Ada");
    game.Run(1);
    EXPECT_FALSE(Client().isNetWorking);
    EXPECT_FALSE(PopupLayer::IsBlockerShown());
    EXPECT_FALSE(FacebookManager::Instance()->isFBLogin);
  }
  // Two rounds get as far as the server, so 20 requests make ten tries for each.
  EXPECT_EQ(Wire().Sent("check_auth").size(), 20u);
}

TEST_F(SignInLater, WithoutTheAccountsDataTheGuestKeepsTheirProgress) {
  const std::string guest = LocalDataManager::GetBRUID();
  const std::string token = "local-" + Service<Device>().UniqueIdentifier();
  // Gives the account to another device first, under the token that this device will present, so
  // that signing in leads to a player other than the guest.
  AskServer("", "check_auth", {{"device_id", "another phone"}, {"access_token", token}});
  for (const auto fault : {ServerFault::Refusal, ServerFault::Absent}) {
    // Read anew in each round, because the round before has won a level.
    const int level = PlayerOnServer().game_level;
    // The report of the win gets a useless answer, so the progress is still waiting on the device
    // when the login begins.
    Wire().SetFault(ServerFault::HtmlPage, "game_end");
    WinLevel(level);
    Settle();
    Wire().SetFault(fault, "game_init_v2");
    FacebookManager::Instance()->CallFBLogin();
    SignInAs(game, "Ada").Run(1);
    EXPECT_FALSE(Client().isNetWorking || FacebookManager::Instance()->isFBLogin);
    EXPECT_EQ(LocalDataManager::GetBRUID(), guest);
    // The win has reached the server after all, and under the guest's id, although the login
    // failed.
    EXPECT_EQ(PlayerOnServer().game_level, level + 1);
  }
}

TEST_F(SignInLater, ASilentServerIsNotWaitedForTenTimes) {
  Wire().SetFault(ServerFault::Timeout, "check_auth");
  FacebookManager::Instance()->CallFBLogin();
  // RunUntil tells whether the condition came true within its limit of 60, so a login that is
  // still waiting by then fails the test.
  ASSERT_TRUE(SignInAs(game, "Ada").Run(1).RunUntil([] { return !Client().isNetWorking; }, 60));
  EXPECT_FALSE(FacebookManager::Instance()->isFBLogin);
}

TEST_F(SignInLater, TheFriendsPermissionCanBeAskedForAgain) {
  const auto social = FacebookManager::Instance();
  Outcome answers;
  for (const bool declines : {true, false}) {
    Social().declinesPermissions = declines;
    social->FBLogInWithFriendsPermissions("MessagePopup", answers.Either());
    // The sign-in sheet is answered in the first round alone. In the second the player is already
    // signed in and just the permission is asked for.
    if (declines) SignInAs(game, "Ada");
    game.Run(0.2);
    EXPECT_EQ(social->Permission_User_Friends, !declines);
  }
  // One answer for each round: a failure when the permission was declined, a success when it was
  // granted.
  EXPECT_EQ(answers.successes, 1);
  EXPECT_EQ(answers.failures, 1);
}

}  // namespace
