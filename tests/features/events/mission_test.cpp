/*
 * Plays the gift mission through the lobby against a test server that can be told to fail. A
 * mission puts boxes on three levels of the map, and once the player has reached such a level its
 * gift can be claimed. The fixture brings a player into a mission, moves them ahead and opens a
 * gift; the tests then compare the manager's state, the boxes on screen, the number of claims sent
 * and the items held by the game and by the server. A second suite starts the game while event
 * requests fail.
 */
#include "event_game.h"
#include "features/events/mission/stm_manger.h"
#include "features/store/lives/life_manager.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "platform/settings_store.h"

namespace {

using enum STMManger::eState;

constexpr const char* kClaim = "set_dulcie_happiness_reward";

STMManger& Stm() { return *STMManger::Instance(); }

class Mission : public EventGame {
 protected:
  // The targets are then 30, 33 and 37.
  void StartAtLevel28() {
    Start({.level = 28});
    // The mission dialog opens on the tap on the level, so a test goes on from here with that
    // dialog on screen.
    UntilScreenIsFree().Tap("Level28");
    UntilDialog(Id::POPUP_DAILYMISSION);
  }

  // Moves the player ahead without playing: the record is changed first, and coming back zero
  // hours later lets the game meet it. After a start at 28, level 30 makes one gift due and level
  // 38 makes three due.
  void ComeBackAtLevel(int level) {
    ChangePlayer([level](UserInfo_Jons& player) { player.game_level = level; });
    ComeBack(0);
  }

  // A box hangs below the node of its level, so the path tells which level carries it.
  bool HasBoxOn(int level) {
    return game.IsShown(fmt::format("Level{}/FX_DailyMissionLobbyBox", level));
  }

