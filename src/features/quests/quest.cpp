/*
 * Turns quest records into what the screens show: whether a quest is done, how full its gauge is,
 * its texts and its reward's picture. Nothing is kept here. FindQuest returns a pointer into
 * PlayerState's list, so it must not be held once that list may have been replaced.
 */
#include "features/quests/quest.h"

#include <algorithm>

#include "core/player_state.h"
#include "features/quests/quest_goals.h"
#include "ui/image_manager.h"
#include "ui/locale_manager.h"

namespace {

constexpr int kMedalReward = 1;
constexpr int kCoinReward = 9;

}  // namespace

const QuestInfo_Json* FindQuest(std::string_view qid) {
  const auto& quests = PlayerState::questInfoList();
  const auto found = std::ranges::find(quests, qid, &QuestInfo_Json::qid);
  return found == quests.end() ? nullptr : &*found;
}

bool IsComplete(const QuestInfo_Json& quest) {
  // The first test keeps a quest with a goal of 0 from being complete before anything has been
  // done.
  return quest.process_value > 0 && quest.process_value >= quest.q_goal_num;
}

bool PaysCoins(const QuestInfo_Json& quest) { return quest.q_reward_1 == kCoinReward; }

float GaugeOf(const QuestInfo_Json& quest) {
  if (IsComplete(quest)) return 1;
  if (quest.process_value <= 0) return 0;
  // Here the value lies above 0 and below the goal, so the divisor can't be 0: 4 of 10 gives 0.4.
  return static_cast<float>(quest.process_value) / static_cast<float>(quest.q_goal_num);
}

std::string ProgressTextOf(const QuestInfo_Json& quest) {
  // Progress past the goal is cut off: 12 of 10 reads "10/10".
  return fmt::format("{}/{}", std::min(quest.process_value, quest.q_goal_num), quest.q_goal_num);
}

std::string DescriptionOf(const QuestInfo_Json& quest) {
  std::string script = quest.q_script;
  // The script spells its line breaks as a backslash and an n, two characters that are replaced by
  // one real break.
  for (std::size_t at = 0; (at = script.find("\\n", at)) != std::string::npos;) {
    script.replace(at, 2, "\n");
  }
  // A level quest names the level to reach, not the number of levels: starting at 20 with a goal
  // of 5, the text says 25.
  const std::int64_t start = quest.q_goal == QuestGoal::kReachLevel ? quest.q_limit_level_s : 0;
  return Tr(script, start + quest.q_goal_num);
}

std::string CheckRewardImage(int rewardID) {
  const bool isKnown = rewardID == kMedalReward || rewardID == kCoinReward;
  return isKnown ? ImageManager::GetRewardImage(rewardID) : "";
}
