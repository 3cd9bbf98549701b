/*
 * Works out how many medals a finished level earns and adds them to the player's
 * `league_honor_point`. CreditLevelMedals is the way in: it ignores levels before the league's
 * start and sends the rest to the loss or the win rule by grade. Both rules ask HasMedalBuff about
 * the saved end time that GrantMedalBuff writes, so a buff has to be granted before the level is
 * credited.
 */
#include "standins/server/medals.h"

#include <algorithm>

#include "core/game_constant.h"
#include "features/leagues/league_medals.h"
#include "net/network_types.h"
#include "standins/server/call.h"

namespace {

constexpr char kBuffEnd[] = "medal buff end";
// Longer than all notices together grant.
using BuffEnd = Moment<GameConstant::ONE_DAY>;
constexpr int kMostStars = 3;

// Pays only for losing the level that the player is on: quitting, or failing an old level again,
// earns nothing.
int MedalsForLoss(Call& call, const EndedLevel& ended) {
  const bool hasQuit = call.Param("resultreason", ResultReason::OutOfMoves) == ResultReason::Quit;
  if (hasQuit || ended.level != call.Player().game_level) return 0;
  const auto& table = call.world.Catalogue().leagueHonorPointInfo;
  const auto row = std::ranges::find(table, 0, &LeagueHonorInfo_Json::clear_type);
  // Without a positive loss row the result is 0 before the buff is considered, so a buff cannot
  // turn nothing into one medal.
  if (row == table.end() || row->honor_point < 1) return 0;
  return row->honor_point + (HasMedalBuff(call) ? 1 : 0);
}

// Every level behind the player has a record here, so one without is the level that they were on.
int MedalsForWin(Call& call, const EndedLevel& ended) {
  const ClearedLevel clear{.level = ended.level,
                           .reachedLevel = ended.level,
                           .stars = std::min(ended.grade, kMostStars),
                           .previousStars = ended.previousGrade};
  const int medals = MedalsForClear(call.world.Catalogue().leagueHonorPointInfo, clear).value_or(0);
  return medals + (HasMedalBuff(call) ? BuffMedalsForClear(medals) : 0);
}

}  // namespace

void GrantMedalBuff(Call& call, int seconds) {
  // Counts from the later of the saved end and now. With 600 seconds left, a grant of 900 ends in
  // 1500; after a lapsed buff it ends in 900.
  call.Save(kBuffEnd,
            std::max<std::int64_t>(call.Load<BuffEnd>(kBuffEnd), call.world.Now()) + seconds);
}

bool HasMedalBuff(Call& call) { return call.Load<BuffEnd>(kBuffEnd) > call.world.Now(); }

int LeagueStartLevel(Call& call) {
  return std::max(kEarliestLeagueLevel, call.world.Option("league_start_level").value_or(0));
}

void CreditLevelMedals(Call& call, const EndedLevel& ended) {
  if (ended.level < LeagueStartLevel(call)) return;
  call.Player().league_honor_point +=
      ended.grade == 0 ? MedalsForLoss(call, ended) : MedalsForWin(call, ended);
}
