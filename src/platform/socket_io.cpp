/*
 * Keeps one connection alive from Poll alone. Without a line, Poll waits for the deadline and then
 * opens one; with a line, it passes the messages through Handle, and Drop ends the line and times
 * the next try. The same deadline thus limits the handshake, the silence of a live connection and
 * the pause between tries. It starts at zero, so the first Poll connects at once.
 */
#include "platform/socket_io.h"

#include <algorithm>
#include <cmath>

#include "platform/safety.h"
#include "platform/socket_io_packet.h"
#include "platform/web_socket.h"

namespace {

using Kind = SocketIoPacket::Kind;

constexpr double kConnectSeconds = 10;
constexpr double kFirstPause = 0.5;
constexpr double kLongestPause = 10;

}  // namespace

SocketIo::SocketIo(WebSocketClient& client, const std::string& address,
                   std::string pinnedCertificate)
    : client(client),
      url(OriginOf(address) + "/socket.io/?EIO=4&transport=websocket"),
      pinnedCertificate(std::move(pinnedCertificate)) {}

SocketIo::~SocketIo() = default;

void SocketIo::On(const std::string& event, Callback<const std::string&> handler) {
  handlers[event] = std::move(handler);
}

bool SocketIo::Emit(const std::string& event, const std::string& text) {
  if (isConnected) line->Send(SocketIoPacket{Kind::Event, event, text}.Text());
  return isConnected;
}

void SocketIo::Poll(double now) {
  if (!line) {
    if (now < deadline) return;
    deadline = now + kConnectSeconds;
    line = client.Open(url, pinnedCertificate);
  }
  for (const std::string& message : line->Poll()) {
    Handle(SocketIoPacket::Read(message), now);
    // Handle may have dropped the line. What is left of its messages is discarded, and the code
    // below must not touch the null pointer.
    if (!line) return;
    // Messages extend the deadline only once connected, so a handshake that drags on still ends
    // after kConnectSeconds.
    if (isConnected) deadline = now + longestSilence;
  }
  if (line->IsClosed() || now > deadline) Drop(now);
}

void SocketIo::Handle(const SocketIoPacket& packet, double now) {
  switch (packet.kind) {
    case Kind::Open:
      // With the packet's defaults, (25000 + 20000) / 1000.0 gives 45 seconds.
      longestSilence = (packet.pingInterval + packet.pingTimeout) / 1000.0;
      return line->Send(SocketIoPacket{Kind::Connect}.Text());
    case Kind::Ping:
      return line->Send(SocketIoPacket{Kind::Pong}.Text());
    case Kind::Connect:
      if (std::exchange(isConnected, true)) return;
      onConnect();
      if (attempt > 0) onReconnect(std::exchange(attempt, 0));
      return;
    case Kind::Event:
      if (isConnected && handlers.contains(packet.event)) handlers[packet.event](packet.payload);
      return;
    case Kind::Close:
    case Kind::Disconnect:
    case Kind::ConnectError:
      return Drop(now);
    case Kind::Pong:
    case Kind::Ignored:
      return;
  }
}

void SocketIo::Drop(double now) {
  line.reset();
  // The pause doubles with each failure: 0.5, 1, 2, 4, 8, then 10 from the sixth on, where 16 is
  // cut.
  deadline = now + std::min(kLongestPause, std::ldexp(kFirstPause, attempt++));
  // Runs last, when the state is settled. A try that never connected is not reported.
  if (std::exchange(isConnected, false)) onDisconnect();
}
