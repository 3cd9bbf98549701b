/*
 * Sends what happens to a quest to the analytics and, for videos, to the server's log as well.
 * Claims and cancellations share one event and differ in two flags, while the start and end of a
 * video share one log entry with a start flag. No state is kept, so callers must report while the
 * quest's record still exists.
 */
#include "features/quests/quest_reports.h"

#include "analytics/facebook_manager.h"
#include "net/network_manager.h"

namespace {

using GameConstant::ADType;
using GameConstant::QuestADType;

// The last two arguments are opposites: a claim sends true and false, a cancellation false and
// true.
void ReportEnd(const QuestInfo_Json& quest, bool isClaim) {
  FacebookManager::SendAppEventQuestInfo(quest.qid, quest.q_order, quest.q_goal,
                                         quest.process_value, quest.q_goal_num,
                                         quest.q_reward_1_num, quest.q_reward_1, isClaim, !isClaim);
}

void LogVideo(QuestADType purpose, bool isStart, const QuestInfo_Json& quest) {
  // By purpose.
  constexpr ADType kPlacements[] = {ADType::R_QUEST_ADD_1, ADType::R_QUEST_SKIP,
                                    ADType::R_QUEST_REWARD_MULTIPLE};
  // The purpose's numeric value is the index, so 1 picks `R_QUEST_SKIP`. A new purpose needs its
  // entry in the same position of the table.
  NetworkManager::Instance()->SetAdLog(kPlacements[static_cast<int>(purpose)], isStart, quest.qid,
                                       std::to_string(quest.q_type), "");
}

}  // namespace

void ReportClaim(const QuestInfo_Json& quest) { ReportEnd(quest, true); }
void ReportCancel(const QuestInfo_Json& quest) { ReportEnd(quest, false); }

void ReportVideoStarted(QuestADType purpose, const QuestInfo_Json& quest) {
  FacebookManager::SendAppEventQuestAdStarted(purpose, quest.qid, quest.q_type, quest.q_goal);
  LogVideo(purpose, true, quest);
}

void ReportVideoFinished(QuestADType purpose, const QuestInfo_Json& quest) {
  FacebookManager::SendAppEventQuestAdFinished(purpose, quest.qid, quest.q_type, quest.q_goal);
  LogVideo(purpose, false, quest);
}
