/*
 * Holds the shared steps of the league's requests: sending a command and sorting its reply,
 * storing tier and icon state, and greeting the player in the lobby. Ask hands a usable reply to
 * the caller's handler, and the handler passes on what it finds to ReadTier or SetLeagueExists.
 * State is written whether or not the lobby is on show, while visible changes go through
 * LobbyOrReport. A chain of requests keeps isLeagueNetworking set until EndChain finds no table
 * outstanding.
 */
#include "features/leagues/commands/league_steps.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_constant.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/log.h"
#include "features/leagues/league_medals.h"
#include "features/leagues/league_tiers.h"
#include "features/social/user_picture.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "ui/popup_define.h"

namespace LeagueSteps {

namespace {

constexpr int kShortestBeginnerSeason = 5;  // In levels.

// Goes by the stored tier, so that must be up to date before the call. If the league began at
// level 20, an end level of 22 would be raised to 25 and one of 30 kept. Any other tier resets the
// stored level to 0.
void StoreBeginnerEndLevel(int endLevel) {
  if (NetworkManager::userInfo()->league_type == Tier::kBeginner) {
    LocalDataManager::SetBeginnerEndLevel(
        std::max(endLevel, FirstLeagueLevel() + kShortestBeginnerSeason));
  } else if (LocalDataManager::GetBeginnerEndLevel() != 0) {
    LocalDataManager::SetBeginnerEndLevel(0);
  }
}

Lobby* ShownLobby() { return NetworkManager::IsLobbyScene() ? Lobby::Existing().Get() : nullptr; }

}  // namespace

bool IsPlayerIdPresent() {
  const UserInfo_Jons* player = NetworkManager::userInfo();
  return player && !player->br_uid.empty() && player->br_uid != GameConstant::EMPTY_BR_UID &&
         player->br_uid != GameConstant::OFF_BR_UID;
}

void Ask(std::string_view command, std::string_view label, Callback<const Json&> onAnswer,
         Callback<int> onFailure) {
  const Ref<NetworkManager> network = NetworkManager::Instance();
  const auto read = [onAnswer, onFailure](const Reply& reply) {
    const Json& answer = reply[0];
    // An answer without "success" is no refusal. One that was refused still reaches the handler if
    // it has a message, because the handlers tell cases such as "no league" by that text.
    const bool isRefusal = answer.contains("success") && !reply.Succeeded();
    const bool saysSomething = answer.is_object() && (!isRefusal || answer.contains("message"));
    // The player record is checked here, when the reply arrives, so the answer handlers can use it
    // without a check of their own.
    if (!saysSomething || !NetworkManager::userInfo()) return onFailure(kFailureOther);
    onAnswer(answer);
  };
  network->Send(Command(command, Identity::Always), {network, read}, onFailure, label);
}

std::string TextIn(const Json& answer, std::string_view key) {
  const Json* value = FindMember(answer, key);
  return value && value->is_string() ? value->get<std::string>() : std::string();
}

Lobby* LobbyOrReport(std::string_view step) {
  if (Lobby* lobby = ShownLobby()) return lobby;
  LogWarning("[LEAGUE] : {}", step);
  FacebookManager::SendAppLeagueTimeFailed();
  return nullptr;
}

bool IsMapAdvancing() { return ShownLobby() && StageManager::Instance()->moveNextLevelFlag; }

void ReadTier(const Json& tier, const Json& answer) {
  int& own = NetworkManager::userInfo()->league_type;
  // The new tier must be in place before the end level is stored, since StoreBeginnerEndLevel
  // reads it from the same record.
  ReadJson(tier, own);
  if (const Json* level = FindMember(answer, "league_end_level"))
    StoreBeginnerEndLevel(FromJson<int>(*level));
  if (!LobbyOrReport("LeagueRankDataSave access StageManager")) return;
  const Ref<UserPicture> picture = StageManager::Instance()->myPicture;
  if (picture && own > Tier::kBeginner) picture->SetUserImage();
}

void ShowLeagueIcon(bool show) {
  if (Lobby* lobby = LobbyOrReport("leagueButton access Lobby"))
    lobby->leagueButton->SetShown(show);
  // The flag is stored even when there is no lobby whose button could change.
  NetworkManager::Instance()->showLeagueIcon = show;
}

void SetLeagueExists(bool exists) {
  NetworkManager::Instance()->noLeague = !exists;
  ShowLeagueIcon(exists);
}

// Unlike SetLeagueExists, this leaves noLeague as it was: being offline says nothing about whether
// a league is running.
void HideLeagueOffline() {
  ShowLeagueIcon(false);
  NetworkManager::Instance()->leagueAwaitsNetwork = true;
}

bool IsOnlineOrTell() {
  if (NetworkManager::Instance()->IsConnectedNetworkWithConnectionPopUp()) return true;
  HideLeagueOffline();
  return false;
}

void CheckStartUpQuests(Lobby& lobby) {
  lobby.CheckTbox();
  // The flag is raised as it is read, so the quest popup is checked once, while CheckTbox runs on
  // every call.
  if (!std::exchange(Globals().isCheckQuestPopup, true)) lobby.CheckQuestPopup();
}

void CheckStartUpQuestsOnce() {
  if (Globals().isCheckQuestPopup) return;
  if (Lobby* lobby = LobbyOrReport("CheckQuestPopup access Lobby")) CheckStartUpQuests(*lobby);
  // The flag is set even when no lobby was found, so a greeting missed that way is not tried again
  // by a later call.
  Globals().isCheckQuestPopup = true;
}

void EndChain() {
  // With two tables requested, the first answer lowers the count to 1 and the flag stays; the
  // second brings it to 0 and clears it.
  if (NetworkManager::Instance()->leagueRankRequests == 0) Globals().isLeagueNetworking = false;
}

void OpenFreshRanking() {
  POPUP_DEFINE::AddFirst(POPUP_DEFINE::POPUP_LEAGUERANKING);
  NetworkManager::Instance()->RequestLeagueRank();
}

}  // namespace LeagueSteps
