#include "support/quests.h"

#include "core/local_data_manager.h"
#include "core/player_state.h"
#include "engine/run.h"
#include "standins/server/quest_deck.h"
#include "support/server_world.h"

// The amount fills q_goal_num; it is not the reward, which is fixed at 20.
QuestInfo_Json MedalQuest(const char* qid, int goal, int progress, int amount, const char* script) {
  return {.qid = qid,
          .q_script = script,
          .q_goal = goal,
          .q_goal_num = amount,
          .process_value = progress,
          .q_reward_1 = 1,
          .q_reward_1_num = 20,
          .q_cancelable = 1};
}

void GiveQuests(const std::vector<QuestInfo_Json>& quests, int claims) {
  ServerWorld().Save(
      LocalDataManager::GetBRUID(), QuestBoard::kRecordName,
      QuestBoard{
          .quests = quests, .dealt = 1, .claimsTowardsGift = claims, .day = ServerWorld().Today()});
  // The game holds a list of its own, so changing the server's record alone would leave the two
  // apart.
  PlayerState::questInfoList() = quests;
  PlayerState::questExtraInfo().extraGoalProcess = claims;
}

std::vector<QuestInfo_Json> QuestsOnServer() {
  return ServerWorld()
      .Load<QuestBoard>(LocalDataManager::GetBRUID(), QuestBoard::kRecordName)
      .quests;
}
