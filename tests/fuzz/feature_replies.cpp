// What the server answers to the features' commands, read by the real lobby and shown in its
// dialogs. An input is ["command", reply].
#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/log.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "features/events/gacha/gacha_popup.h"
#include "features/events/mission/stm_manger.h"
#include "features/leagues/ranking/ranking_popup.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "fuzz/fuzz_target.h"
#include "lobby/lobby.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "standins/server/commands/events/events.h"
#include "standins/server/stand_in_http_client.h"
#include "support/friends.h"
#include "support/game.h"
#include "support/payments.h"
#include "support/quests.h"
#include "support/server_world.h"
#include "support/sign_in.h"
#include "support/teams.h"
#include "support/veteran.h"
#include "ui/popup.h"

namespace {

using Id = POPUP_DEFINE;

NetworkManager& Client() { return *NetworkManager::Instance(); }
// The dialog opens when the returned action runs, so handing it over as a callback shows the
// answer only once it has come.
Action Show(int popupID) {
  return {WholeRun(), [popupID] { Id::Add(popupID); }};
}

// One command the game can send, with the way to provoke it. Seeds runs prepare before send, so
// that the server has a real answer to give. Feed runs send alone, because the input takes the
// place of that answer.
struct Exchange {
  const char* command;
  // Sends it, and has what it brings shown.
  void (*send)(Game&);
  // Gives the stand-in something to say.
  void (*prepare)(Game&) = nullptr;
};

// For those that ask only once.
template <class T>
T& StartAnew(Game& game) {
  // The old instance has already had its answer and would not ask again. The step lets the
  // destruction take effect, so that the second Instance() call yields a fresh one.
  T::Instance()->node->Destroy();
  game.Step();
  return *T::Instance();
}

// Serves two commands, as the same dialog asks for both rankings. The command being awaited
// decides which answer is caught.
void OpenRankings(Game& game) { StartAnew<RankingPopup>(game).ShowPopup(); }

// As the stand-in server stores it.
struct Calendar {
  int boxesLeft = 3;
  RECORD_FIELDS(boxesLeft)
};

// Saves the calendar under the player's own id, so that the server has boxes to offer when asked
// about the absence.
void ComeBackAfterAWeek(Game&) {
  ServerWorld().Save(LocalDataManager::GetBRUID(), "welcome back", Calendar{});
}

// In an order in which the stand-in agrees to each.
const Exchange kExchanges[] = {
    {"league_check", [](Game&) { Client().CheckLeagueJoinableLogin(); }},
    {"league_rank",
     [](Game&) {
       // The dialog is put up first, so the answer reaches one that is already waiting for it.
       Id::Add(Id::POPUP_LEAGUERANKING);
       Client().RequestLeagueRank();
     }},
    {"get_world_rank", OpenRankings},
    {"get_team_rank", OpenRankings},
    {"game_level_rank", [](Game&) { Client().proxy.RequestLevelRankingData(1, {}); }},
    {"message_get", [](Game&) { Client().GetMessageList(Show(Id::POPUP_MESSAGE)); }},
    {"social_life", [](Game&) { Client().LifeSendNetwork(ComputerFriend(0).br_uid, {}); }},

    {"get_team_info",
     [](Game&) { Client().RequestMyTeamInfo(Show(Id::POPUP_TEAM_REGISTERED), {}); }},
    {"team_rank_level", [](Game&) { Client().RequestTeamRanking({}); }},
    {"get_team_info_detail",
     [](Game&) { Client().RequestTeamInfoDetail(2, Show(Id::POPUP_TEAM_JOIN_INFO), {}); }},
    {"set_team_life_request", [](Game&) { Client().RequestTeamChatAskLife({}, {}); }},
    {"set_team_leave", [](Game&) { Client().RequestTeamLeave({}, {}); }},
    {"get_team_recommend", [](Game&) { Id::Add(Id::POPUP_TEAM_UNREGISTERED); }},
    {"get_team_search", [](Game&) { Client().RequestSearchTeam("Club", {}, {}); }},
    {"set_team_create", [](Game&) { Client().RequestCreateTeam(TeamFields("Foxes"), {}, {}); }},

    {"quest_process",
     [](Game&) {
       Client().AskNewQuestForServer();
       Id::Add(Id::POPUP_QUEST);
     }},
    {"quest_claim",
     [](Game&) { Client().ClaimQuestForNetwork("done", Show(Id::POPUP_QUEST), false, {}); },
     [](Game&) { GiveQuests({MedalQuest("done", 2, 9, 9), MedalQuest("begun", 3, 1, 9)}); }},
    {"quest_extra_claim",
     [](Game&) {
       // The client's own count is set to 3, the number that prepare gives the server, before the
       // dialog reads it.
       Client().questExtraInfo().extraGoalProcess = 3;
       Id::Add(Id::POPUP_QUEST);
     },
     [](Game&) { GiveQuests({}, 3); }},
    {"game_end", [](Game&) { Client().GameResult({.isSuccess = true, .score = 100, .level = 1}); }},

    {"get_tbox_info", [](Game&) { Client().SendCheckTreasure(); }},
    {"game_end_tbox",
     [](Game&) { Client().GameResulttBox({.isSuccess = true, .score = 100, .level = 5}); },
     [](Game&) { ChangePlayer([](UserInfo_Jons& player) { player.game_level_tbox = 5; }); }},

    {"get_gacha_info",
     [](Game&) {
       Client().GetGatchStatus();
       Id::Add(Id::POPUP_GACHA);
     }},
    {"set_gacha",
     [](Game&) {
       // Runs only with the answer: the dialog must be up before its page for the free draw is set
       // up.
       const auto show = [] {
         GachaPopup::Instance()->ShowPopup();
         GachaPopup::Instance()->InitFreePremiumGachaPage();
       };
       Client().SetGatchStatus(GachaType::PAY_GACHA, {WholeRun(), show}, {});
     }},
    {"get_dulcie_happiness",
     [](Game& game) {
       STMManger& mission = StartAnew<STMManger>(game);
       // The new manager must outlive the scene, since ClearScreen may load the lobby again.
       KeepAcrossScenes(*mission.node);
       // StartAnew destroyed the manager that both of these pointed to, so both have to be given
       // the new one.
       MetaContentsManager::Instance()->stmManager = Lobby::Instance()->stmManager = &mission;
       mission.Init();
       Id::Add(Id::POPUP_DAILYMISSION);
     }},
    {"get_dormant_info",
     [](Game&) {
       Client().GetWelcomebackOver7daysInfo(Show(Id::POPUP_WELCOMEBACK_OVER7DAYS_REWARD), {});
     },
     ComeBackAfterAWeek},
    {"set_claim_dormant", [](Game&) { Client().SendClaimWelcomebackOver7Days({}); }},
    {"get_ev_amazon_info",
     [](Game&) {
       Client().ReqAmazonChallengeInfo({WholeRun(), Show(Id::POPUP_AWS_CHALLENGE_PROGRESS)});
     },
     [](Game&) { OpenGiftCardChallenge(ServerWorld(), GameConstant::ONE_DAY, 1); }},
    {"get_ev_amazon_product", [](Game&) { Client().ReqAmazonProductRemainInfo(); }},
    {"set_ev_amazon_reward",
     [](Game&) { Client().ReqAmazonRewardInfo(AWSChallenge::MOMENT_TYPE::treasure5, {}); }},

    {"get_piggy_info",
     [](Game&) {
       // Forgets what the bank already knows, so that opening its dialog asks the server again.
       PiggyBankManager::Instance()->Reset();
       Id::Add(Id::POPUP_PIGGY_BANK);
     }},
    {"get_coin_sale", [](Game&) { Client().CheckSaleData(); }},
    {"set_ev_optimove_bonus",
     [](Game&) { Client().SendOptivmoveBonusEarn(OfferFreePackage(), {}); }},

    {"league_check_reward", [](Game&) { Client().CheckLeagueReward(); },
     [](Game& game) { game.SkipHours(49); }},
    {"league_join", [](Game&) { Client().RequestLeagueJoin(); }},
};

// Stands between the game and its server, and passes the next answer to one command through a hand.
class Interceptor final : public HttpClient {
 public:
  void Await(std::string_view command, std::function<void(std::string& body)> hand) {
    // Request bodies are URL-encoded, so the search text is too. The quotes belong to it: without
    // them "get_team_info" would also match a request for "get_team_info_detail".
    awaited = UrlEncode(fmt::format("\"{}\"", command));
    handle = std::move(hand);
  }

