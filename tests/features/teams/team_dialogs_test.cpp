// Finding, founding, running and leaving a team, with fingers.
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/draw/sprite.h"
#include "features/teams/team_game.h"
#include "lobby/lobby.h"
#include "lobby/spotlight.h"
#include "platform/settings_store.h"
#include "support/start.h"
#include "support/wayfinder.h"
#include "ui/locale_manager.h"
#include "ui/widgets/text_field.h"

namespace {

using testing::HasSubstr;
using TeamDialogs = TeamGame;

// The lock is a dialog of its own, and after the back key nothing may be left over the lobby.
TEST_F(TeamDialogs, BelowLevel20TheButtonExplainsItsLock) {
  OpenQuietLobby(game, 19);
  TapFor("Teams", Id::POPUP_TEAM_LOCK);
  EXPECT_TRUE(game.IsShown("TeamLockPopup/Main"));
  game.PressBack();
  ExpectScreenIsFree();
}

// Each step starts from the dialog the one before it left open, so the order of the taps matters.
// Two taps on the lesson finish it and mark it as done for good.
TEST_F(TeamDialogs, TheHintLeadsThroughTheLessonIntoATeam) {
  StartAsReturningPlayer(game, {.level = 20, .knowsTeams = false})
      .UntilShown("TeamTutorial")
      .Run(2);
  TapFor("Teams", Id::POPUP_TEAM_UNREGISTERED).Tap("Lesson").Tap("Lesson");
  EXPECT_TRUE(LocalDataManager::IsTeamTutorialDone());
  EXPECT_EQ(Teams().RecommendTeams.size(), 8u);

  game.Tap("Team_Tab_Search").Tap("Team_Name_Hint").Type("h");
  EXPECT_THAT(ToastAfter("Find"), HasSubstr("at least 2"));
  // Typing adds to what the field holds, so "h" becomes "hou", which is long enough to search for
  // and part of "Full House".
  game.Tap("Team_Name_Hint").Type("ou");
  PressEnter();
  TapFor("Team_Tab_Search_Page/Team" + TeamNamed("Full House"), Id::POPUP_TEAM_JOIN_INFO);
  // A refused join leaves its dialog open, which is why the next step has to close it.
  EXPECT_EQ(ToastAfter("Team_Button_Join"), "This team is full.");

  TapFor("TeamJoinInfoPopup/Close", Id::POPUP_TEAM_UNREGISTERED);
  TapFor("Team" + TeamNamed("Sunny Paws"), Id::POPUP_TEAM_JOIN_INFO);
  TapFor("Team_Button_Join", Id::POPUP_TEAM_REGISTERED);
  EXPECT_THAT(game.TextOf("Chat1/Words"), HasSubstr("computer players"));
  game.PressBack();
  ExpectScreenIsFree();
}

TEST_F(TeamDialogs, TheHintsDimScreenStaysDimUntilTheNextDialog) {
  Start();
  for (const double latency : {0.0, 0.2, 1.0}) {
    Lobby::Instance()->teamSpotlight->Show();
    Wire().latencySeconds = latency;
    game.Run(1).Tap("Teams");
    // Looks at every frame between the tap and the dialog, since a single bright or doubly dark
    // frame would be seen as a flicker. The blocker need not exist, hence the check for null
    // before its sprite is asked.
    for (; !Id::IsDisplayed(); game.Step()) {
      ASSERT_EQ(game.Get("Shade").alpha, 1) << latency;
      const Node* second = game.Find("LoadingBlocker");
      ASSERT_FALSE(second && second->Get<Sprite>()->IsLive()) << "darker still";
    }
    game.Run(5).PressBack().Run(1);
  }
}

TEST_F(TeamDialogs, AComputerTeamDescribesItselfInTheReadersLanguage) {
  Start();
  // The language changes before the dialog is opened, so the description has to be made for the
  // reader and not kept from an earlier language.
  LocaleManager::Instance()->ChangeLocale(LOCALE_CODE::de, false);
  TapFor("Teams", Id::POPUP_TEAM_UNREGISTERED);
  TapFor("Team" + TeamNamed("Sunny Paws"), Id::POPUP_TEAM_JOIN_INFO);
  EXPECT_EQ(Teams().showingTeamInfo.team_info.team_describe, "Bots, die ihre Leben teilen.");
}

TEST_F(TeamDialogs, TheHintThatFollowsAClearOfLevel19LeadsOnToLevel20) {
  enum { WhileTheMapMoves, WithoutAServer, IntoATeam };
  // The same clear of level 19, with the hint followed at three moments: while the lobby is still
  // busy, when it is idle but no server answers, and all the way into a team. Each must end at the
  // dialog of level 20.
  for (const auto way : {WhileTheMapMoves, WithoutAServer, IntoATeam}) {
    SCOPED_TRACE(way);
    ReturnToMap(StartAsReturningPlayer(game, {.level = 19, .knowsTeams = false}).Run(3));
    Globals().NowPlayLevel = 19;
    WinLevel(19);
    Client().RefreshRankData(19, 1000, 1);
    game.Load("Lobby").UntilShown("TeamTutorial");
    // Only the first way taps at once. The others wait until the lobby is idle, and the check of
    // IsBusy below makes sure that the two cases really differ.
    if (way != WhileTheMapMoves) game.Until([] { return !Lobby::IsBusy(); }).Run(1);
    if (way == WithoutAServer) Wire().SetFault(ServerFault::Absent);
    TapFor("Teams", way == WithoutAServer ? Id::POPUP_CONNECTION : Id::POPUP_TEAM_UNREGISTERED);
    EXPECT_EQ(Lobby::IsBusy(), way == WhileTheMapMoves);
    if (way == IntoATeam) {
      game.Tap("Lesson").Tap("Lesson");
      TapFor("Team" + TeamNamed("Sunny Paws"), Id::POPUP_TEAM_JOIN_INFO);
      TapFor("Team_Button_Join", Id::POPUP_TEAM_REGISTERED);
    }
    BackOutTo(game, "LevelInfoPopup");
    // Opening the team dialog is enough to use up the hint, even without the lesson. A connection
    // dialog is not, so the player can be shown it again.
    EXPECT_EQ(LocalDataManager::IsTeamTutorialDone(), way != WithoutAServer);
    EXPECT_EQ(Globals().NowPlayLevel, 20);
    game.Restart();
    // The settings outlive a restart, and the next way needs a player who has not met the teams
    // yet.
    Service<SettingsStore>().DeleteAll();
  }
}

TEST_F(TeamDialogs, TheHintCanBeFollowedAfterTheQuestionOfQuitting) {
  StartAsReturningPlayer(game, {.level = 20, .knowsTeams = false}).UntilShown("TeamTutorial");
  Id::Add(Id::POPUP_QUEST);
  game.PressBack().Run(1).Tap("Button_Stay").Run(1);
  // A level that was only played again leads on to none.
  Globals().NowPlayLevel = 7;
  // Unlike after a clear of level 19, backing out ends in the free lobby and not at a level
  // dialog.
  TapFor("Teams", Id::POPUP_TEAM_UNREGISTERED).Tap("Lesson").Tap("Lesson").PressBack();
  ExpectScreenIsFree();
}

TEST_F(TeamDialogs, WithoutAServerTheHintRestsForTheRun) {
  StartAsReturningPlayer(game, {.level = 20, .knowsTeams = false})
      .UntilShown("TeamTutorial")
      .Run(2);
  Wire().SetFault(ServerFault::Absent);
  // Loading the lobby again within the same run must not bring the hint back; after the restart
  // below it returns, and going back to the map past it counts as done.
  TapFor("Teams", Id::POPUP_CONNECTION).PressBack().Run(1).Load("Lobby").Run(2);
  EXPECT_FALSE(Lobby::Instance()->isTutorialTeam);

  game.Restart().Boot().UntilShown("TeamTutorial");
  ReturnToMap(game);
  EXPECT_TRUE(LocalDataManager::IsTeamTutorialDone());
}

TEST_F(TeamDialogs, AMemberChangesTeamsOnlyAfterBeingAsked) {
  StartAsMemberOf("Acorn Club");
  // Works only from the open team dialog, where the search tab can be tapped, so each look has to
  // be closed before the next.
  const auto lookAt = [this](const char* name) {
    game.Tap("Team_Tab_Search").Tap("Team_Name_Hint").Type(name).Tap("Find").Step(3);
    TapFor("Team" + TeamNamed(name), Id::POPUP_TEAM_JOIN_INFO);
  };
  lookAt("Acorn Club");
  EXPECT_THAT(ToastAfter("Team_Button_Join"), HasSubstr("already"));
  TapFor("TeamJoinInfoPopup/Close", Id::POPUP_TEAM_REGISTERED);

  lookAt("Pond Pals");
  // The back key does not dismiss this question: its Close button is still there for the next tap,
  // and that leads back to the team looked at.
  TapFor("Team_Button_Join", Id::POPUP_TEAM_CHANGE).PressBack().Run(1);
  TapFor("TeamChangePopup/Close", Id::POPUP_TEAM_JOIN_INFO);
  TapFor("Team_Button_Join", Id::POPUP_TEAM_CHANGE);
  TapFor("Team_Button_Change", Id::POPUP_TEAM_REGISTERED);
  EXPECT_EQ(Teams().myTeamInfo.team_info.team_name, "Pond Pals");

  // The player has just joined and does not lead, so neither removing a member nor editing the
  // team is offered.
  game.Tap("Team_Tab_Members").Step().Tap("Member" + Teams().myTeamInfo.member_info[0].br_uid);
  EXPECT_FALSE(game.IsShown("Team_Button_Remove"));
  EXPECT_FALSE(TapFor("Info", Id::POPUP_TEAM_INFO).IsShown("Team_Button_Edit"));
}

TEST_F(TeamDialogs, TheFormSaysWhatIsMissingAndCutsWhatIsTooLong) {
  Start();
  // One coin too few, so that the price is still in the way once name and description are filled
  // in. The complaints come in that order, one at a time.
  Globals().team_create_cost = Player().coin + 1;
  TapFor("Teams", Id::POPUP_TEAM_UNREGISTERED).Tap("Team_Tab_Create");
  EXPECT_THAT(ToastAfter("CannotCreate"), HasSubstr("at least 2"));
  game.Tap("Team_Name_Hint").Type("Лисья нор🦊а");
  // The cut falls before the fox and never through its bytes. The letter typed after it is dropped
  // as well, so the rest does not close up over the gap.
  EXPECT_EQ(game.Get("Team_Name_Hint").Get<TextField>()->GetText(), "Лисья нор");
  EXPECT_THAT(ToastAfter("CannotCreate"), HasSubstr("a few words"));
  game.Tap("Team_Description_Hint").Type("Hi");
  EXPECT_THAT(ToastAfter("CannotCreate"), HasSubstr("coins"));
  // Counted from the tap, the toast is still there after 0.2 + 2 = 2.2 and gone after 2.7.
  EXPECT_TRUE(game.Run(2).IsShown("TeamToast"));
  EXPECT_FALSE(game.Run(0.5).IsShown("TeamToast"));

  EXPECT_EQ(game.Tap("LevelUp").Tap("LevelUp").TextOf("LeastLevel"), "50");
  EXPECT_EQ(game.Tap("LevelDown").Tap("LevelDown").TextOf("LeastLevel"), "0");
}

TEST_F(TeamDialogs, ALeaderFoundsEditsRemovesAndLeavesThoughEachFirstTryGoesUnanswered) {
  // The failed try must leave the dialog and its input as they were, because the second tap uses
  // the same button without filling in anything again.
  const auto twice = [this](const char* button) {
    Wire().SetFault(ServerFault::Absent);
    EXPECT_EQ(game.Tap(button).Run(0.5).TextOf("TeamToast"), "No connection");
    Wire().SetFault(ServerFault::None);
    TapFor(button, Id::POPUP_TEAM_REGISTERED);
  };
  Start();
  TapFor("Teams", Id::POPUP_TEAM_UNREGISTERED).Tap("Team_Tab_Create");
  game.Tap("ChooseEmblem").Tap("Emblem13").Tap("Team_Name_Hint").Type("Foxes");
  game.Tap("Team_Description_Hint").Type("Hello");
  twice("Create");
  const TeamInfo& team = Teams().myTeamInfo.team_info;
  // The name, emblem 13 and a single member, written without gaps.
  EXPECT_EQ(team.team_name + team.team_emblem + team.member_count, "Foxes131");

  game.SkipHours(1).Run(1);
  TapFor("Info", Id::POPUP_TEAM_INFO);
  TapFor("Team_Button_Edit", Id::POPUP_TEAM_INFO_EDIT).Tap("Team_Description_Hint").Type(" all");
  twice("Team_Button_Save");
  // The new text was added to "Hello", and in the skipped hour five computer players joined the
  // founder, which makes 6.
  EXPECT_EQ(team.team_describe + team.member_count, "Hello all6");

  const std::string first = "Member7000049";
  game.Tap("Team_Tab_Members").Step();
  EXPECT_FALSE(game.Tap("Member" + Me()).IsShown("Team_Button_Remove"));
  // With one member's row open, a tap on another only closes it. It takes the second tap on the
  // first member to bring up the button.
  EXPECT_FALSE(game.Tap("Member7000050").Tap(first).IsShown("Team_Button_Remove"));
  game.Tap(first);
  TapFor("Team_Button_Remove", Id::POPUP_TEAM_BAN);
  // The row and the question that it opens have a button of the same name; this one is in the
  // question.
  twice("Team_Button_Remove");
  EXPECT_EQ(team.member_count, "5");

  TapFor("Info", Id::POPUP_TEAM_INFO);
  TapFor("Team_Button_Leave", Id::POPUP_TEAM_UNREGISTERED);
  EXPECT_TRUE(Teams().noMyTeamData());
  Client().RequestTeamInfoDetail(std::stoi(TeamNamed("Foxes")), {}, {});
  game.Step(2);
  // No person was left to take over, so a computer player leads the team now.
  EXPECT_THAT(Teams().showingTeamInfo.leader()->name, HasSubstr("(bot)"));
}

}  // namespace
