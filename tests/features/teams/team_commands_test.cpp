// What the team commands send, what they make of the answers, and the stand-in's rules.
#include "core/local_data_manager.h"
#include "core/signal_manager.h"
#include "core/time_manager.h"
#include "features/teams/team_data_storage.h"
#include "platform/http_client.h"
#include "standins/server/stand_in_server.h"
#include "support/online_game.h"
#include "support/teams.h"
#include "ui/popup_define.h"

namespace {

using testing::ElementsAre;

// Every player here stands at level 25. The outcome counts the callbacks, while codes gathers the
// texts of refusals in the order they came, so that a test can tell a lost connection from an
// answer that says no.
class TeamCommands : public OnlineGame {
 protected:
  TeamCommands() {
    ChangePlayer([](UserInfo_Jons& player) { player.game_level = 25; });
  }

  // The server answers with this text from now on.
  static void Script(std::string body) {
    // Send only stores the callback, so an answer comes with the next Poll and never inside Send.
    // The slot is emptied before the call, because a callback may send a new request, and clearing
    // the slot afterwards would drop that one. There is a single slot: a second Send before a Poll
    // replaces the first.
    struct Scripted final : HttpClient {
      void Send(HttpRequest, Callback<const HttpResponse&> onDone) override { waiting = onDone; }
      void Poll() override { std::exchange(waiting, {})(HttpResponse::Answered(200, body)); }
      Callback<const HttpResponse&> waiting;
      std::string body;
    };
    const auto scripted = std::make_shared<Scripted>();
    scripted->body = std::move(body);
    Provide<HttpClient>(scripted);
  }

  // Needs at least one recorded request. The JSON is the value of the first form field, whatever
  // that field is called.
  static std::string LastMessage() { return DecodeForm(Wire().recorded.back().body).at(0).second; }
  NetworkManager::TeamFailure Refused() {
    return {&outcome, [this](const std::string& text) { codes.push_back(text); }};
  }

  Outcome outcome;
  std::vector<std::string> codes;
};

TEST_F(TeamCommands, AreMarkedSandboxAndNameThePlayerByIdAlone) {
  const std::string me = R"("br_uid":")" + Player().br_uid + '"';
  Client().RequestTeamInfoDetail(3, {}, {});
  // A detail request goes out as a bare object, the others below as lists. Ids count places within
  // one message, so get_world_rank has 0 and get_team_myinfo, right behind it, has 1.
  EXPECT_EQ(LastMessage(), R"({"cmd":"get_team_info_detail","id":0,"sandbox":true,"params":{)" +
                               me + R"(,"team_id":3}})");
  Client().RequestCreateTeam(TeamFields("Foxes"), {}, {});
  EXPECT_THAT(LastMessage(),
              testing::EndsWith(R"({"cmd":"user_info","id":1,"params":{)" + me + "}}]"));
  Client().RequestTeamRanking({});
  EXPECT_THAT(LastMessage(), testing::HasSubstr(R"("get_team_myinfo","id":1,"sandbox":true,)"));
  Settle();
  EXPECT_EQ(Teams().myCid(), TeamNamed("Foxes"));

  LocalDataManager::SetBRUID("off");
  Client().RequestTeamRanking({});
  // With the id switched off there is nobody to ask about, so get_team_myinfo is left out and the
  // list holds the world ranking alone.
  EXPECT_EQ(LastMessage(), R"([{"cmd":"get_world_rank","id":0,"sandbox":true,)"
                           R"("params":{"rank_key":"team_rank_level"}}])");
}

