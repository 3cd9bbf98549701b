// The history of one team's chat, with the requests for a life and who has answered them.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/record.h"
#include "features/teams/team_records.h"
#include "standins/server/moment.h"

class World;

struct ChatEntry {
  struct Helper {
    std::string id;
    RECORD_FIELDS(id)
  };

  bool IsHelpedBy(std::string_view playerId) const;
  // The record that travels to the game.
  Json AsSeenAt(std::int64_t now) const;

  int id = 0;
  TEAM_CHAT_MSG_TYPE type = TEAM_CHAT_MSG_TYPE::NORMAL;
  std::string sender;
  std::string message;
  // Of a computer player's line, which every reader sees in their own language.
  std::string textKey;
  Moment<> at;
  std::vector<Helper> helpers;
  RECORD_FIELDS(id, type, sender, message, textKey, at, helpers)
};

class ChatRoom {
 public:
  ChatRoom(World& world, int teamId);

  // Gives the entry its id, and the present time unless it has one, and saves the room.
  void Post(ChatEntry entry);
  ChatEntry* Find(int chatId);
  int LastId() const { return entries.empty() ? 0 : entries.back().id; }
  void Save();
  void Erase();

  std::vector<ChatEntry> entries;  // Oldest first.

 private:
  World& world;
  std::string name;
};
