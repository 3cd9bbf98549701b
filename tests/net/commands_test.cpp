#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "engine/strings.h"
#include "features/services/coppa_gdpr_checker.h"
#include "net/connetion_popup.h"
#include "platform/configuration.h"
#include "platform/pinned_certificate.h"
#include "standins/server/call.h"
#include "standins/server/stand_in_server.h"
#include "support/online_game.h"
#include "support/scripted_web.h"
#include "support/self_signed_certificate.h"
#include "support/server_world.h"

namespace {

using Commands = OnlineGame;

// The handler is a plain function pointer, so a lambda given here cannot capture. A handler that
// needs a value from its test has to find it in the server's world, as the one for goals does.
void AnswerWith(const char* command, void (*handler)(Call&)) {
  ServerWorld().commands.handlers[command] = handler;
}

// The parameters of the last such command, after the three that name the player.
std::string OwnParams(const char* command) {
  Json params = Wire().Sent(command).back()["params"];
  // The order of the keys counts: the results are compared as text, so a parameter that moves
  // fails a test just as a missing one does.
  EXPECT_EQ(params.begin().key(), "br_uid");
  for (const char* key : {"br_uid", "device", "version", "hash"}) params.erase(key);
  return params.dump();
}

// Types are pinned along with names and order: crystal goes out as the number 1 at a start, but as
// the text "1" when an item is used.
TEST_F(Commands, KeepTheirWireForms) {
  Globals().NowPlayLevel = 2;
  Globals().isChallenge = true;
  // The three slots become special_ball_1 to special_ball_3 in order, and an unused slot is still
  // sent, as 0.
  Client().SendGameStart(2, {8, 0, 7}, {});
  EXPECT_EQ(OwnParams("game_start"),
            R"({"gid":2,"special_ball_1":8,"special_ball_2":0,"special_ball_3":7,"crystal":1})");
  Client().ItemUse(ItemId::kNetGun);
  EXPECT_EQ(OwnParams("item_use"), R"({"iid":5,"gid":2,"crystal":"1"})");
  Client().ItemBuy(ItemId::kScissors, 2, "normal", {}, {});
  Settle();
  EXPECT_EQ(OwnParams("item_buy"), R"({"iid":15,"bundle_id":2,"buy_type":"normal","gid":2})");
  EXPECT_EQ(Wire().Sent("user_item").back()["id"], 2);

  // With no quests held, the result carries "quest":null instead of leaving the key out.
  NetworkManager::questInfoList().clear();
  Client().GameResult({true, 900, 2, 4, 5, {1, 0, 0, 2, 0}});
  EXPECT_EQ(OwnParams("game_end"),
            R"({"score":900,"gid":2,"result":"success","moves":4,"addmove":5,"ingameitem1":1,)"
            R"("ingameitem2":0,"ingameitem3":0,"ingameitem4":2,"ingameitem5":0,"resultreason":0,)"
            R"("quest":null,"crystal":1})");
  // A quit reports goals, which the success above did not. A goal the level lacks is still sent
  // with zeros, and the goals stand before the moves.
  Client().GameResult({.level = 2, .resultReason = ResultReason::Quit});
  EXPECT_THAT(OwnParams("game_end"),
              testing::HasSubstr(R"("goal_5_type":"","goal_5_num":0,"goal_5_remain":0,"moves")"));
}

TEST_F(Commands, ATimeOutIsTriedThreeTimesButALevelStartOnce) {
  std::vector<int> codes;
  Wire().SetFault(ServerFault::Timeout);
  // Each call of the failure callback is noted, so a report per attempt would leave three codes
  // here instead of one.
  Client().Send(Command("user_info"), {}, {WholeRun(), [&](int code) { codes.push_back(code); }});
  Client().SendGameStart(1, {0, 0, 0}, {});
  Settle();
  EXPECT_THAT(codes, testing::ElementsAre(kFailureTimedOut));
  EXPECT_EQ(Wire().Sent("user_info").size(), 3u);
  EXPECT_EQ(Wire().Sent("game_start").size(), 1u);
}

TEST_F(Commands, AStartThatIsAnsweredWithoutTextIsNoError) {
  Outcome outcome;
  Wire().SetFault(ServerFault::EmptyBody);
  Client().SendGameStart(1, {0, 0, 0}, outcome.Success());
  Settle();
  EXPECT_EQ(outcome.successes, 1);
  EXPECT_FALSE(TestLog().Contains("JsonListError"));
}

TEST_F(Commands, DevelopersHearOfAnUnreadableTeamAnswer) {
  Service<Configuration>().errorWebhookUrl = "https://messenger.invalid/hook";
  Version_QF::Instance()->isDevVersion = true;
  // The fault is limited to this one command, so the report that follows is posted over a working
  // wire.
  Wire().SetFault(ServerFault::HtmlPage, "get_team_info");
  Client().RequestMyTeamInfo({}, {});
  Settle();
  std::vector<std::string> reports;
  for (const HttpRequest& request : Wire().recorded) {
    if (request.url.ends_with("/hook")) reports.push_back(request.body);
  }
  EXPECT_THAT(reports, testing::ElementsAre(testing::AllOf(testing::HasSubstr("get_team_info"),
                                                           testing::HasSubstr("<html"))));
}

TEST_F(Commands, AStartReplyReplacesTheLevelOnlyWithAWholeOne) {
  Globals().NowPlayLevel = 1;
  // A reference, not a copy: the checks below see whatever a reply writes into the first entry,
  // which is level 1.
  const GameInfo_Json& level = NetworkManager::levelInfoList()[0];
  AnswerWith("game_start", [](Call& call) {
    call.answer["gameInfo"] = ToJson(*call.world.FindLevel(2));
    call.answer["gameInfo"]["moves"] = 77;
    call.answer["move_handle"] = 3;
  });
  Client().SendGameStart(1, {0, 0, 0}, {WholeRun(), [] {}});
  Settle();
  EXPECT_EQ(level.moves, 77);
  // The reply described level 2, yet the entry keeps its own number.
  EXPECT_EQ(level.gid, 1);
  EXPECT_EQ(Globals().gameLevelMoveHandle, 3);

  // This start has no callback, and its reply must leave the level in play alone. Level 3 is used
  // because its entry has not been touched yet; level 1 already has 77 moves and could not show a
  // difference.
  Globals().NowPlayLevel = 3;
  Client().SendGameStart(1, {0, 0, 0}, {});
  Settle();
  EXPECT_EQ(Globals().gameLevelMoveHandle, 3);
  EXPECT_NE(NetworkManager::levelInfoList()[2].moves, 77) << "while it is played";
  Globals().NowPlayLevel = 1;

  AnswerWith("game_start", [](Call& call) { call.answer["gameInfo"] = {{"moves", 5}}; });
  Client().SendGameStart(1, {0, 0, 0}, {WholeRun(), [] {}});
  Settle();
  EXPECT_EQ(level.moves, 77);

  // This reply is complete and leaves level 2's moves as they are, so accepting it would replace
  // the 77. Only the drop rate speaks against it.
  AnswerWith("game_start", [](Call& call) {
    call.answer["gameInfo"] = ToJson(*call.world.FindLevel(2));
    call.answer["gameInfo"]["drop_rate"] = "1^0^0:5";
  });
  Client().SendGameStart(1, {0, 0, 0}, {WholeRun(), [] {}});
  Settle();
  EXPECT_EQ(level.moves, 77) << "readable, but with no colour to drop";
  TestLog().TakeErrors();
}

TEST_F(Commands, SenselessGoalsLeaveTheLevelAsItWas) {
  const std::string held = GameDataManager::FindLevel(1)->collect_data;
  AnswerWith("get_game_collect_data", [](Call& call) {
    call.answer["result"] = call.world.Load<std::string>("test", "goals");
  });
  // Puts the text where the handler above will look for it, asks for level 1's goals and returns
  // what the game holds afterwards.
  const auto goalsAfter = [this](const std::string& sent) {
    ServerWorld().Save("test", "goals", sent);
    Client().GetLevelCollectData(1);
    Settle();
    return GameDataManager::FindLevel(1)->collect_data;
  };
  for (const char* sent : {"", "oops", "1^99^0:5"}) EXPECT_EQ(goalsAfter(sent), held) << sent;
  // Well-formed goals do get through, which shows that the texts above were refused for their
  // content.
  EXPECT_EQ(goalsAfter("1^1^0:77"), "1^1^0:77");
}

// The copy on the device would count as damaged with such a level, and be thrown away.
TEST_F(Commands, ASenselessLevelInARiderIsSkipped) {
  Player().game_level = 7;
  // Two thousand million still fits a 32-bit int, so it has to be turned down for its range, not
  // for failing to parse.
  for (const char* level : {"0", "-3", "2000000000"}) {
    Client().SetUserInfo({{"game_level", level}, {"coin", "12"}});
    EXPECT_EQ(Player().game_level, 7);
  }
  // The coins came in the same riders as the bad levels and are taken all the same.
  EXPECT_EQ(Player().coin, 12);
}

TEST_F(Commands, AnAuthenticationWithoutAnIdKeepsTheStoredOne) {
  AnswerWith("check_auth", [](Call&) {});
  // Stays empty if the callback is not called, which would fail the comparison below.
  std::optional<NETWORK_ERROR_CODE> result;
  Client().proxy.send_check_auth({WholeRun(), [&](NETWORK_ERROR_CODE code) { result = code; }});
  Settle();
  EXPECT_EQ(result, NETWORK_ERROR_CODE::RESULT_FAILED);
  EXPECT_EQ(LocalDataManager::GetBRUID(), Player().br_uid);
}

TEST_F(Commands, TheVersionCheckAndTheCountryLookupKeepTryingWithPauses) {
  LocalDataManager::SetCountryCode("");
  game.Restart();
  Wire().isRecording = true;
  Wire().SetFault(ServerFault::Refusal);
  // Asking for the client is enough to start it in the new run: the version check goes out though
  // no test line sends it. Recording must therefore be on before this.
  Client();
  game.Run(2);
  EXPECT_EQ(Wire().Sent("check_version").size(), 1u);
  EXPECT_FALSE(Client().forceUpdate);

  Wire().SetFault(ServerFault::None);
  // One check went out in the first two seconds and was refused. Within the next 305 a second one
  // succeeds, and the total of two shows both the pause and that success ends the attempts.
  game.Run(305);
  EXPECT_TRUE(Client().InitialVersionCheckSuccessed);
  EXPECT_EQ(Wire().Sent("check_version").size(), 2u);
  EXPECT_EQ(LocalDataManager::GetCountryCode(), "US");
}

TEST_F(Commands, CountryLookupsAreAtLeastAMinuteApart) {
  // Zero seconds would mean asking without a pause, so the limit has to come from the client
  // itself.
  Globals().ad_interstitial_country_sec = 0;
  const ScriptedWeb& web = ScriptedWeb::Install(GameConstant::IP_API_URL());
  Client().GetCountryCodeBackGround();
  game.Run(100);
  EXPECT_EQ(web.requests.size(), 1u);
}

TEST_F(Commands, AFailedCountryLookupAnswersAndKeepsTheKnownCountry) {
  Service<StandInServer>().countryCode = "";
  for (const ServerFault fault : {ServerFault::None, ServerFault::Timeout, ServerFault::HtmlPage}) {
    std::vector<std::string> answers;
    Wire().SetFault(fault);
    Client().GetCountryCode(
        {WholeRun(), [&](const std::string& code) { answers.push_back(code); }});
    Settle();
    EXPECT_THAT(answers, testing::ElementsAre(""));
    EXPECT_EQ(LocalDataManager::GetCountryCode(), "US");
  }
}

TEST_F(Commands, ConsentGivenOfflineArrivesInTheEndEvenInALaterRun) {
  game.GoOffline();
  Client().UploadGDPRStatus(1);
  game.Step().Restart();
  Wire().isRecording = true;
  Client();
  // The count below covers both stretches: nothing is recorded while offline, and after the return
  // the consent is sent once and not repeated.
  game.Run(130).GoOnline().Run(130);
  EXPECT_EQ(Wire().Sent("set_gdpr").size(), 1u);
  EXPECT_EQ(ServerWorld().Load<int>(PlayerOnServer().br_uid, "consent"), 1);
}

TEST_F(Commands, ConsentThatGameInitTookAlongIsNotSentAgain) {
  game.GoOffline();
  CoppaGDPRChecker::Instance()->SaveAcceptPP();
  game.GoOnline();
  Client().SendGameInit("", false, 0);
  // Long enough for a separate attempt to follow the login, which would raise the count to two.
  game.Run(70);
  EXPECT_EQ(Wire().Sent("set_gdpr").size(), 1u);
}

TEST_F(Commands, FlagsAndTheProfileAreThereAtTheNextLogin) {
  Client().SetEarnFreeLifeForFirstZeroLife();
  Client().SetEarnFreeMoveForFirstFail();
  Client().SetShowDulcieDailyMissionTutorial();
  // The ampersand separates fields in a form and the ë takes two bytes in UTF-8, so the name comes
  // back whole only if it is encoded properly.
  Client().ChangeUserProfileName("Zoë & Co", {}, {});
  Settle();
  SignIn(game.Restart());
  EXPECT_TRUE(Client().IsEarnFreeLifeForFirstZeroLife());
  EXPECT_TRUE(Client().IsEarnFreeMoveForFirstFail());
  EXPECT_TRUE(Client().IsShowDulcieDailyMissionTutorial());
  EXPECT_EQ(Player().user_name, "Zoë & Co");
}

TEST_F(Commands, EachTrophyCountsOnceForThePlayerAndTheirRowAmongFriends) {
  FacebookManager::Instance()->isFBLogin = true;
  Player().fb_uid = "me";
  Player().game_level = 2;
  Client().RefreshRankData(1, 100, 1);
  EXPECT_FALSE(NetworkManager::GetUserInfoByFBUid("me")) << "after a clear that is not the first";
  Player().game_level = 1;
  // The player stands at level 1, so this is a first clear, and its three stars earn the gold
  // trophy. The 900 with three stars improves the score but adds no trophy; the 700 with four
  // stars adds the crystal one, no second gold, and leaves 900 as the best.
  Client().RefreshRankData(1, 500, 3);
  EXPECT_TRUE(Globals().isClearLevel);
  Player().game_level = 2;
  Client().RefreshRankData(1, 900, 3);
  Client().RefreshRankData(1, 700, 4);
  for (const UserInfo_Jons* record : {&Player(), NetworkManager::GetUserInfoByFBUid("me")}) {
    EXPECT_EQ(record->gold_star_point, 1);
    EXPECT_EQ(record->crystal_star_point, 1);
  }
  EXPECT_EQ(GameDataManager::LevelRnakingManager()->GetLevelRankingData(0)->best_score, "900");
}

TEST_F(Commands, TokensNeverReachTheLog) {
  FacebookManager::Instance()->fbAccessToken = "s3cret";
  Client().proxy.bShowLog = true;
  // An answer, a missing server and an unreadable page take different paths through the logging,
  // and the check at the end covers them together.
  for (const ServerFault fault : {ServerFault::None, ServerFault::Absent, ServerFault::HtmlPage}) {
    Wire().SetFault(fault);
    Client().proxy.send_check_auth({});
    Client().proxy.RequestLevelRankingData(1, {});
    Client().SendGameSuccess(1);
    Settle();
  }
  EXPECT_FALSE(TestLog().Contains("s3cret"));
}

TEST_F(Commands, TheBlockerKeepsTouchesFromADialogWhileThePlayerWaits) {
  ConnetionPopup::Instance()->ShowPopup();
  game.Run(1);
  // Two seconds of delay keep the request open while the button is tried.
  Wire().latencySeconds = 2;
  Client().ChangeUserPhoto(1, {}, {});
  EXPECT_FALSE(game.CanTap("ConnetionPopup/Button_OK"));
  game.Run(1);
  Settle();
  game.Tap("ConnetionPopup/Button_OK").Run(1);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
}

TEST(PinnedCertificate, OnlyTheKeyCounts) {
  const SelfSignedCertificate pinned, renewed(&pinned), stranger;
  // The check is built from a whole certificate but compares the public key in it, so a renewed
  // certificate with the same key still passes.
  const AcceptAllCertificatesSignedWithASpecificKeyPublicKey check(EncodeBase64(pinned.Der()));
  EXPECT_TRUE(check.ValidateCertificate(renewed.Der()));
  EXPECT_FALSE(check.ValidateCertificate(stranger.Der()));
  EXPECT_FALSE(check.ValidateCertificate("rubbish"));
  EXPECT_FALSE(AcceptAllCertificatesSignedWithASpecificKeyPublicKey("").ValidateCertificate(""));
}

}  // namespace
