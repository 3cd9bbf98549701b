/*
 * Defines the entry point through which the table receives its JSON record.
 */
#include "ads/ad_reward_table.h"

#include "engine/log.h"

void AdRewardTable::Initialize(const AdRewardTable_Json&) { NotBuiltYet(); }