  void Send(HttpRequest request, Callback<const HttpResponse&> onDone) override {
    // An empty hand means that nothing is awaited, and the request passes through untouched.
    if (handle && request.body.find(awaited) != std::string::npos) {
      // Taking the hand out of the member limits it to one answer; a second request for the same
      // command passes as usual. The response is taken by value so that the hand can rewrite its
      // body before the game's own callback reads it.
      onDone = {WholeRun(), [onDone, hand = std::exchange(handle, {})](HttpResponse response) {
                  hand(response.body);
                  onDone(response);
                }};
    }
    // The server handles the request even when its answer will be replaced, so its records move on
    // as in normal play.
    Service<StandInHttpClient>().Send(std::move(request), std::move(onDone));
  }

  void Poll() override { Service<StandInHttpClient>().Poll(); }

 private:
  std::string awaited;
  std::function<void(std::string&)> handle;
};

// The game lasts from one input to the next; only the player's own record is put back.
class FeatureReplies final : public FuzzTarget {
 public:
  FeatureReplies() {
    StartAsVeteran(game);
    // The copy is taken once the sign-in is done, and Carry restores it after every exchange. The
    // wire is put in afterwards, so the sign-in itself does not pass through it.
    veteran = *NetworkManager::userInfo();
    Provide<HttpClient>(wire);
  }

