// A Socket.IO client: named events to and from one server, over a WebSocket. It connects by itself,
// and again whenever the line drops or falls silent, waiting longer after each failure.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/callback.h"

class WebSocket;
class WebSocketClient;
struct SocketIoPacket;

class SocketIo {
 public:
  // Of `address` only the origin counts. The client must outlast the last Poll.
  SocketIo(WebSocketClient& client, const std::string& address, std::string pinnedCertificate);
  ~SocketIo();

  // The handler gets the event's argument as text.
  void On(const std::string& event, Callback<const std::string&> handler);
  // Answers false, and sends nothing, without a connection.
  bool Emit(const std::string& event, const std::string& text);
  bool IsConnected() const { return isConnected; }
  // Once a frame, with real time in seconds. All callbacks run inside it.
  void Poll(double now);

  Action onConnect;
  Callback<int> onReconnect;  // After onConnect, with the number of the attempt that succeeded.
  Action onDisconnect;

 private:
  void Handle(const SocketIoPacket& packet, double now);
  void Drop(double now);

  WebSocketClient& client;
  std::string url;
  std::string pinnedCertificate;
  std::map<std::string, Callback<const std::string&>> handlers;
  std::unique_ptr<WebSocket> line;
  bool isConnected = false;
  int attempt = 0;  // Since the last connection.
  double longestSilence = 0;
  // When to give up on the line or, without one, to open the next.
  double deadline = 0;
};
