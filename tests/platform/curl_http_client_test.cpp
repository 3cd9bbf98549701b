#include "platform/curl_http_client.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <chrono>
#include <future>
#include <optional>
#include <thread>

#include "support/self_signed_certificate.h"

namespace {

using namespace std::chrono_literals;
using State = HttpResponse::State;

class CurlHttp : public testing::Test, public Object {
 protected:
  ~CurlHttp() override {
    testEnded.set_value();
    server->stop();
    listener.join();
  }

  std::string Serve(std::unique_ptr<httplib::Server> newServer, const std::string& scheme) {
    server = std::move(newServer);
    server->Put("/echo", [](const auto& request, auto& response) {
      response.status = 201;
      response.body = request.get_header_value("x-api-key") + request.body;
    });
    server->Post("/form", [](const auto& request, auto& response) {
      response.body = request.get_param_value("commands");
    });
    server->Get("/go", [](const auto& request, auto& response) {
      response.set_redirect(request.get_param_value("to"));
    });
    server->Get("/large", [](const auto&, auto& response) { response.body.resize(5000, 'x'); });
    server->Get("/stall", [this](const auto&, auto&) { untilTestEnds.wait(); });
    server->set_keep_alive_max_count(1);
    const int port = server->bind_to_any_port("127.0.0.1");
    listener = std::thread([this] { server->listen_after_bind(); });
    while (!server->is_running()) std::this_thread::yield();
    return scheme + "://127.0.0.1:" + std::to_string(port);
  }

  std::string ServePlain() { return Serve(std::make_unique<httplib::Server>(), "http"); }

  HttpResponse Fetch(HttpRequest request) {
    std::optional<HttpResponse> answer;
    client.Send(std::move(request), {this, [&](const HttpResponse& done) { answer = done; }});
    EXPECT_FALSE(answer) << "answered inside Send";
    for (client.Poll(); !answer; client.Poll()) std::this_thread::sleep_for(1ms);
    return *answer;
  }

  CurlHttpClient client;
  std::unique_ptr<httplib::Server> server;
  std::thread listener;
  std::promise<void> testEnded;
  std::shared_future<void> untilTestEnds = testEnded.get_future();
};

TEST_F(CurlHttp, CarriesFormsBodiesHeadersAndStatuses) {
  const std::string host = ServePlain();
  const std::string awkward = R"({"name":"A&B = 100% + ü"})";
  EXPECT_EQ(Fetch(HttpRequest::PostForm(host + "/form", {{"commands", awkward}})).body, awkward);
  EXPECT_EQ(DecodeForm(EncodeForm({{"a", awkward}, {"b", "%"}})),
            (HttpFields{{"a", awkward}, {"b", "%"}}));

  auto put = HttpRequest::PostJson(host + "/echo", "[1]");
  put.method = "PUT";
  put.headers.emplace_back("x-api-key", "key");
  const HttpResponse echo = Fetch(put);
  EXPECT_TRUE(echo.IsSuccess());
  EXPECT_EQ(echo.body, "key[1]");
  EXPECT_EQ(Fetch(HttpRequest::Get(host + "/nothing")).status, 404);
}

TEST_F(CurlHttp, StaysOnTheWebAndWithinItsLimits) {
  const std::string host = ServePlain();
  EXPECT_TRUE(Fetch(HttpRequest::Get(host + "/go?to=/large")).IsSuccess());
  EXPECT_EQ(Fetch(HttpRequest::Get(host + "/go?to=file:///etc/passwd")).state, State::Error);
  EXPECT_EQ(Fetch(HttpRequest::Get("file:///etc/passwd")).state, State::Error);

  auto large = HttpRequest::Get(host + "/large");
  large.maxResponseBytes = 4999;
  EXPECT_EQ(Fetch(large).state, State::Error);

  auto stalled = HttpRequest::Get(host + "/stall");
  stalled.timeout = 0.3;
  EXPECT_TRUE(Fetch(stalled).IsTimeout());
}

TEST_F(CurlHttp, RefusesAnUntrustedCertificate) {
  const SelfSignedCertificate stranger;
  const std::string host =
      Serve(std::make_unique<httplib::SSLServer>(stranger.certificate.get(), stranger.key.get()),
            "https");
  const HttpResponse response = Fetch(HttpRequest::Get(host + "/large"));
  EXPECT_EQ(response.state, State::Error);
  EXPECT_THAT(response.error, testing::HasSubstr("certificate"));
}

}  // namespace
