// Joining a league, its table, and the end of its season. A season is settled when the game asks
// for its reward, however long after its end, and the next begins only with the next join.
#include <algorithm>

#include "core/game_constant.h"
#include "features/leagues/league_tiers.h"
#include "standins/server/call.h"
#include "standins/server/league_season.h"
#include "standins/server/medals.h"

namespace {

constexpr int kGapSeconds = 5;

LeagueSeason LoadSeason(Call& call) { return call.Load<LeagueSeason>(LeagueSeason::kRecord); }
void SaveSeason(Call& call, const LeagueSeason& season) {
  call.Save(LeagueSeason::kRecord, season);
}

// The game asks as it moves on to the first level of the leagues, which may be before the result of
// the last one has arrived here.
bool IsTooEarly(Call& call) { return call.Player().game_level + 1 < LeagueStartLevel(call); }

void Check(Call& call) {
  Json& answer = call.answer;
  if (IsTooEarly(call)) {
    answer["message"] = "no league";
    return;
  }
  LeagueSeason season = LoadSeason(call);
  // The answer to a join names no end, so the game must hear it now. A Beginner's is never reached,
  // but without one the game would take the season for over.
  if (!season.isJoined || season.tier == Tier::kBeginner) {
    season.end = call.world.Now() + LeagueSeason::kSeconds;
    SaveSeason(call, season);
  }
  if (season.IsRunning(call)) answer["message"] = "already joined";
  answer["league_available"] = "Y";
  answer["join_available"] = season.isJoined ? "N" : "Y";
  answer["league_end_time"] = std::int64_t{season.end};
  answer["gap_time"] = kGapSeconds;
  answer["max_league_type"] = season.bestTier;
  if (!season.isJoined) return;
  answer["join_league_type"] = season.tier;
  answer["league_end_level"] = season.BeginnerEndLevel(call);
}

void Join(Call& call) {
  if (IsTooEarly(call)) {
    call.answer = {{"result", 0}, {"message", "no league"}};
    return;
  }
  call.answer["result"] = 1;
  LeagueSeason season = LoadSeason(call);
  if (season.isJoined) return;
  UserInfo_Jons& player = call.Player();
  player.league_honor_point -= std::exchange(season.settledMedals, 0);
  player.league_type = season.tier;
  season.isJoined = true;
  season.bestTier = std::max(season.bestTier, season.tier);
  season.startLevel = std::max(player.game_level, LeagueStartLevel(call));
  season.start = call.world.Now();
  if (season.end < season.start + LeagueSeason::kSeconds / 2)
    season.end = season.start + LeagueSeason::kSeconds;
  SaveSeason(call, season);
}

void Rank(Call& call) {
  const LeagueSeason season = LoadSeason(call);
  if (!season.IsRunning(call)) {
    call.answer["message"] = IsTooEarly(call) ? "no league" : "not joined league";
    return;
  }
  Json rows = Json::array();
  for (const UserInfo& member : season.Table(call)) {
    rows.push_back({{"br_uid", member.br_uid},
                    {"fb_uid", member.fb_uid},
                    {"honor_point", member.honor_point},
                    {"fb_name", member.fname},
                    {"rank", member.leagueRank},
                    {"user_pic", std::to_string(member.user_pic)},
                    {"user_name", member.user_name}});
  }
  call.answer = {{"result", std::move(rows)},
                 {"league_type", season.tier},
                 {"league_end_level", season.BeginnerEndLevel(call)}};
}

LeagueRewardInfo_Json PrizeOf(int tier, int rank) {
  for (const LeagueRewardInfo_Json& prize : LeagueRewards()) {
    if (prize.league_type == tier && prize.rank == rank) return prize;
  }
  return {};
}

int ResultOf(int tier, int rank) {
  for (const LeagueResultInfo_Json& zone : LeagueZones()) {
    if (zone.league_type == tier && rank >= zone.rank_s && rank <= zone.rank_e)
      return zone.league_result;
  }
  return SeasonResult::kStay;
}

void Settle(Call& call, LeagueSeason& season) {
  UserInfo_Jons& player = call.Player();
  const std::vector<UserInfo> table = season.Table(call);
  const int rank = std::ranges::find(table, player.br_uid, &UserInfo::br_uid)->leagueRank;
  const LeagueRewardInfo_Json prize = PrizeOf(season.tier, rank);
  const int result = ResultOf(season.tier, rank);
  const std::int64_t days = (call.world.Now() - season.start) / GameConstant::ONE_DAY;
  call.answer.update({{"league_rank", rank},
                      {"reward_value", prize.reward_1_num},
                      {"extra_reward_type", prize.reward_2},
                      {"extra_reward_value", prize.reward_2_num},
                      {"at_honor_point", player.league_honor_point},
                      {"league_result", result},
                      {"league_before_type", season.tier},
                      {"league_after_type", season.tier + result},
                      {"at_level", std::to_string(season.startLevel)},
                      {"league_day_spent", std::to_string(days)}});

  player.coin += prize.reward_1_num;
  if (prize.reward_2 != 0) player.AddItem(prize.reward_2, prize.reward_2_num);
  player.league_type = Tier::kNone;
  season.tier += result;
  season.isJoined = false;
  season.settledMedals = player.league_honor_point;
  ++season.settledSeasons;
  SaveSeason(call, season);
}

// A member whose season still runs gets neither a reward nor a message.
void CheckReward(Call& call) {
  LeagueSeason season = LoadSeason(call);
  if (IsTooEarly(call)) {
    call.answer["message"] = "no league";
  } else if (!season.isJoined) {
    call.answer["message"] = season.settledSeasons > 0 ? "already received reward" : "never joined";
  } else if (!season.IsRunning(call)) {
    Settle(call, season);
  }
}

void AddLeague(Call& call, UserGameDataContainer& data) {
  const LeagueSeason season = LoadSeason(call);
  data.leagueInfo.join_league = season.isJoined ? season.tier : Tier::kNone;
  data.leagueRewardInfo = LeagueRewards();
  data.leagueResultInfo = LeagueZones();
}

// The season itself is lost with the server's file, but the tier that was earned is not.
void RebuildLeague(Call& call, const UserGameDataToSave& cached) {
  const UserInfo_Jons& player = cached.userInfo;
  if (player.league_type < Tier::kBronze || player.league_type > Tier::kSapphire) return;
  SaveSeason(call,
             {.tier = player.league_type, .bestTier = player.league_type, .settledSeasons = 1});
}

}  // namespace

void AddLeagueCommands(CommandTable& table) {
  table.handlers.insert({
      {"league_check", Check},
      {"league_join", Join},
      {"league_rank", Rank},
      {"league_check_reward", CheckReward},
  });
  table.onGameInit.push_back(AddLeague);
  table.onRebuild.push_back(RebuildLeague);
  table.onLevelEnd.push_back(CreditLevelMedals);
}
