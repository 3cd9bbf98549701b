/*
 * Works out what the server's texts do not give directly: numbers, ranks, totals and the names to
 * show. A text that is no number counts as 0. Members are sorted before they are ranked, because
 * GiveRanks() compares a row just with the one above it.
 */
#include "features/teams/team_records.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/records/user_records.h"
#include "engine/stable_sort.h"
#include "engine/strings.h"

namespace {

int NumberIn(std::string_view text) { return ParseInt(text).value_or(0); }
int LevelOf(const TeamMemberInfo& member) { return NumberIn(member.game_level); }

// Equal scores share a place, and the places after them are skipped: 1, 2, 2, 4.
template <class Row, class Score>
void GiveRanks(std::vector<Row>& rows, Score scoreOf) {
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const bool isTied = i > 0 && scoreOf(rows[i]) == scoreOf(rows[i - 1]);
    // Copying the rank above keeps longer ties together: levels 90, 75, 75, 75, 60 give 1, 2, 2,
    // 2, 5.
    rows[i].rank = isTied ? rows[i - 1].rank : std::to_string(i + 1);
  }
}

}  // namespace

std::string TeamInfo::MemberCount() const {
  return fmt::format("{}/{}", member_count, TeamStaticVariables::kMostMembers);
}

int TeamInfo::Emblem() const { return NumberIn(team_emblem); }

std::string TeamMemberInfo::join_Date() const {
  constexpr std::size_t kDateLength = 10;
  return FirstCharacters(reg_date, kDateLength);
}

// The pointer leads into member_info, so it must not be kept over a sort or a change of that
// vector.
const TeamMemberInfo* TeamDetailInfo::leader() const {
  const auto found = std::ranges::find(member_info, "1", &TeamMemberInfo::grade);
  return found == member_info.end() ? nullptr : &*found;
}

void TeamDetailInfo::SortTeamMemberByLevel() {
  StableSort(member_info, std::greater(), LevelOf);
  GiveRanks(member_info, LevelOf);
}

// Levels "120", "95" and "" give a team_point of "215".
void TeamDetailInfo::SumTeamScoreNHelp() {
  std::int64_t levels = 0;
  std::int64_t helps = 0;
  for (const TeamMemberInfo& member : member_info) {
    levels += LevelOf(member);
    helps += NumberIn(member.help_count);
  }
  team_info.team_point = std::to_string(levels);
  team_info.team_help = std::to_string(helps);
}

void TeamRankingData::ParseRank(const Json& top, const TeamInfo& mine) {
  constexpr int kLastListedRank = 200;
  rows.clear();
  if (top.is_object()) {
    for (const auto& [key, score] : top.items()) {
      // A key holds id, emblem and name, parted by '|'; one with fewer than three parts is left
      // out.
      const std::vector<std::string> parts = Split(key, '|');
      if (parts.size() >= 3)
        rows.push_back({"", parts[0], parts[1], parts[2], FromJson<int>(score)});
    }
  }
  GiveRanks(rows, [](const TheTeamRankData& row) { return row.c_score; });
  // Added after GiveRanks(), which would otherwise number this row by its position: with rank_my
  // at 350 it has to read 350. So rank_my must be set before this method is called.
  if (rank_my > kLastListedRank) {
    rows.push_back({std::to_string(rank_my), mine.team_id, mine.team_emblem, mine.team_name,
                    NumberIn(mine.team_point)});
  }
}

// The fname counts just together with an fb_uid. Without a usable name, a br_uid of "123" gives
// "Bear123".
std::string GetChatName(const UserInfo_Jons& player) {
  if (!player.fb_uid.empty() && !player.fname.empty()) return player.fname;
  return player.user_name.empty() ? "Bear" + player.br_uid : player.user_name;
}
