// Claiming what a watched video pays, and telling the server about advertisements.
#include "analytics/facebook_manager.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "net/unanswered_play.h"

namespace {

// viewsLeft refers to the client's own count, which falls before the request goes out: with 3
// views left, code that asks during the request already sees 2. onFailed serves both a reply
// without success and a request that fails as a whole.
void Claim(const Command& command, int& viewsLeft, Action onSuccessed, const Action& onFailed) {
  --viewsLeft;
  const Ref<NetworkManager> client = NetworkManager::Instance();
  const auto answered = [=](const Reply& reply) { reply.Succeeded() ? onSuccessed() : onFailed(); };
  client->SendAndWait(command, {client, answered}, {client, onFailed});
}

Command BoosterClaim(std::string_view name, int rewardID) {
  Command command(name);
  // The reward is named only for a player with a user id; otherwise the command goes out without
  // it.
  if (NetworkManager::HasUserId()) command.Set("reward_id", rewardID);
  return command;
}

}  // namespace

void NetworkManager::WatchingAdForLife(Action onSuccessed, Action onFailed) {
  Claim(Command("life_view_ad"), ad_life_available_cnt(), std::move(onSuccessed), onFailed);
}

void NetworkManager::WatchingAdForBooster(int rewardID, Action onSuccessed, Action onFailed) {
  Claim(BoosterClaim("game_fail_view_ad", rewardID), ad_booster_available_cnt(),
        std::move(onSuccessed), onFailed);
}

void NetworkManager::WatchingAdForBooster_Treasure(int rewardID, Action onSuccessed,
                                                   Action onFailed) {
  Claim(BoosterClaim("game_fail_tbox_view_ad", rewardID), ad_game_fail_tbox_available_cnt(),
        std::move(onSuccessed), onFailed);
}

// Does not go through Claim, because it fetches the player's record in the same request and stores
// it before reporting success.
void NetworkManager::WatchingAdForCOIN(Action onSuccessed, Action onFailed) {
  --ad_coin_available_cnt();
  const auto answered = [=, this](const Reply& reply) {
    if (!reply.Succeeded()) return onFailed();
    // Index 1 is the chained "user_info", after "coin_view_ad" at 0. The record is stored before
    // onSuccessed runs, so the callback finds the new one. If it is absent, the claim still counts
    // as a success.
    if (const Json* player = reply.Result(1)) {
      SetUserInfo(*player);
      FacebookManager::SendAppEventCoinEarned(1, "AD Watching Reward");
    }
    onSuccessed();
  };
  SendAndWait(Command("coin_view_ad").Then("user_info").Once(), {this, answered}, {this, onFailed});
}

void NetworkManager::SendEarnIngameBoosterByAD(int rewardID, int flag, Callback<bool> onFinished) {
  constexpr auto kPurchase = UnansweredPlay::Purchase::StartBooster;
  Command command("game_booster_view_ad", Identity::PlainId);
  command.Set("flag", flag).Set("reward_id", rewardID).Once();
  std::string hash;
  // With flag 1 the request carries the hash kept for the start booster's purchase and is marked
  // as a repeat if that purchase was already kept. With another flag it carries no hash and no
  // such mark.
  if (flag == 1) {
    command.Again(UnansweredPlay::IsKept(kPurchase));
    hash = UnansweredPlay::KeptHashOf(kPurchase);
    command.Set("hash", hash);
  }
  // The repeat mark is copied into the handler, since the local command is gone by the time the
  // answer arrives.
  const auto answered = [=, this, isAgain = command.IsRepeat()](const Reply& reply) {
    // Success and refusal both settle the purchase, so its hash is dropped. After another failure
    // the hash is kept, and the next attempt can send the same one.
    if (reply.Succeeded() || reply.IsRefused()) UnansweredPlay::ForgetKeptHash(hash);
    onFinished(reply.Succeeded());
    // Only the server knows whether it has taken the price now or the first time.
    if (isAgain) RenewStock();
  };
  Send(command, {this, answered}, {this, [onFinished] { onFinished(false); }});
}

void NetworkManager::WatchingInterstitialPlay() { Send(Command("game_play_view_ad"), {}); }

void NetworkManager::WatchingInterstitialQuit() {
  Send(Command("game_quit_view_ad", HasUserId() ? Identity::PlainId : Identity::None), {});
}

void NetworkManager::Statistics_WatchingAD(GameConstant::ADType adType,
                                           GameConstant::ADActionType act, int level) {
  // Both enums go out as plain integers, so renumbering either would change the meaning of what
  // the server receives.
  RequestSend(Command("action_ad")
                  .Set("action_type", static_cast<int>(adType))
                  .Set("action_act", static_cast<int>(act))
                  .Set("gid", level));
}

void NetworkManager::SetAdLog(GameConstant::ADType adType, bool isAdStart, std::string_view log1,
                              std::string_view log2, std::string_view log3) {
  // log_type is 0 for a start and 1 otherwise, the reverse of the flag's own value.
  RequestSend(Command("set_ad_log", Identity::Always)
                  .Set("game_level", userInfo()->game_level)
                  .Set("ad_type", static_cast<int>(adType))
                  .Set("log_1", log1)
                  .Set("log_2", log2)
                  .Set("log_3", log3)
                  .Set("log_type", isAdStart ? 0 : 1));
}
