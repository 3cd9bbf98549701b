// Lives travel between friends through the server's inbox.
#include "net/command.h"
#include "net/network_manager.h"

namespace {

// The shape of one entry of the reply: its "result" member holds the messages.
struct ItemMessage {
  std::vector<MessageInfo_Json> result;
  RECORD_FIELDS(result)
};

// Sends a command whose reply matters only as a yes or no. A failed call and a reply that refuses
// both end in `failed`, which informs the manager before the caller; a refusal carries
// kFailureOther as its code. The actions are captured by value because the answer may come after
// this function has returned.
void SendForConfirmation(NetworkManager& network, const Command& command, Action onSuccess = {},
                         Action onFail = {}) {
  const auto failed = [&network, onFail](int code) {
    network.OnFailed(code);
    onFail();
  };
  const auto answered = [onSuccess, failed](const Reply& reply) {
    reply.Succeeded() ? onSuccess() : failed(kFailureOther);
  };
  network.Send(command, {&network, answered}, {&network, failed});
}

}  // namespace

// `onDone` runs after a failure too, with the list left as it was, so it means that the attempt is
// over and not that the list is new.
void NetworkManager::GetMessageList(Action onDone) {
  const auto answered = [onDone](const Reply& reply) {
    for (std::size_t position = 0; position < reply.Size(); ++position) {
      const Json* list = reply.Result(position);
      // The first entry whose result is an array is taken as the list. With an object at position
      // 0 and an array at 1, the second replaces the list; an empty array also counts and empties
      // it.
      if (!list || !list->is_array()) continue;
      messageList() = FromJson<ItemMessage>(reply[position]).result;
      break;
    }
    onDone();
  };
  Send(Command("message_get"), {this, answered}, {this, onDone});
}

void NetworkManager::GetLifeByMessageForNetwork(int mid, Action onSuccess, Action onFail) {
  SendForConfirmation(*this, Command("message_receipt").Set("mid", mid), std::move(onSuccess),
                      std::move(onFail));
}

void NetworkManager::FaceBookAppRequestServer(const std::string& recvURL, int messageType,
                                              int messageForm) {
  SendForConfirmation(*this, Command("message_send")
                                 .Set("recvURL", recvURL)
                                 .Set("message_type", messageType)
                                 .Set("message_form", messageForm));
}

void NetworkManager::FaceBookInviteAppRequestServer(const std::string& recvURL) {
  SendForConfirmation(*this, Command("message_invite").Set("recvURL", recvURL));
}

void NetworkManager::LifeSendNetwork(const std::string& to, Action onSuccess, Action onFail) {
  // Made with Identity::None, this command gets its device, version and BRUID from the call below.
  Command command("social_life", Identity::None);
  AddDeviceAndVersionAndBRUID(command.Set("to", to).Params());
  SendForConfirmation(*this, command, std::move(onSuccess), std::move(onFail));
}
