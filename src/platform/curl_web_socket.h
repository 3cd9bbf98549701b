// WebSockets over the real network. libcurl makes the connection, with its TLS; the rest is spoken
// here, since Debian builds libcurl without WebSockets.
#pragma once

#include "platform/web_socket.h"

class CurlWebSocketClient final : public WebSocketClient {
 public:
  std::unique_ptr<WebSocket> Open(const std::string& url,
                                  const std::string& pinnedCertificate) override;
};
