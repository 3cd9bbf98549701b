// Asking where the player stands with the leagues, and joining one. An answer with a `message`
// speaks of a running membership or of there being no league; one without says that the player is
// in no group, and may have a finished season to settle.
#include "core/game_global_data.h"
#include "engine/log.h"
#include "features/leagues/commands/league_steps.h"
#include "features/leagues/league_ranking_popup.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/command.h"
#include "net/network_manager.h"

namespace {

using namespace LeagueSteps;

enum class Standing { Outside, Member, NoLeague, Unknown };

NetworkManager& Network() { return *NetworkManager::Instance(); }

bool Offers(const Json& answer, std::string_view join) {
  return TextIn(answer, "league_available") == "Y" && TextIn(answer, "join_available") == join;
}

// What all three checks take from their answer.
Standing ReadCheck(const Json& answer) {
  NetworkManager& network = Network();
  if (const Json* end = FindMember(answer, "league_end_time"))
    ReadJson(*end, network.leagueEndTime);
  const Json* tier = FindMember(answer, "join_league_type");
  if (!tier) tier = FindMember(answer, "join_league");
  if (tier) ReadTier(*tier, answer);
  if (const Json* gap = FindMember(answer, "gap_time")) ReadJson(*gap, network.gapTime);
  if (const Json* best = FindMember(answer, "max_league_type"))
    network.myMaxLeagueType = FromJson<int>(*best);
  if (LobbyOrReport("CheckMyMaxLeague access Lobby")) {
    if (const auto ranking = LeagueRankingPopup::Existing()) ranking->CheckMyMaxLeague();
  }

  Standing standing = Standing::Unknown;
  if (!answer.contains("message")) {
    standing = Standing::Outside;
  } else if (Offers(answer, "N")) {
    standing = Standing::Member;
  } else if (TextIn(answer, "message") == kNoLeague) {
    standing = Standing::NoLeague;
  }
  if (standing != Standing::Unknown) SetLeagueExists(standing != Standing::NoLeague);
  return standing;
}

// The player may have left the page that asked for the place, and the lobby must still learn the
// new season's tier, rank and medals.
void EndJoining() {
  Network().isJoiningLeague = false;
  if (Globals().leagueJoinComplete) Network().RequestLeagueRank();
  EndChain();
}

void OnJoiningFailed(int code) {
  Network().OnFailed(code);
  EndJoining();
}

void OnJoinableAnswer(const Json& answer) {
  const Standing standing = ReadCheck(answer);
  if (standing == Standing::Outside && Offers(answer, "Y")) return Network().RequestLeagueJoin();
  // An earlier join may have been accepted without its answer arriving.
  Globals().leagueJoinComplete = standing == Standing::Member;
  EndJoining();
}

void OnJoinAnswer(const Json& answer) {
  const Json* result = FindMember(answer, "result");
  if (result && FromJson<int>(*result) == 1) Globals().leagueJoinComplete = true;
  if (TextIn(answer, "message") == kNoLeague) SetLeagueExists(false);
  EndJoining();
}

// The day's first visit shows a member their table.
void GreetMember(Lobby& lobby) {
  if (IsMapAdvancing()) {
    StageManager::Instance()->leaguePopupNum = kRankingNews;
    return;
  }
  if (!Globals().isTreasureMap) {
    CheckStartUpQuests(lobby);
    lobby.CheckLeaguePopup(POPUP_DEFINE::POPUP_LEAGUERANKING, false);
  }
  Network().RequestLeagueRank();
}

void OnLoginAnswer(const Json& answer) {
  const Standing standing = ReadCheck(answer);
  if (standing == Standing::NoLeague) {
    CheckStartUpQuestsOnce();
  } else if (standing != Standing::Unknown) {
    Lobby* lobby = LobbyOrReport("CheckLeagueJoinableLogin access Lobby");
    if (lobby && standing == Standing::Outside) return Network().CheckLeagueReward();
    if (lobby) GreetMember(*lobby);
  }
  Globals().isCompleteLeagueNetwork = true;
  EndChain();
}

void OnAvailabilityAnswer(const Json& answer) {
  const Standing standing = ReadCheck(answer);
  if (standing == Standing::Outside) {
    LogInfo("CallForLeagueAvailableCheck == Not Joined");
    return Network().CheckLeagueReward();
  }
  LogInfo("CallForLeagueAvailableCheck == Joined");
  if (standing != Standing::Unknown && NetworkManager::IsLobbyScene()) CheckStartUpQuestsOnce();
  if (standing == Standing::Member) {
    if (Lobby* lobby = LobbyOrReport("LeagueAvailableCheck access Lobby"))
      lobby->LeagueTimeAndTextShow();
    if (Globals().NowPlayLevel == 0) Network().RequestLeagueRankDataOnly();
  }
  Globals().isCompleteLeagueNetwork = true;
}

void OnCheckFailed(int code) {
  CheckStartUpQuestsOnce();
  Globals().isCompleteLeagueNetwork = true;
  Network().OnFailed(code);
  EndChain();
}

}  // namespace

void NetworkManager::CheckLeagueJoinable() {
  if (!IsPlayerIdPresent()) return;
  Globals().leagueJoinComplete = false;
  Globals().isLeagueNetworking = isJoiningLeague = true;
  Ask("league_check", "8888_LEAGUE_CHECK", {this, OnJoinableAnswer}, {this, OnJoiningFailed});
}

void NetworkManager::RequestLeagueJoin() {
  if (!IsPlayerIdPresent()) return;
  Globals().leagueJoinComplete = false;
  Ask("league_join", "8888_LEAGUE_JOIN", {this, OnJoinAnswer}, {this, OnJoiningFailed});
}

void NetworkManager::CheckLeagueJoinableLogin() {
  if (!IsPlayerIdPresent()) return;
  Globals().isLeagueNetworking = true;
  leagueMemberList.clear();
  Ask("league_check", {}, {this, OnLoginAnswer}, {this, OnCheckFailed});
}

void NetworkManager::LeagueAvailableCheck() {
  if (!IsPlayerIdPresent()) return;
  Ask("league_check", {}, {this, OnAvailabilityAnswer}, {this, OnCheckFailed});
}
