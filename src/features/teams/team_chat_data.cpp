/*
 * Answers a chat server's URL with NotBuiltYet() and keeps nothing of it.
 */
#include "features/teams/team_chat_data.h"

#include "engine/log.h"

void TeamChatData::SetServerURL(const std::string&) { NotBuiltYet(); }
