/*
 * Checks the ranking lists in two ways: the parsers are fed handwritten answers and their rows
 * compared as text, and the dialog is opened from the lobby and its tabs, rows and buttons are
 * used. Opening waits for the lists to arrive, so most tests look at a filled dialog, while others
 * close it or cut the network before that. The counts of sent requests show when lists are reused
 * and when they are fetched again.
 */
#include "features/leagues/ranking/rank_lists.h"
#include "features/leagues/ranking/ranking_popup.h"
#include "league_player.h"
#include "support/friends.h"
#include "support/teams.h"
#include "ui/dynamic_scroll_rect.h"

using testing::ElementsAre;
using testing::EndsWith;

namespace {

class Rankings : public LeaguePlayer {
 protected:
  Game& Open() {
    game.Tap("Ranking");
    // Waits until the client is no longer networking, so a list that failed has also been given up
    // by then.
    return UntilOpen(Id::POPUP_RANKING).Until([] { return !Client().isNetWorking; }, 300);
  }
  // The two steps give the chosen tab time to fill its rows.
  Game& Choose(const char* tab) { return game.Tap(tab).Step(2); }
  DynamicScrollRect& List() { return *game.Get("RankingPopup/List").Get<DynamicScrollRect>(); }
};

std::vector<std::string> Describe(const std::vector<RankInfo>& list) {
  std::vector<std::string> rows;
  // Puts the two name fields together, so a row without either shows as two spaces between rank
  // and value.
  for (const RankInfo& row : list)
    rows.push_back(fmt::format("{} {} {}", row.rank, row.fname + row.user_name, row.value));
  return rows;
}

TEST_F(OnlineGame, TopListsKeepTheirOrderAndSurviveOddEntries) {
  Player().user_name = "Me";
  Player().game_level = 85;
  const char* top = R"({"1||A":"90","2|x":"85","3|||B|4":80,"4||C":"80","5||D|x":"1","6||E":[]})";
  // Ranks follow the values, not the keys: B and C share 3 with 80 each, and E comes fifth
  // although its key says 6. The player's own row takes the current name, the entry D is left out,
  // and a value that is no number counts as 0.
  EXPECT_THAT(Describe(*ParsingWorldData(top, SubState::LEVEL, 2)),
              ElementsAre("1 A 90", "2 Me 85", "3 B 80", "3 C 80", "5 E 0"));
  // A player who is missing from the list is added at the end with the given rank, 340. A keeps
  // its place before B in spite of the lower value.
  EXPECT_THAT(Describe(*ParsingWorldData(R"({"1||A":"2","2||B":"7"})", SubState::GOLD, 340)),
              ElementsAre("1 A 2", "2 B 7", "340 Me 0"));
  for (const char* text : {"", "7", "null"}) {
    EXPECT_FALSE(ParsingWorldData(text, SubState::GOLD, 1)) << text;
    EXPECT_FALSE(ParsingTeamData(text)) << text;
  }
  const auto teams = ParsingTeamData(R"({"x|Owls|3":"9","2|No":"8","7|Foxes|":"9"})").value();
  ASSERT_EQ(teams.size(), 2);
  // The entry with too few fields is dropped. The other two tie at 9, so the second also has rank
  // 1, and its unreadable team id or emblem does not remove a team.
  EXPECT_EQ(std::tuple(teams[1].rank, teams[1].teamId, teams[0].emblemId), std::tuple(1, 7, 3));
}

TEST_F(OnlineGame, AmongFriendsThePlayerIsAsFarAsTheyAreNow) {
  Player().fb_uid = "me";
  NetworkManager::friendsList() = {Player(), {.br_uid = "a", .fb_uid = "a", .game_level = 5}};
  // The player's own record among the friends is out of date at level 4. The row has to show the
  // current level 6, which also puts the player ahead of the friend at 5.
  NetworkManager::friendsList()[0].game_level = 4;
  Player().game_level = 6;
  Player().name = "Me";
  EXPECT_THAT(Describe(RankFriends(SubState::LEVEL)), ElementsAre("1 Me 6", "2  5"));
}

TEST_F(Rankings, AWorldOfMoreThanAHundredHasFewRowsAndEveryTabWorks) {
  StartOnMap(5);
  // The names contain the character that separates the fields of a list entry.
  for (int i = 0; i < 60; ++i) AddPerson(fmt::format("P|{}", i));
  Open();
  EXPECT_THAT(game.TextOf("Players/Name"), EndsWith("(bot)"));
  EXPECT_GT(std::stoi(game.TextOf("MyRank/Rank")), 101);
  EXPECT_EQ(game.TextOf("MyRank/Name"), "nibs" + Player().br_uid);
  // The long list is shown with a handful of rows that are reused while scrolling.
  EXPECT_LE(List().Rows().size(), 9);
  EXPECT_FALSE(game.IsShown("SendLife"));
  List().JumpToEnd();
  EXPECT_FALSE(game.Step(3).IsShown("MyRank"));
  // Index 100 is the row after the top hundred and belongs to the player. With it in view, the
  // separate MyRank row is no longer needed.
  EXPECT_TRUE(List().GetListItem(100));

  EXPECT_TRUE(Choose("Ranking_Tab_Crystal").IsShown("Players/Trophies"));
  EXPECT_TRUE(Choose("Ranking_Tab_Level").IsShown("Players/Level"));
  EXPECT_TRUE(Choose("Ranking_Tab_Friends").CanTap("Button_Social_Login"));
  EXPECT_FALSE(Choose("Ranking_Tab_Teams").Tap("TeamList/Card").IsShown("Ranking_Button_ViewTeam"));
  EXPECT_TRUE(Choose("Ranking_Tab_World").IsShown("Players/Trophies"));
  EXPECT_TRUE(Choose("Ranking_Tab_Level").IsShown("Players/Level"));

  game.PressBack().Run(1);
  Open();
  // Three requests cover the world, crystal and level lists. Going back to a tab or opening the
  // dialog again must not add to them.
  EXPECT_EQ(Wire().Sent("get_world_rank").size(), 3);
  EXPECT_EQ(Wire().Sent("get_team_rank").size(), 1);
}

TEST_F(Rankings, GiveANamelessPlayerTheNameOfTheSettings) {
  StartOnMap(5);
  EXPECT_EQ(Open().TextOf("MyRank/Name"), "Bear" + Player().br_uid);
  // The made-up name is for display; the server's record stays nameless.
  EXPECT_EQ(PlayerOnServer().user_name, "");
}

TEST_F(Rankings, SpeakTheLanguageThatWasChosenSinceTheLastOpening) {
  StartOnMap(5);
  Open().PressBack().Run(1);
  LocaleManager::Instance()->ChangeLocale(LOCALE_CODE::ru, false);
  Open();
  EXPECT_THAT(game.TextOf("Players/Level"), testing::StartsWith("Ур"));
}

TEST_F(Rankings, ListsThatFailAreAskedForAtTheNextOpening) {
  for (const ServerFault fault : {ServerFault::Absent, ServerFault::Refusal}) {
    game.Restart();
    StartOnMap(5);
    // Both get_world_rank and get_team_rank contain this part of a name, so the lists of people
    // and of teams fail together.
    Wire().SetFault(fault, "_rank");
    EXPECT_TRUE(Open().IsShown("EmptyNote"));
    game.Tap("RankingPopup/Close").Run(1);
    Wire().SetFault(ServerFault::None);
    EXPECT_FALSE(Open().IsShown("EmptyNote"));
    EXPECT_TRUE(RankingPopup::Instance()->IsWorldRankingLoaded());
  }
}

TEST_F(Rankings, CanBeClosedWhileTheirListsAreOnTheWay) {
  StartOnMap(5);
  Wire().SetFault(ServerFault::Timeout, "_rank");
  game.Tap("Ranking").Run(1).Tap("RankingPopup/Close");
  ExpectScreenIsFree();
}

TEST_F(Rankings, LosingTheNetworkWhileWaitingLeadsToTheConnectionNotice) {
  StartOnMap(5);
  Wire().latencySeconds = 4;
  // The answers need four seconds, so the network is lost while they are still awaited.
  game.Tap("Ranking").Run(1).GoOffline();
  UntilOpen(Id::POPUP_CONNECTION);
  EXPECT_FALSE(Client().isNetWorking || game.IsShown("RankingPopup/Switch"));
}

TEST_F(Rankings, SigningInComesBackToFriendsWhoCanBeSentOneLife) {
  StartOnMap(5);
  Open();
  const Ref<Scene> guestsLobby = CurrentScene();
  SignInAs(Choose("Ranking_Tab_Friends").Tap("Button_Social_Login"), "Ada");
  game.Until([&] { return !guestsLobby; });
  UntilOpen(Id::POPUP_RANKING).Run(1);
  Wire().latencySeconds = 1;
  // The second tap comes before the answer, which takes a second, and must not send another life.
  Choose("Ranking_Tab_Friends").Tap("SendLife").Tap("SendLife");
  // The rows show other friends by the time of the answer.
  List().JumpToEnd();
  game.Run(2);
  ASSERT_EQ(Wire().Sent("social_life").size(), 1);
  const std::string to = Wire().Sent("social_life")[0]["params"]["to"];
  // The rows have been reused for other friends meanwhile, so the answer must be booked on the
  // friend it was sent to, not on whoever the tapped row now shows.
  for (const UserInfo_Jons& record : NetworkManager::friendsList())
    EXPECT_EQ(record.life_remain_time != 0, record.br_uid == to);
  List().JumpToStart();
  EXPECT_TRUE(game.Step(2).IsShown("LifeSent"));
}

TEST_F(Rankings, ATeamsDetailsOpenAfterAFailedTryAndLeadBack) {
  StartOnMap(22, 1);
  Open();
  Choose("Ranking_Tab_Teams").Tap("TeamList/Card").Step();
  Wire().SetFault(ServerFault::Absent);
  game.Tap("Ranking_Button_ViewTeam").Until([] { return Wire().IsIdle(); }, 300).Run(1);
  Wire().SetFault(ServerFault::None);
  // Clears away the notice that the failed try brought up, so that the button can be tapped again.
  Id::Remove(Id::POPUP_CONNECTION);
  game.Tap("Ranking_Button_ViewTeam");
  UntilOpen(Id::POPUP_TEAM_JOIN_INFO).PressBack();
  EXPECT_TRUE(UntilOpen(Id::POPUP_RANKING).IsShown("TeamList/Name"));
}

}  // namespace