TEST_F(TeamCommands, MyTeamIsRankedSummedAndAnnounced) {
  // Numbers arrive as text, as numbers, empty, unreadable or not at all, and a bare 7 stands where
  // a member should be.
  Script(R"([{"code":100,"data":{"life_request_remain_time":90,
    "teamInfo":{"team_id":"7","team_point":"1","member_count":"5"},
    "teamMembers":[{"br_uid":"a","game_level":"25","help_count":""},{"br_uid":"b"},7,
      {"br_uid":"c","game_level":"30","help_count":"4","grade":"1"},
      {"br_uid":"d","game_level":30,"help_count":"x"},{"br_uid":"e","game_level":"10"}]}}])");
  // Signal and callback report to the same outcome, so a single answer has to count two successes
  // at the end.
  SignalManager<std::string>::AddListener("my_team_info_change", {&outcome, outcome.Success()});
  Client().RequestMyTeamInfo(outcome.Success(), Refused());
  game.Step(2);

  const TeamDetailInfo& team = Teams().myTeamInfo;
  std::vector<std::string> places;
  for (const TeamMemberInfo& member : team.member_info)
    places.push_back(member.br_uid + member.rank);
  // By level the order is 30, 30, 25, 10 and then b, who states none. Since c and d share place 1,
  // the next place is 3 and not 2. The bare 7 takes no place.
  EXPECT_THAT(places, ElementsAre("c1", "d1", "a3", "e4", "b5"));
  // Only c has a readable help_count, so the sum is 4. The team_point of 1 in the answer is not
  // what ends up in the team.
  EXPECT_EQ(team.team_info.team_point + " " + team.team_info.team_help, "96 4");
  EXPECT_EQ(team.team_info.MemberCount(), "5/50");
  // It is the grade of "1" that makes c the leader; d has the same level but no grade.
  EXPECT_EQ(team.leader()->br_uid, "c");
  EXPECT_EQ(Teams().myMemberInfo.br_uid, "");
  EXPECT_EQ(TimeManager::getRemainTime("life_request_remain_time"), 90);
  EXPECT_EQ(outcome.successes, 2);
}

TEST_F(TeamCommands, OnlyARefusalForgetsMyTeam) {
  Teams().myTeamInfo.team_info.team_id = "7";
  Wire().SetFault(ServerFault::Absent);
  Client().RequestMyTeamInfo(outcome.Success(), Refused(), outcome.Failure());
  Settle();
  // Silence proves nothing about membership, so the team stays and only the failure callback runs;
  // codes is still empty.
  EXPECT_TRUE(Teams().IsJoined());
  EXPECT_TRUE(POPUP_DEFINE::IsContain(POPUP_DEFINE::POPUP_CONNECTION));
  EXPECT_EQ(outcome.failures, 1);

  for (const ServerFault fault : {ServerFault::None, ServerFault::EmptyList}) {
    Wire().SetFault(fault);
    Client().RequestMyTeamInfo(outcome.Success(), Refused());
    Settle();
  }
  // The first text is the server's refusal of a player it has in no team, the second what an empty
  // list gives. Had the absent server added a code, there would be three.
  EXPECT_THAT(codes, ElementsAre("102", ""));
  EXPECT_TRUE(Teams().noMyTeamData());
  EXPECT_FALSE(game.IsShown("TeamToast"));
}

TEST_F(TeamCommands, TheTextOfCode102MeansRemovedFromTheTeam) {
  Teams().myTeamInfo.team_info.team_id = "7";
  // The number must be tried first: the text empties the team, and the last check would then prove
  // nothing about it.
  EXPECT_FALSE(Client().CheckServerException(Reply(Json::parse(R"([{"code":102}])"))));
  EXPECT_TRUE(Client().CheckServerException(Reply(Json::parse(R"([{"code":"102"}])"))));
  EXPECT_TRUE(Teams().noMyTeamData() && game.IsShown("TeamToast"));
}

TEST_F(TeamCommands, GapsInAnAnswerReadAsDefaults) {
  // Three entries, of which one becomes a result. The same body also answers the two later
  // requests, which find none of their own fields in it and still have to succeed.
  Script(R"([{"code":100,"team_list":[{"team":{"members":[{}]}},{},{"team":{}}]}])");
  Client().RequestSearchTeam("ab", outcome.Success(), outcome.Failure());
  game.Step(2);
  EXPECT_EQ(Teams().SearchingResults.size(), 1u);
  EXPECT_EQ(game.TextOf("TeamToast"), "No teams found.");
  Client().RequestTeamInfoDetail(1, outcome.Success(), Refused());
  game.Step(2);
  Client().RequestTeamChatAskLife({&outcome, outcome.Success()}, Refused());
  game.Step(2);
  EXPECT_EQ(outcome.successes, 3);
}

TEST_F(TeamCommands, TheRankingSharesPlacesAndAddsMyTeamFromFarDown) {
  Script(
      R"([{"success":true,"rank_my":250,"rank_top_100":{"1|4|A":"90","odd":1,"2|5|B":90,"3|6|C":7}},
             {"success":true,"result":{"teamInfo":{"team_id":"9","team_name":"Mine"}}}])");
  Client().RequestTeamRanking(outcome.Success());
  game.Step(2);
  std::vector<std::string> places;
  for (const auto& row : Teams().teamRankingData->rows) places.push_back(row.rank + row.c_name);
  // Places follow the values, not the number that opens each key: "90" and 90 are equal, so B
  // shares place 1 although its key says 2. The key without bars is skipped, and my team comes
  // last with its place from rank_my and its name from the second answer.
  EXPECT_THAT(places, ElementsAre("1A", "1B", "3C", "250Mine"));
}

