/*
 * Gathers what is at stake in the level being played: medals, quest progress and the booster's
 * step. Each call builds a new result from the current state, so it describes that moment only.
 * Parts that do not apply keep their zero or empty defaults, on which `IsEmpty` relies.
 */
#include "features/quests/quest_stakes.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/player_state.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/leagues/league_medals.h"
#include "features/quests/quest.h"
#include "features/store/lives/life_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/score_manager.h"

namespace {

void AddMedals(QuestStakes& stakes) {
  const auto& table = PlayerState::leagueHonorPointInfo();
  const int trophy = ScoreManager::Instance()->TrophyIndex;
  if (table.empty() || trophy == 0) return;
  // A level other than the player's current one is worth a single medal. The current one takes its
  // medals from the table row of the trophy.
  if (Globals().NowPlayLevel != GamePlay::PlayerLevel()) {
    stakes.medals = stakes.buffMedals = 1;
  } else if (const auto row = std::ranges::find(table, trophy, &LeagueHonorInfo_Json::clear_type);
             row != table.end()) {
    stakes.medals = row->honor_point;
    stakes.buffMedals = BuffMedalsForClear(row->honor_point);
  }
  // Comes last so that it overrides both branches when the buff is off.
  if (LifeManager::Instance()->isMedalBuff != 1) stakes.buffMedals = 0;
}

}  // namespace

QuestStakes QuestStakes::OfThisPlay() {
  QuestStakes stakes;
  AddMedals(stakes);
  const auto& quests = PlayerState::questInfoList();
  for (std::size_t i = 0; i < std::min<std::size_t>(quests.size(), kQuestSlots); ++i) {
    const int count = GameManager::CheckCountQuest(quests[i].q_goal);
    if (count > 0) stakes.quests.push_back({quests[i].q_goal, count});
  }
  const OneClearBoosterInfo& streak = *Globals().oneClearInfo;
  if (streak.IsAvailable() && streak.IsVaildLevel() && !Globals().isTreauseLevel) {
    // A negative step becomes 0, as `IsEmpty` compares with exactly 0.
    stakes.hatStep = std::max(streak.step.Get(), 0);
  }
  return stakes;
}
