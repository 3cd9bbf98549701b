// The chat's transport, against Debian's python3-socketio.
#include "platform/socket_io.h"

#include <gmock/gmock.h>
#include <httplib.h>
#include <openssl/pem.h>

#include <chrono>
#include <optional>
#include <thread>

#include "engine/assets.h"
#include "engine/clock.h"
#include "engine/strings.h"
#include "platform/curl_web_socket.h"
#include "platform/web_socket_frames.h"
#include "support/process.h"
#include "support/self_signed_certificate.h"
#include "support/temporary_folder.h"
#include "support/test_log.h"

namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;

bool Within(double seconds, const std::function<bool()>& condition) {
  const SystemClock clock;
  for (const double end = clock.Seconds() + seconds; !condition();) {
    if (clock.Seconds() > end) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  return true;
}

class SocketIoClient : public testing::Test, public Object {
 protected:
  static constexpr double kPatience = 60;

  void UseTls(const SelfSignedCertificate& identity) {
    const std::unique_ptr<BIO, decltype(&BIO_free)> file(
        BIO_new_file((folder.Path() / "identity.pem").c_str(), "w"), BIO_free);
    PEM_write_bio_PrivateKey(file.get(), identity.key.get(), nullptr, nullptr, 0, nullptr, nullptr);
    PEM_write_bio_X509(file.get(), identity.certificate.get());
    scheme = "https";
  }

  void StartServer() {
    const fs::path sources = fs::canonical(AssetPath()).parent_path();
    fs::remove(folder.Path() / "ready");
    server.emplace("/usr/bin/python3", sources / "tests/platform/socket_io_server.py",
                   folder.Path());
    ASSERT_TRUE(Within(kPatience, [this] { return fs::exists(folder.Path() / "ready"); }));
  }

  void Connect(const std::string& pin = {}) {
    const std::string port = ReadWholeFile(folder.Path() / "port").value();
    socket.emplace(web, scheme + "://127.0.0.1:" + port + "/", pin);
    socket->onConnect = {this, [this] { heard.emplace_back("connect"); }};
    socket->onReconnect = {this, [this] { heard.emplace_back("reconnect"); }};
    socket->onDisconnect = {this, [this] { heard.emplace_back("disconnect"); }};
    for (const std::string event : {"join", "chats", "chat"}) {
      socket->On(event,
                 {this, [=, this](const std::string& text) { heard.push_back(event + text); }});
    }
  }

  bool PollUntil(const std::function<bool()>& condition, double seconds = kPatience) {
    return Within(seconds, [&] {
      socket->Poll(clock.Seconds());
      return condition();
    });
  }

  std::vector<std::string> Hear(std::size_t count) {
    PollUntil([&] { return heard.size() >= count; });
    return std::exchange(heard, {});
  }

  void ExpectAConversation() {
    const std::string record =
        R"({"team_id":"7","message":"Я㈛你好 \"🦊\" )" + std::string(70'000, '!') + "\"}";
    socket->Emit("join", R"({"team_id":"7"})");
    EXPECT_THAT(Hear(1), ElementsAre("join"));
    socket->Emit("chats", "{}");
    EXPECT_THAT(Hear(1), ElementsAre(R"(chats[{"chat_id":1,"message":"Ada㈛first"}])"));
    socket->Emit("chat", record);
    EXPECT_TRUE(Hear(1) == std::vector{"chat" + record});
  }

  SystemClock clock;
  TemporaryFolder folder;
  std::string scheme = "http";
  std::optional<Process> server;
  CurlWebSocketClient web;
  std::optional<SocketIo> socket;
  std::vector<std::string> heard;
};

TEST_F(SocketIoClient, ChatsOverTlsAndComesBackAfterARestart) {
  const SelfSignedCertificate pinned;
  UseTls(SelfSignedCertificate(&pinned));
  StartServer();
  Connect(EncodeBase64(pinned.Der()));
  ASSERT_THAT(Hear(1), ElementsAre("connect"));
  ExpectAConversation();

  server.reset();
  EXPECT_THAT(Hear(1), ElementsAre("disconnect"));
  EXPECT_FALSE(socket->Emit("chat", "{}"));
  StartServer();
  ASSERT_THAT(Hear(2), ElementsAre("connect", "reconnect"));
  ExpectAConversation();
}

TEST_F(SocketIoClient, RefusesAnotherKeyAndAnyKeyWithoutAPin) {
  UseTls(SelfSignedCertificate());
  StartServer();
  for (const std::string& pin : {EncodeBase64(SelfSignedCertificate().Der()), std::string()}) {
    TestLog().Clear();
    Connect(pin);
    EXPECT_TRUE(PollUntil([] { return TestLog().Contains("certificate"); }));
    EXPECT_THAT(heard, ElementsAre());
  }
}

TEST_F(SocketIoClient, AnswersPingsAndDropsALineThatFloodsOrFallsSilent) {
  StartServer();
  Connect();
  ASSERT_THAT(Hear(1), ElementsAre("connect"));
  // The server pings again only when it has been answered, and each ping puts the deadline off.
  for (int leap = 1; leap <= 3; ++leap) {
    Within(0.7, [&] { return socket->Poll(clock.Seconds() + 4 * leap), false; });
  }
  EXPECT_TRUE(socket->IsConnected());
  socket->Emit("flood", std::to_string(WebSocketFrames::kLargestMessage));
  EXPECT_THAT(Hear(3), ElementsAre("disconnect", "connect", "reconnect"));

  server->Signal(SIGSTOP);
  PollUntil([] { return false; }, 0.2);
  socket->Poll(clock.Seconds() + 30);
  EXPECT_THAT(heard, ElementsAre("disconnect"));
}

TEST(WebSockets, ALineClosesOnAWrongAcceptKeyOrAnAddressInTheClear) {
  httplib::Server impostor;
  impostor.Get(".*", [](const httplib::Request&, httplib::Response& response) {
    response.status = 101;
    response.set_header("Upgrade", "websocket");
    response.set_header("Sec-WebSocket-Accept", WebSocketHandshake::AcceptKeyFor("another"));
  });
  const int port = impostor.bind_to_any_port("127.0.0.1");
  const std::jthread listener([&] { impostor.listen_after_bind(); });
  Within(10, [&] { return impostor.is_running(); });

  CurlWebSocketClient web;
  EXPECT_TRUE(web.Open("http://chat.example.org/", "")->IsClosed());
  auto line = web.Open("http://127.0.0.1:" + std::to_string(port) + "/", "");
  EXPECT_TRUE(Within(10, [&] { return line->Poll().empty() && line->IsClosed(); }));
  EXPECT_TRUE(TestLog().Contains("does not speak WebSocket"));
  line.reset();
  impostor.stop();
}

}  // namespace
