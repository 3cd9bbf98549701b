// A web that answers what the test tells it to, in the next frame.
#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/run.h"
#include "platform/http_client.h"

class ScriptedWeb final : public HttpClient {
 public:
  // Takes over the addresses that begin with the host.
  static ScriptedWeb& Install(std::string host) {
    auto web = std::make_shared<ScriptedWeb>();
    web->host = std::move(host);
    Provide<HttpClient>(web);
    return *web;
  }

  void Send(HttpRequest request, Callback<const HttpResponse&> onDone) override {
    if (!request.url.starts_with(host)) return;
    requests.push_back(std::move(request));
    waiting.push_back(std::move(onDone));
  }

  void Poll() override {
    for (const auto& onDone : std::exchange(waiting, {})) {
      HttpResponse response{.state = HttpResponse::State::TimedOut};
      if (!bodies.empty()) {
        response = {.status = 200, .body = bodies.front()};
        bodies.pop_front();
      }
      onDone(response);
    }
  }

  std::deque<std::string> bodies;  // When they run out, requests time out.
  std::vector<HttpRequest> requests;

 private:
  std::string host;
  std::vector<Callback<const HttpResponse&>> waiting;
};
