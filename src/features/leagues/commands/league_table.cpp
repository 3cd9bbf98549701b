// Fetching the table of the player's league.
#include <fmt/format.h>

#include <algorithm>

#include "core/game_global_data.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "engine/strings.h"
#include "features/leagues/commands/league_steps.h"
#include "features/leagues/league_ranking_popup.h"
#include "features/leagues/league_tiers.h"
#include "features/leagues/user_item.h"
#include "lobby/lobby.h"
#include "net/command.h"
#include "net/network_manager.h"

namespace {

using namespace LeagueSteps;
using Id = POPUP_DEFINE;

constexpr float kLookAgainSeconds = 0.1f;
// Dialogs that the ranking may be queued behind.
constexpr int kEarlierDialogs[] = {Id::POPUP_FACEBOOKLOGIN, Id::POPUP_FACEBOOKSUCCESS,
                                   Id::POPUP_STARTERPACK, Id::POPUP_QUEST, Id::POPUP_BUNNYQUEST};

NetworkManager& Network() { return *NetworkManager::Instance(); }
UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }

UserInfo ReadMember(const Json& row) {
  // A key missing from the row leaves the field at its default.
  const auto read = [&row](std::string_view key, auto& field) {
    if (const Json* value = FindMember(row, key)) ReadJson(*value, field);
  };
  UserInfo member;
  read("br_uid", member.br_uid);
  read("honor_point", member.honor_point);
  read("fb_name", member.fname);
  read("rank", member.leagueRank);
  member.fb_uid = TextIn(row, "fb_uid");
  // The picture number arrives as text; missing or unreadable text gives 0.
  member.user_pic = ParseInt(TextIn(row, "user_pic")).value_or(0);
  member.user_name = TextIn(row, "user_name");
  return member;
}

// The server's count is the one that holds.
void AdoptOwnRow(const UserInfo& row) {
  Player().leagueRank = row.leagueRank;
  Player().league_honor_point = row.honor_point;
  // The name in the row replaces the player's own only while they are signed in.
  if (UserItem::IsPlayerSignedIn()) Player().fname = row.fname;
}

// The stored table is replaced only by a list that comes without a message; otherwise the previous
// one stays. The tier is read in both cases, as an answer with a message may carry one too.
void ReadTable(const Json& answer) {
  const Json* rows = FindMember(answer, "result");
  if (rows && rows->is_array() && !answer.contains("message")) {
    std::vector<UserInfo>& table = Network().leagueMemberList;
    table.clear();
    for (const Json& row : *rows) table.push_back(ReadMember(row));
    const auto own = std::ranges::find(table, Player().br_uid, &UserInfo::br_uid);
    // If the player is not in the table, their rank and points keep their earlier values.
    if (own != table.end()) AdoptOwnRow(*own);
  }
  if (const Json* tier = FindMember(answer, "league_type")) ReadTier(*tier, answer);
}

void StampTable() { Network().getLeagueDataLastTime = static_cast<int>(UnixSeconds()); }

// Keeps the chain open while the ranking is queued behind another dialog. The loop ends when the
// ranking is on screen or has dropped out of the queue, so it cannot wait for a dialog that will
// no longer come.
Routine KeepWaitFBPopupClosed() {
  const auto isStillToCome = [] {
    return Id::POPUP_STATE() != Id::POPUP_LEAGUERANKING && Id::IsContain(Id::POPUP_LEAGUERANKING);
  };
  do co_await Wait(kLookAgainSeconds);
  while (isStillToCome());
  EndChain();
}

void LoadLeagueRankDataToShow(const Json& answer) {
  // The count drops before anything else, because EndChain tests it on the paths below and would
  // otherwise still count this answer.
  --Network().leagueRankRequests;
  ReadTable(answer);
  // This must follow ReadTable, which may have just changed the tier. A Beginner's table gets no
  // time stamp.
  if (Player().league_type > Tier::kBeginner) StampTable();
  Lobby* lobby = LobbyOrReport("LoadLeagueRankDataToShow access Lobby");
  if (!lobby) return EndChain();

  const std::string message = TextIn(answer, "message");
  const bool hasNotJoined = message == "not joined league";
  if (hasNotJoined || message == kNoLeague) LeagueRankingPopup::CloseWhenAtRest();
  lobby->LeagueTimeAndTextShow();
  if (hasNotJoined) {
    // EndChain is not called here: the chain goes on into the reward check, which ends it when it
    // is done.
    Network().CheckLeagueReward();
  } else if (std::ranges::count(kEarlierDialogs, Id::POPUP_STATE()) > 0) {
    Network().StartRoutine(KeepWaitFBPopupClosed());
  } else {
    EndChain();
  }
}

void OnTableFailed(int code) {
  NetworkManager& network = Network();
  // A failure must lower the count as an answer does, or isLeagueNetworking would stay set after
  // the last request.
  --network.leagueRankRequests;
  network.SendOurServerCount(fmt::format("[QF] CallforRequestLeagueRankByCourier - {0}", code), "");
  network.OnFailed(code);
  EndChain();
}

// The quiet variant: it stores the table and tier but opens or closes no dialog. Its request
// raised neither the count nor the networking flag, so there is no count to lower and no chain to
// end.
void LeagueRankDataSave(const Json& answer) {
  LogInfo("result is {}", DumpJson(answer));
  ReadTable(answer);
  if (Player().league_type != Tier::kBeginner) StampTable();
}

}  // namespace

void NetworkManager::RequestLeagueRank() {
  // Each increment is matched by one decrement, in LoadLeagueRankDataToShow or OnTableFailed,
  // because Ask runs exactly one of its callbacks.
  ++leagueRankRequests;
  Globals().isLeagueNetworking = true;
  Ask("league_rank", "8888_LEAGUE_RANK", {this, LoadLeagueRankDataToShow}, {this, OnTableFailed});
}

void NetworkManager::RequestLeagueRankDataOnly() {
  if (!IsPlayerIdPresent()) return;
  Ask("league_rank", {}, {this, LeagueRankDataSave}, {this, &NetworkManager::OnFailed});
}
