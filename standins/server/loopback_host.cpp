#include "standins/server/loopback_host.h"

#include <httplib.h>

#include <chrono>
#include <stdexcept>

#include "platform/http_client.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/teams/loopback_chat_host.h"

namespace {

constexpr const char* kLoopback = "127.0.0.1";
constexpr std::size_t kLargestRequest = 16 << 20;
constexpr std::chrono::seconds kLongestUpload{10};
// Each is held by one request, however slowly that arrives.
constexpr int kWorkers = 64;
constexpr int kForbidden = 403;

// The library's default would let a second server share the port and take half the requests.
void AllowQuickRestart(int socket) {
  const int yes = 1;
  setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
}

// A browser lets any web page post to this machine, but it names that page as the Origin, or the
// page's own host as the Host. The game sends no Origin.
bool IsFromThisMachine(const httplib::Request& request, int port) {
  const std::string host = request.get_header_value("Host");
  const auto is = [&](const std::string& name) {
    return host == name || host == name + ":" + std::to_string(port);
  };
  return !request.has_header("Origin") && (is(kLoopback) || is("localhost"));
}

}  // namespace

LoopbackHost::LoopbackHost(StandInServer& server, int wantedPort, int chatPort)
    : http(std::make_unique<httplib::Server>()), port(wantedPort) {
  const auto answer = [this, &server](const std::string& path, const std::string& body,
                                      httplib::Response& response) {
    const std::lock_guard lock(oneAtATime);
    const HttpResponse result = server.Answer(path, body);
    response.status = result.status;
    const bool isPicture = result.body.starts_with("\x89PNG");
    response.set_content(result.body, isPicture ? "image/png" : "text/plain; charset=utf-8");
  };
  http->set_pre_routing_handler(
      [this](const httplib::Request& request, httplib::Response& response) {
        if (IsFromThisMachine(request, port)) return httplib::Server::HandlerResponse::Unhandled;
        response.status = kForbidden;
        return httplib::Server::HandlerResponse::Handled;
      });
  http->Get(".*", [answer](const httplib::Request& request, httplib::Response& response) {
    answer(request.path, {}, response);
  });
  // The body is read here because the library refuses forms over 8 KB, which a queue soon is.
  http->Post(".*", [answer](const httplib::Request& request, httplib::Response& response,
                            const httplib::ContentReader& read) {
    std::string body;
    const auto deadline = std::chrono::steady_clock::now() + kLongestUpload;
    const auto append = [&](const char* bytes, std::size_t count) {
      body.append(bytes, count);
      return body.size() <= kLargestRequest && std::chrono::steady_clock::now() < deadline;
    };
    if (!request.is_multipart_form_data() && read(append)) {
      answer(request.path, body, response);
    } else {
      response.status = 400;
    }
  });
  http->set_socket_options(AllowQuickRestart);
  http->set_keep_alive_max_count(1);
  http->new_task_queue = [] { return new httplib::ThreadPool(kWorkers); };

  if (port == 0) {
    port = http->bind_to_any_port(kLoopback);
  } else if (!http->bind_to_port(kLoopback, port)) {
    port = -1;
  }
  if (port < 0) throw std::runtime_error("cannot listen on port " + std::to_string(wantedPort));
  server.host = Address();
  chat = std::make_unique<LoopbackChatHost>(server.GetWorld(), oneAtATime, chatPort);
  listener = std::thread([this] { http->listen_after_bind(); });
  // A server that is not running yet would miss being stopped.
  while (!http->is_running()) std::this_thread::yield();
}

LoopbackHost::~LoopbackHost() {
  http->stop();
  listener.join();
}

std::string LoopbackHost::Address() const {
  return std::string("http://") + kLoopback + ":" + std::to_string(port);
}
