/*
 * Speaks WebSocket over a raw connection made by libcurl. Poll leads a socket from Connecting,
 * through Upgrading while the HTTP heads are exchanged, to Open; a failure at any point makes it
 * Closed, for good. WebSocketFrames translates between texts and bytes, and its `outgoing` buffer
 * also carries the upgrade request, so one Write serves both. On a TLS connection, the pinned
 * certificate check replaces the usual check of the chain.
 */
#include "platform/curl_web_socket.h"

#include <curl/curl.h>
#include <fmt/format.h>
#include <openssl/ssl.h>

#include <array>

#include "engine/log.h"
#include "engine/strings.h"
#include "platform/pinned_certificate.h"
#include "platform/safety.h"
#include "platform/web_socket_frames.h"

namespace {

using Pin = AcceptAllCertificatesSignedWithASpecificKeyPublicKey;
using namespace WebSocketHandshake;

// However much a server sends, a frame of the game reads only so much of it.
constexpr std::size_t kChunkBytes = 16 << 10;
// Eight chunks of 16 KiB make at most 128 KiB for one Poll; the rest waits for the next.
constexpr int kChunksPerPoll = 8;

// Takes the place of OpenSSL's check of the chain, so a wrong key ends the TLS handshake.
int CheckPin(X509_STORE_CTX* store, void* pin) {
  // Given a null pointer, i2d_X509 allocates the buffer itself, hence the OPENSSL_free below. On
  // failure the length is not positive and the certificate counts as not pinned.
  unsigned char* der = nullptr;
  const int length = i2d_X509(X509_STORE_CTX_get0_cert(store), &der);
  const bool isPinned = length > 0 && static_cast<const Pin*>(pin)->ValidateCertificate(
                                          {reinterpret_cast<char*>(der), std::size_t(length)});
  OPENSSL_free(der);
  // The return value decides whether the handshake goes on; the error code is what OpenSSL reports
  // afterwards as the result of the check.
  X509_STORE_CTX_set_error(store, isPinned ? X509_V_OK : X509_V_ERR_CERT_REJECTED);
  return isPinned;
}

CURLcode InstallPin(CURL*, void* tls, void* pin) {
  SSL_CTX_set_cert_verify_callback(static_cast<SSL_CTX*>(tls), CheckPin, pin);
  return CURLE_OK;
}

class CurlWebSocket final : public WebSocket {
 public:
  CurlWebSocket(std::string address, const std::string& pinnedCertificate)
      : url(std::move(address)), pin(pinnedCertificate) {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    easy = curl_easy_init();
    // A refused address leaves the socket Closed from the start, without a connection attempt.
    IsConfidentialAddress(url) ? Connect() : Fail("the address is not confidential");
  }

  ~CurlWebSocket() override {
    // Nothing is written here, so bytes still waiting in `outgoing` are lost.
    curl_multi_remove_handle(multi, easy);
    curl_easy_cleanup(easy);
    curl_multi_cleanup(multi);
    curl_global_cleanup();
  }

  void Send(std::string_view text) override {
    // Text sent before the upgrade is complete, or after the end, is dropped and not queued.
    if (state != State::Open) return;
    frames.Send(text);
    Write();
  }

  std::vector<std::string> Poll() override {
    // The order lets one Poll do more: a connection made here queues its request, and Write sends
    // it in the same call. Anything that reading adds to `outgoing` goes out at once too.
    if (state == State::Connecting) AwaitConnection();
    Read();
    Write();
    if (state == State::Open && frames.IsOver()) Fail("the line has ended");
    // Messages are handed over even if the socket has just closed, so a caller should take them
    // before it acts on IsClosed().
    return frames.TakeMessages();
  }

  bool IsClosed() const override { return state == State::Closed; }

 private:
  enum class State { Connecting, Upgrading, Open, Closed };

  bool IsConnected() const { return state == State::Upgrading || state == State::Open; }

  void Fail(std::string_view why) {
    LogInfo("[SOCKET] {}: {}", OriginOf(url), why);
    state = State::Closed;
  }

