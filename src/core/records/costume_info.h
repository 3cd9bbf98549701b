// The costume cards: those that exist, and those that the player owns.
#pragma once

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
};
