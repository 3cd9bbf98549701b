// The piggy bank, the event sale and the targeted offers. The catalogue holds all their packages,
// so a receipt is good after its offer has ended; game init names only those that are on.
#include "standins/server/offers.h"

#include <algorithm>
#include <array>

#include "core/game_constant.h"
#include "features/store/products.h"
#include "standins/server/call.h"

namespace {

constexpr std::int64_t kDay = GameConstant::ONE_DAY;
constexpr std::int64_t kBeforeTheFirst = kDay;
constexpr int kFirstLevel = 18;

struct Turn {
  int pid = 0;  // Of a targeted offer; 0 is the event sale.
  int days = 1;
  bool isOnce = false;
  bool isBeforeCoinShop = false;
};

constexpr Turn kTurns[] = {
    {.days = 2},
    {.pid = 200, .days = 3},
    {.pid = 201, .isOnce = true},
    {.pid = 202, .days = 3},
    {.pid = 203, .isBeforeCoinShop = true},
    {.pid = 204, .isOnce = true, .isBeforeCoinShop = true},
};
constexpr int kTurnCount = std::size(kTurns);
static_assert(std::ranges::max(kTurns, {}, &Turn::days).days * kDay == OfferRota::kLongestTurn);
constexpr int kSaleTurn = 0;

// Shown again after every fifth level.
constexpr const char* kSaleGroup = "e";

// By bank. The last is followed by another of its kind.
constexpr std::array kCoinsOfAClear{4, 15, 30};
constexpr const char* kPiggyBank = "piggy_bank";

OfferRota LoadRota(Call& call) { return call.Load<OfferRota>(OfferRota::kRecord); }

const Turn* CurrentTurn(const OfferRota& rota) {
  return rota.turn >= 0 && rota.turn < kTurnCount ? &kTurns[rota.turn] : nullptr;
}

bool Holds(const std::vector<int>& pids, int pid) { return std::ranges::count(pids, pid) > 0; }

std::vector<PackageList_Json> PackagesOf(World& world, const Turn& turn) {
  if (turn.pid == 0) return world.Catalogue().ev_labor_expose_list;
  const PackageList_Json* package = world.Catalogue().FindPackage(turn.pid);
  return package ? std::vector{*package} : std::vector<PackageList_Json>{};
}

bool HasTakenAll(World& world, const OfferRota& rota, const Turn& turn) {
  return std::ranges::all_of(PackagesOf(world, turn), [&](const PackageList_Json& package) {
    return Holds(rota.taken, package.pid);
  });
}

// However late its last package was confirmed.
bool IsSaleFinished(World& world, const OfferRota& rota) {
  return HasTakenAll(world, rota, kTurns[kSaleTurn]);
}

// A turn begins when the player comes, so nobody misses one by staying away.
OfferRota Advance(Call& call) {
  OfferRota rota = LoadRota(call);
  const std::int64_t now = call.world.Now();
  if (rota.nextAt == 0) rota.nextAt = now + kBeforeTheFirst;
  const int next = CurrentTurn(rota) ? (rota.turn + 1) % kTurnCount : kSaleTurn;
  // However long they were away, a player who has paid for a draw gets another day to make it.
  if (now >= rota.nextAt && next == kSaleTurn && IsSaleFinished(call.world, rota) &&
      !rota.isRewardDrawn && !std::exchange(rota.hasWaitedForReward, true)) {
    rota.nextAt = now + kDay;
  }
  if (now >= rota.nextAt && call.Player().game_level >= kFirstLevel) {
    const std::int64_t endsAt = now + kTurns[next].days * kDay;
    rota = {.turn = next,
            .endsAt = endsAt,
            .nextAt = endsAt + OfferRota::kBetweenTwo,
            .isRewardDrawn = rota.isRewardDrawn && next != kSaleTurn,
            .taken = rota.taken};
    for (const auto& package : PackagesOf(call.world, kTurns[next])) {
      std::erase(rota.taken, package.pid);
    }
  }
  call.Save(OfferRota::kRecord, rota);
  return rota;
}

// Also after its end, since the game may still wait for a package, or for the draw.
void DescribeSale(World& world, const OfferRota& rota, UserGameDataContainer& data) {
  data.ev_labor_expose_list = world.Catalogue().ev_labor_expose_list;
  for (const PackageList_Json& package : data.ev_labor_expose_list) {
    if (Holds(rota.taken, package.pid)) data.ev_labor_purchase_list.push_back({package.pid});
  }
}

void BeginSale(const World& world, int seconds, UserGameDataContainer& data) {
  data.ev_labor_expose_info = {kSaleGroup, seconds};
  data.optionList.insert(data.optionList.end(),
                         {{0, "common_sale_img_url", world.host + "/pictures/offers"},
                          {0, "common_sale_img_title_name", "sale_title.png"},
                          {0, "common_sale_img_bg_name", "sale_backdrop.png"},
                          {0, "common_sale_img_btn_name", "sale_button.png"}});
}

void AddOffers(Call& call, UserGameDataContainer& data) {
  data.ev_labor_expose_list.clear();
  data.ev_optimove_expose_list.clear();
  const OfferRota rota = Advance(call);
  const Turn* turn = CurrentTurn(rota);
  if (!turn) return;
  DescribeSale(call.world, rota, data);
  const std::int64_t left =
      std::clamp<std::int64_t>(rota.endsAt - call.world.Now(), 0, turn->days * kDay);
  const int seconds = static_cast<int>(left);
  if (seconds == 0) return;
  if (turn->pid == 0) {
    BeginSale(call.world, seconds, data);
  } else if (!HasTakenAll(call.world, rota, *turn)) {
    data.ev_optimove_expose_list = PackagesOf(call.world, *turn);
    // A bonus counts as seen as soon as it opens, which must not cost the player the bonus.
    const bool isBonus =
        data.ev_optimove_expose_list.front().package_type == Products::kBonusPackageType;
    data.ev_optimove_expose_info = {.target_group = 1,
                                    .action_id = rota.turn,
                                    .is_view = rota.isViewed && !isBonus,
                                    .is_once = turn->isOnce,
                                    .is_before_coinshop = turn->isBeforeCoinShop,
                                    .pack_remain_time = seconds};
  }
}

// What has been taken of a sale is not sold again, and counts towards its draw.
void RebuildSale(Call& call, const UserGameDataToSave& copy) {
  const int seconds = std::max(copy.ev_labor_expose_info.pack_remain_time, 0);
  if (seconds == 0 && copy.ev_labor_purchase_list.empty()) return;
  const std::int64_t endsAt = call.world.Now() + seconds;
  OfferRota rota{.turn = kSaleTurn, .endsAt = endsAt, .nextAt = endsAt + OfferRota::kBetweenTwo};
  for (const auto& purchase : copy.ev_labor_purchase_list) rota.taken.push_back(purchase.pay_id);
  call.Save(OfferRota::kRecord, rota);
}

void NoteOfferSeen(Call& call) {
  OfferRota rota = LoadRota(call);
  rota.isViewed = true;
  call.Save(OfferRota::kRecord, rota);
}

// A bank holds as many coins as its package pays.
void OpenBank(Call& call, int number) {
  const auto* package = call.world.Catalogue().FindPackage(number + Products::kPiggyBankIdOffset);
  if (!package) return call.Save(kPiggyBank, PiggyBankInfoResult{});
  call.Save(kPiggyBank, PiggyBankInfoResult{.piggyNum = number,
                                            .piggyEachCoin = kCoinsOfAClear.at(number - 1),
                                            .piggyNeedCoin = package->coin});
}

// The game knows from which level on it may ask.
void GetPiggyBank(Call& call) {
  if (call.Load<PiggyBankInfoResult>(kPiggyBank).piggyNum == 0) OpenBank(call, 1);
  call.answer["piggyInfo"] = ToJson(call.Load<PiggyBankInfoResult>(kPiggyBank));
}

void FillPiggyBank(Call& call, const EndedLevel& ended) {
  auto bank = call.Load<PiggyBankInfoResult>(kPiggyBank);
  if (ended.grade == 0 || bank.piggyNum == 0) return;
  bank.piggySavedCoin = std::min(bank.piggySavedCoin + bank.piggyEachCoin, bank.piggyNeedCoin);
  call.Save(kPiggyBank, bank);
}

}  // namespace

