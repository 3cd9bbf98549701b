/*
 * Translates between message text and SocketIoPacket through one table of prefixes. Read strips
 * the prefix and parses the rest according to its kind, while Text looks up the prefix and appends
 * the JSON body that the kind needs. Text that fits no row or does not parse yields a default
 * packet, whose kind is Ignored, so callers need no separate error path.
 */
#include "platform/socket_io_packet.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/record.h"

namespace {

using Kind = SocketIoPacket::Kind;

// No prefix begins another, so the order of the rows does not affect which one matches. Ignored
// has no row.
constexpr std::pair<Kind, std::string_view> kPrefixes[] = {
    {Kind::Open, "0"},   {Kind::Close, "1"},        {Kind::Ping, "2"},
    {Kind::Pong, "3"},   {Kind::Connect, "40"},     {Kind::Disconnect, "41"},
    {Kind::Event, "42"}, {Kind::ConnectError, "44"}};

struct Session {
  std::string sid;
  int pingInterval = SocketIoPacket().pingInterval;
  int pingTimeout = SocketIoPacket().pingTimeout;
  RECORD_FIELDS(sid, pingInterval, pingTimeout)
};

SocketIoPacket ReadOpen(std::string_view body) {
  constexpr int kShortest = 100;
  constexpr int kLongest = 600'000;
  const auto session = ParseRecord<Session>(body);
  if (!session) return {};
  // The server's numbers are clamped, so a pingInterval of 0 becomes 100 and the sum of both stays
  // far within an int.
  return {.kind = Kind::Open,
          .payload = session->sid,
          .pingInterval = std::clamp(session->pingInterval, kShortest, kLongest),
          .pingTimeout = std::clamp(session->pingTimeout, kShortest, kLongest)};
}

SocketIoPacket ReadEvent(std::string_view body) {
  // A number before the list asks for an acknowledgement, which nobody here gives.
  body.remove_prefix(std::min(body.size(), body.find_first_not_of("0123456789")));
  const auto list = ParseJson(body);
  const Json* name = list ? FindElement(*list, 0) : nullptr;
  if (!name || !name->is_string()) return {};
  SocketIoPacket packet{Kind::Event, name->get<std::string>()};
  if (const Json* argument = FindElement(*list, 1)) {
    packet.payload = argument->is_string() ? argument->get<std::string>() : DumpJson(*argument);
  }
  return packet;
}

}  // namespace

SocketIoPacket SocketIoPacket::Read(std::string_view text) {
  for (const auto& [kind, prefix] : kPrefixes) {
    if (!text.starts_with(prefix)) continue;
    text.remove_prefix(prefix.size());
    // The main namespace may be written out as "/,". A slash that is still there afterwards names
    // another namespace, and the packet is ignored.
    if (text.starts_with("/,")) text.remove_prefix(2);
    if (text.starts_with('/')) return {};
    if (kind == Kind::Open) return ReadOpen(text);
    if (kind == Kind::Event) return ReadEvent(text);
    if (kind != Kind::Connect) return {kind};
    // A Connect whose body is missing or unreadable still counts, with an empty id.
    return {.kind = kind, .payload = ParseRecord<Session>(text).value_or(Session()).sid};
  }
  return {};
}

std::string SocketIoPacket::Text() const {
  const auto* entry = std::ranges::find(kPrefixes, kind, [](const auto& row) { return row.first; });
  if (entry == std::end(kPrefixes)) return {};
  std::string text(entry->second);
  if (kind == Kind::Open) {
    Json session = ToJson(Session{payload, pingInterval, pingTimeout});
    session["upgrades"] = Json::array();
    text += DumpJson(session);
  }
  if (kind == Kind::Connect && !payload.empty()) text += DumpJson({{"sid", payload}});
  if (kind == Kind::Event) text += DumpJson(Json::array({event, payload}));
  return text;
}
