// The WebSocket protocol for either end of a connection, as bytes in and bytes out. It answers
// pings by itself, and gives up on a peer that breaks the rules, sends too much or reads nothing.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct wslay_event_context;

class WebSocketFrames {
 public:
  enum class End { Client, Server };

  static constexpr std::size_t kLargestMessage = 1 << 20;

  explicit WebSocketFrames(End end);
  WebSocketFrames(const WebSocketFrames&) = delete;
  WebSocketFrames& operator=(const WebSocketFrames&) = delete;
  ~WebSocketFrames();

  void Receive(std::string_view bytes);
  std::vector<std::string> TakeMessages() { return std::exchange(messages, {}); }
  void Send(std::string_view text);
  bool IsOver() const;

  // The owner writes these to the connection, and erases what has gone.
  std::string outgoing;

 private:
  struct Callbacks;

  wslay_event_context* context = nullptr;
  std::string_view incoming;
  std::vector<std::string> messages;
  bool isBroken = false;
};

// The HTTP exchange that comes first.
namespace WebSocketHandshake {

inline constexpr std::string_view kEndOfHead = "\r\n\r\n";
inline constexpr std::size_t kLargestHead = 16 << 10;

std::string NewKey();
// What a server must answer to that key.
std::string AcceptKeyFor(std::string_view key);
// Empty when there is none. `name` is in lower case.
std::string HeaderIn(std::string_view head, std::string_view name);

}  // namespace WebSocketHandshake
