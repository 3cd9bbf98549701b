/*
 * Turns three parallel comma-separated lists into weighted rows and draws a booster's id by their
 * rates.
 */
#include "features/ads/ad_reward_table.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "core/records/ad_records.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/strings.h"

void AdRewardTable::Initialize(const AdRewardTable_Json& json) {
  type = json.type;
  listInfos.clear();
  const auto rids = Split(json.rid, ',');
  const auto counts = Split(json.count, ',');
  const auto rates = Split(json.rate, ',');
  // Stops at the shortest list: 3 ids, 3 counts and 2 rates give at most 2 rows.
  for (std::size_t row = 0; row < std::min({rids.size(), counts.size(), rates.size()}); ++row) {
    const auto rid = ParseInt(rids[row]);
    const auto rate = ParseInt(rates[row]);
    if (!rid || !rate) continue;
    const auto count = ParseInt(counts[row]);
    if (!count)
      LogError("[AdRewardTAble] type {0} : rid {1}'s count parsing error ", type, rids[row]);
    // An unreadable count costs only a log line, and the row stays with a count of 1.
    listInfos.push_back({*rid, count.value_or(1), *rate});
  }
}

int AdRewardTable::GetRandomBooster() const {
  if (listInfos.empty()) return -1;
  std::int64_t sum = 0;
  for (const RewardInfo& row : listInfos) sum += row.rate;
  sum = std::clamp<std::int64_t>(sum, 0, std::numeric_limits<int>::max());
  std::int64_t draw = RandomInt(0, static_cast<int>(sum));
  // With rates 10 and 30, a draw of 25 passes the first row, leaves 15 and picks the second.
  for (const RewardInfo& row : listInfos) {
    if (draw < row.rate) return row.rid;
    draw -= row.rate;
  }
  // Reached when no row takes the draw, as when all rates are zero.
  return listInfos.front().rid;
}
