// Timed events: notices, the one-clear booster, the gacha, the gift mission, welcome-back rewards
// and the gift-card challenge.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/records/reward_slot.h"
#include "engine/record.h"

struct NoticeInfo_Json {
  int nid = 0;
  int is_activate = 0;
  int is_force = 0;  // 1 opens by itself at start-up
  int reward_1 = 0;
  int reward_1_num = 0;
  int reward_2 = 0;
  int reward_2_num = 0;
  int reward_3 = 0;
  int reward_3_num = 0;
  int remain_time = 0;
  std::string top_title;
  std::string desc_title;
  std::string desc;
  std::string desc_img_src;
  RECORD_FIELDS(nid, is_activate, is_force, reward_1, reward_1_num, reward_2, reward_2_num,
                reward_3, reward_3_num, remain_time, top_title, desc_title, desc, desc_img_src)

  std::vector<RewardSlot> Rewards() const {
    // Builds a new list on each call, so changing the result leaves the record as it was. The
    // pairs go in by number: reward_1 = 5 with reward_1_num = 2 is passed first, as {5, 2}. A
    // swapped id and amount would still compile, as both are int.
    return FilledSlots(
        {{reward_1, reward_1_num}, {reward_2, reward_2_num}, {reward_3, reward_3_num}});
  }
};

struct OneClearInfo_Json {
  int oneClearStep = 0;
  int oneClearReainTime = 0;
  RECORD_FIELDS(oneClearStep, oneClearReainTime)
};

struct OneClearStepReward_Json {
  int step = 0;
  std::string reward_ids;  // comma-separated
  std::string reward_values;
  RECORD_FIELDS(step, reward_ids, reward_values)
};

// Holds a step and a remaining time like OneClearInfo_Json, but the step is called `step` here and
// `oneClearStep` there, so copying one to the other needs the field mapped by hand.
struct JsonOneClearStatus {
  bool available = false;
  int step = 0;
  int oneClearReainTime = 0;
  RECORD_FIELDS(available, step, oneClearReainTime)
};

struct JsonOneClearResult {
  int code = 0;
  // Can be empty whatever `code` holds, so test it before reading the step or the time.
  std::optional<JsonOneClearStatus> ev_oneclear_result;
  RECORD_FIELDS(code, ev_oneclear_result)
};

// Not interchangeable with GachaRewardItem::machine_type: FREE_GACHA is 0 and PAY_GACHA 1, while
// kFreeMachine is 1 and kCoinMachine 2. Casting a machine type of 1 would give PAY_GACHA for the
// free machine.
enum class GachaType { FREE_GACHA, PAY_GACHA, REWARD_FREE_PREMIUM };

struct GachaRewardItem {
  static constexpr int kFreeMachine = 1;
  static constexpr int kCoinMachine = 2;

  int mid = 0;
  // Compares with kFreeMachine and kCoinMachine; the default 0 matches neither, so an unfilled
  // item belongs to no machine.
  int machine_type = 0;
  int capsule_grade = 0;
  int tag = 0;  // 1 is shown on the machine
  int reward_1 = 0;
  int reward_1_num = 0;
  RECORD_FIELDS(mid, machine_type, capsule_grade, tag, reward_1, reward_1_num)
};

// What the machines can give.
struct GachaList {
  std::vector<GachaRewardItem> result;
  RECORD_FIELDS(result)
};

struct GachRewardList {
  int mid = 0;
  int reward_id = 0;
  int reward_num = 0;
  RECORD_FIELDS(mid, reward_id, reward_num)
};

// The answer to a draw.
struct GachRewardAllList {
  // False until filled in, so a default-constructed answer does not pass for a successful draw.
  bool success = false;
  int gacha_remain_time = 0;
  int paid_gacha_count = 0;
  int sale_pay_gacha = 0;
  std::vector<GachRewardList> reward;
  RECORD_FIELDS(success, gacha_remain_time, paid_gacha_count, sale_pay_gacha, reward)
};

// One of the gift mission's three gifts.
struct RawHappinessRewardInfo {
  int step = 0;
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
  RECORD_FIELDS(step, reward_1, reward_1_num, reward_2, reward_2_num, reward_3, reward_3_num,
                reward_4, reward_4_num, reward_5, reward_5_num)

