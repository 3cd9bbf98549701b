/*
 * Runs wslay on memory instead of a socket. Receive lends its bytes to the callbacks through
 * `incoming`; they collect finished texts in `messages` and append whatever has to be sent to
 * `outgoing`, which the owner empties. Send queues a text and flushes it the same way. A wslay
 * error is kept in isBroken, and while IsOver holds, neither Receive nor Send does any work. The
 * handshake functions keep no state and do not depend on the class.
 */
#include "platform/web_socket_frames.h"

#include <openssl/rand.h>
#include <openssl/sha.h>
#include <wslay/wslay.h>

#include <new>

#include "engine/strings.h"

namespace {

// Four messages of 1,048,576 bytes, so 4,194,304 unsent bytes are still accepted and one more
// makes IsOver true.
constexpr std::size_t kLargestBacklog = 4 * WebSocketFrames::kLargestMessage;

const std::uint8_t* BytesOf(std::string_view text) {
  return reinterpret_cast<const std::uint8_t*>(text.data());
}

}  // namespace

struct WebSocketFrames::Callbacks {
  static WebSocketFrames& Of(void* self) { return *static_cast<WebSocketFrames*>(self); }

  static ssize_t Read(wslay_event_context* context, std::uint8_t* buffer, std::size_t room, int,
                      void* self) {
    std::string_view& incoming = Of(self).incoming;
    if (incoming.empty()) {
      // Running out of input is no failure: this error tells wslay to stop for now. It keeps a
      // half-read frame in its context and goes on with the next Receive.
      wslay_event_set_error(context, WSLAY_ERR_WOULDBLOCK);
      return -1;
    }
    const std::size_t count = incoming.copy(reinterpret_cast<char*>(buffer), room);
    incoming.remove_prefix(count);
    return static_cast<ssize_t>(count);
  }

  static ssize_t Write(wslay_event_context*, const std::uint8_t* bytes, std::size_t count, int,
                       void* self) {
    Of(self).outgoing.append(reinterpret_cast<const char*>(bytes), count);
    return static_cast<ssize_t>(count);
  }

  static int MakeMask(wslay_event_context*, std::uint8_t* mask, std::size_t count, void*) {
    return RAND_bytes(mask, static_cast<int>(count)) == 1 ? 0 : -1;
  }

  static void Deliver(wslay_event_context*, const wslay_event_on_msg_recv_arg* message,
                      void* self) {
    // Control frames and binary messages arrive here too, and are left out of `messages`.
    if (message->opcode != WSLAY_TEXT_FRAME) return;
    Of(self).messages.emplace_back(message->msg, message->msg + message->msg_length);
  }
};

WebSocketFrames::WebSocketFrames(End end) {
  const wslay_event_callbacks callbacks{.recv_callback = Callbacks::Read,
                                        .send_callback = Callbacks::Write,
                                        .genmask_callback = Callbacks::MakeMask,
                                        .on_msg_recv_callback = Callbacks::Deliver};
  const auto init =
      end == End::Client ? wslay_event_context_client_init : wslay_event_context_server_init;
  // wslay keeps `this` for the callbacks, so the object must stay at its address. That is why the
  // class cannot be copied.
  if (init(&context, &callbacks, this) != 0) throw std::bad_alloc();
  wslay_event_config_set_max_recv_msg_length(context, kLargestMessage);
}

WebSocketFrames::~WebSocketFrames() { wslay_event_context_free(context); }

void WebSocketFrames::Receive(std::string_view bytes) {
  incoming = bytes;
  while (!incoming.empty() && !IsOver()) {
    // Sending straight after reading moves wslay's own replies, such as pongs, into `outgoing`.
    // After a failed read the send is skipped.
    isBroken = wslay_event_recv(context) != 0 || wslay_event_send(context) != 0;
  }
  // The view borrows the caller's bytes, which may be gone after the return.
  incoming = {};
}

void WebSocketFrames::Send(std::string_view text) {
  const wslay_event_msg message{WSLAY_TEXT_FRAME, BytesOf(text), text.size()};
  if (IsOver()) return;
  isBroken = wslay_event_queue_msg(context, &message) != 0 || wslay_event_send(context) != 0;
}

bool WebSocketFrames::IsOver() const {
  // wslay stops wanting to read once the peer has sent its close frame.
  return isBroken || !wslay_event_want_read(context) || outgoing.size() > kLargestBacklog;
}

std::string WebSocketHandshake::NewKey() {
  std::string bytes(16, '\0');
  RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
  return EncodeBase64(bytes);
}

// The SHA-1 digest of 20 bytes becomes 28 characters of Base64.
std::string WebSocketHandshake::AcceptKeyFor(std::string_view key) {
  // The constant of RFC 6455.
  const std::string text = std::string(key) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
  std::string digest(SHA_DIGEST_LENGTH, '\0');
  SHA1(BytesOf(text), text.size(), reinterpret_cast<unsigned char*>(digest.data()));
  return EncodeBase64(digest);
}

std::string WebSocketHandshake::HeaderIn(std::string_view head, std::string_view name) {
  for (const std::string& line : Split(head, '\n')) {
    const std::size_t colon = line.find(':');
    // A line without a colon, such as the request line "GET / HTTP/1.1", is passed over. The first
    // match wins, and its value keeps its case.
    if (colon != std::string::npos && ToLower(line.substr(0, colon)) == name) {
      return std::string(Trim(std::string_view(line).substr(colon + 1)));
    }
  }
  return {};
}
