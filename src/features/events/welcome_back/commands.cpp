// The rewards of a player who has been away.
#include "core/game_global_data.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "platform/http_client.h"

// No failure handler is passed here, so a caller should not count on hearing back when the reply
// is lost.
void NetworkManager::ReqSetWelcomebackReward(Callback<bool> onResult) {
  Post(Command("set_ev_welcomeback_reward", Identity::WhenKnown, 1),
       {this, [onResult](const Reply& reply) { onResult(reply.Succeeded()); }});
}

// Not through Send: here a garbled answer still counts as an answer, and a missing one does not.
void NetworkManager::GetWelcomebackOver7daysInfo(Action handler, Action failAction) {
  const auto answered = [=, this](const HttpResponse& response, const std::string& cmd,
                                  int retries) {
    const auto document = ParseJson(response.body);
    // A bare number or string is valid JSON but no usable answer, so only an object or array
    // passes.
    if (!document || !document->is_structured()) {
      SendJsonListError(cmd, retries);
      // Set before failAction, so that the handler already finds the question marked as answered.
      // The failure path of SendMessage below leaves the flag alone.
      Globals().isResonseWelcomebackOver7days = true;
      return failAction();
    }
    const Reply reply(std::move(*document));
    const Json* calendar = reply.Find(0, "result");
    // An answer without a calendar is no failure: nothing is parsed and handler still runs.
    if (calendar && calendar->is_object()) DataParseForNimbus_WelcomebackOver7Days(*calendar);
    handler();
  };
  proxy.SendMessage(serverURL, Command("get_dormant_info").AsList().Text(), retry,
                    connectionTimeout, timeout, {this, answered}, {this, failAction});
}

void NetworkManager::SendClaimWelcomebackOver7Days(Callback<bool> OnResult) {
  // Both paths report to OnResult, so a lost connection reaches the caller as false.
  SendAndWait(Command("set_claim_dormant").AsList(),
              {this, [OnResult](const Reply& reply) { OnResult(reply.AllSucceeded()); }},
              {this, [OnResult] { OnResult(false); }});
}
