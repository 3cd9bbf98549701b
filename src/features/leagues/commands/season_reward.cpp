// Settling a season. The server pays when it answers; the dialogs that follow only show it.
#include <algorithm>

#include "core/game_global_data.h"
#include "features/leagues/commands/league_steps.h"
#include "features/leagues/league_result_popup.h"
#include "features/leagues/league_reward_popup.h"
#include "features/leagues/league_tiers.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "net/unanswered_play.h"
#include "platform/settings_store.h"

namespace {

using namespace LeagueSteps;
using Id = POPUP_DEFINE;

// An answer counts as a reward only if it has all five. The extra reward, the points and the level
// figures are optional and read as 0 when absent.
constexpr const char* kKeysOfAReward[] = {"league_rank", "reward_value", "league_before_type",
                                          "league_after_type", "league_result"};

// The server tells of a reward only once. Its dialog can be lost, with the queue when a level
// starts, for want of a lobby or because the player quits, so the answer is kept until the dialog
// has opened.
constexpr std::string_view kUnshownKey = "UnshownLeagueReward";

// The answer is kept as JSON text beside the id of the player it belongs to, so that another
// account on the same device is not shown it.
struct UnshownReward {
  std::string playerId;
  std::string answer;
  RECORD_FIELDS(playerId, answer)
};

// After a restart the player's figures hold the prize already.
struct Payment {
  StockRefreshes refreshes{.coins = -1, .items = -1};
};

void KeepUntilShown(const Json& answer, const StockRefreshes& whenAsked) {
  const UnshownReward reward{NetworkManager::userInfo()->br_uid, DumpJson(answer)};
  Service<SettingsStore>().SetString(kUnshownKey, ToJsonText(reward));
  // This part lives only as long as the run. After a restart the stored answer is still there, but
  // the counts are back at -1.
  RunState<Payment>().refreshes = whenAsked;
}

// Null when this player has none.
std::shared_ptr<Json> LoadUnshown() {
  const auto reward = ParseRecord<UnshownReward>(Service<SettingsStore>().GetString(kUnshownKey));
  const bool isOwn = reward && reward->playerId == NetworkManager::userInfo()->br_uid;
  return isOwn ? ParseJson(reward->answer) : nullptr;
}

// Both dialogs are filled from one answer, as the reward and the result show the same prize. The
// payment's refresh counts must already be in place, which is why KeepUntilShown runs before this
// for a new answer.
void FillDialogs(const Json& answer) {
  const auto number = [&answer](std::string_view key) {
    const Json* value = FindMember(answer, key);
    return value ? FromJson<int>(*value) : 0;
  };
  LeagueRewardPopup& reward = *LeagueRewardPopup::Instance();
  LeagueResultPopup& result = *LeagueResultPopup::Instance();
  reward.refreshesWhenPaid = RunState<Payment>().refreshes;
  reward.userRanking = number("league_rank");
  reward.coinReward = result.earnedCoinCount = number("reward_value");
  reward.extraRewardType = result.earnedItemID = number("extra_reward_type");
  reward.extraRewardNum = result.earnedItemCount = number("extra_reward_value");
  reward.lastHonorPoint = number("at_honor_point");
  result.upOrDown = number("league_result");
  result.curreuntTier = number("league_before_type");
  result.nextTier = number("league_after_type");
  result.at_level = number("at_level");
  result.league_day_spent = number("league_day_spent");
}

// A review dialog counts whether it is on screen or still queued.
bool IsReviewDue() {
  const auto isDue = [](int id) { return Id::POPUP_STATE() == id || Id::IsContain(id); };
  return isDue(Id::POPUP_REVIEW) || isDue(Id::POPUP_REVIEW_SORRY);
}

void PresentReward(const Json& answer) {
  // The season is over whatever the scene, so the table, rank and tier are reset before the lobby
  // is looked for.
  NetworkManager::Instance()->leagueMemberList.clear();
  NetworkManager::userInfo()->leagueRank = -1;
  NetworkManager::userInfo()->league_type = Tier::kNone;
  Lobby* lobby = LobbyOrReport("CheckLeagueReward access Lobby");
  if (!lobby) return;
  FillDialogs(answer);
  StageManager& map = *StageManager::Instance();
  // While the map advances, the reward is left as news for the map to pick up. If a review dialog
  // is due, it is queued at once instead and the advance flag is cleared. On the treasure map
  // neither happens; the stored answer remains, and a later check can present it.
  if (IsMapAdvancing() && !IsReviewDue()) {
    map.leaguePopupNum = kRewardNews;
  } else if (!Globals().isTreasureMap) {
    lobby->CheckTbox();
    lobby->CheckLeaguePopup(Id::POPUP_LEAGUEREWARD, false);
    map.moveNextLevelFlag = false;
  }
}

void ReadMessage(const std::string& message) {
  // "already received reward" has two outcomes: if the answer is still stored, its dialog was
  // never shown and is presented now; if not, the player is invited to rejoin. Any message other
  // than this and "no league" leads to the season's start dialog.
  const bool hasPlayedBefore = message == "already received reward";
  const std::shared_ptr<Json> unshown = hasPlayedBefore ? LoadUnshown() : nullptr;
  if (unshown) return PresentReward(*unshown);
  if (message == kNoLeague) NetworkManager::Instance()->showLeagueIcon = false;
  Lobby* lobby = LobbyOrReport("CheckLeagueReward access Lobby");
  if (!lobby) return;
  if (message == kNoLeague) return CheckStartUpQuests(*lobby);
  // Only the start dialog waits for the map to advance; the one for rejoining is queued straight
  // away.
  if (!hasPlayedBefore && IsMapAdvancing()) {
    StageManager::Instance()->leaguePopupNum = kStartNews;
  } else if (!Globals().isTreasureMap) {
    CheckStartUpQuests(*lobby);
    lobby->CheckLeaguePopup(hasPlayedBefore ? Id::POPUP_LEAGUEREJOIN : Id::POPUP_LEAGUESTARTINFORM,
                            false);
  }
}

void EndRewardCheck() {
  Globals().isCompleteLeagueNetwork = true;
  Globals().CheckingLeagueReward = false;
  EndChain();
}

void OnRewardAnswer(const Json& answer, const StockRefreshes& whenAsked) {
  Globals().league_reduce_target = TextIn(answer, "notice_term_reduce") == "Y";
  if (std::ranges::all_of(kKeysOfAReward, [&](const char* key) { return answer.contains(key); })) {
    // The answer is stored before it is presented, since PresentReward can return without having
    // queued a dialog.
    KeepUntilShown(answer, whenAsked);
    PresentReward(answer);
  } else if (answer.contains("message")) {
    ReadMessage(TextIn(answer, "message"));
  }
  // Reached from every branch, including an answer with neither a reward nor a message, so the
  // flags cannot stay set.
  EndRewardCheck();
}

// Serves both a failed request and a failed wait for unanswered plays. The start-up quests are
// still checked, as they wait on this result.
void OnRewardFailed() {
  CheckStartUpQuestsOnce();
  EndRewardCheck();
}

}  // namespace

void LeagueSteps::MarkRewardShown() { Service<SettingsStore>().DeleteKey(kUnshownKey); }

void NetworkManager::CheckLeagueReward() {
  if (!IsPlayerIdPresent()) return;
  // Set before the wait below, so the league counts as busy during that time too.
  Globals().isLeagueNetworking = true;
  // Refreshes are counted from when the request leaves: one that overtakes its answer may hold the
  // prize already.
  const auto ask = [this] {
    // The counts are taken when this lambda runs, after the wait for unanswered plays. Taken at
    // the start of CheckLeagueReward, they would leave out refreshes that came in during the wait.
    const auto answered = [whenAsked = StockRefreshes::SoFar()](const Json& answer) {
      OnRewardAnswer(answer, whenAsked);
    };
    Ask("league_check_reward", "8888_LEAGUE_REWARD", {this, answered}, {this, OnRewardFailed});
  };
  // The reward is requested only once the outstanding plays have been heard.
  UnansweredPlay::Instance()->WhenAllIsHeard({this, ask}, {this, OnRewardFailed});
}