bool IsTaken(Call& call, int pid) { return Holds(LoadRota(call).taken, pid); }

void NoteTaken(Call& call, int pid) {
  const int bank = call.Load<PiggyBankInfoResult>(kPiggyBank).piggyNum;
  if (bank != 0 && pid == bank + Products::kPiggyBankIdOffset) {
    return OpenBank(call, std::min<int>(bank + 1, kCoinsOfAClear.size()));
  }
  OfferRota rota = LoadRota(call);
  if (!Holds(rota.taken, pid)) rota.taken.push_back(pid);
  call.Save(OfferRota::kRecord, rota);
}

bool TakeSaleReward(Call& call) {
  OfferRota rota = LoadRota(call);
  if (!IsSaleFinished(call.world, rota)) throw Refusal("no reward is due");
  const bool isNew = !std::exchange(rota.isRewardDrawn, true);
  call.Save(OfferRota::kRecord, rota);
  return isNew;
}

void AddOfferCommands(CommandTable& table) {
  table.handlers.insert({
      {"get_piggy_info", GetPiggyBank},
      {"set_ev_optimove_view", NoteOfferSeen},
  });
  table.onGameInit.push_back(AddOffers);
  table.onRebuild.push_back(RebuildSale);
  table.onLevelEnd.push_back(FillPiggyBank);
}
