/*
 * Founds the computer teams and lets their players join, talk and help through the entries in
 * Team::plans. The planning functions and PrepareWelcome add entries with a time, and
 * CarryOutDuePlans takes out those that are due and passes them to CarryOut. Much may have changed
 * since a plan was made, so it is checked again against the team and the room. Rooms save
 * themselves when a line is posted, but changes to a team last only once the book is saved.
 */
#include "standins/server/teams/computer_teams.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/game_constant.h"
#include "engine/stable_sort.h"
#include "standins/server/computer_players.h"
#include "standins/server/teams/chat_room.h"
#include "standins/server/teams/life_requests.h"
#include "standins/server/teams/team_book.h"
#include "standins/server/world.h"

namespace {

using GameConstant::ONE_MINUTE;

using Deed = Team::Plan::Deed;
using Computers = std::vector<const ComputerPlayer*>;
using TeamStaticVariables::kMostHelpers;

struct Charter {
  const char* name;
  int emblem;
};

constexpr Charter kOpenTeams[] = {{"Acorn Club", 18}, {"Sunny Paws", 24}, {"Moon Moths", 17},
                                  {"Leaf Pile", 43},  {"Big Hearts", 41}, {"Pond Pals", 29}};
constexpr Charter kExpertTeam{"High Crown", 12};
constexpr Charter kFullTeam{"Full House", 40};
constexpr int kExpertLevel = 50;
constexpr std::size_t kExperts = 6;
// The last of the roster have no team, so that they can join those that people found.
constexpr std::size_t kFreeAgents = 12;

// Seconds after the founding. Each gives one Join plan, which brings in one player at most.
constexpr int kRecruitDelays[] = {8, 45, 3 * ONE_MINUTE, 10 * ONE_MINUTE, 30 * ONE_MINUTE};
// Seconds after the request, for the first helper, the second and so on. If kMostHelpers grows,
// the missing delays become 0; below five, this no longer compiles.
constexpr int kHelpDelays[kMostHelpers] = {20, 55, 100, 170, 260};
constexpr int kAnswerDelay = 3;

constexpr const char* kIntroduction = "Team_Line_Introduction";

Computers ComputersIn(const World& world, const Team& team) {
  Computers computers;
  for (const Team::Member& member : team.members) {
    if (const auto* computer = FindComputerPlayer(world, member.id)) computers.push_back(computer);
  }
  return computers;
}

// At exactly kSecondsBetweenLifeRequests the request is no longer recent, which is also the moment
// when its asker may ask again.
bool IsRecentRequest(const World& world, const ChatEntry& entry) {
  return entry.type == TEAM_CHAT_MSG_TYPE::HELP &&
         world.Now() - entry.at < kSecondsBetweenLifeRequests;
}

// `members` must not be empty, because the first one becomes the leader.
void Found(TeamBook& book, const Charter& charter, const Computers& members, int leastLevel = 0) {
  Team& team = book.Add({.name = charter.name,
                         .emblem = charter.emblem,
                         .leastLevel = leastLevel,
                         .leader = members.front()->id,
                         .isBuiltIn = true});
  for (const ComputerPlayer* member : members) {
    team.members.push_back({member->id, book.world.Now(), member->Roll("helps", 30)});
  }
}

// The line itself is carried by textKey; `message` holds only the speaker's name and the
// separator.
void Say(ChatRoom& room, const ComputerPlayer& speaker, const std::string& line, std::int64_t at) {
  room.Post(
      {.sender = speaker.id,
       .message = speaker.name + std::string(TeamStaticVariables::TEAM_CHAT_MESSAGE_SEPARATOR),
       .textKey = line,
       .at = at});
}

// Whatever else they say, they first say what they are.
void SayAfterIntroduction(ChatRoom& room, const ComputerPlayer& speaker, const std::string& line,
                          std::int64_t at) {
  // Asked of the room and not of the speaker: one introduction by anybody is enough, until it
  // drops out of the history.
  if (std::ranges::count(room.entries, kIntroduction, &ChatEntry::textKey) == 0) {
    Say(room, speaker, kIntroduction, at);
  }
  if (line != kIntroduction) Say(room, speaker, line, at);
}

// True for a person in the team who could still answer: not the asker, not a computer player, and
// not yet among the helpers.
bool IsAwaited(const World& world, const Team::Member& member, const ChatEntry& request) {
  return member.id != request.sender && !FindComputerPlayer(world, member.id) &&
         !request.IsHelpedBy(member.id);
}

void Help(TeamBook& book, Team& team, const Team::Plan& plan) {
  World& world = book.world;
  ChatRoom room(world, team.id);
  ChatEntry* request = room.Find(plan.request);
  // By now the request may have dropped out of the history, the asker or the helper may have left,
  // or this helper may have answered already.
  if (!request || !team.FindMember(request->sender) || !team.FindMember(plan.speaker) ||
      request->IsHelpedBy(plan.speaker)) {
    return;
  }
  const auto keptForPeople = std::ranges::count_if(
      team.members, [&](const auto& member) { return IsAwaited(world, member, *request); });
  // With a maximum of 5, one helper and three people still awaited make 4, and this one may help.
  // With two helpers it is 5, and the plan is dropped rather than put off, as it has already left
  // the list.
  if (std::ssize(request->helpers) + keptForPeople >= kMostHelpers) return;
  GiveLife(world, team, *request, plan.speaker);
  // GiveLife has changed the request inside the room's entries but saves nothing itself.
  room.Save();
}

void PlanHelp(World& world, Team& team, const ComputerPlayer& helper, int requestId, int delay) {
  team.plans.push_back(
      {.at = world.Now() + delay, .deed = Deed::Help, .speaker = helper.id, .request = requestId});
}

// A free agent stays in a team only as long as there is a person in it.
void Recruit(TeamBook& book, Team& team) {
  World& world = book.world;
  // No member is a person. A team without members counts as deserted too.
  const auto isDeserted = [&](const Team& some) {
    return ComputersIn(world, some).size() == some.members.size();
  };
  if (team.IsFull() || isDeserted(team)) return;
  for (const ComputerPlayer& agent : ComputerPlayers(world).last(kFreeAgents)) {
    const std::vector<Team*> teams = book.All();
    const auto former = std::ranges::find_if(
        teams, [&](Team* some) { return !some->isBuiltIn && some->FindMember(agent.id); });
    // Being in a deserted team does not bind an agent. One that is already in this founded team
    // counts as taken, since the team was found not to be deserted above.
    const bool isTaken = former != teams.end() && !isDeserted(**former);
    if (isTaken || team.Bans(agent.id, world.Now()) || agent.Level(world) < team.leastLevel)
      continue;
    // Leaves the old team before entering the new one, so that an agent is never in two founded
    // teams.
    if (former != teams.end()) book.Dismiss(**former, agent.id, TEAM_CHAT_MSG_TYPE::LEAVE);
    book.Admit(team, agent.id);
    ChatRoom room(world, team.id);
    // Silent if the room has had its introduction already.
    SayAfterIntroduction(room, agent, kIntroduction, world.Now());
    // PlanComputerHelp planned only for those who were members when the request was made, so the
    // newcomer takes up people's recent requests here.
    for (const ChatEntry& entry : room.entries) {
      if (IsRecentRequest(world, entry) && !FindComputerPlayer(world, entry.sender))
        PlanHelp(world, team, agent, entry.id, kHelpDelays[0]);
    }
    RenewComputerRequest(world, team, room);
    return;
  }
}

void CarryOut(TeamBook& book, Team& team, const Team::Plan& plan) {
  if (plan.deed == Deed::Join) return Recruit(book, team);
  if (plan.deed == Deed::Help) return Help(book, team, plan);
  const ComputerPlayer* speaker = FindComputerPlayer(book.world, plan.speaker);
  if (!speaker || !team.FindMember(plan.speaker)) return;
  ChatRoom room(book.world, team.id);
  // Dated with the plan's own time, so a line carried out late still appears to have been said
  // when it was due.
  SayAfterIntroduction(room, *speaker, plan.line, plan.at);
}

// The plan is moved out and erased before it is carried out, so that CarryOut can add to
// team.plans freely. Among equal times the one added first goes first.
std::optional<Team::Plan> TakeDuePlan(Team& team, std::int64_t now) {
  const auto next = std::ranges::min_element(team.plans, {}, &Team::Plan::at);
  if (next == team.plans.end() || next->at > now) return std::nullopt;
  Team::Plan plan = std::move(*next);
  team.plans.erase(next);
  return plan;
}

}  // namespace

