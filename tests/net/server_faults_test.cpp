// Every command against every way in which a server can let it down. A new command gets a row.
#include "support/server_faults.h"

#include "analytics/facebook_manager.h"
#include "core/local_data_manager.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "standins/server/commands/events/events.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/world.h"
#include "standins/social/local_social_network.h"
#include "support/friends.h"
#include "support/online_game.h"
#include "support/payments.h"
#include "support/quests.h"
#include "support/teams.h"
#include "ui/popup_define.h"

namespace {

// The name is a label for the trace and need not be a command, as "buy_coin again" shows. The
// function holds no state, so everything a request needs is prepared inside it, and it must bear
// being called once per fault and once more on a sound server.
struct Request {
  const char* name;
  void (*send)(Outcome& outcome);
};

World& ServerWorld() { return Service<StandInServer>().GetWorld(); }

// Works on a copy of the server's record, which counts only once it is saved. The game's own
// Player() is left alone, so the snapshots taken around a request do not differ because of the
// set-up.
void ChangeOnServer(void (*change)(UserInfo_Jons&)) {
  UserInfo_Jons player = PlayerOnServer();
  change(player);
  ServerWorld().SavePlayer(player);
}

// A welcome-back calendar, as the stand-in server stores it.
struct OneBoxLeft {
  // One box is enough for a single claim, and the row that uses it stores a fresh one before every
  // attempt.
  int boxesLeft = 1;
  RECORD_FIELDS(boxesLeft)
};

// Those that tell their caller of a failure.
const Request kRequests[] = {
    {"item_buy",
     [](Outcome& o) {
       Client().ItemBuy(ItemId::kPunchGun, 1, "normal", o.Success(), o.Failure());
     }},
    {"life_buy", [](Outcome& o) { Client().SendLifeBuy(o.Success(), o.Failure()); }},
    {"life_view_ad", [](Outcome& o) { Client().WatchingAdForLife(o.Success(), o.Failure()); }},
    {"game_fail_view_ad",
     [](Outcome& o) { Client().WatchingAdForBooster(1, o.Success(), o.Failure()); }},
    {"game_fail_tbox_view_ad",
     [](Outcome& o) { Client().WatchingAdForBooster_Treasure(1, o.Success(), o.Failure()); }},
    {"coin_view_ad", [](Outcome& o) { Client().WatchingAdForCOIN(o.Success(), o.Failure()); }},
    {"game_booster_view_ad",
     [](Outcome& o) { Client().SendEarnIngameBoosterByAD(2, 1, o.Either()); }},
    {"get_world_rank",
     [](Outcome& o) { Client().GetWorldRankByLevel({&o, o.Success()}, o.Failure()); }},
    {"get_team_rank",
     [](Outcome& o) {
       // Either() turns a bool into a success or a failure. Here an empty list counts as a
       // failure, next to the separate failure callback; if both were called, the total of one
       // would be exceeded.
       Client().GetTeamRankingByWorld(
           {&o, [&o](const std::string& list) { o.Either()(!list.empty()); }}, o.Failure());
     }},
    {"set_coppa", [](Outcome& o) { Client().SendSetCoppa(1990, 5, o.Either()); }},
    {"set_gdpr", [](Outcome& o) { Client().SetGDPR(1, o.Either()); }},
    {"set_profile_name",
     [](Outcome& o) { Client().ChangeUserProfileName("Ada", {&o, o.Success()}, o.Failure()); }},
    {"set_profile_pic", [](Outcome& o) { Client().ChangeUserPhoto(4, o.Success(), o.Failure()); }},
    {"set_claim_hwshare",
     [](Outcome& o) { Client().ClaimShareReward({&o, o.Success()}, {&o, o.Failure()}); }},
    {"check_language",
     [](Outcome& o) { Client().GetServerLangVerserion({&o, o.Success()}, o.Failure()); }},
    {"check_auth",
     [](Outcome& o) {
       // There is a single callback for good and bad news, so every code other than SUCCESS is
       // counted as a failure.
       Client().proxy.send_check_auth({&o, [&o](NETWORK_ERROR_CODE code) {
                                         o.Either()(code == NETWORK_ERROR_CODE::SUCCESS);
                                       }});
     }},
    {"check_version",
     [](Outcome& o) {
       Client().proxy.send_check_version({&o, [&o](NETWORK_ERROR_CODE code) {
                                            o.Either()(code == NETWORK_ERROR_CODE::SUCCESS);
                                          }});
     }},
    {"game_level_rank",
     [](Outcome& o) {
       Client().proxy.RequestLevelRankingData(1,
                                              {&o, [&o](bool ok, const auto&) { o.Either()(ok); }});
     }},
    {"buy_coin",
     [](Outcome& o) {
       Client().SendBuyCoin(PaymentFor("fw_coin_60"), 1, o.Success(), o.Failure());
     }},
    {"buy_package",
     [](Outcome& o) {
       Client().SendBuyPacakge(PaymentFor("fw_toy_bundle_pack"), 12, o.Success(), o.Failure());
     }},
    {"buy_package for a costume",
     [](Outcome& o) {
       // Hands over the receipt alone, where the row above passes the payment itself.
       Client().SendCostumePackage(PaymentFor("fw_toy_bundle_pack")->GetReceipt(), 12, o.Success(),
                                   o.Failure());
     }},
    {"buy_coin again",
     [](Outcome& o) { Client().SendRestoreCoin(CoinReceipt(1), o.Success(), {&o, o.Failure()}); }},
    {"message_receipt",
     [](Outcome& o) { Client().GetLifeByMessageForNetwork(1, o.Success(), o.Failure()); }},
    {"social_life",
     [](Outcome& o) {
       // Sending a life needs a linked account on the server; without it the request would be
       // refused even by a sound one.
       LinkSocialAccountOnServer();
       Client().LifeSendNetwork(ComputerFriend(0).br_uid, o.Success(), o.Failure());
     }},
    {"get_piggy_info",
     [](Outcome& o) { Client().RequestPiggyBankInfo({&o, o.Success()}, o.Failure()); }},
    {"buy_coin_sale",
     [](Outcome& o) {
       // The list is assigned and not appended to, so the repeated set-up leaves one sale in it
       // however often the row runs.
       ServerCatalogue().coinSaleList = {{.cid = 1, .coin = 90}};
       Client().SendBuyCoinSale(PaymentFor("fw_coin_60_sale"), 1, o.Success(), o.Failure());
     }},
    {"buy_labor_package",
     [](Outcome& o) { Client().SendBuyFreePacakge(OfferFreePackage(), o.Success(), o.Failure()); }},
    {"set_ev_optimove_bonus",
     [](Outcome& o) {
       Client().SendOptivmoveBonusEarn(OfferFreePackage(), o.Success(), o.Failure());
     }},
    {"set_gacha",
     [](Outcome& o) { Client().SetGatchStatus(GachaType::PAY_GACHA, o.Success(), o.Failure()); }},
    {"get_dulcie_happiness",
     [](Outcome& o) {
       // A null status is how this callback tells of a failure, so the pointer itself serves as
       // the verdict.
       Client().ReqDulcieHappiness({&o, [&o](const auto* status) { o.Either()(status); }});
     }},
    {"set_dulcie_happiness_start",
     [](Outcome& o) {
       Client().ReqDulcieHappinessStart(
           {&o, [&o](const std::string& gids) { o.Either()(!gids.empty()); }});
     }},
    {"set_dulcie_happiness_reward",
     [](Outcome& o) {
       // The level is raised for the server's sake, in its record only, before the reward is asked
       // for.
       ChangeOnServer([](UserInfo_Jons& player) { player.game_level = 60; });
       Client().ReqSetDulcieHappiness(o.Either());
     }},
    {"set_ev_welcomeback_reward", [](Outcome& o) { Client().ReqSetWelcomebackReward(o.Either()); }},
    {"set_claim_dormant",
     [](Outcome& o) {
       ServerWorld().Save(Player().br_uid, "welcome back", OneBoxLeft{});
       Client().SendClaimWelcomebackOver7Days(o.Either());
     }},
    {"get_ev_amazon_info", [](Outcome& o) { Client().ReqAmazonChallengeInfo(o.Either()); }},
    {"get_ev_amazon_product", [](Outcome& o) { Client().ReqAmazonProductRemainInfo(o.Either()); }},
    {"set_ev_amazon_reward",
     [](Outcome& o) {
       OpenGiftCardChallenge(ServerWorld(), GameConstant::ONE_DAY, 1);
       Client().ReqAmazonRewardInfo(AWSChallenge::MOMENT_TYPE::level50, o.Either());
     }},
    {"set_notice_reward",
     [](Outcome& o) {
       // The notice's nid and the 7 requested below have to match, or the sound server would have
       // nothing to give.
       ServerCatalogue().notice = {{.nid = 7, .reward_1 = ItemId::kUfo, .reward_1_num = 1}};
       Client().ReqNotice(7, o.Either());
     }},
    {"quest_claim",
     [](Outcome& o) {
       // The quest is handed out anew at each attempt, so a claim does not depend on what the
       // attempt before left behind.
       GiveQuests({MedalQuest("done", 2, 9, 9)});
       Client().ClaimQuestForNetwork("done", o.Success(), true, o.Failure());
     }},
    {"quest_cancel",
     [](Outcome& o) {
       GiveQuests({MedalQuest("begun", 2, 1, 9)});
       Client().CancelQuestForNetwork("begun", o.Success(), o.Failure());
     }},
    {"quest_extra_claim",
     [](Outcome& o) {
       GiveQuests({}, 3);
       Client().ExtraClaimQuestForNetwork(o.Success(), o.Failure());
     }},
    {"quest_view_ad",
     [](Outcome& o) {
       GiveQuests({});
       UserInfo_Jons player = PlayerOnServer();
       player.game_level = 16;
       Service<StandInServer>().GetWorld().SavePlayer(player);
       Client().AdViewAndCallNetwork(o.Success(), o.Failure());
     }},
    {"game_offline_sync", [](Outcome& o) { Queue().SyncOfflineData(o.Either(), o.Failure()); }},
};

class ServerFaults : public OnlineGame {
 protected:
  // What must hold after every exchange, good or bad: no request is marked as running, the blocker
  // is gone and neither purchase hash is left over. The hashes are joined because the text is
  // empty only if both are.
  void ExpectPlayerCanGoOn() {
    EXPECT_FALSE(Client().isNetWorking);
    EXPECT_FALSE(game.IsShown("LoadingBlocker"));
    EXPECT_EQ(Client().itemBuyHash + Client().heartBuyHash, "");
  }

