/*
 * Stands in for the network: requests to kHost are answered by a server in the same process, and
 * others go to a real client if there is one and the internet is reachable. Send does the work at
 * once or queues a download for Poll. Either way the answer waits in `answers` until its time has
 * come, and Poll then hands it to the callback, so without regular calls to Poll no answer
 * arrives. Latency and faults are applied on the way, to try out how the game copes.
 */
#include "standins/server/stand_in_http_client.h"

#include <nlohmann/json.hpp>

#include "engine/clock.h"
#include "platform/device.h"
#include "standins/server/stand_in_server.h"

namespace {

using State = HttpResponse::State;

HttpResponse Unreachable() { return HttpResponse::Failed(State::Error, "no connection"); }
HttpResponse TimedOut() { return HttpResponse::Failed(State::TimedOut, "timed out"); }

bool IsForStandIn(std::string_view url) {
  // The slash keeps out a longer host name that merely begins with this one.
  return url.starts_with(std::string(StandInHttpClient::kHost) + "/");
}

// Takes only urls that IsForStandIn accepts, since it cuts off the host unchecked. What follows a
// question mark is dropped too.
std::string_view PathOf(std::string_view url) {
  url.remove_prefix(std::string_view(StandInHttpClient::kHost).size());
  return url.substr(0, url.find('?'));
}

// What the game gets to see of each fault. Timeout and LostReply look alike here; they differ in
// whether Respond lets the server do the work.
HttpResponse Spoiled(ServerFault fault) {
  switch (fault) {
    case ServerFault::Timeout:
    case ServerFault::LostReply:
      return TimedOut();
    case ServerFault::Refusal:
      return HttpResponse::Answered(200, R"([{"id":0,"success":false,"result":null}])");
    case ServerFault::Status500:
      return HttpResponse::Answered(500, "Internal Server Error");
    case ServerFault::HtmlPage:
      return HttpResponse::Answered(200, "<html><body>Please sign in</body></html>");
    case ServerFault::EmptyBody:
      return HttpResponse::Answered(200);
    case ServerFault::EmptyList:
      return HttpResponse::Answered(200, "[]");
    case ServerFault::TruncatedJson:
      return HttpResponse::Answered(200, R"([{"id":0,"success":true,"result":{"co)");
    case ServerFault::WrongTypes:
      return HttpResponse::Answered(
          200, R"([{"id":[],"success":"yes","result":7,"gameInfo":1,"lang":2},3,"four"])");
    case ServerFault::Absent:
    case ServerFault::None:
      break;
  }
  return Unreachable();
}

}  // namespace

StandInHttpClient::StandInHttpClient(StandInServer& server, const Clock& clock,
                                     const Device& device, std::shared_ptr<HttpClient> web)
    : server(server), clock(clock), device(device), web(std::move(web)) {
  server.host = kHost;
}

void StandInHttpClient::Send(HttpRequest request, Callback<const HttpResponse&> onDone) {
  // Copied before the branches below move the request away.
  if (isRecording) recorded.push_back(request);
  if (web && !IsForStandIn(request.url) && device.IsInternetReachable()) {
    web->Send(std::move(request), std::move(onDone));
  } else if (request.body.empty()) {
    // A request without a body counts as a download and is not worked on until a later Poll.
    downloads.emplace_back(std::move(request), std::move(onDone));
  } else {
    // The server works at once, so a result counts even if the game is closed in this very frame.
    Work(request, std::move(onDone));
  }
}

void StandInHttpClient::Work(const HttpRequest& request, Callback<const HttpResponse&> onDone) {
  const bool isReachable = device.IsInternetReachable() && IsForStandIn(request.url);
  HttpResponse response = isReachable ? Respond(request) : Unreachable();
  // The server has already done its work by now, so a slow request can time out for the game and
  // still have taken effect. A latency equal to the timeout still gets through.
  if (latencySeconds > request.timeout) response = TimedOut();
  // A timeout is reported when the request's own limit has passed, whatever caused it: with a
  // latency of 20 and a limit of 15, after 15 seconds.
  const double delay = response.state == State::TimedOut ? request.timeout : latencySeconds;
  answers.push_back({clock.Seconds() + delay, std::move(response), std::move(onDone)});
}

HttpResponse StandInHttpClient::Respond(const HttpRequest& request) {
  // A fault strikes only requests whose url or body contains the chosen text.
  const bool isFaulty = fault != ServerFault::None &&
                        (request.url + request.body).find(faultyRequests) != std::string::npos;
  // For LostReply the server must still answer, so that its records change although the game never
  // hears of it. Every other fault keeps the request from the server.
  if (isFaulty && fault != ServerFault::LostReply) return Spoiled(fault);
  HttpResponse response = server.Answer(PathOf(request.url), request.body);
  return isFaulty ? Spoiled(fault) : response;
}

void StandInHttpClient::Poll() {
  if (!downloads.empty()) {
    // One download for each Poll, so a long queue is spread over many calls.
    const auto [request, onDone] = std::move(downloads.front());
    downloads.pop_front();
    Work(request, onDone);
  }
  // Taken out first, because a callback may send the next request.
  const auto isDue = [now = clock.Seconds()](const Answer& answer) { return answer.dueAt <= now; };
  std::vector<Answer> due;
  for (Answer& answer : answers) {
    if (isDue(answer)) due.push_back(std::move(answer));
  }
  // Moving an answer out leaves the number in `dueAt` as it was, so the same test still finds it
  // here.
  std::erase_if(answers, isDue);
  // Called in the order in which the answers were queued, not by due time.
  for (const Answer& answer : due) answer.onDone(answer.response);
  if (web) web->Poll();
}

// Stays in force until it is set again, and an empty `only` is found in every request. Answers
// already waiting keep what they have.
void StandInHttpClient::SetFault(ServerFault newFault, std::string only) {
  fault = newFault;
  faultyRequests = std::move(only);
}

// Finds something only if recording was on when the requests were sent. The result keeps their
// order.
std::vector<Json> StandInHttpClient::Sent(std::string_view command) const {
  std::vector<Json> found;
  for (const HttpRequest& request : recorded) {
    for (const auto& [field, text] : DecodeForm(request.body)) {
      const auto message = ParseJson(text);
      if (field != "commands" || !message) continue;
      // A message may be a list of commands or a single one, which is wrapped so that both go
      // through the same loop.
      for (const Json& sent : message->is_array() ? *message : Json::array({*message})) {
        const Json* name = FindMember(sent, "cmd");
        if (name && *name == command) found.push_back(sent);
      }
    }
  }
  return found;
}
