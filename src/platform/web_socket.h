// A two-way line of text messages. Nothing here ever holds up a frame.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class WebSocket {
 public:
  virtual ~WebSocket() = default;

  // Does nothing unless the line is open, which it is from its first message on.
  virtual void Send(std::string_view text) = 0;
  // Does what work there is, and answers the messages that have arrived.
  virtual std::vector<std::string> Poll() = 0;
  // It could not be opened, or has ended. It stays so.
  virtual bool IsClosed() const = 0;
};

class WebSocketClient {
 public:
  virtual ~WebSocketClient() = default;

  // `url` is https, or http to this machine. Over https only the public key of `pinnedCertificate`
  // is accepted (pinned_certificate.h). A failure shows as a line that closes.
  virtual std::unique_ptr<WebSocket> Open(const std::string& url,
                                          const std::string& pinnedCertificate) = 0;
};
