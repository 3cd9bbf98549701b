/*
 * Receive takes in one packet and hands events to OnEvent; TakeMessages adds pings and news of the
 * room to `outgoing` and empties it. A posted line is not sent directly: it raises
 * world.teamRevision, and FollowRoom then sends the entries after lastSentId, including the
 * player's own. Work on teams goes through WithBook, and events count only once the client has
 * connected.
 */
#include "standins/server/teams/chat_session.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/log.h"
#include "engine/strings.h"
#include "platform/socket_io_packet.h"
#include "standins/server/teams/chat_room.h"
#include "standins/server/teams/computer_teams.h"
#include "standins/server/teams/life_requests.h"
#include "standins/server/teams/team_book.h"
#include "standins/server/world.h"

namespace {

using Kind = SocketIoPacket::Kind;

constexpr const char* kSessionId = "stand-in";
constexpr std::size_t kLongestMessage = 250;

// The line that tells of the player's removal; 0 without one.
int LatestRemoval(const ChatRoom& room, const std::string& playerId) {
  // The search runs on to the end, so the latest of several removals wins.
  int id = 0;
  for (const ChatEntry& entry : room.entries) {
    if (entry.type == TEAM_CHAT_MSG_TYPE::BAN && entry.sender == playerId) id = entry.id;
  }
  return id;
}

}  // namespace

struct ChatSession::Request {
  int team_id = 0;
  std::string br_uid;
  TEAM_CHAT_MSG_TYPE message_type = TEAM_CHAT_MSG_TYPE::NONE;
  std::string message;
  RECORD_FIELDS(team_id, br_uid, message_type, message)
};

ChatSession::ChatSession(World& world) : world(world), lastPing(world.Now()) {
  outgoing.push_back(SocketIoPacket{.kind = Kind::Open, .payload = kSessionId}.Text());
}

template <class Work>
void ChatSession::WithBook(Work work) {
  try {
    // Begun before the book is made, because opening a book carries out due plans and so may
    // write. A return inside `work` leaves only that function, and Commit still follows.
    Database::Transaction transaction(world.database);
    TeamBook book(world);
    work(book);
    transaction.Commit();
  } catch (const std::exception& error) {
    LogError("[StandInServer] {}", error.what());
    isOver = true;
  }
}

void ChatSession::Receive(std::string_view message) {
  const SocketIoPacket packet = SocketIoPacket::Read(message);
  if (packet.kind == Kind::Pong) awaitsPong = false;
  if (packet.kind == Kind::Close || packet.kind == Kind::Disconnect) isOver = true;
  // Only the first Connect is answered.
  if (packet.kind == Kind::Connect && !std::exchange(isConnected, true)) {
    outgoing.push_back(SocketIoPacket{.kind = Kind::Connect, .payload = kSessionId}.Text());
  }
  if (packet.kind == Kind::Event && isConnected) {
    if (const auto request = ParseRecord<Request>(packet.payload)) OnEvent(packet.event, *request);
  }
}

void ChatSession::OnEvent(const std::string& event, const Request& request) {
  WithBook([&](TeamBook& book) {
    // Cleared before the checks, so a join that fails leaves the session outside any room.
    if (event == "join") teamId = 0;
    Team* team = book.Find(request.team_id);
    if (!team || !team->FindMember(request.br_uid)) return;
    const std::string text = FirstCharacters(request.message, kLongestMessage);
    if (event == "join") {
      teamId = team->id;
      playerId = request.br_uid;
      // Older lines are left to "chats"; FollowRoom sends only what comes after this id. The -1
      // below makes the next TakeMessages call FollowRoom, which also finds the time of the next
      // plan.
      lastSentId = ChatRoom(world, teamId).LastId();
      hasHistory = false;
      seenRevision = -1;
      Emit("join", {{"team_id", std::to_string(teamId)}});
    } else if (event == "chats") {
      SendHistory(book, *team);
    } else if (event == "chat" && request.message_type == TEAM_CHAT_MSG_TYPE::NORMAL) {
      ChatRoom(world, team->id).Post({.sender = request.br_uid, .message = text});
    } else if (event == "chat" && request.message_type == TEAM_CHAT_MSG_TYPE::HELP) {
      AskForLife(book, *team, request.br_uid, text);
    }
  });
}

void ChatSession::SendHistory(TeamBook& book, Team& team) {
  ChatRoom room(world, team.id);
  // Done before the list is built, so that a new request is in it. The book is saved because the
  // early helpers' counts have changed.
  if (RenewComputerRequest(world, team, room)) book.Save();
  Json history = Json::array();
  for (const ChatEntry& entry : room.entries) history.push_back(entry.AsSeenAt(world.Now()));
  // Who asks again still hears what is new as it is said.
  if (team.id == teamId && !std::exchange(hasHistory, true)) lastSentId = room.LastId();
  Emit("chats", history);
}

std::vector<std::string> ChatSession::TakeMessages() {
  KeepAlive();
  // Plans are carried out only when a book is opened, so a quiet room must be looked at again when
  // its earliest plan falls due.
  const bool isPlanDue = nextPlanAt && *nextPlanAt <= world.Now();
  if (teamId != 0 && (seenRevision != world.teamRevision || isPlanDue)) FollowRoom();
  return std::exchange(outgoing, {});
}

void ChatSession::FollowRoom() {
  WithBook([this](TeamBook& book) {
    // WithBook has opened the book by now, so lines from plans just carried out are already in
    // this room.
    const ChatRoom room(world, teamId);
    Team* team = book.Find(teamId);
    // With lastSentId 40 and the removal at 43, a removed player still gets 41 to 43, but not 44.
    // Without a removal line the end is 0 and nothing is sent.
    const bool isMember = team && team->FindMember(playerId);
    // Whoever is removed learns of it, and hears nothing that is said afterwards.
    const int end = isMember ? room.LastId() : LatestRemoval(room, playerId);
    for (const ChatEntry& entry : room.entries) {
      if (entry.id <= lastSentId || entry.id > end) continue;
      Emit("chat", entry.AsSeenAt(world.Now()));
      lastSentId = entry.id;
    }
    if (!isMember) {
      teamId = 0;
      return;
    }
    nextPlanAt.reset();
    if (!team->plans.empty()) nextPlanAt = std::ranges::min(team->plans, {}, &Team::Plan::at).at;
  });
  // Read after the work, since plans carried out in it may have raised the revision, and their
  // lines have just been sent.
  seenRevision = world.teamRevision;
}

void ChatSession::KeepAlive() {
  const SocketIoPacket ping{Kind::Ping};
  // The clock counts seconds and the packet's limits are in milliseconds. The absolute value lets
  // a clock that was set back count as waiting too.
  const std::int64_t waited = std::abs(world.Now() - lastPing) * 1000;
  if (awaitsPong) {
    isOver |= waited > ping.pingTimeout;
  } else if (waited >= ping.pingInterval) {
    outgoing.push_back(ping.Text());
    lastPing = world.Now();
    awaitsPong = true;
  }
}

void ChatSession::Emit(const std::string& event, const Json& payload) {
  outgoing.push_back(SocketIoPacket{Kind::Event, event, DumpJson(payload)}.Text());
}