  void TakeGift() {
    game.UntilShown("GiftReveal/Button_Claim").Run(0.6).Tap("GiftReveal/Button_Claim");
  }
};

TEST_F(Mission, BoxesLandAndClearingTheWayToOneEarnsItsGiftOnce) {
  StartAtLevel28();
  EXPECT_EQ(Reported("BOX_MISSION_STARTED_M"), 1);
  EXPECT_TRUE(HasBoxOn(30) && HasBoxOn(33) && HasBoxOn(37));
  EXPECT_TRUE(game.IsShown("Mission"));
  game.Tap("DailyMissionPopup/Button_Play");
  ASSERT_TRUE(PlayLevel(28));
  ASSERT_TRUE(PlayLevel(29));
  // Counted before the way back to the lobby, where the gift is paid, so that the later comparison
  // sees the gain.
  const int items = ItemsOf(Player());
  game.UntilShown("LevelClearPopup/Button_Next").Run(3).Tap("LevelClearPopup/Button_Next");
  game.UntilScene("Lobby");

  // Pressing back on the mission dialog must not cost the player the gift: the reveal still has to
  // appear for TakeGift.
  UntilDialog(Id::POPUP_DAILYMISSION).PressBack();
  TakeGift();
  EXPECT_EQ(Stm().DulcieFeeling(), STMManger::BORING);
  EXPECT_EQ(LifeManager::Instance()->isFreeLife, 1);
  UntilScreenIsFree();
  EXPECT_TRUE(!HasBoxOn(30) && HasBoxOn(33));
  // Looking at the mission again must not send a second claim, which the count of one below would
  // show.
  game.Tap("Mission").Run(1).PressBack().Run(1);
  EXPECT_EQ(Wire().Sent(kClaim).size(), 1u);
  EXPECT_GT(ItemsOf(Player()), items);
  EXPECT_EQ(ItemsOf(Player()), ItemsOf(PlayerOnServer()));
}

TEST_F(Mission, BoxesFollowThePagesOfTheMapAndGoWhenTheTimeIsUp) {
  StartAtLevel28();
  ComeBack(1);
  UntilScreenIsFree();
  EXPECT_TRUE(HasBoxOn(30));
  StageManager::Instance()->JumpToStage(6, false);
  game.Run(0.2);
  // None of these levels is a target, so a box still hanging on the map after the jump to another
  // page would be caught here.
  for (int level = 46; level <= 90; ++level) EXPECT_FALSE(HasBoxOn(level)) << level;
  StageManager::Instance()->JumpToHome();
  game.Run(0.2);
  EXPECT_TRUE(HasBoxOn(30) && HasBoxOn(33) && HasBoxOn(37));

  // Twenty hours are enough to end this mission. The boxes and the button have to go while the
  // lobby stays open, and the next load of the lobby then finds a new mission ready to show its
  // boxes.
  game.clock.Sleep(20 * GameConstant::ONE_HOUR);
  game.Run(1);
  EXPECT_FALSE(game.IsShown("FX_DailyMissionLobbyBox") || game.IsShown("Mission"));
  game.Load("Lobby").Run(1);
  EXPECT_EQ(Stm().State(), SHOW_FX);
}

TEST_F(Mission, GiftsThatAreAllDueAreClaimedOneAfterAnother) {
  StartAtLevel28();
  // Level 38 lies past the targets 30, 33 and 37, so the three gifts are due together and the
  // dialog has to return for the next one after a gift is taken.
  ComeBackAtLevel(38);
  for (int gift = 0; gift < STMManger::kGifts; ++gift) {
    UntilDialog(Id::POPUP_DAILYMISSION);
    TakeGift();
    game.PressBack().Run(0.4);
  }
  UntilScreenIsFree();
  EXPECT_EQ(Stm().State(), ALL_REWARD_EARNED);
  EXPECT_FALSE(game.IsShown("Mission"));
  EXPECT_EQ(ItemsOf(Player()), ItemsOf(PlayerOnServer()));
}

TEST_F(Mission, AGiftCanBeClaimedThoughTheResultThatEarnedItWentUnheard) {
  StartAtLevel28();
  game.Tap("DailyMissionPopup/Button_Play");
  ASSERT_TRUE(PlayLevel(28));
  // The result of level 29 is what brings the player to 30. Its request gets a page instead of an
  // answer, yet the claim for box 30 must still go through.
  Wire().SetFault(ServerFault::HtmlPage, "game_end");
  ASSERT_TRUE(PlayLevel(29));
  // The fault may be lifted only when the server is idle; otherwise the result could still get
  // through and the test would prove nothing.
  UntilServerIsIdle(game);
  Wire().SetFault(ServerFault::None);
  game.UntilShown("LevelClearPopup/Button_Next").Run(3).Tap("LevelClearPopup/Button_Next");
  game.UntilScene("Lobby");
  UntilDialog(Id::POPUP_DAILYMISSION);
  TakeGift();
  EXPECT_EQ(Wire().Sent(kClaim).size(), 1u);
}

TEST_F(Mission, AFailedClaimRestsUntilTheNextLobbyAndIsNeverPaidTwice) {
  StartAtLevel28();
  ComeBackAtLevel(30);
  const int items = ItemsOf(Player());
  // The refused claim comes first and the one with the lost reply second, because the lost one is
  // carried out by the server and ends the story: the last lobby hands over the gift without a
  // third claim.
  for (const ServerFault fault : {ServerFault::Refusal, ServerFault::LostReply}) {
    Wire().SetFault(fault, kClaim);
    UntilDialog(Id::POPUP_DAILYMISSION);
    UntilServerIsIdle(game);
    game.PressBack();
    UntilScreenIsFree();
    EXPECT_EQ(ItemsOf(Player()), items);
    // The claim has failed and now the mission's own data cannot be fetched either. The button
    // must stay, and the free life must not be granted yet.
    Wire().SetFault(ServerFault::Absent, "get_dulcie_happiness");
    game.Load("Lobby").Run(1);
    UntilServerIsIdle(game);
    EXPECT_TRUE(UntilScreenIsFree().IsShown("Mission"));
    EXPECT_EQ(LifeManager::Instance()->isFreeLife, 0);
    Wire().SetFault(ServerFault::None);
    game.Load("Lobby");
  }
  UntilScreenIsFree();
  EXPECT_EQ(LifeManager::Instance()->isFreeLife, 1);
  // One claim per pass of the loop makes two, although the lobby was loaded four times. The server
  // has paid a single item.
  EXPECT_EQ(Wire().Sent(kClaim).size(), 2u);
  EXPECT_EQ(Stm().DulcieFeeling(), STMManger::BORING);
  EXPECT_EQ(ItemsOf(PlayerOnServer()), items + 1);
}

TEST_F(Mission, OnlyAClaimThatWentUnansweredIsPaidOnceTheMissionIsOver) {
  // The second value is both the expected free life and the trace label. A refused claim leaves 0
  // after the mission has ended; a claim whose reply was lost leaves 1, since the server had
  // already paid it.
  for (const auto [fault, isPaid] :
       {std::pair(ServerFault::Refusal, 0), std::pair(ServerFault::LostReply, 1)}) {
    SCOPED_TRACE(isPaid);
    // Both passes share one game, so what the first pass stored on the device has to go before the
    // second starts.
    Service<SettingsStore>().DeleteAll();
    StartAtLevel28();
    ComeBackAtLevel(30);
    Wire().SetFault(fault, kClaim);
    UntilDialog(Id::POPUP_DAILYMISSION);
    UntilServerIsIdle(game);
    // With 21 hours gone the mission is over, so the gift can no longer come from a new claim.
    ComeBack(21);
    UntilScreenIsFree();
    EXPECT_EQ(LifeManager::Instance()->isFreeLife, isPaid);
    game.Restart();
  }
}

TEST_F(Mission, APlayerWhoGrowsIntoItNeedsTwoWinsInARowOrALoss) {
  Start({.level = 26});
  UntilScreenIsFree();
  EXPECT_EQ(Stm().State(), NOT_A_TARGET);
  ASSERT_TRUE(PlayLevel(26));
  ASSERT_TRUE(PlayLevel(27));
  // Two wins bring the player from 26 to 28 and the state from NOT_A_TARGET to READY.
  ReturnToMap(game);
  EXPECT_EQ(Stm().State(), READY);
  ASSERT_TRUE(PlayLevel(28));
  game.UntilShown("LevelClearPopup/Button_Next").Run(3).Tap("LevelClearPopup/Button_Next");
  game.UntilScene("Lobby");
  UntilDialog(Id::POPUP_DAILYMISSION);
  // The win on 28 puts the player on 29, and the first box lies two levels ahead: 29 + 2 = 31,
  // just as a start at 28 gives 30.
  EXPECT_EQ(Stm().GetGiftGIDByIndex(0), 31);
}

TEST_F(Mission, TheLobbyLivesOnWhenTheTimeRunsOutWhileTheBoxesFall) {
  Start({.level = 28});
  // The hours are skipped as soon as the first box shows, while the effect is still running.
  // Afterwards a tap on the level must open the ordinary level dialog.
  UntilScreenIsFree().Tap("Level28").UntilShown("FX_DailyMissionLobbyBox").SkipHours(21);
  UntilScreenIsFree();
  EXPECT_FALSE(game.IsShown("FX_DailyMissionLobbyBox"));
  game.Tap("Level28");
  UntilDialog(Id::POPUP_LEVELINFO);
}

TEST_F(Mission, ItsBoxesWaitUntilTheTreasureMapIsLeft) {
  Start({.level = 50});
  UntilScreenIsFree().Tap("Treasure");
  UntilDialog(Id::POPUP_TREASURELEVELINFO).PressBack().Run(1);
  // As a quest's "Go" does.
  Globals().NowPlayLevel = 50;
  // The level dialog is opened while the treasure map is showing. The mission may begin only after
  // that map is left and the level is tapped.
  Id::Add(Id::POPUP_LEVELINFO);
  UntilDialog(Id::POPUP_LEVELINFO).PressBack().Run(1);
  game.Tap("LeaveTreasure").Run(3).Tap("Level50");
  UntilDialog(Id::POPUP_DAILYMISSION);
  EXPECT_EQ(Stm().State(), IN_PROGRESS);
}

TEST_F(Mission, TheLastOneReachesTheLastLevel) {
  // The third box lies nine levels ahead, as 37 does from 28, so 81 is the highest start that
  // still fits: 81 + 9 = 90.
  Start({.level = 81});
  UntilScreenIsFree().Tap("Level81");
  UntilDialog(Id::POPUP_DAILYMISSION);
  EXPECT_TRUE(HasBoxOn(90));
}

TEST_F(Mission, ItWaitsForTheNetworkAndLeavesOutThoseNearTheLastLevel) {
  Start({.level = 82});
  UntilScreenIsFree();
  EXPECT_EQ(Stm().State(), DISABLED);
  // Started without a network, the mission reports OFF_LINE instead of judging the level. Once
  // online, a fresh load of the lobby brings the verdict DISABLED.
  game.Restart().GoOffline().Boot().UntilScene("Lobby");
  UntilScreenIsFree();
  EXPECT_EQ(Stm().State(), OFF_LINE);
  game.GoOnline().Load("Lobby").Run(1);
  EXPECT_EQ(Stm().State(), DISABLED);
}

class EventsAtStartUp : public EventGame {};

TEST_F(EventsAtStartUp, TheGateOpensWhateverTheServerAnswers) {
  Start({.level = 45});
  // Three commands with five faults make fifteen starts, and the trace names the pair that failed.
  for (const char* command : {"get_gacha_info", "get_dormant_info", "dulcie_happiness"}) {
    for (const ServerFault fault :
         {ServerFault::Absent, ServerFault::Refusal, ServerFault::HtmlPage, ServerFault::EmptyList,
          ServerFault::WrongTypes}) {
      SCOPED_TRACE(testing::Message() << command << ", fault " << static_cast<int>(fault));
      game.Restart();
      // Set after the restart and before the boot, so that the requests of the start-up itself run
      // into the fault.
      Wire().SetFault(fault, command);
      game.Boot().UntilScene("Lobby");
      UntilScreenIsFree();
    }
  }
}

}  // namespace
