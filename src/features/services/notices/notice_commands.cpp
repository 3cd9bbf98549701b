// The reward that comes with a notice.
#include "net/command.h"
#include "net/network_manager.h"

void NetworkManager::ReqNotice(int nid, Callback<bool> onResult) {
  const auto answered = [this, onResult](const Reply& reply) {
    const bool isClaimed =
        NoticeHandler(reply[0]) && reply[1].is_structured() && reply[2].is_structured();
    if (isClaimed) ApplyRiders(reply);
    onResult(isClaimed);
  };
  Post(Command("set_notice_reward").Set("nid", nid).Then("user_info").Then("user_item"),
       {this, answered});
}
