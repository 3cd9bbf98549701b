// Where advertisements show and what they pay.
#pragma once

#include <string>

#include "engine/record.h"

// The settings of one placement.
struct ADList_Json {
  int aid = 0;
  int ad_type = 0;  // a GameConstant::ADType
  int ad_activation = 0;
  int unlock_level = 0;
  int cooltime = 0;
  int reg_since_ago = 0;
  int reg_since_after = 0;
  int view_limit = 0;
  int play_count = 0;
  std::string exclude_country;  // comma-separated
  int show_pay_count = 0;
  RECORD_FIELDS(aid, ad_type, ad_activation, unlock_level, cooltime, reg_since_ago, reg_since_after,
                view_limit, play_count, exclude_country, show_pay_count)
};

// Three comma-separated lists; position n of each describes one reward.
struct AdRewardTable_Json {
  int type = 0;  // 0 booster after failures, 1 booster at the start of a level
  std::string rid;
  std::string count;
  std::string rate;
  RECORD_FIELDS(type, rid, count, rate)
};

struct AdReward_Json {
  int rid = 0;
  std::string name;
  int cnt = 0;
  int rate = 0;
  RECORD_FIELDS(rid, name, cnt, rate)
};
