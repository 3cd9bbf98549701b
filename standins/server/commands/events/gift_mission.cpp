// Dulcie's gift mission. Each player has a window of their own, and the next opens when it ends.
#include <array>

#include "core/game_constant.h"
#include "engine/strings.h"
#include "standins/server/commands/events/events.h"

namespace {

using namespace ItemId;
using GameConstant::ONE_HOUR;
using GameConstant::ONE_MINUTE;

constexpr const char* kRecord = "gift mission";
// Short of a day, so that a daily player finds a new one each time.
constexpr int kWindowSeconds = 20 * ONE_HOUR;
constexpr std::array kLevelsAhead{2, 5, 9};
constexpr int kRocketBuff = 23;

// They come every day, so they are small, and the first does not outlast a sitting.
constexpr std::array<RawHappinessRewardInfo, kLevelsAhead.size()> kGifts{{
    {1, kPunchGun, 1, kLives, 5 * ONE_MINUTE},
    {2, kSandShovel, 1, kRocketBuff, 10 * ONE_MINUTE, kLives, 10 * ONE_MINUTE},
    {3, kCrossDart, 1, kNetGun, 1, kThreeMoves, 1, kLives, 30 * ONE_MINUTE},
}};

struct Mission {
  Moment<kWindowSeconds> endsAt;
  std::vector<int> targets;
  int claimed = 0;
  RECORD_FIELDS(endsAt, targets, claimed)
};

std::string FirstOf(const std::vector<int>& levels, std::size_t count) {
  std::vector<std::string> texts;
  for (std::size_t i = 0; i < count; ++i) texts.push_back(std::to_string(levels.at(i)));
  return Join(texts, ",");
}

// The game counts down from this answer alone, so the window opens here and not at the start.
void GetStatus(Call& call) {
  auto mission = call.Load<Mission>(kRecord);
  if (mission.targets.empty() || SecondsUntil(call, mission.endsAt) == 0) {
    mission = {.endsAt = call.world.Now() + kWindowSeconds};
    call.Save(kRecord, mission);
  }
  call.answer["happinessInfo"] = ToJson(
      RawGetDulcieHappiness{.code = RawGetDulcieHappiness::kValid,
                            .happinessGids = FirstOf(mission.targets, mission.targets.size()),
                            .happinessRewardedGids = FirstOf(mission.targets, mission.claimed),
                            .happinessRemainTime = SecondsUntil(call, mission.endsAt),
                            .happinessRewardInfo = {kGifts.begin(), kGifts.end()}});
}

// A repeat is answered with the same levels.
void Start(Call& call) {
  auto mission = call.Load<Mission>(kRecord);
  if (SecondsUntil(call, mission.endsAt) == 0) throw Refusal("no window is open");
  if (mission.targets.empty()) {
    for (const int ahead : kLevelsAhead)
      mission.targets.push_back(call.Player().game_level + ahead);
    if (mission.targets.back() > call.world.LevelCount()) throw Refusal("too few levels left");
    call.Save(kRecord, mission);
  }
  call.answer["happinessGids"] = FirstOf(mission.targets, mission.targets.size());
}

void Claim(Call& call) {
  auto mission = call.Load<Mission>(kRecord);
  if (SecondsUntil(call, mission.endsAt) == 0 || mission.claimed >= std::ssize(mission.targets) ||
      call.Player().game_level < mission.targets[mission.claimed]) {
    throw Refusal("no gift is due");
  }
  GrantItems(call, kGifts.at(mission.claimed++).Rewards());
  call.Save(kRecord, mission);
  call.answer["code"] = std::to_string(RawGetDulcieHappiness::kValid);
}

}  // namespace

void AddGiftMissionCommands(CommandTable& table) {
  table.handlers.insert({{"get_dulcie_happiness", GetStatus},
                         {"set_dulcie_happiness_start", Start},
                         {"set_dulcie_happiness_reward", Claim}});
}
