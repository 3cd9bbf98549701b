/*
 * Sets up people, teams and chat by running server commands directly or by editing the server's
 * world, so the game's own network client takes no part. The world is looked up anew in each call,
 * and people are named by their player id throughout.
 */
#include "support/teams.h"

#include "engine/run.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/teams/chat_room.h"
#include "standins/server/teams/team_book.h"
#include "support/server_world.h"

Json AskServer(const std::string& playerId, const char* command, Json params) {
  params["br_uid"] = playerId;
  // One command goes in, so its answer is element 0 of the reply.
  return Service<StandInServer>().Execute({{"cmd", command}, {"params", std::move(params)}})[0];
}

std::string AddPerson(const std::string& name) {
  World& world = ServerWorld();
  // The id is 500000000 plus the number of players so far: with 7 of them it is "500000007".
  // Saving the person raises that number for the next call.
  UserInfo_Jons person = world.StartAfresh(std::to_string(500'000'000 + world.PlayerIds().size()));
  person.user_name = name;
  person.game_level = 30;
  world.SavePlayer(person);
  return person.br_uid;
}

std::string TeamNamed(const std::string& name) {
  for (const TeamStanding& team : TeamStandings(ServerWorld())) {
    if (team.name == name) return std::to_string(team.id);
  }
  return {};
}

Json TeamFields(const std::string& name) {
  return {{"team_name", name},
          {"team_describe", "We play a little every day, and help a lot."},
          {"team_emblem", "14"},
          {"team_level_min", 0}};
}

void SayInChat(const std::string& playerId, const std::string& text) {
  World& world = ServerWorld();
  const std::string name = GetChatName(world.LoadPlayer(playerId).value());
  // The person must already belong to a team, because the result of TeamOf is used as it is. The
  // message holds the chat name, the separator and then the text.
  ChatRoom(world, TeamBook(world).TeamOf(playerId)->id)
      .Post(
          {.sender = playerId,
           .message = name + std::string(TeamStaticVariables::TEAM_CHAT_MESSAGE_SEPARATOR) + text});
}
