// Finding, founding, joining and running teams. Every answer has a numeric `code` beside its `id`.
// The game repeats a command whose answer was lost, so a repeat succeeds and does nothing more.
#include <fmt/format.h>

#include <algorithm>

#include "engine/stable_sort.h"
#include "engine/strings.h"
#include "standins/server/call.h"
#include "standins/server/teams/chat_room.h"
#include "standins/server/teams/computer_teams.h"
#include "standins/server/teams/life_requests.h"
#include "standins/server/teams/team_book.h"

namespace {

using namespace TeamStaticVariables;

// By what the game tells the player for each number.
enum class Code {
  Success = 100,
  // Used when a player asks for their own team and has none. Commands that act on a team answer
  // NoLongerMember in that case.
  NoTeam = 102,
  Improper = 103,
  SearchTooShort = 104,
  TooFewCoins = 105,
  TeamIsGone = 106,
  NoLongerMember = 107,
  AlreadyRemoved = 112,
  Banned = 113,
  Full = 114,
  LevelTooLow = 122,
};

constexpr std::size_t kMostListed = 30;

// The one way in which these commands refuse. It throws, so the lines after it can rely on the
// condition, as with the pointers below.
void Require(bool condition, Code code, const std::string& reason) {
  if (!condition) throw Refusal(reason, static_cast<int>(code), Refusal::CodeIn::Element);
}

Team& MyTeam(Call& call, TeamBook& book, Code otherwise = Code::NoLongerMember) {
  Team* team = book.TeamOf(call.playerId);
  Require(team, otherwise, "in no team");
  return *team;
}

// Tells the two failures apart: no team at all, or a team that somebody else leads.
Team& TeamThatILead(Call& call, TeamBook& book) {
  Team& team = MyTeam(call, book);
  Require(team.leader == call.playerId, Code::Improper, "not the leader");
  return team;
}

Team& NamedTeam(Call& call, TeamBook& book) {
  Team* team = book.Find(call.Param<int>("team_id"));
  Require(team, Code::TeamIsGone, "no such team");
  return *team;
}

// The callers choose the two keys because the lists use other names than the answers about a
// single team.
Json DataOf(World& world, const Team& team, const char* infoKey, const char* membersKey) {
  const TeamDetailInfo detail = Describe(world, team);
  Json info = ToJson(detail.team_info);
  // Built-in teams carry a key for their text, made from the name without spaces: "Red Fox" gives
  // "Team_About_RedFox".
  if (team.isBuiltIn) info["text_key"] = "Team_About_" + ReplaceAll(team.name, " ", "");
  return {{infoKey, std::move(info)}, {membersKey, ToJson(detail.member_info)}};
}

Json MyTeamData(Call& call, TeamBook& book) {
  Json data = DataOf(call.world, MyTeam(call, book, Code::NoTeam), "teamInfo", "teamMembers");
  data[LIFE_REQUEST_REMAIN_TIME] = SecondsUntilNextLifeRequest(call.world, call.playerId);
  return data;
}

// This and the next differ only in the key under which the game looks for the same data.
void GetInfo(Call& call, TeamBook& book) { call.answer["data"] = MyTeamData(call, book); }
void GetMyInfo(Call& call, TeamBook& book) { call.answer["result"] = MyTeamData(call, book); }

void GetDetail(Call& call, TeamBook& book) {
  call.answer["data"] = DataOf(call.world, NamedTeam(call, book), "teamInfo", "teamMembers");
}

// A run of capitals in which each small letter lies equally far above its capital.
struct Capitals {
  int first;
  int last;
  int distance;  // To the small letters.
};

// Those of the game's languages, besides A to Z. In UTF-8 each takes two bytes.
constexpr Capitals kCapitals[] = {
    {U'À', U'Þ', 32}, {U'Œ', U'Œ', 1}, {U'Ѐ', U'Џ', 80}, {U'А', U'Я', 32}};

// Folds names for searching. ToLower comes first, and the loop then handles the two-byte letters
// of the table. For 'Я', 0x42F + 32 = 0x44F, so the bytes D0 AF become D1 8F: the first byte can
// change too, and both must be written. The length stays the same.
std::string InSmallLetters(std::string_view text) {
  std::string result = ToLower(text);
  // Stops one short of the end, as each step may read a second byte. Adding to i, rather than
  // subtracting from the size, keeps an empty text from wrapping around.
  for (std::size_t i = 0; i + 1 < result.size(); ++i) {
    // Only the first byte of a two-byte letter passes. ASCII, following bytes and the starts of
    // longer letters are left alone.
    if ((result[i] & 0xe0) != 0xc0) continue;
    // Five bits from the first byte and six from the second. It is not updated after a match, so a
    // letter is not moved twice.
    const int letter = (result[i] & 0x1f) << 6 | (result[i + 1] & 0x3f);
    for (const auto& [first, last, distance] : kCapitals) {
      if (letter < first || letter > last) continue;
      result[i] = static_cast<char>(0xc0 | (letter + distance) >> 6);
      result[i + 1] = static_cast<char>(0x80 | ((letter + distance) & 0x3f));
    }
  }
  return result;
}

// Teams that people have founded come first.
void ListTeams(Call& call, TeamBook& book, const std::string& partOfName) {
  // A list of pointers, so sorting it does not touch the book's own order. False sorts before
  // true, and equals stay in the book's order.
  std::vector<Team*> teams = book.All();
  StableSort(teams, std::less(), &Team::isBuiltIn);
  Json& list = call.answer["team_list"] = Json::array();
  for (const Team* team : teams) {
    // The size is tested first, so once thirty are listed no more names are folded. An empty part
    // is found in every name, which is how Recommend lists teams.
    if (list.size() < kMostListed &&
        InSmallLetters(team->name).find(partOfName) != std::string::npos) {
      list.push_back({{"team", DataOf(call.world, *team, "info", "members")}});
    }
  }
}

void Recommend(Call& call, TeamBook& book) { ListTeams(call, book, ""); }

void Search(Call& call, TeamBook& book) {
  const auto name = call.Param<std::string>("team_name");
  Require(Trim(name).size() >= kShortestText, Code::SearchTooShort, "too short");
  // Both sides of the comparison are folded, here and in ListTeams, so capitals do not matter.
  ListTeams(call, book, InSmallLetters(Trim(name)));
}

// Refuses an empty text. The limit counts characters, not bytes, so letters of two bytes are not
// held to half the length.
std::string TextParam(Call& call, const std::string& key, std::size_t longest) {
  auto text = call.Param<std::string>(key);
  Require(!text.empty() && CharacterCount(text) <= longest, Code::Improper, "improper " + key);
  return text;
}

// All that a leader may change later.
void ReadCharter(Call& call, Team& team) {
  team.description = TextParam(call, "team_describe", kLongestDescription);
  // An emblem out of range becomes the nearest valid one instead of a refusal: -1 becomes 0.
  team.emblem = std::clamp(call.Param<int>("team_emblem"), 0, kEmblemCount - 1);
  team.leastLevel = std::max(0, call.Param<int>("team_level_min"));
}

void Create(Call& call, TeamBook& book) {
  // The whole charter is read into a separate team first, so an improper text is refused before
  // coins or book are touched.
  Team wanted{.name = TextParam(call, "team_name", kLongestName)};
  ReadCharter(call, wanted);
  Team* team = book.TeamOf(call.playerId);
  if (team) {
    // A leader whose team already has this name is repeating the command. They get the same id
    // again and pay nothing.
    Require(team->leader == call.playerId && team->name == wanted.name, Code::Improper,
            "in a team already");
  } else {
    // Founding is free when the option is not set.
    const int cost = call.world.Option("Team_Create_Cost").value_or(0);
    Require(call.Player().coin >= cost, Code::TooFewCoins, "not enough coins");
    call.Charge(cost);
    team = &book.Add(std::move(wanted));
    book.Admit(*team, call.playerId);
    PlanRecruits(call.world, *team);
    book.Save();
  }
  call.answer["team_id"] = std::to_string(team->id);
}

void Edit(Call& call, TeamBook& book) {
  // Writes straight into the book's team, but a refusal on the way skips the save.
  ReadCharter(call, TeamThatILead(call, book));
  book.Save();
}

void JoinTeam(Call& call, TeamBook& book) {
  Team& team = NamedTeam(call, book);
  Team* former = book.TeamOf(call.playerId);
  // Already a member, so this is a repeat. It must come before the checks, or a team that has
  // since filled up would refuse its own member.
  if (former == &team) return;
  Require(!team.Bans(call.playerId, call.world.Now()), Code::Banned, "removed from this team");
  Require(!team.IsFull(), Code::Full, "the team is full");
  Require(call.Player().game_level >= team.leastLevel, Code::LevelTooLow, "level too low");
  // Comes after all the checks, so that a player who is refused stays in the former team.
  if (former) book.Dismiss(*former, call.playerId, TEAM_CHAT_MSG_TYPE::LEAVE);
  PrepareWelcome(call.world, team);
  book.Admit(team, call.playerId);
  book.Save();
}

void Leave(Call& call, TeamBook& book) {
  Team* team = book.TeamOf(call.playerId);
  // Having no team is what the command asks for, so a repeat succeeds.
  if (!team) return;
  book.Dismiss(*team, call.playerId, TEAM_CHAT_MSG_TYPE::LEAVE);
  book.Save();
}

void Ban(Call& call, TeamBook& book) {
  const auto target = call.Param<std::string>("target_br_uid");
  Team& team = TeamThatILead(call, book);
  const std::int64_t now = call.world.Now();
  // Must come before the member check: after a ban the target is gone, and a repeat would be
  // refused as AlreadyRemoved.
  if (team.Bans(target, now)) return;
  Require(target != call.playerId, Code::Improper, "a leader leaves instead");
  Require(team.FindMember(target), Code::AlreadyRemoved, "not a member");
  book.Dismiss(team, target, TEAM_CHAT_MSG_TYPE::BAN);
  // Clears out bans that have run out, so the list does not grow for ever.
  std::erase_if(team.bans, [now](const Team::Ban& ban) { return ban.until <= now; });
  team.bans.push_back({target, now + Team::Ban::kSeconds});
  book.Save();
}

void Help(Call& call, TeamBook& book) {
  const int chatId = call.Param<int>("chat_id");
  Team& team = MyTeam(call, book);
  ChatRoom room(call.world, team.id);
  ChatEntry* request = room.Find(chatId);
  Require(request && request->type == TEAM_CHAT_MSG_TYPE::HELP && request->sender != call.playerId,
          Code::Improper, "no such request");
  // Before the limit on helpers, so that the last helper's repeat succeeds though the request is
  // full by then.
  if (request->IsHelpedBy(call.playerId)) return;
  Require(team.FindMember(request->sender), Code::AlreadyRemoved, "the asker has gone");
  Require(std::ssize(request->helpers) < kMostHelpers, Code::Improper, "helped enough");
  GiveLife(call.world, team, *request, call.playerId);
  PlanThanks(call.world, team, request->sender);
  // The request belongs to the room and the team to the book, so each has its own save.
  room.Save();
  book.Save();
}

// The request itself has come through the chat, which started the cool-down.
void ConfirmLifeRequest(Call& call, TeamBook& book) {
  // Called only for its refusal when the player has no team.
  MyTeam(call, book);
  call.answer[LIFE_REQUEST_REMAIN_TIME] = SecondsUntilNextLifeRequest(call.world, call.playerId);
}

// Gives each handler the plain signature the table needs, with a book loaded for this call.
// Handlers that change the book save it themselves. The success code is set only if the handler
// returns, since a refusal throws past it.
template <void (*Handler)(Call&, TeamBook&)>
void WithBook(Call& call) {
  Require(call.HasPlayer(), Code::Improper, "unknown player");
  TeamBook book(call.world);
  Handler(call, book);
  call.answer["code"] = Code::Success;
}

void AddChatAddress(Call& call, UserGameDataContainer& data) {
  // Without a chat address the option is left out, not sent empty.
  if (call.world.chatUrl.empty()) return;
  OptionInfo_List& option = data.optionList.emplace_back();
  option.option_id = "socket_url";
  option.option_value = call.world.chatUrl;
}

}  // namespace

