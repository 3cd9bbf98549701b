// One message of the team chat, as read from the server's record.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/record.h"
#include "features/teams/team_records.h"

struct TeamChatMessage {
  // Empty for a record without a kind. `isSingle` says that it has arrived live.
  static std::optional<TeamChatMessage> Read(const Json& record, bool isSingle);

  // The kind as a number or as its text; whatever else is there reads as a request for a life.
  static TEAM_CHAT_MSG_TYPE getMsgType(const Json& value);
  // "5 min ago", or empty when the record does not say.
  std::string RelativeTime() const;

  TEAM_CHAT_MSG_TYPE type = TEAM_CHAT_MSG_TYPE::NONE;
  std::string chat_id;
  // As JSON text, so only an id that was sent as a number can be the player's.
  std::string br_uid;
  std::string name;
  std::string text;
  std::optional<int> past_time;
  std::vector<std::string> helpers;
};
