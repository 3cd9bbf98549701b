// What the play in hand adds to the player's quests.
#include "core/game_global_data.h"
#include "core/player_state.h"
#include "features/quests/quest_goals.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_manager.h"

// A goal with a counter yields that counter's running value. The rest yield 1 for a won level and
// 0 otherwise; goals 1 and 52 also need NowPlayLevel to equal the player's own level, so replaying
// an earlier one adds nothing. An unknown goal gives 0.
int GameManager::CheckCountQuest(int idx) {
  if (const auto counter = QuestGoal::Of(idx).counter) return Globals().*counter;
  const bool wantsNewest = idx == QuestGoal::kReachLevel || idx == QuestGoal::kCatchTheBunny;
  const bool levelCounts = wantsNewest ? Globals().NowPlayLevel == GamePlay::PlayerLevel()
                                       : idx == QuestGoal::kWinLevels;
  return levelCounts && GoalManager::Instance()->isMissionSuccess() ? 1 : 0;
}

void GameManager::CheckQuest() {
  const auto& quests = PlayerState::questInfoList();
  // The list may have become shorter during the level.
  countedQuestIDs.fill({});
  // Index i ties the count to its id, and the shorter of the two lengths bounds the loop.
  for (std::size_t i = 0; i < std::min(quests.size(), quest_cnt.size()); ++i) {
    quest_cnt[i] = CheckCountQuest(quests[i].q_goal);
    countedQuestIDs[i] = quests[i].qid;
  }
}