  void Connect() {
    curl_easy_setopt(easy, CURLOPT_URL, url.c_str());
    // libcurl stops once the connection and its TLS are ready; from then on curl_easy_send and
    // curl_easy_recv carry raw bytes.
    curl_easy_setopt(easy, CURLOPT_CONNECT_ONLY, 1L);
    // Keeps TLS from agreeing on HTTP/2, in which this form of upgrade does not exist.
    curl_easy_setopt(easy, CURLOPT_HTTP_VERSION, CURL_HTTP_VERSION_1_1);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    // Otherwise giving up on a slow name lookup would wait for the resolver's thread.
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);
    // Plain http is trusted because it stays on this machine; a proxy would carry it away.
    if (OriginOf(url).starts_with("http:")) curl_easy_setopt(easy, CURLOPT_PROXY, "");
    // The pin alone decides. Loading the authorities would also take several frames' time.
    curl_easy_setopt(easy, CURLOPT_CAINFO, nullptr);
    curl_easy_setopt(easy, CURLOPT_CAPATH, nullptr);
    // The pin knows the server by its key, so the name is not compared. CURLOPT_SSL_VERIFYPEER
    // must keep its default of on, or a refusal by CheckPin would not stop the handshake.
    curl_easy_setopt(easy, CURLOPT_SSL_VERIFYHOST, 0L);
    curl_easy_setopt(easy, CURLOPT_SSL_CTX_DATA, &pin);
    // Not every TLS library behind libcurl supports this option. Without it the socket closes
    // instead of connecting unpinned.
    if (curl_easy_setopt(easy, CURLOPT_SSL_CTX_FUNCTION, InstallPin) != CURLE_OK) {
      return Fail("this libcurl cannot check the pin");
    }
    curl_multi_add_handle(multi, easy);
  }

  void AwaitConnection() {
    int remaining = 0;
    curl_multi_perform(multi, &remaining);
    // Only one transfer is on this multi handle, so its single message means that connecting has
    // succeeded or failed.
    const CURLMsg* done = curl_multi_info_read(multi, &remaining);
    if (!done) return;
    if (done->data.result != CURLE_OK) return Fail(curl_easy_strerror(done->data.result));
    const std::string origin = OriginOf(url);
    // Skips the slashes of the scheme, so that the search for the path starts after them. In an
    // https address they end at 8, where the host begins; without a later slash the path is "/".
    const std::size_t host = origin.find("//") + 2;
    const std::size_t path = url.find('/', host);
    frames.outgoing = fmt::format(
        "GET {} HTTP/1.1\r\nHost: {}\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
        "Sec-WebSocket-Key: {}\r\nSec-WebSocket-Version: 13\r\n\r\n",
        path == std::string::npos ? "/" : url.substr(path), origin.substr(host), key);
    state = State::Upgrading;
  }

  void Read() {
    std::array<char, kChunkBytes> chunk;
    // The state is checked before each chunk, because ReadHead may have closed the socket.
    for (int i = 0; i < kChunksPerPoll && IsConnected(); ++i) {
      std::size_t count = 0;
      const CURLcode result = curl_easy_recv(easy, chunk.data(), chunk.size(), &count);
      // Nothing is waiting at the moment, which is normal on a socket that does not block.
      if (result == CURLE_AGAIN) return;
      // Success with no bytes means that the server has ended the connection.
      if (result != CURLE_OK || count == 0) return Fail("the connection has ended");
      const std::string_view bytes(chunk.data(), count);
      state == State::Open ? frames.Receive(bytes) : ReadHead(bytes);
    }
  }

  void ReadHead(std::string_view bytes) {
    // The answer may arrive in pieces, so they are gathered until the blank line that ends the
    // head. The size limit applies only while that end is missing.
    head += bytes;
    const std::size_t end = head.find(kEndOfHead);
    if (end == std::string::npos) {
      if (head.size() > kLargestHead) Fail("the answer has no end");
      return;
    }
    const std::string_view fields = std::string_view(head).substr(0, end);
    // The accept value must be the one computed from this socket's key, which shows that the
    // answer belongs to this request.
    if (!fields.starts_with("HTTP/1.1 101") ||
        ToLower(HeaderIn(fields, "upgrade")) != "websocket" ||
        HeaderIn(fields, "sec-websocket-accept") != AcceptKeyFor(key)) {
      return Fail("the server does not speak WebSocket");
    }
    state = State::Open;
    // A server may send its first frames along with the head. They must be passed on, or the frame
    // reader would start in the middle of the stream.
    frames.Receive(std::string_view(head).substr(end + kEndOfHead.size()));
  }

  void Write() {
    std::string& bytes = frames.outgoing;
    if (!IsConnected() || bytes.empty()) return;
    std::size_t count = 0;
    const CURLcode result = curl_easy_send(easy, bytes.data(), bytes.size(), &count);
    if (result != CURLE_OK && result != CURLE_AGAIN) return Fail(curl_easy_strerror(result));
    // A send may take only part: if 4 of 10 bytes go, 6 stay for the next Poll. When the socket is
    // busy, count is 0 and all of them stay.
    bytes.erase(0, count);
  }

  std::string url;
  // Must live as long as the connection, since libcurl and OpenSSL hold its address.
  Pin pin;
  CURLM* multi = nullptr;
  CURL* easy = nullptr;
  State state = State::Connecting;
  // Made once for each socket, sent in the request and needed again to check the answer.
  std::string key = NewKey();
  std::string head;
  WebSocketFrames frames{WebSocketFrames::End::Client};
};

}  // namespace

std::unique_ptr<WebSocket> CurlWebSocketClient::Open(const std::string& url,
                                                     const std::string& pinnedCertificate) {
  return std::make_unique<CurlWebSocket>(url, pinnedCertificate);
}
