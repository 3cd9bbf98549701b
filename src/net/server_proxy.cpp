/*
 * Posts a message as a form and sees it through to one success or one final failure. SendMessage
 * packs everything into a Sending, Attempt sends it, and Complete reports the outcome and then
 * either hands over the response, calls Attempt again or gives up. The Sending is shared with the
 * pending response callback, which keeps it alive between attempts. All state of a message lies
 * there and none in the proxy, so messages do not disturb one another.
 */
#include "net/server_proxy.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "engine/clock.h"
#include "engine/run.h"
#include "net/network_manager.h"
#include "platform/http_client.h"

namespace {

using State = HttpResponse::State;

std::string NameOf(const Json& command) {
  const Json* name = FindMember(command, "cmd");
  return name ? FromJson<std::string>(*name) : std::string();
}

// Names a message for the reports. An array of two commands, "item_buy" and "user_info", gives
// "item_buy/user_info"; a lone object gives its own name, and text that does not parse gives an
// empty label.
std::string LabelOf(std::string_view message) {
  const auto document = ParseJson(message);
  if (!document) return {};
  if (!document->is_array()) return NameOf(*document);
  std::string label;
  for (std::size_t position = 0; position < document->size(); ++position) {
    const std::string name = NameOf((*document)[position]);
    if (!name.empty()) label += (position > 0 ? "/" : "") + name;
  }
  return label;
}

// Reporting the delivery of a report would never end.
bool IsQuiet(std::string_view label) { return label == "appevent" || label == "appevent_server"; }

// The number after the command tells the kinds of outcome apart, and the last one is the retry
// count. Status 503 on the second retry of "item_buy" gives "[item_buy]_22_Error_Code503_2".
// Success is tested first, so a Finished response that reaches the switch is one the server
// refused or left without a status.
std::string OutcomeEvent(const std::string& cmd, const HttpResponse& response, int retries) {
  if (response.IsSuccess()) return fmt::format("[{0}]_1_Success_{1}", cmd, retries);
  switch (response.state) {
    case State::Finished:
      return response.status == 0
                 ? fmt::format("[{0}]_20_Error_NullHTTPResponse_{1}", cmd, retries)
                 : fmt::format("[{0}]_22_Error_Code{1}_{2}", cmd, response.status, retries);
    case State::Aborted:
      return fmt::format("[{0}]_50_Aborted_{1}", cmd, retries);
    case State::ConnectionTimedOut:
      return fmt::format("[{0}]_31_ConnectionTimeout_{1}", cmd, retries);
    case State::TimedOut:
      return fmt::format("[{0}]_30_Timeout_{1}", cmd, retries);
    case State::Error:
      break;
  }
  return fmt::format("[{0}]_21_Error_HTTPRequestStates.Error_{1}", cmd, retries);
}

}  // namespace

// One message on its way, with its callbacks and its own count of retries.
struct ServerProxy::Sending {
  HttpRequest request;
  std::string cmd;
  std::string errorLabel;
  SuccessCallback onSuccess;
  Callback<int> onFailure;
  // Attempts beyond the first: 2 allows three in all.
  int retriesAllowed = 0;
  int retryCount = 0;
  double startTime = 0;
};

void ServerProxy::SendMessage(std::string uri, std::string message, int retries,
                              double connectTimeout, double totalTimeout, SuccessCallback onSuccess,
                              Callback<int> onFailure, std::string errorLabel) {
  // The message is copied into the form, not moved, because LabelOf still has to read it below.
  auto request = HttpRequest::PostForm(std::move(uri), {{"commands", message}});
  request.connectTimeout = connectTimeout;
  request.timeout = totalTimeout;
  Attempt(std::make_shared<Sending>(Sending{.request = std::move(request),
                                            .cmd = LabelOf(message),
                                            .errorLabel = std::move(errorLabel),
                                            .onSuccess = std::move(onSuccess),
                                            .onFailure = std::move(onFailure),
                                            .retriesAllowed = retries}));
}

void ServerProxy::Attempt(const std::shared_ptr<Sending>& sending) {
  if (!sending->cmd.empty() && !IsQuiet(sending->cmd)) {
    NetworkManager::SendNetworkLog(
        fmt::format("[{0}]_0_ServerCall_{1}", sending->cmd, sending->retryCount), "0");
  }
  // Set anew for each attempt, so the reported time covers that attempt alone and not the retries
  // before it.
  sending->startTime = RealTime();
  Service<HttpClient>().Send(
      sending->request,
      {this, [this, sending](const HttpResponse& response) { Complete(sending, response); }});
}

// The outcome is reported before the count goes up, so it carries the same number as the
// ServerCall event of its attempt. With two retries allowed, failures at counts 0 and 1 lead to
// another attempt, and the failure at count 2 calls onFailure.
void ServerProxy::Complete(const std::shared_ptr<Sending>& sending, const HttpResponse& response) {
  if (!IsQuiet(sending->cmd)) {
    const double elapsed = RealTime() - sending->startTime;
    NetworkManager::SendNetworkLog(OutcomeEvent(sending->cmd, response, sending->retryCount),
                                   fmt::format("{:.3f}", elapsed));
    if (bShowLog) LogOutcome(*sending, response, elapsed);
  }

  if (response.IsSuccess()) {
    sending->onSuccess(response, sending->cmd, sending->retryCount);
  } else if (sending->retryCount < sending->retriesAllowed) {
    ++sending->retryCount;
    if (bShowLog) LogWarning("[ServerProxy] {0} : Retry {1}", sending->cmd, sending->retryCount);
    // Sent again at once, with no pause between attempts.
    Attempt(sending);
  } else {
    sending->onFailure(response.IsTimeout() ? kFailureTimedOut : kFailureOther);
  }
}

void ServerProxy::LogOutcome(const Sending& sending, const HttpResponse& response,
                             double elapsed) const {
  const std::string& cmd = sending.cmd;
  if (response.IsSuccess()) {
    return LogInfo("[ServerProxy] {0} Success {1} at {2}", cmd, sending.retryCount, elapsed);
  }
  switch (response.state) {
    case State::Finished:
      return LogInfo("[ServerProxy] Error : {}", cmd);
    case State::Error:
      return LogWarning("[ServerProxy] {0} : Error - {1} [{2}]", cmd,
                        response.error.empty() ? "No Exception" : response.error,
                        sending.errorLabel);
    case State::Aborted:
      return LogInfo("[ServerProxy] _Aborted_ : {}", cmd);
    case State::ConnectionTimedOut:
      return LogInfo("[ServerProxy] _ConnectionTimeout_ : {}", cmd);
    case State::TimedOut:
      // The time shown here is the limit that was set for the request, not the time that passed.
      return LogInfo("[ServerProxy] _Timeout_ : {0} time:{1}", cmd, sending.request.timeout);
  }
}
