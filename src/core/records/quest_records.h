// The quest board and the treasure hunt.
#pragma once

#include <string>
#include <vector>

#include "core/records/level_record.h"
#include "core/records/reward_slot.h"
#include "engine/record.h"

// A quest and the player's progress in it.
struct QuestInfo_Json {
  std::string qid;
  std::string q_name;
  std::string q_script;  // text key of the description
  int q_order = 0;
  int q_type = 0;
  int q_goal = 0;
  int q_goal_num = 0;
  // How far the player has come; it travels with the quest itself, so a refreshed quest list
  // replaces the progress too.
  int process_value = 0;
  int q_limit_level_s = 0;
  int q_limit_level_e = 0;
  int q_activation = 0;
  int q_reward_1 = 0;
  int q_reward_1_num = 0;
  int q_cancelable = 0;
  RECORD_FIELDS(qid, q_name, q_script, q_order, q_type, q_goal, q_goal_num, process_value,
                q_limit_level_s, q_limit_level_e, q_activation, q_reward_1, q_reward_1_num,
                q_cancelable)
};

struct QuestBasicInfo_Json {
  // Fractional, unlike tboxRemainTime below, so turning it into an int drops part of the value.
  float newQuestRemainTime = 0;
  int quest_status_code = 0;
  std::string quest_status_message;
  int ad_available_cnt = 0;
  std::string no_more_quest;
  int quest_cancel_able_cnt = 0;
  RECORD_FIELDS(newQuestRemainTime, quest_status_code, quest_status_message, ad_available_cnt,
                no_more_quest, quest_cancel_able_cnt)
};

// The extra goal over completed quests.
struct QuestExtraInfo_Json {
  int extraGoalNum = 0;
  int extraGoalProcess = 0;
  RECORD_FIELDS(extraGoalNum, extraGoalProcess)
};

// Bundles the quests, each with its own progress, with one status and one extra goal that apply to
// the board as a whole.
struct QuestResult_Json {
  std::vector<QuestInfo_Json> questProcessInfo;
  QuestBasicInfo_Json questBasicInfo;
  QuestExtraInfo_Json questExtraInfo;
  RECORD_FIELDS(questProcessInfo, questBasicInfo, questExtraInfo)
};

// The rewards stay separate fields here, with no Rewards() to gather them, so a reader has to deal
// with unset slots, which are 0, itself.
struct ExtraQuestResult_Json {
  int q_box_id = 0;
  int q_box_probability = 0;
  int q_box_reward_1 = 0;  // the item won
  int q_box_reward_1_num = 0;
  int q_box_reward_2 = 0;
  int q_box_reward_2_num = 0;
  int q_box_reward_3 = 0;
  int q_box_reward_4_num = 0;
  RECORD_FIELDS(q_box_id, q_box_probability, q_box_reward_1, q_box_reward_1_num, q_box_reward_2,
                q_box_reward_2_num, q_box_reward_3, q_box_reward_4_num)
};

// What the box of treasure level `gid` holds.
struct TreasureRewardsInfo {
  int gid = 0;
  int reward_1 = 0;
  int reward_1_num = 0;
  int reward_2 = 0;
  int reward_2_num = 0;
  int reward_3 = 0;
  int reward_3_num = 0;
  int reward_4 = 0;
  int reward_4_num = 0;
  int reward_5 = 0;
  int reward_5_num = 0;
  RECORD_FIELDS(gid, reward_1, reward_1_num, reward_2, reward_2_num, reward_3, reward_3_num,
                reward_4, reward_4_num, reward_5, reward_5_num)

  std::vector<RewardSlot> Rewards() const {
    // Keeps the order of the slots and drops those whose id is 0, so the result has between zero
    // and five entries and its indexes need not match the field numbers. Ids 7, 0, 3, 0, 0 give
    // two entries, 7 and then 3. A slot with an id but a count of 0 stays in.
    return FilledSlots({{reward_1, reward_1_num},
                        {reward_2, reward_2_num},
                        {reward_3, reward_3_num},
                        {reward_4, reward_4_num},
                        {reward_5, reward_5_num}});
  }
};

// One reward as a type and a text value. The name differs by one letter from TreasureRewardsInfo,
// which holds five pairs of numbers for a level.
struct TreasureRewardInfo {
  int reward_type = 0;
  std::string reward_value;
  RECORD_FIELDS(reward_type, reward_value)
};

struct TreasureResult_Json {
  std::vector<TreasureRewardInfo> rewardInfo;
  RECORD_FIELDS(rewardInfo)
};

// Boards and box contents are not nested in their levels: an entry of the second or third list
// belongs to the level with the same gid.
struct TreasureCheckInfo {
  std::vector<tBoxGameInfo_Json> tboxGameRankList;
  // The element type is an alias of SubGameInfo_Json, so the compiler will not notice if boards of
  // the map and of the hunt are mixed up.
  std::vector<tBoxSubGameInfo_Json> subTboxGameList;
  std::vector<TreasureRewardsInfo> tboxRewardList;
  int tboxRemainTime = 0;
  int tboxID = 0;
  RECORD_FIELDS(tboxGameRankList, subTboxGameList, tboxRewardList, tboxRemainTime, tboxID)
};
