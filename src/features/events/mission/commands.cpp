// The gift mission: how it stands, its start, and the claim of a gift.
#include "features/events/mission/stm_manger.h"
#include "net/command.h"
#include "net/network_manager.h"

namespace {

// Every outcome reaches `read`: a failure as an answer that holds nothing.
void Ask(NetworkManager& network, const Command& command, NetworkManager::ReplyCallback read) {
  const auto failed = [read, name = command.NameAt(0)] {
    LogWarning("{} FAILED", name);
    read(Reply(Json::array()));
  };
  network.Send(command, read, {&network, failed});
}

}  // namespace

void NetworkManager::ReqDulcieHappiness(Callback<const RawGetDulcieHappiness*> OnResult) {
  const auto read = [OnResult](const Reply& reply) {
    const auto status = reply.Get<std::optional<RawGetDulcieHappiness>>(0, "happinessInfo");
    OnResult(status ? &*status : nullptr);
  };
  Ask(*this, Command("get_dulcie_happiness"), {this, read});
}

void NetworkManager::ReqDulcieHappinessStart(Callback<const std::string&> OnResult) {
  const auto read = [OnResult](const Reply& reply) {
    OnResult(reply.Get<std::string>(0, "happinessGids"));
  };
  Ask(*this, Command("set_dulcie_happiness_start"), {this, read});
}

// It names no gift, so a repeat would take the next one that is due.
void NetworkManager::ReqSetDulcieHappiness(Callback<bool> OnResult) {
  const auto read = [OnResult](const Reply& reply) {
    const int code = reply.Get<int>(0, "code");
    const bool isClaimed = code == RawGetDulcieHappiness::kValid;
    if (reply.IsRefused() || (code != 0 && !isClaimed)) STMManger::Instance()->ForgetClaim();
    OnResult(isClaimed);
  };
  Ask(*this, Command("set_dulcie_happiness_reward").Once(), {this, read});
}
