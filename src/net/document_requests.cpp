// Requests whose callers want a reply in every case: a failure reads as a refusal.
#include "net/command.h"
#include "net/network_manager.h"
#include "net/unanswered_play.h"
#include "platform/http_client.h"

namespace {

Json WithErrorHandling(const HttpResponse& response) {
  if (response.IsSuccess()) {
    const auto document = ParseJson(response.body);
    // Whatever parses is passed on as it is, even when it is not a list. That is how a bare null
    // gets as far as Request.
    if (document) return std::move(*document);
    LogWarning("Exception : the reply is not JSON");
  } else if (response.IsTimeout()) {
    LogWarning("TimeoutException : {}", response.Problem());
  } else {
    LogWarning("WWWErrorException : {}", response.Problem());
  }
  return NetworkManager::GenerateErrorJson();
}

}  // namespace

// It has one element because callers look for `success` at position 0, as they would in a real
// reply.
Json NetworkManager::GenerateErrorJson() { return Json::array({{{"success", false}}}); }

// Each failed request starts the next with one attempt fewer, until one succeeds or none is left.
// Starting from 3, a success at the first try reports 2 left, at the second 1.
void NetworkManager::PostWWW(std::string message, std::string address, double seconds, int attempts,
                             Callback<const HttpResponse&, int> onResponse) {
  auto request =
      HttpRequest::PostForm(address.empty() ? serverURL : address, {{"commands", message}});
  // Every attempt gets the full time again, so 3 attempts of 10 seconds can take 30.
  request.connectTimeout = request.timeout = seconds;
  const auto done = [=, this](const HttpResponse& response) {
    // Only a failed web request is repeated. A body that is not JSON still counts as success here.
    if (response.IsSuccess() || attempts <= 1) return onResponse(response, attempts - 1);
    PostWWW(message, address, seconds, attempts - 1, onResponse);
  };
  Service<HttpClient>().Send(std::move(request), {this, done});
}

void NetworkManager::Post(const Command& command, ReplyCallback onReply, double seconds,
                          std::string address) {
  if (seconds == kClientTimeout) seconds = connectionTimeout + timeout;
  const auto send = [=, this](const ReplyCallback& onAnswer) {
    const int attempts = command.IsSentOnce() ? 1 : retry;
    const auto done = [=](const HttpResponse& response, int attemptsLeft) {
      // With 3 attempts, an answer to the first leaves 2, and 2 < 2 is false. An answer to the
      // second leaves 1, so it is marked as the reply to a repeat.
      const bool isToRepeat = command.IsRepeat() || attemptsLeft < attempts - 1;
      onAnswer(Reply(WithErrorHandling(response), isToRepeat));
    };
    PostWWW(command.Text(), address, seconds, attempts, {this, done});
  };
  UnansweredPlay::Instance()->Pass(command, {this, send}, onReply,
                                   {this, [onReply] { onReply(Reply(GenerateErrorJson())); }});
}

void NetworkManager::Request(const Command& command, ReplyCallback onReply,
                             Callback<std::string> onError, double seconds) {
  const auto answered = [onReply, onError](const Reply& reply) {
    // Timeouts and unreadable bodies do not reach `onError`: Post has already turned them into the
    // error document, which goes to `onReply`.
    reply.Document().is_null() ? onError("Json is NULL") : onReply(reply);
  };
  Post(command, {this, answered}, seconds);
}
