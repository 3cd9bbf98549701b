#include "standins/server/teams/loopback_chat_host.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <list>
#include <optional>
#include <stdexcept>

#include "platform/web_socket_frames.h"
#include "standins/server/teams/chat_session.h"
#include "standins/server/world.h"

namespace {

using namespace WebSocketHandshake;

// What a command has posted reaches the rooms at the next of these beats.
constexpr int kBeatMilliseconds = 50;
constexpr int kHandshakeSeconds = 10;

// EINTR counts as well, since both only mean trying again at the next beat. Ask right after the
// failed call, before anything else can change errno.
bool WouldBlock() { return errno == EAGAIN || errno == EINTR; }

}  // namespace

// Owns its socket and closes it at the end, so it must not be copied; the list in Serve builds it
// in place.
class LoopbackChatHost::Connection {
 public:
  Connection(World& world, int socket) : socket(socket), world(world), acceptedAt(world.Now()) {}
  ~Connection() { close(socket); }

  // Answers false once it is over.
  bool Exchange() {
    if (!Read()) return false;
    // Until there is a session, only the time since accepting counts: after 9 seconds the
    // connection stays, after 10 it goes.
    if (!session) return world.Now() - acceptedAt < kHandshakeSeconds;
    for (const std::string& message : frames.TakeMessages()) session->Receive(message);
    // Asked for even when nothing came in, because other players' posts wait here too.
    for (const std::string& message : session->TakeMessages()) frames.Send(message);
    return Write() && !frames.IsOver() && !session->IsOver();
  }

  const int socket;

 private:
  bool Read() {
    std::array<char, 16 << 10> chunk;
    const ssize_t count = recv(socket, chunk.data(), chunk.size(), 0);
    // A count of 0 means that the other end has closed. A negative one ends the connection too,
    // unless there was merely nothing to read.
    if (count <= 0) return count < 0 && WouldBlock();
    const std::string_view bytes(chunk.data(), count);
    if (!session) return ReadHead(bytes);
    frames.Receive(bytes);
    return true;
  }

  bool ReadHead(std::string_view bytes) {
    head += bytes;
    // The head may come in pieces. A client sends no frames before it has the answer, so the blank
    // line is the last thing to arrive.
    if (!head.ends_with(kEndOfHead)) return head.size() <= kLargestHead;
    const std::string key = HeaderIn(head, "sec-websocket-key");
    // A browser lets any web page open a WebSocket to this machine, but names the page as Origin.
    if (key.empty() || !HeaderIn(head, "origin").empty()) return false;
    // Set before the session exists, so that no frame can be queued ahead of this answer.
    frames.outgoing =
        "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
        "Sec-WebSocket-Accept: " +
        AcceptKeyFor(key) + std::string(kEndOfHead);
    session.emplace(world);
    return true;
  }

  bool Write() {
    std::string& bytes = frames.outgoing;
    if (bytes.empty()) return true;
    // Without MSG_NOSIGNAL, writing to a client that has gone would raise SIGPIPE and end the
    // process.
    const ssize_t count = send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (count < 0) return WouldBlock();
    // The socket may take only a part: of 1000 bytes with 600 taken, the last 400 wait for the
    // next beat.
    bytes.erase(0, count);
    return true;
  }

  World& world;
  std::int64_t acceptedAt;
  std::string head;
  WebSocketFrames frames{WebSocketFrames::End::Server};
  std::optional<ChatSession> session;
};

LoopbackChatHost::LoopbackChatHost(World& world, std::mutex& oneAtATime, int wantedPort)
    : world(world),
      oneAtATime(oneAtATime),
      listener(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
  const int yes = 1;
  setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in address{
      .sin_family = AF_INET, .sin_port = htons(wantedPort), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  auto* any = reinterpret_cast<sockaddr*>(&address);
  socklen_t size = sizeof address;
  // With port 0 the system picks one at bind, and getsockname writes it into `address`, where
  // `port` is read from.
  if (bind(listener, any, size) != 0 || listen(listener, SOMAXCONN) != 0 ||
      getsockname(listener, any, &size) != 0) {
    close(listener);
    throw std::runtime_error("cannot listen on port " + std::to_string(wantedPort));
  }
  port = ntohs(address.sin_port);
  world.chatUrl = Address();
  // Started last, because Serve uses the listener at once and a throw above must leave no thread
  // behind.
  thread = std::jthread([this](const std::stop_token& stop) { Serve(stop); });
}

LoopbackChatHost::~LoopbackChatHost() {
  // Serve notices the stop at the end of its beat and may need the lock to get there, so whoever
  // destroys the host must not hold `oneAtATime`. The listener is closed only after the join, as
  // Serve polls it until then.
  thread.request_stop();
  thread.join();
  close(listener);
}

std::string LoopbackChatHost::Address() const { return "http://127.0.0.1:" + std::to_string(port); }

void LoopbackChatHost::Serve(const std::stop_token& stop) {
  std::list<Connection> connections;
  while (!stop.stop_requested()) {
    std::vector<pollfd> watched{{listener, POLLIN}};
    for (const Connection& connection : connections) watched.push_back({connection.socket, POLLIN});
    // Waits without the lock, so that others can use the world meanwhile. The result is not
    // needed: no socket blocks, so each is simply tried.
    poll(watched.data(), watched.size(), kBeatMilliseconds);

    const std::lock_guard lock(oneAtATime);
    const int accepted = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (accepted >= 0) connections.emplace_back(world, accepted);
    connections.remove_if([](Connection& connection) { return !connection.Exchange(); });
  }
}
