// The reward that comes with a notice.
#include "features/services/notices/notice_claims.h"
#include "net/command.h"
#include "net/network_manager.h"

void NetworkManager::ReqNotice(int nid, Callback<bool> onResult, bool isRepeat) {
  const auto answered = [=, this](const Reply& reply) {
    // Counts as claimed only if the notice, the user info and the user items all came back.
    const bool isClaimed =
        NoticeHandler(reply[0]) && reply[1].is_structured() && reply[2].is_structured();
    if (isClaimed) ApplyRiders(reply);
    // A refusal settles the claim. Without an answer the note stays, for SettleUnheardClaims.
    if (reply.IsRefused()) NoticeClaims().Forget(nid);
    onResult(isClaimed);
  };
  Command command("set_notice_reward");
  Post(command.Set("nid", nid).Then("user_info").Then("user_item").Again(isRepeat),
       {this, answered});
}
