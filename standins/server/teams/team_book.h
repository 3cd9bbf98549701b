// Every team of the stand-in server, and who is in it.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/game_constant.h"
#include "engine/record.h"
#include "features/teams/team_records.h"
#include "standins/server/moment.h"

class Call;
class World;

struct Team {
  struct Member {
    std::string id;
    Moment<> since;
    int helps = 0;
    RECORD_FIELDS(id, since, helps)
  };

  struct Ban {
    static constexpr int kSeconds = GameConstant::ONE_DAY;

    std::string id;
    Moment<kSeconds> until;
    RECORD_FIELDS(id, until)
  };

  // Something that a computer player will do when its time has come.
  struct Plan {
    enum class Deed { Join, Say, Help };

    Moment<GameConstant::ONE_HOUR> at;
    Deed deed = Deed::Join;
    std::string speaker;
    std::string line;
    int request = 0;  // The chat's id of the request that is to be answered.
    RECORD_FIELDS(at, deed, speaker, line, request)
  };

  Member* FindMember(std::string_view playerId);
  bool IsFull() const { return std::ssize(members) >= TeamStaticVariables::kMostMembers; }
  bool Bans(std::string_view playerId, std::int64_t now) const;

  int id = 0;
  std::string name;
  std::string description;
  int emblem = 0;
  int leastLevel = 0;
  std::string leader;
  std::vector<Member> members;
  std::vector<Ban> bans;
  std::vector<Plan> plans;
  bool isBuiltIn = false;
  RECORD_FIELDS(id, name, description, emblem, leastLevel, leader, members, bans, plans, isBuiltIn)
};

// Opening the book brings the computer players up to date. Changes last once they are saved.
class TeamBook {
 public:
  explicit TeamBook(World& world);
  void Save();

  // A team whose last member has left is no longer found, and forgotten on saving.
  std::vector<Team*> All();
  Team* Find(int teamId);
  Team* TeamOf(std::string_view playerId);

  // Gives the team its id. Pointers to other teams do not survive this.
  Team& Add(Team team);
  // These two tell the team's chat. The first member leads; a leader who goes is succeeded.
  void Admit(Team& team, const std::string& playerId);
  void Dismiss(Team& team, const std::string& playerId, TEAM_CHAT_MSG_TYPE how);

  World& world;

 private:
  struct Pages {
    std::vector<Team> teams;
    int lastId = 0;
    bool hasComputerTeams = false;
    RECORD_FIELDS(teams, lastId, hasComputerTeams)
  };

  Pages pages;
};

struct TeamStanding {
  int id = 0;
  std::string name;  // Without '|', which the rankings put between a team's fields.
  int emblem = 0;
  int score = 0;  // The sum of the members' levels.
};

// Best first.
std::vector<TeamStanding> TeamStandings(World& world);
// Answers "get_world_rank" for the key "team_rank_level".
void AnswerTeamRanking(Call& call);
// The team as the game reads it.
TeamDetailInfo Describe(World& world, const Team& team);
