// The two capsule machines.
#include <algorithm>
#include <numeric>
#include <span>

#include "core/game_constant.h"
#include "engine/random.h"
#include "engine/strings.h"
#include "standins/server/commands/events/events.h"
#include "standins/server/offers.h"

namespace {

using namespace ItemId;
using GameConstant::ONE_DAY;
using GameConstant::ONE_HOUR;
using GameConstant::ONE_MINUTE;

constexpr const char* kRecord = "gacha";
constexpr int kRechargeSeconds = 8 * ONE_HOUR;
constexpr int kPaidCapsules = 3;

// Timed rewards. The rare ones come in a golden capsule.
constexpr int kTntBuff = 16, kUfoBuff = 17, kRocketBuff = 23;
constexpr int kRareLives = 12, kRareTntBuff = 20, kRareUfoBuff = 21, kRareRocketBuff = 25;

// The sale's draw may come before the boosters.
bool IsOfUse(Call& call, int reward) {
  // Each timed booster depends on the lock of one plain item. Any reward not named here, such as
  // lives, is of use to everyone, so some prizes always keep their weight.
  if (reward == kTntBuff || reward == kRareTntBuff) return HasUnlocked(call, kTurtle);
  if (reward == kUfoBuff || reward == kRareUfoBuff) return HasUnlocked(call, kUfo);
  if (reward == kRocketBuff || reward == kRareRocketBuff) return HasUnlocked(call, kThreeMoves);
  return true;
}

// The weight is a share of the sum over the machine's prizes that are of use to the player. Each
// table adds up to 100, but for a player without the rocket the free one adds up to 88, and a
// weight of 10 is then worth 10 in 88.
struct Prize {
  RewardSlot reward;
  int weight;
  bool isShown = false;
};

// A prize's place in its table makes its id, so a prize put in the middle changes the ids of those
// after it, while saved rewards keep the old ones.
constexpr Prize kFreePrizes[] = {
    {{kLives, 15 * ONE_MINUTE}, 18, true},
    {{kUfo, 1}, 8, true},
    {{kPunchGun, 1}, 18, true},
    {{kSandShovel, 1}, 12},
    {{kThreeMoves, 1}, 20},
    {{kTurtle, 1}, 10},
    {{kRocketBuff, 10 * ONE_MINUTE}, 12},
    {{kRareLives, ONE_HOUR}, 2},
};

constexpr Prize kCoinPrizes[] = {
    {{kRareLives, 2 * ONE_HOUR}, 3, true},
    {{kRareUfoBuff, ONE_HOUR}, 2, true},
    {{kRareTntBuff, ONE_HOUR}, 2, true},
    {{kRareRocketBuff, ONE_HOUR}, 3, true},
    {{kCrossDart, 1}, 10, true},
    {{kNetGun, 1}, 10, true},
    {{kPunchGun, 2}, 10},
    {{kSandShovel, 1}, 10},
    {{kUfo, 1}, 10},
    {{kTurtle, 1}, 10},
    {{kThreeMoves, 2}, 10},
    {{kLives, 30 * ONE_MINUTE}, 8},
    {{kTntBuff, 15 * ONE_MINUTE}, 4},
    {{kUfoBuff, 15 * ONE_MINUTE}, 4},
    {{kRocketBuff, 15 * ONE_MINUTE}, 4},
};

struct Machines {
  // Stays 0 until the first free draw, which is how GetState knows a new player.
  Moment<> firstFreeDrawAt;
  Moment<kRechargeSeconds> readyAt;
  int paidDraws = 0;  // since the last one that was on the house
  // Counts the capsules of both machines and never goes back, because it picks the dice for the
  // next one.
  int capsules = 0;
  bool isOnSale = false;
  // Kept apart from lastReward, so that a repeated request for the sale's draw finds its own
  // capsules even after other draws.
  std::vector<GachRewardList> saleReward;
  // The latest draw but for the sale's, for a game that has missed its answer.
  int drawNumber = 0;
  std::vector<GachRewardList> lastReward;
  RECORD_FIELDS(firstFreeDrawAt, readyAt, paidDraws, capsules, isOnSale, saleReward, drawNumber,
                lastReward)
};

std::span<const Prize> PrizesOf(int machineType) {
  if (machineType == GachaRewardItem::kFreeMachine) return kFreePrizes;
  return kCoinPrizes;
}

// Place 3 of machine 2 gets 203. The ids of two machines stay apart as long as neither has more
// than 100 prizes.
int PrizeId(int machineType, std::size_t place) {
  return 100 * machineType + static_cast<int>(place);
}

// With the default of 5, five paid draws make the sixth free. An option of 0 or less turns this
// off.
bool IsOnTheHouse(Call& call, const Machines& machines) {
  const int every = call.world.Option("coin_gacha_free_available").value_or(5);
  return every > 0 && machines.paidDraws >= every;
}

// Reads the machines as they stand, so Draw calls it only after its changes.
void Describe(Call& call, const Machines& machines) {
  call.answer["gacha_remain_time"] = SecondsUntil(call, machines.readyAt);
  call.answer["paid_gacha_count"] = machines.paidDraws;
  call.answer["sale_pay_gacha"] = machines.isOnSale ? 1 : 0;
}

// A game that missed the answer to a draw can tell by draw_number and pick up its capsules from
// last_reward.
void GetState(Call& call) {
  const auto machines = call.Load<Machines>(kRecord);
  const bool isNew = machines.firstFreeDrawAt == 0;
  Describe(call, machines);
  call.answer["draw_number"] = machines.drawNumber;
  call.answer["last_reward"] = ToJson(machines.lastReward);
  call.answer["is_tutorial"] = isNew ? 1 : 0;
  call.answer["gacha_free_since_ago"] =
      std::to_string(isNew ? 0 : (call.world.Now() - machines.firstFreeDrawAt) / ONE_DAY);
}

void GetPrizes(Call& call) {
  std::vector<GachaRewardItem> list;
  for (const int machineType : {GachaRewardItem::kFreeMachine, GachaRewardItem::kCoinMachine}) {
    const auto prizes = PrizesOf(machineType);
    for (std::size_t place = 0; place < prizes.size(); ++place) {
      list.push_back({.mid = PrizeId(machineType, place),
                      .machine_type = machineType,
                      .tag = prizes[place].isShown ? 1 : 0,
                      .reward_1 = prizes[place].reward.id,
                      .reward_1_num = prizes[place].reward.count});
    }
  }
  call.answer["result"] = ToJson(list);
}

// A player's capsules follow from their id, so a test meets the same ones in every run.
GachRewardList TakeCapsule(Call& call, Machines& machines, int machineType) {
  const auto id = static_cast<std::uint64_t>(ParseInt64(call.playerId).value_or(0));
  // The low 24 bits hold the capsule's number and the rest the player's id: id 5 and capsule 3
  // give 5 * 16777216 + 3 = 83886083. Each capsule thus gets dice of its own.
  Random dice(id << 24 | static_cast<std::uint64_t>(machines.capsules++));
  const auto prizes = PrizesOf(machineType);
  const auto weight = [&call](const Prize& prize) {
    return IsOfUse(call, prize.reward.id) ? prize.weight : 0;
  };
  // The same weights must serve the sum and the walk below, since a roll at or above the sum would
  // carry the walk past the last prize.
  int roll = dice.Int(0, std::accumulate(prizes.begin(), prizes.end(), 0,
                                         [&](int sum, const Prize& p) { return sum + weight(p); }));
  // Takes off one weight after another until the roll falls below 0. On the free machine a roll of
  // 20 becomes 2 after the first prize and -6 after the second, so the second is won. A weight of
  // 0 leaves the roll as it is and can't win.
  std::size_t place = 0;
  while ((roll -= weight(prizes[place])) >= 0) ++place;
  const RewardSlot reward = prizes[place].reward;
  GrantItems(call, {reward});
  return {PrizeId(machineType, place), reward.id, reward.count};
}

void UseFreeDraw(Call& call, Machines& machines) {
  const std::int64_t now = call.world.Now();
  if (now < machines.readyAt) throw Refusal("still recharging");
  machines.readyAt = now + kRechargeSeconds;
  if (machines.firstFreeDrawAt == 0) machines.firstFreeDrawAt = now;
  // The game would show the sale in place of the draw that costs nothing.
  machines.isOnSale = !IsOnTheHouse(call, machines);
}

// A draw on the house starts the count again and returns before any price is looked up. Otherwise
// the sale's price holds for one paid draw, which ends the sale.
void PayForDraw(Call& call, Machines& machines) {
  if (IsOnTheHouse(call, machines)) {
    machines.paidDraws = 0;
    return;
  }
  const auto price =
      call.world.Option(machines.isOnSale ? "from_free_to_coin_price" : "coin_gacha_price");
  // Neither price has a default, so a world without the option refuses the draw before anything is
  // charged.
  if (!price) throw Refusal("no price");
  call.Charge(*price);
  machines.isOnSale = false;
  ++machines.paidDraws;
}

// Settles first whether the draw is allowed and paid for, then takes the capsules, and saves last.
// The record is a copy until then, so a refusal leaves the stored one unchanged.
void Draw(Call& call) {
  auto machines = call.Load<Machines>(kRecord);
  const auto type = static_cast<GachaType>(call.Param<int>("flag"));
  if (type == GachaType::FREE_GACHA) {
    UseFreeDraw(call, machines);
  } else if (type == GachaType::PAY_GACHA) {
    PayForDraw(call, machines);
  } else if (type != GachaType::REWARD_FREE_PREMIUM) {
    throw Refusal("no such draw");
  } else if (!TakeSaleReward(call)) {
    // The game asks until it has heard, so it hears the same again and gets nothing more.
    Describe(call, machines);
    call.answer["reward"] = ToJson(machines.saleReward);
    return;
  }
  const bool isFree = type == GachaType::FREE_GACHA;
  // The free machine gives one capsule, a paid draw and the sale's draw three each.
  std::vector<GachRewardList> capsules(isFree ? 1 : kPaidCapsules);
  for (GachRewardList& capsule : capsules) {
    capsule = TakeCapsule(call, machines,
                          isFree ? GachaRewardItem::kFreeMachine : GachaRewardItem::kCoinMachine);
  }
  if (type == GachaType::REWARD_FREE_PREMIUM) {
    machines.saleReward = capsules;
  } else {
    // The numbers follow the clock, so that a rebuilt server never uses one again.
    machines.drawNumber =
        std::max(machines.drawNumber + 1, static_cast<int>(call.world.Now() / ONE_MINUTE));
    // Two draws within one minute still differ: if 1000 is stored at minute 1000, the larger of
    // 1001 and 1000 is taken.
    machines.lastReward = capsules;
    call.answer["draw_number"] = machines.drawNumber;
  }
  // Has to follow the loop, because TakeCapsule moves the capsule count on. Without it the next
  // draw would roll the same dice again.
  call.Save(kRecord, machines);
  Describe(call, machines);
  call.answer["reward"] = ToJson(capsules);
}

}  // namespace

void AddGachaCommands(CommandTable& table) {
  table.handlers.insert(
      {{"get_gacha_info", GetState}, {"get_spec_gacha", GetPrizes}, {"set_gacha", Draw}});
}
