// The coin sale, the piggy bank and the targeted offers.
#include "features/store/commands/verdicts.h"
#include "features/store/offers/offer_checkout.h"
#include "lobby/lobby.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "puzzle/level/game_play.h"

void NetworkManager::CheckSaleData() {
  // Runs on an answer with or without a result. New data is parsed first, so that the lobby and
  // the level, whichever exist, check against it.
  const auto answered = [this](const Reply& reply) {
    if (const Json* sale = reply.Result()) DataParseForNimbus_CoinSaleResult(*sale);
    if (const Ref<Lobby> lobby = Lobby::Existing()) lobby->CheckCoinSaleForLobby();
    if (const Ref<GamePlay> level = GamePlay::Existing()) level->CheckSale();
  };
  // The answer and the failure go through the same wait, which is a full one only in the lobby.
  const ServerWait wait = IsLobbyScene() ? ServerWait::Full() : ServerWait();
  Send(Command("get_coin_sale"), wait.Then(ReplyCallback(this, answered)),
       wait.Then(Callback<int>(this, &NetworkManager::OnFailed)), "8888_GET_SALE_COIN");
}

void NetworkManager::RequestPiggyBankInfo(Callback<const PiggyBankInfoResult&> onSuccess,
                                          Action onFail) {
  const auto answered = [onSuccess, onFail](const Reply& reply) {
    const Json* info = reply.Find(0, "piggyInfo");
    PiggyBankInfoResult bank;
    // A missing "piggyInfo" counts as a failure, and its null test must come before the
    // dereference.
    reply.AllSucceeded() && info&& ReadJson(*info, bank) ? onSuccess(bank) : onFail();
  };
  Send(Command("get_piggy_info"), {this, answered}, {this, onFail});
}

void NetworkManager::SendOptivmovePopupShow() { Send(Command("set_ev_optimove_view"), {}); }

void NetworkManager::SendOptivmoveBonusEarn(int pid, Action onComplete, Action onFail,
                                            bool isRepeat) {
  const auto answered = [=, this](const Reply& reply) {
    // A repeat whose first answer was lost comes back as a duplicate. It still goes on to the
    // riders and onComplete, since the riders hold the bonus.
    if (!reply.AllSucceeded() && !WasGrantedBefore(reply)) {
      // Other failures leave the claim in place.
      if (reply.IsRefused()) OfferCheckout::ForgetClaim(pid);
      return onFail();
    }
    // Riders go first, so that onComplete finds the player's data updated.
    ApplyRiders(reply);
    onComplete();
  };
  Command command("set_ev_optimove_bonus");
  Send(command.Set("pid", pid).Then("user_info").Then("user_item").Again(isRepeat),
       {this, answered}, {this, onFail});
}
