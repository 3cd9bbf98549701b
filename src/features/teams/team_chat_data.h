// The connection to the team's chat.
#pragma once

#include <string>

class TeamChatData {
 public:
  static void SetServerURL(const std::string& url);
};
