// The steps that the league's commands and dialogs have in common. An answer may arrive in any
// scene; outside the lobby it changes only the state, and each step that it skips is reported.
#pragma once

#include <string_view>

#include "engine/callback.h"
#include "engine/record.h"

class Lobby;

namespace LeagueSteps {

inline constexpr char kNoLeague[] = "no league";

// The values of `StageManager::leaguePopupNum`.
inline constexpr int kNoNews = -1, kRewardNews = 0, kStartNews = 1, kRankingNews = 2;

bool IsPlayerIdPresent();
// Exactly one callback runs. `onAnswer` gets the element of a reply that says something; whatever
// is empty, garbled or a bare refusal counts as a failure.
void Ask(std::string_view command, std::string_view label, Callback<const Json&> onAnswer,
         Callback<int> onFailure);
// Empty when the answer has no such text.
std::string TextIn(const Json& answer, std::string_view key);

// Null outside the lobby.
Lobby* LobbyOrReport(std::string_view step);
bool IsMapAdvancing();
// A Beginner's answer may also name the level at which their season ends.
void ReadTier(const Json& tier, const Json& answer);
void ShowLeagueIcon(bool show);
void SetLeagueExists(bool exists);
// Until the network is back.
void HideLeagueOffline();
// Without a network it hides the league's button, queues the connection dialog and answers false.
bool IsOnlineOrTell();

// The greetings of the treasure hunt and the quests wait for the league's first answer.
void CheckStartUpQuests(Lobby& lobby);
void CheckStartUpQuestsOnce();

// Frees the league's button, unless a table is still on its way.
void EndChain();
// Queues the ranking dialog to come next, and asks for its table.
void OpenFreshRanking();
// Until then, every check that finds the season settled queues the reward's dialog again.
void MarkRewardShown();

}  // namespace LeagueSteps
