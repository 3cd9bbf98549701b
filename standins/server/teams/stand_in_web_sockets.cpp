#include "standins/server/teams/stand_in_web_sockets.h"

#include <optional>

#include "platform/device.h"
#include "platform/safety.h"
#include "platform/socket_io_packet.h"
#include "standins/server/stand_in_http_client.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/teams/chat_session.h"

// Refers to its route, which must outlive it. Without a session it is closed from the start.
class StandInWebSockets::Line final : public WebSocket {
 public:
  Line(const StandInWebSockets& route, bool opens) : route(route) {
    if (opens) session.emplace(route.server.GetWorld());
  }

  void Send(std::string_view text) override {
    const bool isLost = route.fault == Fault::Deaf &&
                        SocketIoPacket::Read(text).kind == SocketIoPacket::Kind::Event;
    if (session && !isLost) session->Receive(text);
  }

  std::vector<std::string> Poll() override {
    // A cut takes effect at the next poll and is final for this line: the session is not made
    // again, so the caller has to open another.
    if (route.fault == Fault::Absent || !route.device.IsInternetReachable()) session.reset();
    return IsClosed() ? std::vector<std::string>() : session->TakeMessages();
  }

  bool IsClosed() const override { return !session || session->IsOver(); }

 private:
  const StandInWebSockets& route;
  std::optional<ChatSession> session;
};

StandInWebSockets::StandInWebSockets(StandInServer& server, const Device& device,
                                     std::shared_ptr<WebSocketClient> web)
    : server(server), device(device), web(std::move(web)) {}

std::unique_ptr<WebSocket> StandInWebSockets::Open(const std::string& url,
                                                   const std::string& pinnedCertificate) {
  const bool isForStandIn = OriginOf(url) == StandInHttpClient::kHost;
  if (!isForStandIn && web && device.IsInternetReachable())
    return web->Open(url, pinnedCertificate);
  // An address out of reach gets a closed line rather than null.
  return std::make_unique<Line>(*this, isForStandIn);
}