// Serves get_world_rank, outside WithBook, so it loads its own book and sets the code itself.
void AnswerTeamRanking(Call& call) {
  TeamBook book(call.world);
  const Team* mine = book.TeamOf(call.playerId);
  Json top = Json::object();
  // Stays 0 for a player without a team, or whose team is not in the standings.
  call.answer["rank_my"] = 0;
  for (const TeamStanding& team : TeamStandings(call.world)) {
    top[fmt::format("{}|{}|{}", team.id, team.emblem, team.name)] = team.score;
    // Read after the team was put in, so the size is its rank counted from 1: the third team gives
    // 3.
    if (mine && mine->id == team.id) call.answer["rank_my"] = top.size();
  }
  call.answer["rank_top_100"] = std::move(top);
  call.answer["code"] = Code::Success;
}

// All the commands go through WithBook, so each refuses an unknown player before its handler runs.
// The chat address goes out at game start.
void AddTeamCommands(CommandTable& table) {
  table.handlers.insert({
      {"get_team_info", WithBook<GetInfo>},
      {"get_team_myinfo", WithBook<GetMyInfo>},
      {"get_team_info_detail", WithBook<GetDetail>},
      {"get_team_recommend", WithBook<Recommend>},
      {"get_team_search", WithBook<Search>},
      {"set_team_create", WithBook<Create>},
      {"set_team_edit", WithBook<Edit>},
      {"set_team_join", WithBook<JoinTeam>},
      {"set_team_leave", WithBook<Leave>},
      {"set_team_ban", WithBook<Ban>},
      {"set_team_life_help", WithBook<Help>},
      {"set_team_life_request", WithBook<ConfirmLifeRequest>},
  });
  table.onGameInit.push_back(AddChatAddress);
}
