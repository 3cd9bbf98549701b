// The chat server's end of one connection, as Socket.IO messages in and out. Sessions know nothing
// of each other: each follows its room's history, into which commands post as well.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/record.h"

class TeamBook;
class World;
struct Team;

class ChatSession {
 public:
  explicit ChatSession(World& world);

  void Receive(std::string_view message);
  // All that the client is to hear by now.
  std::vector<std::string> TakeMessages();
  // The client has left, or no longer answers.
  bool IsOver() const { return isOver; }

 private:
  struct Request;

  void OnEvent(const std::string& event, const Request& request);
  void SendHistory(TeamBook& book, Team& team);
  void FollowRoom();
  void KeepAlive();
  void Emit(const std::string& event, const Json& payload);
  // As one transaction. A failure is logged and ends the session.
  template <class Work>
  void WithBook(Work work);

  World& world;
  std::vector<std::string> outgoing;
  bool isConnected = false;
  bool isOver = false;
  std::int64_t lastPing = 0;
  bool awaitsPong = false;

  int teamId = 0;  // 0 outside a room.
  std::string playerId;
  int lastSentId = 0;
  bool hasHistory = false;
  int seenRevision = -1;
  std::optional<std::int64_t> nextPlanAt;
};
