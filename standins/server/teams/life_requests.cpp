/*
 * Keeps the time of each player's last request for a life, posts requests and delivers the lives
 * given. AskForLife also plans the computer players' answers, which later come back here through
 * GiveLife. GiveLife saves neither the room nor the book, so its callers must.
 */
#include "standins/server/teams/life_requests.h"

#include <algorithm>

#include "standins/server/computer_players.h"
#include "standins/server/inbox.h"
#include "standins/server/teams/chat_room.h"
#include "standins/server/teams/computer_teams.h"
#include "standins/server/teams/team_book.h"
#include "standins/server/world.h"

namespace {

constexpr const char* kLastRequest = "team life request";

}  // namespace

int SecondsUntilNextLifeRequest(World& world, const std::string& playerId) {
  const std::int64_t since = world.Now() - world.Load<Moment<>>(playerId, kLastRequest);
  return static_cast<int>(std::max<std::int64_t>(0, kSecondsBetweenLifeRequests - since));
}

void CollectTeamHelp(World& world, const std::string& playerId) {
  // Opening the book carries out what is due.
  if (world.Load<Moment<>>(playerId, kLastRequest) != 0) const TeamBook book(world);
}

void AskForLife(TeamBook& book, Team& team, const std::string& playerId, const std::string& name) {
  World& world = book.world;
  // A request made too soon is dropped without a word.
  if (SecondsUntilNextLifeRequest(world, playerId) > 0) return;
  world.Save(playerId, kLastRequest, world.Now());
  ChatRoom room(world, team.id);
  room.Post({.type = TEAM_CHAT_MSG_TYPE::HELP, .sender = playerId, .message = name});
  // LastId is the request just posted. The plans are kept in the team, hence the Save of the book.
  PlanComputerHelp(world, team, room.LastId());
  book.Save();
}

void GiveLife(World& world, Team& team, ChatEntry& request, const std::string& helperId) {
  request.helpers.push_back({helperId});
  // The helper must be a member of this team.
  ++team.FindMember(helperId)->helps;
  const auto helper = FindAnyPlayer(world, helperId);
  // Without a player record the help still counts, but no life is sent.
  if (!helper) return;
  MessageInfo_Json life = LifeFrom(*helper);
  life.name = GetChatName(*helper);
  life.fb_uid.clear();
  life.sender_cid = std::to_string(team.id);
  life.sender_c_name = team.name;
  life.sender_c_emblem = std::to_string(team.emblem);
  PutInInbox(world, request.sender, std::move(life));
}