void FoundComputerTeams(TeamBook& book) {
  const auto roster = ComputerPlayers(book.world);
  Computers experts;
  Computers everybody;
  std::vector<Computers> open(std::size(kOpenTeams));
  std::size_t dealt = 0;
  // The roster must hold at least kFreeAgents players, and enough others to give every open team a
  // member, since Found needs a leader.
  for (const ComputerPlayer& player : roster.first(roster.size() - kFreeAgents)) {
    // The first six players of level 50 or more become the experts; later ones are dealt out with
    // the rest. The six open teams are dealt to in turn, so the seventh player dealt joins the
    // first team again.
    const bool isExpert = experts.size() < kExperts && player.Level(book.world) >= kExpertLevel;
    (isExpert ? experts : open[dealt++ % open.size()]).push_back(&player);
  }
  for (std::size_t i = 0; i < open.size(); ++i) Found(book, kOpenTeams[i], open[i]);
  if (!experts.empty()) Found(book, kExpertTeam, experts, kExpertLevel);
  // The roster is too small to fill a team by itself, so this one borrows from the others.
  for (const ComputerPlayer& player : roster.first(TeamStaticVariables::kMostMembers)) {
    everybody.push_back(&player);
  }
  Found(book, kFullTeam, everybody);
}

// Within a team the earliest plan goes first, but one team is finished before the next, so the
// order does not hold across teams.
bool CarryOutDuePlans(TeamBook& book) {
  bool wasAnyDue = false;
  for (Team* team : book.All()) {
    // Carrying out one may add another.
    while (const auto plan = TakeDuePlan(*team, book.world.Now())) {
      CarryOut(book, *team, *plan);
      wasAnyDue = true;
    }
  }
  return wasAnyDue;
}