  std::vector<RewardSlot> Rewards() const {
    // All five pairs are handed over, used or not. A sixth would have to be added in three places:
    // the fields, RECORD_FIELDS and this list.
    return FilledSlots({{reward_1, reward_1_num},
                        {reward_2, reward_2_num},
                        {reward_3, reward_3_num},
                        {reward_4, reward_4_num},
                        {reward_5, reward_5_num}});
  }
};

struct RawGetDulcieHappiness {
  static constexpr int kValid = 200;

  // To be compared with kValid; the default 0 differs from it, so a record that was never filled
  // does not count as valid.
  int code = 0;
  // Text, not numbers: "12,15" has to be split at the comma before a level is looked up in it.
  // Searching the raw text for "2" would also hit 12.
  std::string happinessGids;  // the target levels, comma-separated
  std::string happinessRewardedGids;
  int happinessRemainTime = 0;
  std::vector<RawHappinessRewardInfo> happinessRewardInfo;
  RECORD_FIELDS(code, happinessGids, happinessRewardedGids, happinessRemainTime,
                happinessRewardInfo)
};

// The reward after a short absence.
struct Respnse_Welcomeback {
  int sid = 0;
  std::string name;
  int remain_time = 0;
  int reward_1 = 0;
  int reward_1_num = 0;
  int reward_2 = 0;
  int reward_2_num = 0;
  RECORD_FIELDS(sid, name, remain_time, reward_1, reward_1_num, reward_2, reward_2_num)

  std::vector<RewardSlot> Rewards() const {
    return FilledSlots({{reward_1, reward_1_num}, {reward_2, reward_2_num}});
  }
};

// One day of the calendar after a long absence.
struct RewardInfo {
  int days = 0;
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
  int reward_6 = 0;
  int reward_6_num = 0;
  int reward_7 = 0;
  int reward_7_num = 0;
  int reward_8 = 0;
  int reward_8_num = 0;
  int reward_9 = 0;
  int reward_9_num = 0;
  int reward_10 = 0;
  int reward_10_num = 0;
  RECORD_FIELDS(days, reward_1, reward_1_num, reward_2, reward_2_num, reward_3, reward_3_num,
                reward_4, reward_4_num, reward_5, reward_5_num, reward_6, reward_6_num, reward_7,
                reward_7_num, reward_8, reward_8_num, reward_9, reward_9_num, reward_10,
                reward_10_num)

  std::vector<RewardSlot> Rewards() const {
    // Pairs ten ids with ten amounts by hand, so each line must carry the same number twice;
    // {reward_4, reward_5_num} would compile and give the wrong amount.
    return FilledSlots({{reward_1, reward_1_num},
                        {reward_2, reward_2_num},
                        {reward_3, reward_3_num},
                        {reward_4, reward_4_num},
                        {reward_5, reward_5_num},
                        {reward_6, reward_6_num},
                        {reward_7, reward_7_num},
                        {reward_8, reward_8_num},
                        {reward_9, reward_9_num},
                        {reward_10, reward_10_num}});
  }
};

struct WelcomebackRewardInfo {
  std::vector<RewardInfo> rewardInfo;
  int days_num = 0;  // the day whose reward is due
  int can_receive = 0;
  int remain_time = 0;
  RECORD_FIELDS(rewardInfo, days_num, can_receive, remain_time)
};

// In the gift-card challenge, "level30" and "level100" are the goals of 50 and 150 levels.
struct ResultAmazonChallengeInfo {
  int is_new_member = 0;
  // Start and end come as text, while remain_time is a number and can be counted down without
  // parsing a date.
  std::string start_date;
  std::string end_date;
  int remain_time = 0;
  int is_reward_treasurehunt = 0;
  int is_reward_level100 = 0;
  int is_reward_level30 = 0;
  int id = 0;
  RECORD_FIELDS(is_new_member, start_date, end_date, remain_time, is_reward_treasurehunt,
                is_reward_level100, is_reward_level30, id)
};

// The gift cards that are left.
struct ResultAmazonProductRemainInfo {
  // Each count pairs with the flag of the same stem in ResultAmazonChallengeInfo: level100_remain
  // goes with is_reward_level100, hence with the goal of 150 levels.
  int treasurehunt_remain = 0;
  int level100_remain = 0;
  int level30_remain = 0;
  RECORD_FIELDS(treasurehunt_remain, level100_remain, level30_remain)
};