  // Text of whatever a failed request might wrongly change: the player, the items, which are
  // written out separately, and the id stored on the device. Comparing two of these finds a change
  // in any field without naming it.
  static std::string Snapshot() {
    return ToJsonText(Player()) + ToJsonText(Player().myItemList) + LocalDataManager::GetBRUID();
  }
};

TEST_F(ServerFaults, EveryRequestEndsOnceAndGrantsNothing) {
  for (const Request& request : kRequests) {
    for (const ServerFault fault : kFaults) {
      SCOPED_TRACE(testing::Message() << request.name << ", fault " << static_cast<int>(fault));
      // Taken anew for each fault, since the previous row's run on a sound server may rightly have
      // changed the player.
      const std::string before = Snapshot();
      Outcome outcome;
      Wire().SetFault(fault);
      request.send(outcome);
      Settle();
      EXPECT_EQ(outcome.successes, 0);
      // Exactly one: none would leave the caller waiting, and two would run its clean-up twice.
      EXPECT_EQ(outcome.failures, 1);
      EXPECT_EQ(Snapshot(), before);
      ExpectPlayerCanGoOn();
    }
    SCOPED_TRACE(testing::Message() << request.name << " on a sound server");
    Outcome outcome;
    // The same request must succeed without a fault. Otherwise a row with a faulty set-up would be
    // refused for its own sake and still pass the loop above.
    Wire().SetFault(ServerFault::None);
    request.send(outcome);
    Settle();
    EXPECT_EQ(outcome.successes, 1);
    EXPECT_EQ(outcome.failures, 0);
    ExpectPlayerCanGoOn();
  }
}

// Without an answer these queue the connection notice, which is all that some of them do.
TEST_F(ServerFaults, ATeamCommandIsRefusedOrUnanswered) {
  using Refused = NetworkManager::TeamFailure;
  // Brings requests with different signatures into one shape. Where the client's failure callback
  // takes no text, a small wrapper calls the refusal with an empty one.
  const std::function<void(Action, Refused)> requests[] = {
      [](Action ok, Refused no) { Client().RequestMyTeamInfo(ok, no); },
      [](Action ok, Refused no) {
        Client().RequestSearchTeam("ab", ok, {WholeRun(), [no] { no(""); }});
      },
      [](Action ok, Refused no) { Client().ReqRecommendTeams(ok, {WholeRun(), [no] { no(""); }}); },
      [](Action ok, Refused no) { Client().RequestTeamInfoDetail(1, ok, no); },
      [](Action ok, Refused no) { Client().RequestCreateTeam(TeamFields("Foxes"), ok, no); },
      [](Action ok, Refused no) { Client().RequestTeamEdit(TeamFields("Foxes"), ok, no); },
      [](Action ok, Refused no) { Client().RequestTeamJoin("1", ok, no); },
      [](Action ok, Refused no) { Client().RequestTeamLeave(ok, no); },
      [](Action ok, Refused no) { Client().RequestTeamBanish("1", ok, no); },
      [](Action ok, Refused no) { Client().RequestTeamChatHelpLife("1", ok, no); },
      [](Action ok, Refused no) { Client().RequestTeamChatAskLife({WholeRun(), ok}, no); }};
  for (const auto& send : requests) {
    for (const ServerFault fault : kFaults) {
      // These rows have no names, so the trace gives the position in the table. This works because
      // send is a reference into the array and not a copy.
      SCOPED_TRACE(testing::Message() << &send - requests << ", fault " << static_cast<int>(fault));
      const std::string before = Snapshot();
      Outcome outcome;
      // A notice left by the previous round would otherwise be counted as this round's.
      POPUP_DEFINE::Clear();
      Wire().SetFault(fault);
      send(outcome.Success(), {&outcome, outcome.Failure()});
      Settle();
      EXPECT_EQ(outcome.successes, 0);
      // IsContain adds 1 if the connection notice is queued. The sum must be 1, so the player
      // hears of the trouble through the callback or the notice, but not through both and not
      // through neither.
      EXPECT_EQ(outcome.failures + POPUP_DEFINE::IsContain(POPUP_DEFINE::POPUP_CONNECTION), 1);
      EXPECT_EQ(Snapshot(), before);
      ExpectPlayerCanGoOn();
    }
  }
}

TEST_F(ServerFaults, ReportsAndQuestionsThatNobodyWaitsForChangeNothing) {
  using GameConstant::ADActionType, GameConstant::ADType, GameConstant::FlagType;
  // Unlike the names in kRequests, these have to be the real commands, because the recorded
  // requests are searched for them.
  const std::pair<const char*, void (*)()> commands[] = {
      {"action_ad", [] { Client().Statistics_WatchingAD(ADType{}, ADActionType{}, 1); }},
      {"action_rate", [] { Client().SendReviewEvent(5); }},
      {"appevent", [] { Client().SendOurServerCount("step", "1"); }},
      {"game_play_view_ad", [] { Client().WatchingInterstitialPlay(); }},
      {"game_quit_view_ad", [] { Client().WatchingInterstitialQuit(); }},
      {"get_coin_sale", [] { Client().CheckSaleData(); }},
      {"get_dormant_info", [] { Client().GetWelcomebackOver7daysInfo({}, {}); }},
      {"get_gacha_info", [] { Client().GetGatchStatus(); }},
      {"get_team_myinfo", [] { Client().RequestTeamRanking({}); }},
      {"set_ad_log", [] { Client().SetAdLog(ADType{}, true, "", "", ""); }},
      {"set_ev_optimove_view", [] { Client().SendOptivmovePopupShow(); }},
      {"set_life_once", [] { Client().SetEarnFreeLifeForFirstZeroLife(); }},
      {"set_log_level_goal_rate", [] { Client().SendGoalRate(0.5f, 0); }},
      {"set_tutorial", [] { Client().SendSetTutorialFlag(FlagType{}, 1); }},
      {"social_og", [] { Client().SendGameSuccess(1); }}};
  // The device sets this one's flag itself, whatever the answer.
  Client().SetEarnFreeLifeForFirstZeroLife();
  for (const auto& [name, send] : commands) {
    for (const ServerFault fault : kFaults) {
      SCOPED_TRACE(testing::Message() << name << ", fault " << static_cast<int>(fault));
      const std::string before = Snapshot();
      // Without this, a request recorded under an earlier fault would hide that the command was
      // not sent under this one.
      Wire().recorded.clear();
      Wire().SetFault(fault);
      send();
      Settle();
      // With no callback to watch, this is the proof that the call did something; an unchanged
      // player alone would also fit a command that never left.
      EXPECT_FALSE(Wire().Sent(name).empty());
      EXPECT_EQ(Snapshot(), before);
      ExpectPlayerCanGoOn();
    }
  }
}

TEST_F(ServerFaults, ALevelStartsAndAGiftIsGivenAllTheSame) {
  // The whole level as text, so that neither a spoilt start reply nor a spoilt answer about its
  // goals can change a field unnoticed.
  const std::string level = ToJsonText(NetworkManager::levelInfoList()[0]);
  Globals().NowPlayLevel = 1;
  for (const ServerFault fault : kFaults) {
    SCOPED_TRACE(static_cast<int>(fault));
    Outcome start, gift, reset;
    Wire().SetFault(fault);
    Client().SendGameStart(1, {0, 0, 0}, start.Success());
    Client().GetLevelCollectData(1);
    Client().SetEarnFreeMoveForFirstFail(gift.Success());
    Client().SendCheckTreasure();
    Client().AskNewQuestForServer();
    Client().TestQuestNetwork();
    Pass(6);
    // Checked before Settle: the player gets into the level after this short wait, even if the
    // request is not over yet.
    EXPECT_EQ(start.successes, 1);
    Settle();
    // Sent on its own once the others are done. In contrast to the start and the gift, a reset may
    // not claim success without a good answer, so its count stays at 0.
    Client().SendMakePureUser(reset.Success());
    Settle();
    EXPECT_EQ(gift.successes, 1);
    EXPECT_EQ(reset.successes, 0);
    EXPECT_FALSE(Client().isCheckTreasureNetwork);
    EXPECT_EQ(ToJsonText(NetworkManager::levelInfoList()[0]), level);
    ExpectPlayerCanGoOn();
  }
}

TEST_F(ServerFaults, TheLastTreasureLevelStartsButItsBoxStaysShut) {
  Globals().NowPlayTreasureLevel = 5;
  for (const ServerFault fault : kFaults) {
    SCOPED_TRACE(static_cast<int>(fault));
    Outcome start;
    Wire().SetFault(fault);
    Client().SendGameStarttBox(5, {0, 0, 0}, start.Success());
    // A win is reported under each fault, yet the result flags must be down afterwards: the box
    // opens on the server's word, not on the game's own.
    Client().GameResulttBox({.isSuccess = true, .level = 5});
    Settle();
    EXPECT_EQ(start.successes, 1);
    EXPECT_FALSE(Client().treasureResult || Client().isSuceesTreasureResult);
    ExpectPlayerCanGoOn();
  }
}

TEST_F(ServerFaults, NoLeagueCommandLeavesTheLeaguesButtonDead) {
  using Net = NetworkManager;
  // Taken once for all the commands and faults below, so a change made by an early one would show
  // in every later round as well.
  const std::string before = Snapshot();
  // The members listed share one signature, which is what lets them stand in one list and be
  // called through a pointer. A new league command that takes parameters would not fit here.
  for (const auto send :
       {&Net::CheckLeagueJoinable, &Net::CheckLeagueJoinableLogin, &Net::LeagueAvailableCheck,
        &Net::RequestLeagueJoin, &Net::RequestLeagueRank, &Net::RequestLeagueRankDataOnly,
        &Net::CheckLeagueReward}) {
    for (const ServerFault fault : kFaults) {
      SCOPED_TRACE(static_cast<int>(fault));
      Wire().SetFault(fault);
      (Client().*send)();
      Settle();
      // These flags mark a league exchange as under way or a join as done. If one stayed up after
      // a failure, the next attempt could be held back by it.
      EXPECT_FALSE(Globals().isLeagueNetworking || Globals().leagueJoinComplete ||
                   Client().isJoiningLeague);
      EXPECT_EQ(Snapshot(), before);
      ExpectPlayerCanGoOn();
    }
  }
}

TEST_F(ServerFaults, AnAnswerThatIsNotJsonIsReportedAsSuch) {
  // The manager is brought up and given a second while the server still answers, so that the
  // unreadable page meets the purchase and not its start-up.
  FacebookManager::Instance();
  game.Run(1);
  Wire().SetFault(ServerFault::HtmlPage);
  Client().SendBuyCoin(PaymentFor("fw_coin_60"), 1, {}, {});
  Settle();
  std::vector<std::string> reported;
  // The cast holds as long as the tests install the local network as SocialSdk. Events are
  // flattened to the text of their values, so neither event names nor field names matter to the
  // check below.
  for (const auto& event : static_cast<LocalSocialNetwork&>(Service<SocialSdk>()).events) {
    for (const EventField& field : event.parameters) reported.push_back(ToText(field.value));
  }
  // Other events may occur as well, so the three texts need only be among those reported. The
  // first one names both commands of the request, not just the purchase.
  EXPECT_THAT(reported, testing::IsSupersetOf({"[buy_coin/user_info]_41_JsonListError_0",
                                               "JsonParsing error", "2 - 2: PURCHASE_FAILED"}));
}

TEST_F(ServerFaults, TheInboxKeepsItsMessagesAndReportsOfRequestsHoldNobodyUp) {
  // Given to the client alone, so that there is something to lose: an unusable answer must not
  // replace this list with an empty one.
  NetworkManager::messageList() = {{.mid = 7}};
  for (const ServerFault fault : kFaults) {
    SCOPED_TRACE(static_cast<int>(fault));
    Outcome fetch;
    Wire().SetFault(fault);
    Client().GetMessageList(fetch.Success());
    Client().FaceBookAppRequestServer(R"({"to":["1"]})", 1, 1);
    Client().FaceBookInviteAppRequestServer(R"({"to":["1"]})");
    Settle();
    // The inbox reports itself as fetched under every fault, and shows the messages it already
    // had.
    EXPECT_EQ(fetch.successes, 1);
    EXPECT_EQ(NetworkManager::messageList().size(), 1);
    ExpectPlayerCanGoOn();
  }
}

TEST_F(ServerFaults, NobodyElsesAnswerEndsAWait) {
  Outcome purchase;
  // The fault in force when a request is sent is the one it meets, so the purchase goes on waiting
  // while the faults below change for the requests after it.
  Wire().SetFault(ServerFault::Timeout);
  Client().ItemBuy(ItemId::kPunchGun, 1, "normal", purchase.Success(), purchase.Failure());
  for (const ServerFault fault :
       {ServerFault::None, ServerFault::Status500, ServerFault::HtmlPage, ServerFault::Refusal}) {
    SCOPED_TRACE(static_cast<int>(fault));
    Wire().SetFault(fault);
    Client().GetMessageList({});
    Client().RequestLeagueRankDataOnly();
    Client().ClaimShareReward({}, {});
    Pass(1);
    // The shorter requests have had time to be answered, well or badly. If they shared the
    // purchase's waiting state, the blocker would be gone by now and the player could buy again.
    EXPECT_TRUE(Client().isNetWorking && game.IsShown("LoadingBlocker"));
  }
  Settle();
  // The purchase may end either way, as long as it ends once.
  EXPECT_EQ(purchase.successes + purchase.failures, 1);
  ExpectPlayerCanGoOn();
}

TEST_F(ServerFaults, NoPlayIsLost) {
  for (const ServerFault fault : kFaults) {
    SCOPED_TRACE(static_cast<int>(fault));
    // The round before left the player at level 2 with one gun less, so both are put back for the
    // same counts to hold under each fault.
    ChangePlayer([](UserInfo_Jons& player) {
      player.game_level = 1;
      player.FindItem(ItemId::kPunchGun)->item_cnt = kGuns;
    });
    Wire().SetFault(fault);
    Client().ItemUse(ItemId::kPunchGun);
    WinLevel(1);
    Settle();
    // A flush that runs into the fault as well must not lose the entries or have them counted
    // twice.
    Queue().SyncOfflineData();
    Settle();

    Wire().SetFault(ServerFault::None);
    Queue().SyncOfflineData();
    Settle();
    EXPECT_EQ(PlayerOnServer().game_level, 2);
    // Exactly one gun is gone. This also covers the faults under which the server acted on the
    // first request and the same use reached it again in a later flush.
    EXPECT_EQ(PlayerOnServer().ItemCount(ItemId::kPunchGun), kGuns - 1);
    EXPECT_FALSE(Queue().IsOfflineDataExist());
  }
}

TEST_F(ServerFaults, MovesAndLivesThatWerePaidButNeverConfirmedComeFreeAtTheNextTry) {
  // Buys one pack of moves and then lives, waiting for each, and returns the coins the server has
  // on record. The results below are therefore about what was really charged.
  const auto buyBoth = [this](Outcome& outcome) {
    Client().ItemBuy(ItemId::kMovePack, 1, "normal", outcome.Success(), outcome.Failure());
    Settle();
    Client().SendLifeBuy(outcome.Success(), outcome.Failure());
    Settle();
    return PlayerOnServer().coin;
  };
  Outcome lost, refused, again, anew;
  Wire().SetFault(ServerFault::LostReply);
  // Both purchases fail for the player, yet the server has charged for them because only its
  // replies were lost. The price is worked out from what is missing.
  const int price = kCoins - buyBoth(lost);
  EXPECT_EQ(lost.failures, 2);
  EXPECT_GT(price, 0);

  SignIn(game.Crash());
  // A refusal in between, in a new run, must not use up the claim to what was already paid.
  Wire().SetFault(ServerFault::Refusal);
  buyBoth(refused);
  EXPECT_EQ(refused.failures, 2);
  Wire().SetFault(ServerFault::None);
  // The same sum as after the lost replies: both succeed without a further charge. The round after
  // that is a new purchase and costs the price a second time, which leaves kCoins - 2 * price.
  EXPECT_EQ(buyBoth(again), kCoins - price);
  EXPECT_EQ(again.successes, 2);
  EXPECT_EQ(buyBoth(anew), kCoins - 2 * price);
}

TEST_F(ServerFaults, ALostAnswerTakesNoItemTwice) {
  ChangePlayer([](UserInfo_Jons& player) { player.AddItem(ItemId::kUfo, 5); });
  // Limited to item_use: the server takes the gun but the game does not learn of it, so this use
  // may be delivered again.
  Wire().SetFault(ServerFault::LostReply, "item_use");
  Client().ItemUse(ItemId::kPunchGun);
  Settle();
  game.GoOffline();
  Client().ItemUse(ItemId::kPunchGun);
  // The game's own count is lowered by hand for the UFO placed in the start below, so it can be
  // compared with the server's at the end.
  Player().AddItem(ItemId::kUfo, -1);
  Client().SendGameStart(1, {0, ItemId::kUfo, 0}, {});
  game.GoOnline();
  Queue().SyncOfflineData();
  Settle();
  // The rest of the test is about a queue that outlives its run, so it would prove nothing if the
  // queue were already empty.
  ASSERT_TRUE(Queue().IsOfflineDataExist());

  // The last attempt is made by the next run, before it has loaded the player.
  const int ufos = Player().ItemCount(ItemId::kUfo);
  // There is deliberately no SignIn after this restart: the flush has to manage with what is
  // stored on the device.
  game.Restart();
  Queue().SyncOfflineData();
  Settle();
  EXPECT_FALSE(Queue().IsOfflineDataExist());
  // Two guns were used, one with a lost answer and one offline, and two are gone, however many
  // attempts the deliveries took.
  EXPECT_EQ(PlayerOnServer().ItemCount(ItemId::kPunchGun), kGuns - 2);
  EXPECT_EQ(PlayerOnServer().ItemCount(ItemId::kUfo), ufos);
}

TEST_F(ServerFaults, AResultStillOnItsWayAtACrashIsSentByTheNextRun) {
  Wire().SetFault(ServerFault::Timeout);
  WinLevel(1);
  // The single step lets the result go out, and the crash comes while it is unanswered. Had the
  // game forgotten it on sending, the next run would have nothing to send.
  game.Step().Crash();
  Client();
  game.Run(2);
  EXPECT_EQ(PlayerOnServer().game_level, 2);
}

TEST_F(ServerFaults, APurchaseWhoseAnswerIsLostIsRepeatedButChargedOnce) {
  Outcome outcome;
  Wire().SetFault(ServerFault::LostReply);
  Client().ItemBuy(ItemId::kPunchGun, 1, "normal", outcome.Success(), outcome.Failure());
  // Switched off after the purchase was sent but before time moves on, so the first attempt loses
  // its reply and the repeat gets one.
  Wire().SetFault(ServerFault::None);
  Settle();
  EXPECT_EQ(Wire().Sent("item_buy").size(), 2u);
  EXPECT_EQ(outcome.successes, 1);
  // Two requests reached the server, but the count rises by one: the repeat is recognised as the
  // same purchase.
  EXPECT_EQ(Player().ItemCount(ItemId::kPunchGun), kGuns + 1);
}

}  // namespace
