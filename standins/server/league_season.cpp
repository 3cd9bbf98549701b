#include "standins/server/league_season.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "features/leagues/league_tiers.h"
#include "standins/server/call.h"
#include "standins/server/computer_players.h"

namespace {

constexpr int kGroupSize = 30;
constexpr int kLastPromoted = 7;
constexpr int kLastKept = 22;
constexpr int kBeginnerLevels = 9;
constexpr int kCoinsReward = 9;

// The game fetches a Beginner's table once a day, so these rivals stand still and are passed one by
// one. Nine first clears bring from 27 to 144 medals.
constexpr std::array kBeginnerRivals{112, 90, 72, 57, 44, 33, 23, 14, 6};

struct TierRules {
  // What the keenest rival reaches. Four fifths of it promote. Two days of quests and a dozen
  // clears bring about 180, which wins the lower tiers but not the highest.
  int mostMedals;
  int prizeItem;
};

constexpr TierRules kRules[Tier::kCount] = {{0, ItemId::kPunchGun},
                                            {140, ItemId::kSandShovel},
                                            {155, ItemId::kCrossDart},
                                            {200, ItemId::kNetGun},
                                            {250, ItemId::kUfo}};

// A Beginner's prizes; each tier adds half as many coins again.
struct Prize {
  int lastRank;
  int coins;
  int items;
};

constexpr Prize kPrizes[] = {{1, 30, 2}, {2, 20, 1},       {3, 16, 1}, {kLastPromoted, 10, 0},
                             {15, 6, 0}, {kLastKept, 2, 0}};

std::vector<UserInfo> BeginnerRivals() {
  std::vector<UserInfo> rivals;
  for (const int medals : kBeginnerRivals)
    rivals.push_back({.br_uid = std::to_string(-1 - std::ssize(rivals)), .honor_point = medals});
  return rivals;
}

// A stretch of the roster that moves on with every season.
std::vector<UserInfo> Rivals(const World& world, const LeagueSeason& season) {
  constexpr std::size_t kStride = 17;
  const auto roster = ComputerPlayers(world);
  std::vector<UserInfo> rivals;
  for (std::size_t i = 0; i < std::min<std::size_t>(roster.size(), kGroupSize - 1); ++i) {
    const ComputerPlayer& rival = roster[(season.settledSeasons * kStride + i) % roster.size()];
    const int most = kRules[season.tier].mostMedals;
    rivals.push_back({.br_uid = rival.id,
                      .honor_point = rival.Medals(world, season.start, season.end, most),
                      .fname = rival.name,
                      .user_pic = rival.picture});
  }
  return rivals;
}

}  // namespace

int LeagueSeason::BeginnerEndLevel(Call& call) const {
  return std::min(startLevel + kBeginnerLevels, call.world.LevelCount());
}

bool LeagueSeason::IsRunning(Call& call) const {
  if (!isJoined) return false;
  return tier == Tier::kBeginner ? call.Player().game_level < BeginnerEndLevel(call)
                                 : call.world.Now() < end;
}

std::vector<UserInfo> LeagueSeason::Table(Call& call) const {
  const UserInfo_Jons& player = call.Player();
  std::vector<UserInfo> table;
  if (call.world.hasComputerPlayers)
    table = tier == Tier::kBeginner ? BeginnerRivals() : Rivals(call.world, *this);
  table.push_back({.br_uid = player.br_uid,
                   .fb_uid = player.fb_uid,
                   .honor_point = player.league_honor_point,
                   .fname = player.fname,
                   .user_name = player.user_name,
                   .user_pic = player.user_pic});
  // As on the device the player passes an equal, but not before they have won a medal.
  std::ranges::sort(table, std::greater(), [&player](const UserInfo& row) {
    const bool winsTies = (row.br_uid == player.br_uid) == (row.honor_point > 0);
    return std::tuple(row.honor_point, winsTies, std::string_view(row.br_uid));
  });
  for (int rank = 0; UserInfo & row : table) row.leagueRank = ++rank;
  return table;
}

std::vector<LeagueRewardInfo_Json> LeagueRewards() {
  std::vector<LeagueRewardInfo_Json> rewards;
  for (int tier = 0; tier < Tier::kCount; ++tier) {
    int rank = 1;
    for (const Prize& prize : kPrizes) {
      for (; rank <= prize.lastRank; ++rank) {
        rewards.push_back({tier, rank, kCoinsReward, prize.coins * (2 + tier) / 2,
                           prize.items > 0 ? kRules[tier].prizeItem : 0, prize.items});
      }
    }
  }
  return rewards;
}

// Every Beginner goes up, and nobody goes back there.
std::vector<LeagueResultInfo_Json> LeagueZones() {
  using namespace SeasonResult;
  std::vector<LeagueResultInfo_Json> zones{{Tier::kBeginner, 1, kGroupSize, kUp}};
  for (int tier = Tier::kBronze; tier <= Tier::kSapphire; ++tier) {
    const int lastUp = tier == Tier::kSapphire ? 0 : kLastPromoted;
    const int lastKept = tier == Tier::kBronze ? kGroupSize : kLastKept;
    if (lastUp > 0) zones.push_back({tier, 1, lastUp, kUp});
    zones.push_back({tier, lastUp + 1, lastKept, kStay});
    if (lastKept < kGroupSize) zones.push_back({tier, lastKept + 1, kGroupSize, kDown});
  }
  return zones;
}
