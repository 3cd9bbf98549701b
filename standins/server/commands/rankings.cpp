// The top hundred of all players and of all teams. The order of the keys is the order of the ranks,
// and a key is several fields with "|" between them.
#include <fmt/format.h>

#include <algorithm>

#include "engine/stable_sort.h"
#include "engine/strings.h"
#include "standins/server/call.h"
#include "standins/server/computer_players.h"
#include "standins/server/teams/team_book.h"

namespace {

// Answers the world rankings of players and teams by working them out anew on each call. For
// players it gathers people and computer players, sorts them by the field that the requested key
// stands for, and writes the first hundred as keys with their values. The caller's own rank is
// counted over everybody, so it is known outside the hundred too. Team rankings take their order
// from TeamStandings.
constexpr std::size_t kTop = 100;

// Ties a ranking's key to the player field it is sorted by, so that a further ranking needs only
// another row below.
struct Measure {
  std::string_view key;
  int UserInfo_Jons::* field;
};

constexpr Measure kMeasures[] = {
    {"magic_world_rank_game_level", &UserInfo_Jons::game_level},
    {"magic_world_rank_gold_trophy", &UserInfo_Jons::gold_star_point},
    {"magic_world_rank_crystal_trophy", &UserInfo_Jons::crystal_star_point},
};

// People first, so that they come before a computer player who is their equal.
std::vector<UserInfo_Jons> Everybody(World& world) {
  std::vector<UserInfo_Jons> players;
  for (const std::string& id : world.PlayerIds()) {
    // Ids whose record does not load are passed over.
    if (auto person = world.LoadPlayer(id)) players.push_back(std::move(*person));
  }
  for (const ComputerPlayer& computer : ComputerPlayers(world))
    players.push_back(computer.Profile(world));
  return players;
}

// Bars are taken out of both names, since one inside a name would shift the fields after it.
std::string KeyOf(const UserInfo_Jons& player) {
  return fmt::format("{}|{}|{}|{}|{}", player.br_uid, player.fb_uid,
                     ReplaceAll(player.name, "|", ""), ReplaceAll(GetChatName(player), "|", ""),
                     player.user_pic);
}

void GetWorldRank(Call& call) {
  const auto key = call.Param<std::string>("rank_key");
  // Teams have no player field to sort by, so this key leaves before the table is searched.
  if (key == "team_rank_level") return AnswerTeamRanking(call);
  const Measure* measure = std::ranges::find(kMeasures, key, &Measure::key);
  if (measure == std::end(kMeasures)) throw Refusal("no such ranking");

  std::vector<UserInfo_Jons> players = Everybody(call.world);
  // Stability matters here: equals keep the order of Everybody, with people first.
  StableSort(players, std::greater(), measure->field);
  Json top = Json::object();
  for (std::size_t i = 0; i < std::min(players.size(), kTop); ++i)
    top[KeyOf(players[i])] = std::to_string(players[i].*measure->field);
  const int own = call.Player().*measure->field;
  call.answer["rank_top_100"] = std::move(top);
  // Counts those strictly better, so equals share a rank: among 50, 40, 40 and 30, a player with
  // 40 is second.
  call.answer["rank_my"] =
      1 + std::ranges::count_if(players, [own](int value) { return value > own; }, measure->field);
}

void GetTeamRank(Call& call) {
  Json top = Json::object();
  for (const TeamStanding& team : TeamStandings(call.world)) {
    // The standings come in order of rank, so the walk can stop at a hundred.
    if (top.size() == kTop) break;
    top[fmt::format("{}|{}|{}", team.id, team.name, team.emblem)] = std::to_string(team.score);
  }
  call.answer["team_world_ranking"] = std::move(top);
}

}  // namespace

void AddRankingCommands(CommandTable& table) {
  table.handlers.insert({{"get_world_rank", GetWorldRank}, {"get_team_rank", GetTeamRank}});
}
