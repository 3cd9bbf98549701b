// The way to the stand-in's chat when it runs inside the game. A line to the stand-in's host opens
// no connection; any other goes on to the web. Tests cut the lines here.
#pragma once

#include <memory>

#include "platform/web_socket.h"

class Device;
class StandInServer;

class StandInWebSockets final : public WebSocketClient {
 public:
  enum class Fault {
    None,
    Absent,  // Open lines drop, and no new one opens.
    Deaf,    // Lines stay up, but no event reaches the server.
  };

  // Without `web`, every other address is out of reach.
  StandInWebSockets(StandInServer& server, const Device& device,
                    std::shared_ptr<WebSocketClient> web);

  std::unique_ptr<WebSocket> Open(const std::string& url,
                                  const std::string& pinnedCertificate) override;

  Fault fault = Fault::None;

 private:
  class Line;

  StandInServer& server;
  const Device& device;
  std::shared_ptr<WebSocketClient> web;
};
