// The reward for sharing.
#include "net/command.h"
#include "net/network_manager.h"

namespace {

// Given to onFail when there is no status from a reply: no user id, or no answer.
constexpr int kClaimNotAnswered = 9999;

}  // namespace

void NetworkManager::ClaimShareReward(Callback<int> onSuccess, Callback<int> onFail) {
  if (!HasUserId()) return onFail(kClaimNotAnswered);
  const auto answered = [this, onSuccess, onFail](const Reply& reply) {
    const int status = reply.Get<int>(0, "status_code");
    if (!reply.Succeeded()) return onFail(status);
    // Applied before onSuccess, so that the callback already sees what the reply changed.
    ApplyRiders(reply);
    onSuccess(status);
  };
  Send(Command("set_claim_hwshare").Then("user_info"), {this, answered},
       {this, [onFail] { onFail(kClaimNotAnswered); }}, "9999_CLAIM_SHARE_REWARD");
}
