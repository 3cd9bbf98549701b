// Teams on the stand-in server, set up behind the game's back.
#pragma once

#include <nlohmann/json.hpp>
#include <string>

#include "engine/record.h"

// Runs a command in that player's name, and answers its element of the reply.
Json AskServer(const std::string& playerId, const char* command, Json params = Json::object());
// Puts another person of level 30 on the server, and answers their id.
std::string AddPerson(const std::string& name);
// The id of that team; empty when there is none.
std::string TeamNamed(const std::string& name);
// The parameters of "set_team_create".
Json TeamFields(const std::string& name);
// Posts a text in that person's name to their team's chat.
void SayInChat(const std::string& playerId, const std::string& text);
