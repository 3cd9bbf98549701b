// The computer players as team mates: their own eight teams, and what they do in a team with people
// in it. They act by plans, which are carried out when somebody next looks.
#pragma once

#include <string>

class ChatRoom;
class TeamBook;
class World;
struct Team;

void FoundComputerTeams(TeamBook& book);
// Answers whether anything was due.
bool CarryOutDuePlans(TeamBook& book);

// For a team that a person has founded.
void PlanRecruits(World& world, Team& team);
// Just before a person joins: there is a short history to read, and a greeting follows.
void PrepareWelcome(World& world, Team& team);
// One of them asks for a life, unless one has done so lately. If so, the caller saves the book.
bool RenewComputerRequest(World& world, Team& team, ChatRoom& room);
// They answer a person's request over the next minutes, and leave a place for every other person.
void PlanComputerHelp(World& world, Team& team, int requestId);
// Does nothing when the asker is a person.
void PlanThanks(World& world, Team& team, const std::string& askerId);
