// The quest board.

#include <fmt/chrono.h>
#include <fmt/format.h>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "core/game_constant.h"
#include "core/local_data_manager.h"
#include "engine/clock.h"

using namespace EventFacts;

namespace {

// Reports what happens on the quest board. SendAppEventQuestInfo does most of the work: it drops a
// quest state that was already logged, marks a new one in LocalDataManager, and fills the reward
// fields through ClaimedQuest for a claim, or otherwise through UnclaimedQuest with a text from
// Status. Both helpers give the same six keys, so the event keeps one shape. The other events are
// sent without such a check, and the two ad events share QuestAd, so they differ in name only.
constexpr char kNull[] = "NULL";

EventParams ClaimedQuest(int amount, int rewardKind) {
  constexpr int kMedals = 1;
  // The route counts from 1, so 3 is "Quest Icon from Lobby"; a number outside the list is
  // reported as "etc".
  const auto route = Pick(Globals().questProcessBy,
                          {"Connect to Lobby", "After Level Success", "Quest Icon from Lobby"}, 1);
  return {{"QUEST_STATUS", "Claim Reward"},
          {"QUEST_REWARD_TYPE", rewardKind == kMedals ? "Medal" : "Coin"},
          {"QUEST_REWARD_INFO", amount},
          {"ACCESSED_BY", route.value_or("etc")},
          {"QUEST_CLAIM_COUNT", LocalDataManager::GetClaimQuestOneNumber()},
          {"QUEST_CLAIM_COUNT_ALL", LocalDataManager::GetClaimQuestNumber()}};
}

// The order of the checks matters: a cancelled quest is reported as such whatever its progress.
// With a goal of 5, progress 0 is "Receive Quest", 3 is "Ongoing" and 5 is "Ready for Claim".
const char* Status(int progress, int goal, bool isCancel) {
  if (isCancel) return "Cancel Quest";
  if (progress == 0) return "Receive Quest";
  return progress < goal ? "Ongoing" : "Ready for Claim";
}

EventParams UnclaimedQuest(const char* status) {
  return {{"QUEST_REWARD_TYPE", kNull}, {"QUEST_REWARD_INFO", kNull},
          {"QUEST_STATUS", status},     {"ACCESSED_BY", "etc"},
          {"QUEST_CLAIM_COUNT", kNull}, {"QUEST_CLAIM_COUNT_ALL", kNull}};
}

// The ad texts follow the order of QuestADType, starting at 0.
EventParams QuestAd(GameConstant::QuestADType adType, std::string_view qid, int qtype, int qgoal) {
  return {
      {"AD_TYPE", Pick(static_cast<int>(adType), {"Quest_Add", "Quest_Cancel", "Quest_Reward_X2"})},
      PLAYER_UID,
      PLAYER_DAYS_SINCE_INSTALL,
      PLAYER_VIP_TIER,
      Progress(),
      {"QUEST_QID", qid},
      {"QUEST_Q_TYPE", qtype},
      {"QUEST_Q_GOAL", qgoal}};
}

}  // namespace

void FacebookManager::SendAppEventQuestIconClick() {
  SendAppEvent("QUEST_ICON_CLICKED_M", 0, LobbyIconClick());
}

void FacebookManager::SendAppEventQuestInfo(Text qid, int orderId, int goalType, int progressNum,
                                            int goalNum, int reward, int rewardNum,
                                            bool isClickReward, bool isCancel) {
  // Every refresh of the board comes here, but each state of a quest is reported once.
  const std::string state = fmt::format("{}{}{}{}", qid, orderId, progressNum, goalNum);
  // A claim or a cancel passes even when its state is marked. The state holds only quest, order,
  // progress and goal, so a claim at 5 of 5 looks just like the "Ready for Claim" report before it
  // and would otherwise be dropped.
  if (!isClickReward && !isCancel && LocalDataManager::GetFBQuestAppEventLog(state) == 1) return;
  LocalDataManager::SetFBQuestAppEventLog(state);
  // This comes before ClaimedQuest reads the claim counts, so that they can include the claim
  // being reported.
  if (isClickReward) LocalDataManager::SetClaimedQuestNumber();

  // QUEST_TIME is in UTC, not in the player's local time. A reg_since_ago of 3 is sent as the text
  // "D+3".
  SendAppEvent("QUEST_INFO_NEW_M_2", 0,
               {isClickReward ? ClaimedQuest(reward, rewardNum)
                              : UnclaimedQuest(Status(progressNum, goalNum, isCancel)),
                {"QUEST_GOAL_TYPE", goalType},
                {"QUEST_QID", qid},
                {"QUEST_ORDER", orderId},
                {"QUEST_LEVEL_INFO", Player().game_level},
                {"QUEST_TIME", fmt::format("{:%F %T}", fmt::gmtime(UnixSeconds()))},
                StoredUid(),
                {"PLAYER_DAYS_SINCE_INSTALL", fmt::format("D+{}", Player().reg_since_ago)},
                DID_PLAYER_EVER_PAY});
}

// QUEST_LEVEL_INFO is the level in play here, while the other quest events fill it from the
// player's record.
void FacebookManager::SendAppEventQuestClearLevelSuccess(Text qid, int order) {
  SendAppEvent(
      "QUEST_INFO_LEVEL_SUCCESS_M", 0,
      {{"QUEST_QID", qid}, {"QUEST_ORDER", order}, {"QUEST_LEVEL_INFO", Globals().NowPlayLevel}});
}

// A -1, as text for qid or as a number for order, stands for no particular quest and is sent as
// "Etc". The order is otherwise turned into text, so the parameter has one type.
void FacebookManager::SendAppEventQuestCMReward(Text stausStr, Text qid, int order) {
  SendAppEvent("QUEST_INFO_CM_REWARD_M", 0,
               {{"QUEST_CM_STATUS", stausStr},
                {"QUEST_QID", qid == "-1" ? "Etc" : qid},
                {"QUEST_ORDER", order == -1 ? "Etc" : std::to_string(order)},
                {"QUEST_LEVEL_INFO", Player().game_level}});
}

void FacebookManager::SendAppEventQuestAdStarted(GameConstant::QuestADType adType, Text qid,
                                                 int qtype, int qgoal) {
  SendAppEvent("QUEST_AD_STARTED_M", 0, QuestAd(adType, qid, qtype, qgoal));
}

void FacebookManager::SendAppEventQuestAdFinished(GameConstant::QuestADType adType, Text qid,
                                                  int qtype, int qgoal) {
  SendAppEvent("QUEST_AD_FINISHED_M", 0, QuestAd(adType, qid, qtype, qgoal));
}

void FacebookManager::SendAppEventQuestInucement(Text /*clickStr*/, int reward) {
  // reward is an item number, and the list starts at kPunchGun, so the texts must follow the item
  // numbers without a gap. A number outside the list is sent as "Null".
  const auto item = Pick(
      reward, {"Punch gun", "Sand shovel", "Cross dart", "Net gun", "Ufo", "Turtle", "+3 Moves"},
      kPunchGun);
  SendAppEvent("QUEST_INDUCEMENT_M", 0,
               {{"QUEST_INDCEMENT_LEVEL_INFO", std::to_string(Player().game_level)},
                StoredUid(),
                {"REWARD_INFO", item.value_or("Null")}});
}

void FacebookManager::SendAppEventBUNNYTUTO(Text state) {
  SendAppEvent("NOT_RECEIVE_BUNNY_TUTO", 0, {{"STATE", state}});
}
