// Getting play to the server, now or later.
#include "net/command.h"
#include "net/network_manager.h"
#include "net/offline_data_manager.h"

// The params are copied into `queue`, since the command itself may be gone by the time an answer
// comes. Riders are not kept, so `kind` has to tell what the params belong to.
void NetworkManager::SendOrQueue(const Command& command, EnumOfflineDataType kind,
                                 ReplyCallback onAccepted, std::string_view label) {
  const auto queue = [kind, params = command.Params()] {
    OfflineDataManager::Instance()->AddOfflineData(kind, params);
  };
  if (!CanSendPlay()) return queue();
  const auto answered = [queue, onAccepted](const Reply& reply) {
    // A refusal queues the play just as silence does.
    reply.Succeeded() ? onAccepted(reply) : queue();
  };
  Send(command, {this, answered}, {this, queue}, label);
}

void NetworkManager::SyncLocalData(Callback<bool> onComplete, Action onFail) {
  const auto failed = [this, onFail](int code) {
    LogInfo("CallforLocalDataByCourier error {}", code);
    ShowLoadingAnimation(false);
    onFail();
  };
  const auto answered = [onComplete, failed](const Reply& reply) {
    // One refusing element fails the whole sync, even if the others were accepted.
    reply.AllSucceeded() ? onComplete(true) : failed(kFailureOther);
  };
  // This calls SendText, not Send, so it does not wait for UnansweredPlay.
  SendText(OfflineDataManager::Instance()->GetOfflineDataToString(),
           {retry, connectionTimeout, timeout}, {this, answered}, {this, failed}, {});
}