TEST_F(TeamCommands, ASearchIgnoresCaseInEveryLanguage) {
  for (const auto& [name, typed] : {std::pair("Лисы Ёлки", "лисы ё"), {"École Œuf", "éCOLE œ"}}) {
    const std::string founder = AddPerson("Ada");
    AskServer(founder, "set_team_create", TeamFields(name));
    EXPECT_EQ(AskServer(founder, "get_team_search", {{"team_name", typed}})["team_list"].size(), 1u)
        << name;
  }
}

TEST_F(TeamCommands, AWinThatTheServerMissedStillOpensATeamOfThatLevel) {
  Json fields = TeamFields("Foxes");
  // One above the fixture's level, so the team opens only to a player who has won level 25.
  fields["team_level_min"] = 26;
  AskServer(AddPerson("Ada"), "set_team_create", fields);
  Wire().SetFault(ServerFault::HtmlPage, "game_end");
  WinLevel(25);
  Settle();
  Wire().SetFault(ServerFault::None);
  // The page spoiled the answer to game_end alone. For this join to pass, the server must have
  // learned of the win by the time it looks at the level.
  Client().RequestTeamJoin(TeamNamed("Foxes"), outcome.Success(), Refused());
  Settle();
  EXPECT_EQ(outcome.successes, 1);
}

TEST_F(TeamCommands, TheServerRefusesByTheNumbersThatHaveTheRightToast) {
  const std::string me = Player().br_uid;
  const std::string other = AddPerson("Ada");
  const auto code = [](const std::string& who, const char* command, Json params = Json::object()) {
    return AskServer(who, command, std::move(params)).value("code", 0);
  };
  EXPECT_EQ(code(me, "get_team_search", {{"team_name", "a"}}), 104);
  EXPECT_EQ(code(me, "set_team_join", {{"team_id", "99"}}), 106);
  // Has to come before the player founds a team below, as 107 is the answer to someone without
  // one.
  EXPECT_EQ(code(me, "set_team_life_request"), 107);
  EXPECT_EQ(code(me, "set_team_join", {{"team_id", TeamNamed("Full House")}}), 114);
  EXPECT_EQ(code(me, "set_team_join", {{"team_id", TeamNamed("High Crown")}}), 122);

  // Joining moves a member, and a repeat of anything does no harm.
  EXPECT_EQ(code(other, "set_team_join", {{"team_id", TeamNamed("Leaf Pile")}}), 100);
  // On the second round the founder already leads Foxes and the other is already in it. Both get
  // 100 again, and the count of 2 afterwards shows that nobody was added twice.
  for (int repeat = 0; repeat < 2; ++repeat) {
    EXPECT_EQ(code(me, "set_team_create", TeamFields("Foxes")), 100);
    EXPECT_EQ(code(other, "set_team_join", {{"team_id", TeamNamed("Foxes")}}), 100);
  }
  EXPECT_EQ(AskServer(other, "get_team_info")["data"]["teamInfo"]["member_count"], "2");
  EXPECT_EQ(code(other, "set_team_ban", {{"target_br_uid", me}}), 103);
  EXPECT_EQ(code(other, "set_team_edit", TeamFields("Foxes")), 103);
  EXPECT_EQ(code(me, "set_team_ban", {{"target_br_uid", "1"}}), 112);
  EXPECT_EQ(code(me, "set_team_ban", {{"target_br_uid", other}}), 100);
  EXPECT_EQ(code(other, "set_team_join", {{"team_id", TeamNamed("Foxes")}}), 113);

  // A person succeeds the leader, although the computer players were there first.
  game.SkipHours(25);
  // The ban that gave 113 above has run out within the 25 hours. Computer players have joined
  // meanwhile, so once the founder is gone the count of 6 is this person and five of them.
  EXPECT_EQ(code(other, "set_team_join", {{"team_id", TeamNamed("Foxes")}}), 100);
  EXPECT_EQ(code(me, "set_team_leave"), 100);
  EXPECT_EQ(AskServer(other, "get_team_info")["data"]["teamInfo"]["member_count"], "6");
  EXPECT_EQ(code(other, "set_team_edit", TeamFields("Foxes")), 100);
}

}  // namespace
