// Getting play to the server, now or later.
#include "net/command.h"
#include "net/network_manager.h"
#include "net/offline_data_manager.h"
#include "net/unanswered_play.h"

bool NetworkManager::QueuePlay(EnumOfflineDataType kind, const Json& params) {
  const auto queue = OfflineDataManager::Instance();
  if (CanSendPlay() && !queue->IsOfflineDataExist()) return false;
  queue->AddOfflineData(kind, params);
  if (CanSendPlay()) queue->SyncOfflineData();
  return true;
}

void NetworkManager::SendOrQueue(const Command& command, EnumOfflineDataType kind,
                                 ReplyCallback onAccepted, std::string_view label) {
  if (QueuePlay(kind, command.Params())) return;
  const auto play = UnansweredPlay::Instance();
  const int ticket = play->KeepUntilAnswered(kind, command.Params());
  const auto answered = [=, count = play->Count()](const Reply& reply) {
    play->Settle(ticket, reply.Succeeded());
    // An answer that does not know of all play would set the device back.
    const bool isCurrent = play->IsAllHeard() && count == play->Count();
    if (reply.Succeeded() && isCurrent) onAccepted(reply);
  };
  // The server cannot tell a repeated use from a second one, so repeating is left to the queue.
  const int retries = kind == EnumOfflineDataType::item_use ? 0 : retry;
  SendText(command.Text(), {retries, connectionTimeout, timeout}, {this, answered},
           {this, [=] { play->Settle(ticket, false); }}, label);
}

void NetworkManager::AskForStock(ReplyCallback onReply, Callback<int> onFailure) {
  SendText(Command("user_item").Text(), {retry, connectionTimeout, timeout}, std::move(onReply),
           std::move(onFailure), {});
}

void NetworkManager::SyncLocalData(Callback<bool> onComplete, Action onFail) {
  const auto failed = [onFail](int code) {
    LogInfo("CallforLocalDataByCourier error {}", code);
    onFail();
  };
  const auto answered = [onComplete, failed](const Reply& reply) {
    reply.AllSucceeded() ? onComplete(true) : failed(kFailureOther);
  };
  const auto queue = OfflineDataManager::Instance();
  SendText(queue->GetOfflineDataToString(),
           {queue->SpendsItems() ? 0 : retry, connectionTimeout, timeout}, {this, answered},
           {this, failed}, {});
}
