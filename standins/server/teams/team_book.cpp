/*
 * Keeps all teams in one shared record, which a TeamBook loads whole when it is built and writes
 * back whole on Save. The pointers it hands out lead into its own copy, so changes made through
 * them are lost unless Save follows. Building a book also founds the computer teams once and
 * carries out the plans that are due. Admit and Dismiss change the members and tell the chat room;
 * the functions at the end turn teams into the game's text records and rank them.
 */
#include "standins/server/teams/team_book.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "engine/clock.h"
#include "engine/stable_sort.h"
#include "engine/strings.h"
#include "standins/server/computer_players.h"
#include "standins/server/teams/chat_room.h"
#include "standins/server/teams/computer_teams.h"
#include "standins/server/world.h"

namespace {

constexpr const char* kKind = "teams";
constexpr const char* kRecord = "book";

TeamMemberInfo DescribeMember(World& world, const Team& team, const Team::Member& member) {
  // `since` counts seconds, the date is made from milliseconds.
  const DateTime since = DateTime::FromUnixMilliseconds(member.since * 1000);
  const char* leads = member.id == team.leader ? "1" : "0";
  TeamMemberInfo info{
      .br_uid = member.id,
      .help_count = std::to_string(member.helps),
      .reg_date = fmt::format("{:04}-{:02}-{:02}", since.year, since.month, since.day),
      .grade = leads,
      .auth = leads};
  // Somebody who is neither a computer player nor has a profile keeps the default name, level and
  // picture.
  if (const ComputerPlayer* computer = FindComputerPlayer(world, member.id)) {
    info.name = computer->name;
    info.game_level = std::to_string(computer->Level(world));
    info.user_pic = std::to_string(computer->picture);
  } else if (const auto person = world.LoadPlayer(member.id)) {
    info.name = GetChatName(*person);
    info.game_level = std::to_string(person->game_level);
    info.user_pic = std::to_string(person->user_pic);
    info.fb_uid = person->fb_uid;
  }
  return info;
}

}  // namespace

// The pointer leads into `members` and does not survive adding or removing one.
Team::Member* Team::FindMember(std::string_view playerId) {
  const auto found = std::ranges::find(members, playerId, &Member::id);
  return found == members.end() ? nullptr : &*found;
}

bool Team::Bans(std::string_view playerId, std::int64_t now) const {
  // The ban is over at `until` itself: with 1000 it still holds at 999, but not at 1000.
  return std::ranges::any_of(bans,
                             [&](const Ban& ban) { return ban.id == playerId && now < ban.until; });
}

TeamBook::TeamBook(World& world) : world(world), pages(world.LoadShared<Pages>(kKind, kRecord)) {
  if (!world.hasComputerPlayers) return;
  // The exchange returns the old flag and sets it, so the teams are founded only once in the life
  // of the record.
  const bool isNew = !std::exchange(pages.hasComputerTeams, true);
  if (isNew) FoundComputerTeams(*this);
  // The plans must stay in front of `||`: the other way round, a new book would skip them. When
  // nothing has changed nothing is saved, so merely opening the book does not raise the revision.
  if (CarryOutDuePlans(*this) || isNew) Save();
}

void TeamBook::Save() {
  // Empty teams are dropped from a copy, because erasing them from `pages` would shift the teams
  // that callers still point to.
  Pages kept = pages;
  std::erase_if(kept.teams, [](const Team& team) { return team.members.empty(); });
  world.SaveShared(kKind, kRecord, kept);
  ++world.teamRevision;
}

std::vector<Team*> TeamBook::All() {
  std::vector<Team*> teams;
  for (Team& team : pages.teams) {
    if (!team.members.empty()) teams.push_back(&team);
  }
  return teams;
}

Team* TeamBook::Find(int teamId) {
  const auto found = std::ranges::find(pages.teams, teamId, &Team::id);
  return found == pages.teams.end() || found->members.empty() ? nullptr : &*found;
}

Team* TeamBook::TeamOf(std::string_view playerId) {
  const auto found =
      std::ranges::find_if(pages.teams, [&](Team& team) { return team.FindMember(playerId); });
  return found == pages.teams.end() ? nullptr : &*found;
}

Team& TeamBook::Add(Team team) {
  // Ids start at 1. `lastId` is saved with the teams, so the id of a forgotten team does not come
  // back for a new one.
  team.id = ++pages.lastId;
  return pages.teams.emplace_back(std::move(team));
}

// Does not check whether the team is full, or the player banned or in a team already; that is up
// to the caller.
void TeamBook::Admit(Team& team, const std::string& playerId) {
  // Must be asked before the player is added, when an empty list still tells a founder from a
  // joiner.
  const bool founds = team.members.empty();
  if (founds) team.leader = playerId;
  team.members.push_back({.id = playerId, .since = world.Now()});
  ChatRoom(world, team.id)
      .Post({.type = founds ? TEAM_CHAT_MSG_TYPE::CREATE : TEAM_CHAT_MSG_TYPE::JOIN,
             .sender = playerId});
}

// `playerId` must not refer to a string inside `team.members` or to `team.leader`, since it is
// still compared after the member has been erased.
void TeamBook::Dismiss(Team& team, const std::string& playerId, TEAM_CHAT_MSG_TYPE how) {
  ChatRoom room(world, team.id);
  room.Post({.type = how, .sender = playerId});
  std::erase_if(team.members, [&](const Team::Member& member) { return member.id == playerId; });
  // With the last member the whole chat goes, including the message just posted.
  if (team.members.empty()) return room.Erase();
  if (team.leader != playerId) return;
  // The person who has been there longest, if there is any.
  const auto person = std::ranges::find_if(team.members, [this](const Team::Member& member) {
    return !FindComputerPlayer(world, member.id);
  });
  // Admit appends, so the first person found has stayed longest: of a computer player, Ann and
  // Ben, Ann takes over. With computer players only, the first of them leads.
  team.leader = person == team.members.end() ? team.members.front().id : person->id;
}

// Opens a book of its own, which may carry out plans and save. Do not call it while holding
// another book with unsaved changes, as each Save overwrites the whole record.
std::vector<TeamStanding> TeamStandings(World& world) {
  TeamBook book(world);
  std::vector<TeamStanding> standings;
  for (const Team* team : book.All()) {
    // The score is read back from the text that Describe makes, and counts as 0 if that is no
    // number. A name like "Red|Blue" becomes "RedBlue".
    standings.push_back({team->id, ReplaceAll(team->name, "|", ""), team->emblem,
                         ParseInt(Describe(world, *team).team_info.team_point).value_or(0)});
  }
  StableSort(standings, std::greater(), &TeamStanding::score);
  return standings;
}

TeamDetailInfo Describe(World& world, const Team& team) {
  TeamDetailInfo detail{.team_info = {.team_id = std::to_string(team.id),
                                      .team_name = team.name,
                                      .team_emblem = std::to_string(team.emblem),
                                      .team_describe = team.description,
                                      .team_level_min = std::to_string(team.leastLevel),
                                      .member_count = std::to_string(team.members.size())}};
  for (const Team::Member& member : team.members) {
    detail.member_info.push_back(DescribeMember(world, team, member));
  }
  // Has to follow the loop, as it sums over the members. It fills in the `team_point` that
  // TeamStandings reads.
  detail.SumTeamScoreNHelp();
  return detail;
}