 private:
  static constexpr double kFrameSeconds = 0.1;
  // Ten frames of 0.1 seconds give each answer about a second to arrive and be shown.
  static constexpr int kFramesOnShow = 10;

  std::vector<std::string> Seeds() override {
    std::vector<std::string> seeds;
    for (const Exchange& exchange : kExchanges) {
      if (exchange.prepare) exchange.prepare(game);
      // The hand adds a seed only if the command really went out and was answered. An unchanged
      // count therefore reveals an entry in the table that no longer sends its command.
      const std::size_t before = seeds.size();
      Carry(exchange, [&](const std::string& body) {
        seeds.push_back(DumpJson(Json::array({exchange.command, Json::parse(body)})));
      });
      Require(seeds.size() > before, fmt::format("{} is sent", exchange.command));
    }
    return seeds;
  }

  void Feed(std::string_view input) override {
    const auto parts = ParseJson(input);
    // Anything but a pair is ignored. A pair whose first part is no known command, or not even a
    // string, finds no exchange below and is dropped as well.
    if (!parts || !parts->is_array() || parts->size() != 2) return;
    const auto exchange = std::ranges::find_if(
        kExchanges, [&](const Exchange& known) { return parts->front() == known.command; });
    if (exchange == std::end(kExchanges)) return;
    LogCapture log;
    // The answer is written out again from parsed JSON, so the game gets valid JSON with
    // unexpected content.
    Carry(*exchange, [reply = DumpJson(parts->back())](std::string& body) { body = reply; });
    RequireNoException(log);
    // Checked after the whole exchange: if the flag stayed set, the game would go on waiting for
    // an answer it has already had.
    Require(!Client().isNetWorking, "an answer ends the wait for it");
  }

  void Carry(const Exchange& exchange, std::function<void(std::string&)> hand) {
    // The hand must be in place before the command is sent, or the request would slip past it.
    wire->Await(exchange.command, std::move(hand));
    exchange.send(game);
    for (int frame = 0; frame < kFramesOnShow; ++frame) Step();
    // If the command was not sent, the hand is still waiting. Removing it keeps it from catching a
    // request that belongs to the next input.
    wire->Await({}, {});
    *NetworkManager::userInfo() = veteran;
    ClearScreen();
  }

  // A new lobby is slow, so it is the last resort.
  void ClearScreen() {
    // Closing one dialog can bring up another, so each round empties the queue, closes what is
    // shown and lets a frame pass. Ten rounds are the limit, so a dialog that will not close
    // cannot hang the run.
    for (int frame = 0; frame < kFramesOnShow && !IsAtRest(); ++frame) {
      Id::Clear();
      if (Popup* dialog = Popup::Displayed()) dialog->Close();
      Step();
    }
    if (IsAtRest()) return;
    // The state is reset by hand before the lobby loads, since the dialog that set it did not
    // close. The last Clear drops what the fresh lobby has queued.
    Id::POPUP_STATE() = 0;
    UntilServerIsIdle(game.Load("Lobby").Step(2));
    Id::Clear();
  }

  // A dialog on show, one still queued or a request under way could each spill over into the next
  // input, so all three must be gone.
  static bool IsAtRest() {
    return !Id::IsDisplayed() && Id::IsEmpty() && Service<StandInHttpClient>().IsIdle();
  }
  // SkipHours counts in hours, hence the division: a frame is a tenth of a second.
  void Step() { game.SkipHours(kFrameSeconds / GameConstant::ONE_HOUR); }

  Game game;
  UserInfo_Jons veteran;
  std::shared_ptr<Interceptor> wire = std::make_shared<Interceptor>();
};

}  // namespace

std::unique_ptr<FuzzTarget> MakeFeatureReplies() { return std::make_unique<FeatureReplies>(); }
