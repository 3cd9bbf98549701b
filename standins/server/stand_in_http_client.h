// The way to the stand-in server when it runs inside the game. A request for kHost is answered
// without any connection, in a later frame like a real one; any other goes on to the web. Tests
// make the server slow, absent, refusing or garbled here.
#pragma once

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/record.h"
#include "platform/http_client.h"

class Clock;
class Device;
class StandInServer;

enum class ServerFault {
  None,
  // With these the server never sees the request.
  Absent,
  Timeout,
  Refusal,
  Status500,
  HtmlPage,
  EmptyBody,
  EmptyList,
  TruncatedJson,
  WrongTypes,
  // The server does the work, but its answer never arrives.
  LostReply,
};

class StandInHttpClient final : public HttpClient {
 public:
  static constexpr const char* kHost = "https://stand-in.invalid";

  // Without `web`, every other address is out of reach.
  StandInHttpClient(StandInServer& server, const Clock& clock, const Device& device,
                    std::shared_ptr<HttpClient> web);

  void Send(HttpRequest request, Callback<const HttpResponse&> onDone) override;
  void Poll() override;

  // Applies from now on, to every request or only to those whose address or body holds `only`.
  void SetFault(ServerFault fault, std::string only = {});
  bool IsIdle() const { return answers.empty() && downloads.empty(); }
  // The recorded commands of that name, oldest first.
  std::vector<Json> Sent(std::string_view command) const;

  double latencySeconds = 0;
  bool isRecording = false;
  std::vector<HttpRequest> recorded;

 private:
  struct Answer {
    double dueAt;
    HttpResponse response;
    Callback<const HttpResponse&> onDone;
  };

  void Work(const HttpRequest& request, Callback<const HttpResponse&> onDone);
  HttpResponse Respond(const HttpRequest& request);

  StandInServer& server;
  const Clock& clock;
  const Device& device;
  std::shared_ptr<HttpClient> web;
  std::vector<Answer> answers;
  // Pictures have to be drawn first, and a frame has time for one.
  std::deque<std::pair<HttpRequest, Callback<const HttpResponse&>>> downloads;
  ServerFault fault = ServerFault::None;
  std::string faultyRequests;
};
