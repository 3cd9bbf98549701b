#include <map>

#include "features/leagues/league_medals.h"
#include "features/leagues/league_ranking_popup.h"
#include "features/store/lives/life_manager.h"
#include "league_player.h"
#include "platform/settings_store.h"
#include "standins/server/call.h"
#include "standins/server/medals.h"
#include "support/server_world.h"
#include "ui/dynamic_scroll_rect.h"

using testing::HasSubstr;

namespace {

using Season = LeaguePlayer;

TEST_F(Season, ClearingLevel15LeadsThroughThePagesToABeginnerTable) {
  StartOnMap(15);
  // Until level 15 is cleared the button opens nothing, and no league_check goes out either.
  EXPECT_FALSE(game.Tap("League").Run(0.5).IsShown("LeagueRankingPopup/Switch"));
  EXPECT_TRUE(Wire().Sent("league_check").empty());

  PlayLevel(15, 3);
  game.Tap("LevelClearPopup/Button_Next").UntilScene("Lobby").Run(3);
  // The back key must leave this page open, or the tap that follows would miss its button.
  UntilOpen(Id::POPUP_LEAGUESTARTINFORM).PressBack().Tap("LeagueInformPopup/Button_Next");
  UntilOpen(Id::POPUP_LEAGUEREWARDINFORM).Tap("LeagueInformPopup/Button_Next");
  UntilOpen(Id::POPUP_LEAGUETIERSTEPINFORM).Tap("League_Button_Join");
  UntilOpen(Id::POPUP_LEAGUERANKING);
  EXPECT_EQ(game.TextOf("List/Name"), "Wilmet");
  EXPECT_EQ(game.TextOf("UserRank/Name"), "You");
  EXPECT_EQ(LocalDataManager::GetBeginnerEndLevel(), 25);
  EXPECT_EQ(Player().fname, "");
  EXPECT_EQ(Reported("LEAGUE_FINISHED_M"), 1);
  ReturnToMap(game);
  EXPECT_EQ(game.TextOf("LeagueRank"), "# 10");

  PlayLevel(16, 3);
  EXPECT_EQ(game.TextOf("LevelClearPopup/Medals"), "16");
  EXPECT_EQ(Reported("MEDAL_POINT_EARNED_M"), 1);
  ReturnToMap(game);
  EXPECT_EQ(game.TextOf("LeagueRank"), "# 8");
  PlayLevel(17, 0);
  EXPECT_EQ(game.TextOf("HonorUI"), "# 8");
}

TEST_F(Season, TheButtonFollowsTheLanguage) {
  StartOnMap(16, 0);
  EXPECT_EQ(game.TextOf("League"), "Beginner");
  LocaleManager::Instance()->ChangeLocale(LOCALE_CODE::de, false);
  EXPECT_EQ(game.Step().TextOf("League"), "Neuling");
}

TEST_F(Season, ABeginnersSeasonEndsAtItsLevelAndOffersAName) {
  StartOnMap(16, 0, 200);
  // Puts the player just below 25, the beginner's end level read in the first test, so that one
  // clear ends the season without any time passing.
  ChangePlayer([](UserInfo_Jons& player) { player.game_level = 24; });
  const int guns = Player().ItemCount(ItemId::kPunchGun);
  PlayLevel(24, 1);
  game.Tap("LevelClearPopup/Button_Next").UntilScene("Lobby").Run(3);
  UntilOpen(Id::POPUP_LEAGUEREWARD).Run(1.5).PressBack().Tap("Button_Claim");
  // Saving before a name is typed shows the error and keeps the entry open for the next attempt.
  UntilOpen(Id::POPUP_LEAGUERESULT).Tap("NameEntry/Button_Save");
  EXPECT_TRUE(game.IsShown("NameError"));
  game.Tap("NameField").Type("Ada").Tap("NameEntry/Button_Save").Run(4);
  EXPECT_FALSE(game.IsShown("NameEntry"));
  game.Tap("LeagueResultPopup/Button_OK");
  UntilOpen(Id::POPUP_LEAGUEREJOIN).Tap("League_Button_Join");
  UntilOpen(Id::POPUP_LEAGUERANKING);

  EXPECT_EQ(game.TextOf("UserRank/Name"), "Ada");
  EXPECT_EQ(Client().leagueMemberList.size(), 30);
  // The device's and the server's copy must agree: the 200 medals are gone, the tier has risen
  // from 0 to 1, and the prize of 30 coins and two punch guns has been credited once.
  for (const UserInfo_Jons& record : {Player(), PlayerOnServer()}) {
    EXPECT_EQ(record.league_type, 1);
    EXPECT_EQ(record.league_honor_point, 0);
    EXPECT_EQ(record.coin, kCoins + 30);
    EXPECT_EQ(record.ItemCount(ItemId::kPunchGun), guns + 2);
  }
}

TEST_F(Season, OkSavesATypedNameAndGoesOnWithoutOneThatCannotBe) {
  using enum ServerFault;
  struct Case {
    const char* name;
    ServerFault first, second;
    const char* saved;
  };
  for (const auto& [name, first, second, saved] :
       {Case{"Ada", None, None, "Ada"}, Case{"AdaOfTheLongName", None, None, ""},
        Case{"Ada", Status500, None, "Ada"}, Case{"Ada", Status500, Status500, ""}}) {
    // The cases share one game and one settings store, so what the previous case left is wiped
    // before the next player is set up.
    game.Restart();
    Service<SettingsStore>().DeleteAll();
    StartOnMap(18, 2, 70);
    game.Restart(24 * 6);
    Boot();
    UntilOpen(Id::POPUP_LEAGUEREWARD).Run(1.5).Tap("Button_Claim");
    UntilOpen(Id::POPUP_LEAGUERESULT).Tap("NameField").Type(name);
    Wire().SetFault(first, "set_profile_name");
    // A name that was not taken shows its error within half a second. No error is expected just
    // when the first request meets no fault and the case has a name to store, which is what *saved
    // tests.
    const bool isSavedAtOnce =
        !game.Tap("LeagueResultPopup/Button_OK").Run(0.5).IsShown("NameError");
    EXPECT_EQ(isSavedAtOnce, first == None && *saved);
    Wire().SetFault(second, "set_profile_name");
    // The second OK either saves the name after all or gives it up: with Status500 on both
    // attempts the game still goes on to the rejoin page.
    if (!isSavedAtOnce) game.Tap("LeagueResultPopup/Button_OK");
    UntilOpen(Id::POPUP_LEAGUEREJOIN);
    EXPECT_EQ(PlayerOnServer().user_name, saved);
  }
}

// One outcome of a season played in tier 2: the medals held, the tier that follows, a piece of the
// result text and the event reported.
struct Ending {
  int medals;
  int nextTier;
  const char* verdict;
  const char* event;
};

class SilverSeason : public LeaguePlayer, public testing::WithParamInterface<Ending> {};

INSTANTIATE_TEST_SUITE_P(Play, SilverSeason,
                         testing::Values(Ending{130, 3, "up to the Gold", "LEAGUE_RESULT_UP_M"},
                                         Ending{70, 2, "in the Silver", "LEAGUE_RESULT_STAY_M"},
                                         Ending{0, 1, "down to the Bronze",
                                                "LEAGUE_RESULT_DOWN_M"}));

TEST_P(SilverSeason, ALongAbsenceSettlesItOnce) {
  StartOnMap(18, 2, GetParam().medals);
  game.Restart(24 * 6);
  Boot();
  UntilOpen(Id::POPUP_LEAGUEREWARD);
  // Read while the reward page is open and nothing is claimed yet, because the coins are credited
  // during GoThroughSeasonEnd(). With 70 or 130 medals they must rise, with 0 they must not.
  const int before = Player().coin;
  EXPECT_THAT(GoThroughSeasonEnd(), HasSubstr(GetParam().verdict));
  EXPECT_EQ(Reported(GetParam().event), 1);
  EXPECT_EQ(Player().league_type, GetParam().nextTier);
  const int coins = Player().coin;
  EXPECT_EQ(coins > before, GetParam().medals > 0);

  // An hour later the season must not be settled again: coins and tier stay, and no reward request
  // is sent.
  game.Restart(1);
  Boot();
  ExpectFreeLobby();
  EXPECT_EQ(Player().coin, coins);
  EXPECT_EQ(Player().league_type, GetParam().nextTier);
  EXPECT_TRUE(Wire().Sent("league_check_reward").empty());
}

TEST_F(Season, RivalsOnlyGainAndTheEndClosesTheTableUnderItsPage) {
  StartOnMap(18, 1, 60);
  std::map<std::string, int> medals;
  // Four visits 11 hours apart cover 44 hours; the 5 hours skipped further down carry the season
  // past its end.
  for (int visit = 0; visit < 4; ++visit) {
    game.SkipHours(11).Step().Tap("League");
    UntilOpen(Id::POPUP_LEAGUERANKING).PressBack().Run(0.8);
    // std::exchange returns the count of the previous visit while it stores the new one, so a
    // member is compared with its own past. On the first visit the map creates the entry with 0.
    for (const UserInfo& member : Client().leagueMemberList)
      EXPECT_GE(member.honor_point, std::exchange(medals[member.br_uid], member.honor_point));
  }
  // A rival replaced between visits would bring a new br_uid and push this above 30.
  EXPECT_EQ(medals.size(), 30);
  EXPECT_EQ(Reported("LEAGUE_ICON_CLICKED_M"), 4);

  // No hours are skipped since the last visit, so the table opens from what the device holds,
  // without another league_rank request.
  const auto fetches = Wire().Sent("league_rank").size();
  game.Tap("League");
  UntilOpen(Id::POPUP_LEAGUERANKING).Tap("Rewards");
  EXPECT_EQ(Wire().Sent("league_rank").size(), fetches);
  UntilOpen(Id::POPUP_LEAGUEREWARDINFROM_NONBEGINNER).PressBack();
  UntilOpen(Id::POPUP_LEAGUERANKING).Tap("TierSteps");
  UntilOpen(Id::POPUP_LEAGUETIERSTEPINFORM_NONBEGINNER).SkipHours(5);
  EXPECT_THAT(GoThroughSeasonEnd(), HasSubstr("Bronze"));
  EXPECT_EQ(Wire().Sent("league_check_reward").size(), 1);
}

TEST_F(Season, TheOwnRowIsPinnedWhileOutOfSightAndRowsForgetTheirPrizes) {
  Start(18, 2, 70);
  game.Restart(40);
  Boot();
  UntilOpen(Id::POPUP_LEAGUERANKING);
  auto& list = *game.Get("LeagueRankingPopup/List").Get<DynamicScrollRect>();
  EXPECT_LE(list.Rows().size(), 11);
  // With the list at its top, the own row lies further down and is pinned below the middle, at a
  // negative y. At the list's end it has been passed and is pinned above.
  EXPECT_LT(game.Get("UserRank").position.y, 0);
  EXPECT_TRUE(game.IsShown("List/Advanced") && game.IsShown("List/ExtraReward"));
  // Ranks count from 1, list indices from 0.
  list.JumpToIndex(Player().leagueRank - 1, 0.5f);
  EXPECT_FALSE(game.Step(2).IsShown("UserRank"));
  list.JumpToEnd();
  EXPECT_GT(game.Step(2).Get("UserRank").position.y, 0);
  const Node& last = *list.GetListItem(29);
  EXPECT_TRUE(last.Find("Demoted")->IsActive());
  // At most 11 rows serve 30 members, so the row now showing the last place may have shown a
  // leading one. The marks of that place must have been switched off.
  for (const char* part : {"Advanced", "Reward", "ExtraReward"})
    EXPECT_FALSE(last.Find(part)->IsActive()) << part;
}

TEST_F(Season, DeviceAndServerCountTheSameMedals) {
  StartOnMap(21, 1);
  const auto expectTotal = [this](int medals) {
    ReturnToMap(game);
    EXPECT_EQ(Player().league_honor_point, medals);
    EXPECT_EQ(PlayerOnServer().league_honor_point, medals);
  };
  // The second loss is no repeat of the first, though its figures are the same.
  for (const int losses : {1, 2}) {
    PlayLevel(21, 0);
    expectTotal(losses);
  }
  PlayLevel(21, 1);
  expectTotal(2 + 3);
  PlayLevel(21, 3);
  // A better replay pays for the stars gained: from one star to three that is 2 times the entry
  // for two stars, 10. The weaker replay after it adds nothing.
  expectTotal(5 + 2 * 5);
  PlayLevel(21, 2);
  expectTotal(15);

  const Json none = Json::object();
  Call call(ServerWorld(), none, Player().br_uid);
  // Server and device keep separate buffs, so both are set; with one alone the totals would part.
  // It adds 1 to the single medal of a loss and 4 to the 3 + 5 = 8 of a two-star clear.
  GrantMedalBuff(call, 600);
  LifeManager::Instance()->GrantBuff(LifeManager::Buff::Medal, 600);
  PlayLevel(22, 0);
  expectTotal(15 + 1 + 1);
  PlayLevel(22, 2);
  EXPECT_EQ(game.TextOf("LevelClearPopup/Medals/Tag"), "(+4)");
  expectTotal(17 + 8 + 4);

  // The clear made offline must reach the server later, with 3 medals and 1 from the buff. The
  // replay of 21 adds none, as three stars are already held.
  game.GoOffline();
  PlayLevel(23, 1);
  game.Tap("LevelClearPopup/Button_Next").UntilScene("Lobby").Run(1).GoOnline().Run(5);
  PlayLevel(21, 1);
  ReturnToMap(game);
  game.Tap("League");
  UntilOpen(Id::POPUP_LEAGUERANKING);
  expectTotal(29 + 3 + 1);
}

TEST_F(Season, ACrystalTrophyIsReportedOnceAndEarnsNoMedals) {
  StartOnMap(21, 1);
  PlayLevel(21, 3);
  ReturnToMap(game);
  // From here the level is played as a challenge, which leaves the 3 + 5 + 8 = 16 medals of the
  // first clear as they are.
  Globals().isChallenge = true;
  PlayLevel(21, 3);
  const auto& events = Social().events;
  const auto report = std::ranges::find(events, "CRYSTAL_TROPHY_COMPLETED_M", &RecordedEvent::name);
  ASSERT_NE(report, events.end());
  EXPECT_THAT(report->parameters, testing::Contains(EventField{"CRYSTAL_TROPHY_LEVEL_SUM", 1}));
  EXPECT_EQ(Player().league_honor_point, 16);
  EXPECT_EQ(PlayerOnServer().league_honor_point, 16);
}

TEST(Medals, WhatAClearEarns) {
  const std::vector<LeagueHonorInfo_Json> table{{1, 3}, {2, 5}, {3, 8}};
  // The last two numbers act as the stars now and before. A clear of the player's current level
  // sums the entries up to its stars, 3 + 5 = 8 for two. A replay pays (3 - 1) * 5 = 10 or (3 - 2)
  // * 8 = 8. Without a gain in stars there is no value at all, which differs from the 0 for a
  // level ahead of the player or an earlier one without stars.
  const std::pair<ClearedLevel, std::optional<int>> kCases[] = {
      {{20, 20, 2, 0}, 8}, {{18, 20, 3, 1}, 10}, {{18, 20, 3, 2}, 8},  {{18, 20, 3, 0}, 0},
      {{21, 20, 3, 0}, 0}, {{18, 20, 3, 3}, {}}, {{18, 20, 3, 4}, {}}, {{90, 90, 3, 3}, {}}};
  for (const auto& [clear, medals] : kCases) EXPECT_EQ(MedalsForClear(table, clear), medals);
  // A table that lacks an entry pays 0, even for one star, whose own entry is there.
  EXPECT_EQ(MedalsForClear(std::span(table).first(2), {20, 20, 1, 0}), 0);
}

TEST_F(OnlineGame, ThePlayerRisesPastEqualsButNotPastBetters) {
  Client().leagueMemberList = {{.br_uid = "a", .honor_point = 150},
                               {.br_uid = "b", .honor_point = 120},
                               {.br_uid = "c", .honor_point = 100},
                               {.br_uid = Player().br_uid}};
  Player().leagueRank = 4;
  // 120 medals equal b's and beat c's 100 but not a's 150, so the player moves from fourth to
  // second, and c ends up fourth.
  CreditLeagueMedals(120);
  LeagueRankingPopup::RiseRankCheck();
  EXPECT_EQ(Player().leagueRank, 2);
  EXPECT_EQ(Client().leagueMemberList[1].br_uid, Player().br_uid);
  EXPECT_EQ(Client().leagueMemberList[3].leagueRank, 4);
}

}  // namespace
