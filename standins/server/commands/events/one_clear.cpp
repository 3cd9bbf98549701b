// The one-clear booster runs each week from Thursday to Sunday. The other days are left to the
// treasure hunt, which invites nobody while it runs.
#include <algorithm>

#include "core/game_constant.h"
#include "standins/server/commands/events/events.h"

namespace {

constexpr const char* kRecord = "one clear";
// The clock counts from a Thursday.
constexpr std::int64_t kWeek = std::int64_t{7} * GameConstant::ONE_DAY;
constexpr int kEventSeconds = 4 * GameConstant::ONE_DAY;
constexpr int kLastStep = 3;
constexpr int kUsualStartLevel = 41;

struct Streak {
  std::int64_t endsAt = 0;
  int step = 0;
  RECORD_FIELDS(endsAt, step)
};

Streak ThisWeeksStreak(Call& call) {
  const std::int64_t endsAt = call.world.Now() / kWeek * kWeek + kEventSeconds;
  const auto streak = call.Load<Streak>(kRecord);
  return streak.endsAt == endsAt && call.world.Now() < endsAt ? streak : Streak{endsAt};
}

void AddEvent(Call& call, UserGameDataContainer& data) {
  const Streak streak = ThisWeeksStreak(call);
  data.oneClearInfo = {streak.step, SecondsUntil(call, streak.endsAt)};
  // 1 is a boomerang, 2 a rocket, 3 a TNT and 5 a UFO.
  data.oneClearRewardInfo = {{{1, "2", "1"}, {2, "1,3", "1,1"}, {3, "2,3,5", "1,1,1"}}};
}

void CountResult(Call& call, const EndedLevel& ended) {
  Streak streak = ThisWeeksStreak(call);
  const int left = SecondsUntil(call, streak.endsAt);
  const int startLevel = call.world.Option("one_clear_start_level").value_or(kUsualStartLevel);
  if (left == 0 || ended.previousGrade > 0 || ended.level < startLevel) return;
  streak.step = ended.grade > 0 ? std::min(streak.step + 1, kLastStep) : 0;
  call.Save(kRecord, streak);
  call.answer["oneClearResult"] =
      ToJson(JsonOneClearResult{200, JsonOneClearStatus{true, streak.step, left}});
}

}  // namespace

void AddOneClearCommands(CommandTable& table) {
  table.onGameInit.push_back(AddEvent);
  table.onLevelEnd.push_back(CountResult);
}