void PlanRecruits(World& world, Team& team) {
  if (!world.hasComputerPlayers) return;
  for (const int delay : kRecruitDelays) team.plans.push_back({world.Now() + delay, Deed::Join});
}

void PrepareWelcome(World& world, Team& team) {
  const Computers computers = ComputersIn(world, team);
  if (computers.empty()) return;
  ChatRoom room(world, team.id);
  // Only an empty room gets a made-up past. The older line is posted first, because entries are
  // kept oldest first.
  if (room.entries.empty()) {
    Say(room, *computers.front(), kIntroduction, world.Now() - 40 * ONE_MINUTE);
    // The remainder picks the second computer player, or the only one if there is just one.
    Say(room, *computers[1 % computers.size()], "Team_Line_Tip_Lives",
        world.Now() - 12 * ONE_MINUTE);
  }
  RenewComputerRequest(world, team, room);
  team.plans.push_back(
      {world.Now() + kAnswerDelay, Deed::Say, computers.front()->id, "Team_Line_Welcome"});
  team.plans.push_back(
      {world.Now() + 2 * ONE_MINUTE, Deed::Say, computers.back()->id, "Team_Line_Tip_Specials"});
}

bool RenewComputerRequest(World& world, Team& team, ChatRoom& room) {
  const Computers computers = ComputersIn(world, team);
  const bool hasAskedLately = std::ranges::any_of(room.entries, [&](const ChatEntry& entry) {
    return IsRecentRequest(world, entry) && FindComputerPlayer(world, entry.sender);
  });
  if (computers.empty() || hasAskedLately) return false;
  // The last id grows with every line, so the turn moves on: with last id 7 and five computer
  // players, the one at index 2 asks.
  const ComputerPlayer& asker = *computers[room.LastId() % computers.size()];
  ChatEntry request{.type = TEAM_CHAT_MSG_TYPE::HELP, .sender = asker.id, .message = asker.name};
  constexpr std::size_t kEarlyHelpers = 2;
  for (const ComputerPlayer* helper : computers) {
    if (helper == &asker || request.helpers.size() == kEarlyHelpers) continue;
    // The request is not in the room yet, so the Post below saves it with its helpers. The
    // helpers' counts are in the team, which is why the caller has to save the book.
    GiveLife(world, team, request, helper->id);
  }
  room.Post(std::move(request));
  return true;
}

void PlanComputerHelp(World& world, Team& team, int requestId) {
  Computers computers = ComputersIn(world, team);
  // The present time is part of the occasion, so that different requests can get their helpers in
  // a different order.
  const std::string occasion = fmt::format("help {}", world.Now());
  StableSort(computers, std::less(), [&](auto* one) { return one->Roll(occasion, 1000); });
  // Three computer players answer after 20, 55 and 100 seconds; beyond the number of delays, the
  // rest stay out. Whether there is still a place is decided in Help, when the plan is due.
  for (std::size_t i = 0; i < std::min(computers.size(), std::size(kHelpDelays)); ++i)
    PlanHelp(world, team, *computers[i], requestId, kHelpDelays[i]);
}

void PlanThanks(World& world, Team& team, const std::string& askerId) {
  if (!FindComputerPlayer(world, askerId)) return;
  team.plans.push_back({world.Now() + kAnswerDelay, Deed::Say, askerId, "Team_Line_Thanks"});
}
