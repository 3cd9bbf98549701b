// The costume cards: those that exist, and those that the player owns.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/record.h"

struct CostuemSpec {
  int iid = 0;
  std::string name;
  std::string card_grade;
  int require_card = 0;
  int init_time = 0;
  int effect_type = 0;
  int effect_time = 0;
  int reward_1 = 0;
  int reward_1_num = 0;
  RECORD_FIELDS(iid, name, card_grade, require_card, init_time, effect_type, effect_time, reward_1,
                reward_1_num)
};

struct MyCostuemInfo {
  int iid = 0;
  int item_cnt = 0;
  int is_wear = 0;
  RECORD_FIELDS(iid, item_cnt, is_wear)
};

struct CostumeInfo {
  std::vector<CostuemSpec> specCostume;
  std::vector<MyCostuemInfo> myCostumeList;
  int chargeRemainTime = 0;
  RECORD_FIELDS(specCostume, myCostumeList, chargeRemainTime)

  // The operations are in features/events/costumes/costume_info.cpp.
  static constexpr const char* DEF_CurrentWearingCostumeIID = "CurrentWearingCostumeIID";

  // Null when none is worn.
  MyCostuemInfo* GetWearingCostumeInfo();
  // As the device remembers it.
  static int GetCurrentCostumeIID();
  void SaveCurrentCostumeInfoToLocalData();
  std::string GetGradeString(int iid) const;
  // The costume's reward and its amount.
  int GetItemInfo(int iid) const;
  int GetItemCountInfo(int iid) const;
  // Puts the costume on, if the player owns it.
  bool WearingInfoUpdate(int iid);
  void ClaimTimerUpdate(int seconds) { chargeRemainTime = seconds; }
  // For display: the worn one, then the complete, the incomplete and those not owned.
  std::vector<int> SortCardID() const;

  std::optional<int> currentWeraringCostune;  // its id, once it has been looked up
};

struct CostumeReward {
  int iid = 0;
  int reward_1 = 0;
  int reward_1_num = 0;
  RECORD_FIELDS(iid, reward_1, reward_1_num)
};

struct ClaimCostumeHistory {
  std::string iid;
  std::string claim_count;
  RECORD_FIELDS(iid, claim_count)
};

struct ClaimCostumeResult {
  bool success = false;
  int chargeRemainTime = 0;
  std::vector<ClaimCostumeHistory> history_claim;
  CostumeReward reward;
  RECORD_FIELDS(success, chargeRemainTime, history_claim, reward)
};

struct WearCostumeResult {
  bool success = false;
  std::string message;
  RECORD_FIELDS(success, message)
};
