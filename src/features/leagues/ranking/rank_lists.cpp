/*
 * Turns the server's texts and the friends' records into rows with places. Rows are read first,
 * sorted where the code does so, and only then numbered, because the numbering compares neighbours
 * alone. The world's trophy lists and the team list are not sorted here and rely on the order in
 * which they arrive.
 */
#include "features/leagues/ranking/rank_lists.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/player_state.h"
#include "engine/stable_sort.h"
#include "engine/strings.h"

namespace {

// The list must already run from best to worst: values 50, 50, 30 give places 1, 1, 3, but 50, 30,
// 50 would give 1, 2, 3.
template <class Row>
void UpdateRank(std::vector<Row>& list, int Row::* measure) {
  for (std::size_t i = 0; i < list.size(); ++i) {
    const bool isTie = i > 0 && list[i].*measure == list[i - 1].*measure;
    list[i].rank = isTie ? list[i - 1].rank : static_cast<int>(i) + 1;
  }
}

RankInfo RowOf(const UserInfo_Jons& player, SubState type) {
  return {.br_uid = player.br_uid,
          .fb_uid = player.fb_uid,
          .fname = player.name,
          .value = type == SubState::CRYSTAL ? player.crystal_star_point
                   : type == SubState::GOLD  ? player.gold_star_point
                                             : player.game_level};
}

void SortWorldLevelWithChampRank(std::vector<RankInfo>& list) {
  // champPoint orders rows of equal level without changing their place, which UpdateRank takes
  // from value alone.
  StableSort(list, std::greater(),
             [](const RankInfo& row) { return std::pair(row.value, row.champPoint); });
}

// A server that builds its lists as arrays sends an empty one as "[]".
std::shared_ptr<Json> ListIn(std::string_view text) {
  auto list = ParseJson(text);
  return list && (list->is_object() || *list == Json::array()) ? list : nullptr;
}

}  // namespace

std::optional<std::vector<RankInfo>> ParsingWorldData(std::string_view text, SubState type,
                                                      int ownPlace) {
  const auto top = ListIn(text);
  if (!top) return std::nullopt;
  std::vector<RankInfo> list;
  for (const auto& [key, value] : top->items()) {
    const std::vector<std::string> parts = Split(key, '|');
    // Three parts fill br_uid, fb_uid and fname; five add user_name and user_pic, as in
    // 7|fb7|Ann|annie|3. A stray | in a name of a three-part key makes four parts, and the entry
    // is skipped.
    if (parts.size() != 3 && parts.size() != 5) continue;
    RankInfo& row = list.emplace_back(RankInfo{parts[0], parts[1], parts[2], FromJson<int>(value)});
    if (parts.size() == 3) continue;
    row.user_name = parts[3];
    row.user_pic = ParseInt(parts[4]).value_or(0);
  }

  const UserInfo_Jons& player = *PlayerState::userInfo();
  const bool isAdded = std::ranges::count(list, player.br_uid, &RankInfo::br_uid) == 0;
  if (isAdded) {
    RankInfo& own = list.emplace_back(RowOf(player, type));
    own.user_name = player.user_name;
    own.user_pic = player.user_pic;
  }
  if (type == SubState::LEVEL) SortWorldLevelWithChampRank(list);
  UpdateRank(list, &RankInfo::value);
  // The list cannot be empty here, as the player was either found in it or just added. If 100 rows
  // came and the player's is the 101st without a tie, an ownPlace of 450 makes it 450, while -1
  // leaves 101.
  RankInfo& last = list.back();
  if (isAdded && last.br_uid == player.br_uid && last.rank == std::ssize(list))
    last.rank = std::max(last.rank, ownPlace);
  return list;
}

std::optional<std::vector<TeamRankInfo>> ParsingTeamData(std::string_view text) {
  const auto top = ListIn(text);
  if (!top) return std::nullopt;
  std::vector<TeamRankInfo> list;
  for (const auto& [key, value] : top->items()) {
    const std::vector<std::string> parts = Split(key, '|');
    // The key 12|Foxes|4 with the value 900 gives team 12, named Foxes, with emblem 4 and score
    // 900.
    if (parts.size() != 3) continue;
    list.push_back({.name = parts[1],
                    .score = FromJson<int>(value),
                    .emblemId = ParseInt(parts[2]).value_or(0),
                    .teamId = ParseInt(parts[0]).value_or(0)});
  }
  UpdateRank(list, &TeamRankInfo::score);
  return list;
}

std::vector<RankInfo> RankFriends(SubState type) {
  std::vector<RankInfo> list;
  const UserInfo_Jons& player = *PlayerState::userInfo();
  for (const UserInfo_Jons& record : PlayerState::friendsList()) {
    if (record.fb_uid.empty()) continue;
    // The player's own record among the friends is as old as the last game init.
    const bool isOwn = record.br_uid == player.br_uid;
    // The player's own value comes from the live state, but life_remain_time is taken from the
    // record for everyone.
    list.emplace_back(RowOf(isOwn ? player : record, type)).life_remain_time =
        record.life_remain_time;
  }
  StableSort(list, std::greater(), &RankInfo::value);
  UpdateRank(list, &RankInfo::value);
  return list;
}
