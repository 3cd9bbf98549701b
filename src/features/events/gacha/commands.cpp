// The capsule machines' state, and a draw.
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "features/events/gacha/gacha_state.h"
#include "features/store/lives/life_manager.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "lobby/lobby.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "platform/settings_store.h"

namespace {

constexpr std::size_t kElementsWithRiders = 3;

// A draw cannot be asked for again, and its timed rewards are the device's to grant. So the server
// numbers the draws and tells of its latest, and the device keeps the number of the last that it
// has heard of.
struct LatestDraw {
  bool isAwaited = false;
  // It has failed, and the server has not said yet whether it was made. No other draw may follow
  // until then, since the server tells only of the latest.
  bool isInDoubt = false;
};

std::string HeardDrawKey() { return "HeardGachaDraw_" + LocalDataManager::GetBRUID(); }

// Answers whether this device has missed that draw.
bool HearOfDraw(const Reply& reply) {
  SettingsStore& settings = Service<SettingsStore>();
  const int heard = settings.GetInt(HeardDrawKey(), -1);
  const int latest = reply.Get(0, "draw_number", -1);
  if (latest <= heard) return false;
  settings.SetInt(HeardDrawKey(), latest);
  return heard >= 0;
}

void GrantMissedDraw(const Reply& reply) {
  if (RunState<LatestDraw>().isAwaited || !HearOfDraw(reply)) return;
  for (const GachRewardList& capsule : reply.Get<std::vector<GachRewardList>>(0, "last_reward")) {
    if (GameUtils::IsTimedReward(capsule.reward_id)) {
      GameUtils::EarnItemByIID(capsule.reward_id, capsule.reward_num);
    }
  }
}

// What the answer leaves out stays as it was.
void ReadMachines(NetworkManager& network, const Reply& reply) {
  network.freeGachaRemaintime = reply.Get(0, "gacha_remain_time", network.freeGachaRemaintime);
  // Or the free capsule would be offered before the server has one.
  LifeManager::Instance()->StartServerSecond();
  network.salePayGacha = reply.Get(0, "sale_pay_gacha", network.salePayGacha);
  network.paidGachaCount = reply.Get(0, "paid_gacha_count", network.paidGachaCount);
}

void ReadState(NetworkManager& network, const Reply& reply) {
  if (reply[1].is_object()) network.DataParseForNimbus_GachaRewardItem(reply[1]);
  if (reply.Get(0, "id", -1) != 0) return;
  if (reply.Find(0, "gacha_remain_time")) Globals().isSuccessGachaNetwork = true;
  ReadMachines(network, reply);
  GrantMissedDraw(reply);
  network.is_tutorial = reply.Get(0, "is_tutorial", network.is_tutorial);
  network.gacha_free_since_ago = reply.Get(0, "gacha_free_since_ago", network.gacha_free_since_ago);
}

bool IsComplete(const Reply& reply) {
  return reply.Size() == kElementsWithRiders && reply.Succeeded(0) && reply.Succeeded(1) &&
         reply.Succeeded(2);
}

// A draw that failed may have happened all the same: then the machines have moved on, the coins are
// spent and the items are the player's.
Command AskHowItWent() { return Command("get_gacha_info").Then("user_info").Then("user_item"); }

bool CatchUp(NetworkManager& network, const Reply& reply) {
  if (!IsComplete(reply)) return false;
  RunState<LatestDraw>().isInDoubt = false;
  ReadMachines(network, reply);
  GrantMissedDraw(reply);
  network.ApplyRiders(reply);
  return true;
}

auto WhatIsOnOffer() {
  using namespace GachaState;
  return std::tuple(IsFreeDrawReady(), IsFreeCoinDrawDue(), CoinPrice());
}

// The next draw follows only if it is still the one that the player has agreed to.
void ClearUpDoubt(NetworkManager& network, const Action& drawNext, const Action& onFail) {
  const auto heard = [=, &network, agreedTo = WhatIsOnOffer()](const Reply& reply) {
    CatchUp(network, reply) && WhatIsOnOffer() == agreedTo ? drawNext() : onFail();
  };
  network.SendAndWait(AskHowItWent(), {&network, heard}, {&network, onFail});
}

}  // namespace

void NetworkManager::GetGatchStatus() {
  const auto complete = [] { Globals().isCompleteGachaNetwork = true; };
  if (!HasUserId()) return complete();
  const auto answered = [this, complete](const Reply& reply) {
    ReadState(*this, reply);
    const Ref<Lobby> lobby = Lobby::Existing();
    if (lobby && Globals().isSuccessGachaNetwork) lobby->CheckGachaTutorial();
    complete();
  };
  Send(Command("get_gacha_info").Then("get_spec_gacha"), {this, answered}, {this, complete},
       "8888_ITEM_USE");
}

void NetworkManager::SetGatchStatus(GachaType gachaType, Action OnSuccess, Action OnFail) {
  if (!HasUserId()) return OnFail();
  // The event sale's draw has no number, so it hides no other and is never taken for a missed one.
  const bool isNumbered = gachaType != GachaType::REWARD_FREE_PREMIUM;
  LatestDraw& latest = RunState<LatestDraw>();
  if (isNumbered && latest.isInDoubt) {
    const auto draw = [=, this] { SetGatchStatus(gachaType, OnSuccess, OnFail); };
    return ClearUpDoubt(*this, {this, draw}, OnFail);
  }
  const auto failed = [this, isNumbered, &latest, OnFail] {
    latest.isAwaited = false;
    latest.isInDoubt |= isNumbered;
    Send(AskHowItWent(), {this, [this](const Reply& reply) { CatchUp(*this, reply); }});
    OnFail();
  };
  const auto answered = [this, isNumbered, &latest, OnSuccess, failed](const Reply& reply) {
    if (!isNumbered && reply.IsRefused()) EventSaleManager::Instance()->RewardComplete();
    if (!IsComplete(reply)) return failed();
    latest.isAwaited = false;
    HearOfDraw(reply);
    DatatParseForNimbus_MyGachaReward(reply[0]);
    myGachaRewardList = myAllRewardList->reward;
    ReadMachines(*this, reply);
    ApplyRiders(reply);
    OnSuccess();
  };
  latest.isAwaited = isNumbered;
  // Nothing tells a repeat from a second draw, which would be charged too.
  Command command("set_gacha");
  command.Set("flag", std::to_string(static_cast<int>(gachaType))).Once();
  SendAndWait(command.Then("user_info").Then("user_item"), {this, answered}, {this, failed},
              "8888_COIN_BUY");
}
