// One WebSocket message of Socket.IO protocol 5 over Engine.IO 4. Only text events of the main
// namespace are understood.
#pragma once

#include <string>
#include <string_view>

struct SocketIoPacket {
  enum class Kind { Ignored, Open, Close, Ping, Pong, Connect, Disconnect, Event, ConnectError };

  // Whatever makes no sense reads as Ignored.
  static SocketIoPacket Read(std::string_view text);
  std::string Text() const;

  Kind kind = Kind::Ignored;
  std::string event;
  // An event's first argument: a JSON string gives its content, and anything else its JSON text.
  // In Open and Connect, the session's id.
  std::string payload;
  // Of Open, in milliseconds: the server pings that often, and waits that long for the answer.
  int pingInterval = 25'000;
  int pingTimeout = 20'000;

  bool operator==(const SocketIoPacket&) const = default;
};
