// What a level's result does to the player's quests, and the report of it.
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/player_state.h"
#include "lobby/lobby.h"

namespace {

constexpr int kQuestsAdvancedByResult = 2;

}  // namespace

// Replaces all three quest records before the lobby and the report read them. A payload that
// cannot be read returns first and leaves the records as they were.
void PlayerState::DataParseForNimbus_GameResultForQuest(const Json& payload) {
  if (!ReadJson(payload, gameResultQuest))
    return LogWarning("[GameData] Skipped a reply that is no object");
  questInfoList() = gameResultQuest->questProcessInfo;
  questBasicInfo() = gameResultQuest->questBasicInfo;
  questExtraInfo() = gameResultQuest->questExtraInfo;
  if (GameUtils::IsLobbyScene()) Lobby::Instance()->Set3QuestsComplete();
  ReportQuests(kQuestsAdvancedByResult);
}

void PlayerState::ReportQuests(int route) {
  // With no quests the route is not noted either, and `questProcessBy` keeps its earlier value.
  if (questInfoList().empty()) return;
  for (const QuestInfo_Json& quest : questInfoList()) {
    // Both closing flags are false because the quest was neither claimed nor cancelled, only
    // advanced.
    FacebookManager::SendAppEventQuestInfo(quest.qid, quest.q_order, quest.q_goal,
                                           quest.process_value, quest.q_goal_num,
                                           quest.q_reward_1_num, quest.q_reward_1, false, false);
  }
  Globals().questProcessBy = route;
}
