// Asking the team for a life, and answering.
#pragma once

#include <string>

class TeamBook;
class World;
struct ChatEntry;
struct Team;

// For people and computer players alike.
inline constexpr int kSecondsBetweenLifeRequests = 4 * 60 * 60;

int SecondsUntilNextLifeRequest(World& world, const std::string& playerId);
// Posts a person's request and starts their cool-down; during it, does nothing.
void AskForLife(TeamBook& book, Team& team, const std::string& playerId, const std::string& name);
// Has the computer team mates of somebody who has asked give what is due by now.
void CollectTeamHelp(World& world, const std::string& playerId);
// Puts a life in the asker's inbox. The caller saves the room and the book.
void GiveLife(World& world, Team& team, ChatEntry& request, const std::string& helperId);
