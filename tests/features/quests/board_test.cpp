// The quest board, through real taps, against the stand-in server.
#include "core/game_data_manager.h"
#include "features/quests/quest.h"
#include "features/quests/quest_popup.h"
#include "features/store/lives/life_manager.h"
#include "standins/server/call.h"
#include "standins/server/medals.h"
#include "support/feature_test.h"
#include "support/loudest_onset.h"
#include "support/quests.h"
#include "support/quiet_lobby.h"
#include "support/server_world.h"
#include "support/start.h"
#include "support/videos.h"
#include "support/wayfinder.h"
#include "ui/sound_common.h"

namespace {

using Id = POPUP_DEFINE;

// Progress 12 lies beyond the goal of 9, which lets a test see that the bar stops at 9/9.
const QuestInfo_Json kDone = MedalQuest("done", 2, 12, 9);
const QuestInfo_Json kBegun = MedalQuest("begun", 6, 4, 9);

class QuestBoardTest : public FeatureTest {
 protected:
  QuestBoardTest() {
    OpenQuietLobby(game, 30);
    // Requests are looked up later with Sent, so recording has to start before the first tap.
    Wire().isRecording = true;
  }

  // The claims are those already counted towards the gift, which the third one opens.
  Game& Open(const std::vector<QuestInfo_Json>& quests, int claims = 0) {
    GiveQuests(quests, claims);
    return Reopen();
  }
  Game& Reopen() { return game.Tap("Quests").UntilShown("QuestPopup/Main").Run(1); }
  // Waits for the flight of the medals and then for the server, since the device shows its total
  // later than the server books it. Both must agree.
  void ExpectMedals(int medals) {
    UntilServerIsIdle(game.Run(4));
    EXPECT_EQ(Player().league_honor_point, medals);
    EXPECT_EQ(PlayerOnServer().league_honor_point, medals);
  }
  // A blocker left behind would swallow taps in the lobby although no popup is visible.
  void ExpectBoardCloses() {
    game.Tap("QuestPopup/Close").Run(1);
    EXPECT_FALSE(Id::IsDisplayed());
    EXPECT_FALSE(PopupLayer::IsBlockerShown());
  }
};

TEST_F(QuestBoardTest, ShowsEachQuestAndTheWaitForMore) {
  // The raw string holds a backslash and an n, which must become a line break. Only {0} is a
  // placeholder; {7} and the unclosed brace have to survive as they are.
  QuestInfo_Json reach = MedalQuest("reach", 1, 0, 4, R"(To {0}\n{7} {x)");
  reach.q_limit_level_s = 30;
  Open({kDone, reach});
  EXPECT_EQ(game.TextOf("Slot1/Bar"), "9/9");
  EXPECT_FALSE(game.IsShown("Slot1/Cancel"));
  // The target is counted from the level at which the quest was given: 30 + 4 = 34.
  EXPECT_EQ(game.TextOf("Slot2/Task"), "To 34\n{7} {x");
  EXPECT_TRUE(game.IsShown("Slot2/New"));
  // Two quests leave the third slot free, and it shows the countdown.
  EXPECT_THAT(game.TextOf("Slot3/Counter"), testing::MatchesRegex("..:..:.."));
  ExpectBoardCloses();
  EXPECT_FALSE(Reopen().IsShown("Slot2/New"));
}

TEST_F(QuestBoardTest, OpensByItselfForAQuestThatHasReachedAGoal) {
  // Progress 12 exceeds both goals, but a goal of 0 must not pass for one that was reached.
  for (const auto& [goal, isDue] : {std::pair(0, false), std::pair(9, true)}) {
    GiveQuests({MedalQuest("done", 2, 12, goal)});
    EXPECT_EQ(game.Load("Lobby").Run(2).IsShown("QuestPopup/Main"), isDue) << goal;
  }
}

TEST_F(QuestBoardTest, AClaimPaysOnceAndOnlyWhenTheMedalsHaveFlown) {
  Open({kDone, kBegun});
  // The button may be gone when the second tap comes, so that tap goes to a remembered position.
  const Vec2 claim = game.Get("Slot1/Claim").ScreenPosition();
  game.TapAt(claim).Run(0.5).TapAt(claim).PressBack();
  // The medals are still in the air, so the device has not added them yet.
  EXPECT_EQ(Player().league_honor_point, 0);
  ExpectMedals(20);
  // Stops the test if nothing was sent, because the next line reads the first entry.
  ASSERT_EQ(Wire().Sent("quest_claim").size(), 1u);
  EXPECT_FALSE(Wire().Sent("quest_claim")[0]["params"].contains("ad_watch"));
  // The claimed quest has left the list, and the one behind it has moved up into its slot.
  EXPECT_EQ(game.TextOf("Slot1/Bar"), "4/9");
  ExpectBoardCloses();
}

TEST_F(QuestBoardTest, TheGameCanBeClosedWhileTheMedalsFly) {
  // The server has booked the claim by now, so the medals come back with the sign-in although
  // their flight never ended.
  Open({kDone}).Tap("Slot1/Claim").Run(0.5).Restart();
  SignIn(game);
  EXPECT_EQ(Player().league_honor_point, 20);
}

TEST_F(QuestBoardTest, TheBonusOfTheMedalBuffIsShownAndPaid) {
  World& world = ServerWorld();
  const Json noParams = Json::object();
  Call grant(world, noParams, Player().br_uid);
  GrantMedalBuff(grant, 3600);
  // The grant above reaches only the server; the device needs its own flag to show the bonus.
  LifeManager::Instance()->isMedalBuff = 1;
  GiveQuests({kDone});
  QuestPopup::Instance()->ShowPopup();
  EXPECT_EQ(game.TextOf("Slot1/Tag"), "(+10)");
  game.Run(1).Tap("Slot1/Claim");
  // The plain reward of 20 and the bonus of 10.
  ExpectMedals(30);
}

TEST_F(QuestBoardTest, AClaimWhoseAnswerIsLostIsPaidOnce) {
  Open({kDone});
  Wire().SetFault(ServerFault::LostReply, "quest_claim");
  UntilServerIsIdle(game.Tap("Slot1/Claim"));
  Wire().SetFault(ServerFault::None);
  game.Step().Tap("Slot1/Claim");
  // The repeated claim must not make it 40, nor count twice towards the gift.
  ExpectMedals(20);
  EXPECT_EQ(NetworkManager::questExtraInfo().extraGoalProcess, 1);
}

TEST_F(QuestBoardTest, AVideoDoublesTheQuestItWasWatchedForEvenAfterAFailure) {
  StartAds(game);
  Open({kDone, MedalQuest("other", 3, 9, 9)}).Tap("Slot2/Claim").Run(1);
  EXPECT_EQ(game.TextOf("QeustMoreRewardPopup/Doubled"), "40");
  // A video closed early gives nothing, but the offer stays and can be tried again.
  CloseVideoEarly(game.Tap("Button_WatchVideo"));
  game.Run(1).Tap("Button_WatchVideo");
  // The order changes while the video runs, so a slot number remembered from the tap would now
  // point at the wrong quest.
  std::swap(NetworkManager::questInfoList()[0], NetworkManager::questInfoList()[1]);
  Wire().SetFault(ServerFault::Refusal, "quest_claim");
  WatchVideoToItsEnd(game);
  ExpectMedals(0);

  Wire().SetFault(ServerFault::None);
  // The quest now sits in the first slot. Its doubling was earned before the refusal and has to
  // hold for this second try: 2 * 20 = 40.
  game.Tap("Slot1/Claim");
  ExpectMedals(40);
  EXPECT_FALSE(FindQuest("other"));
  EXPECT_EQ(Wire().Sent("honor_double_view_ad").size(), 2u);
  // One offer for each game init.
  game.Tap("Slot1/Claim");
  // The other quest pays the plain 20 on top of the 40.
  ExpectMedals(60);
}

TEST_F(QuestBoardTest, OnlyDecliningTheOfferClaimsThePlainReward) {
  StartAds(game);
  // Back only leaves the offer; it must not be taken for a refusal of the video, which would give
  // the doubling away.
  Open({kDone}).Tap("Slot1/Claim").Run(1).PressBack();
  ExpectMedals(0);
  game.Tap("QeustMoreRewardPopup/Quest_Double_Decline");
  ExpectMedals(20);
  ExpectBoardCloses();
}

TEST_F(QuestBoardTest, ACancelledQuestIsExchangedThreeTimesADay) {
  Open({kBegun}).Tap("Slot1/Cancel").Run(1);
  EXPECT_FALSE(FindQuest("begun"));
  // With the one above these make three exchanges, after which the quest stays and loses its
  // cancel button.
  game.Tap("Slot1/Cancel").Run(1).Tap("Slot1/Cancel").Run(1);
  EXPECT_TRUE(game.IsShown("Slot1/Go"));
  EXPECT_FALSE(game.IsShown("Slot1/Cancel"));
}

TEST_F(QuestBoardTest, OnlyAVideoWatchedToItsEndCancelsOrAddsAQuest) {
  StartAds(game);
  CloseVideoEarly(Open({MedalQuest("kept", 3, 1, 9), kBegun}).Tap("Slot2/CancelByVideo"));
  EXPECT_TRUE(FindQuest("begun"));
  game.Run(1).Tap("Slot2/CancelByVideo");
  // As the list is reordered during the video, the cancelled quest has to be found by its id, not
  // by its slot.
  std::swap(NetworkManager::questInfoList()[0], NetworkManager::questInfoList()[1]);
  WatchVideoToItsEnd(game);
  game.Run(1);
  EXPECT_FALSE(FindQuest("begun"));
  EXPECT_TRUE(FindQuest("kept"));
  ExpectBoardCloses();

  WatchVideoToItsEnd(Open({}).Tap("VideoForQuest"));
  EXPECT_TRUE(game.Run(1).CanTap("Slot1/Go"));
  EXPECT_EQ(QuestsOnServer().size(), 1u);
}

TEST_F(QuestBoardTest, TheThirdClaimOpensTheGift) {
  // Read before the gift opens, since the item in it is not known beforehand and only the total
  // can be compared.
  const int items = ItemsOf(Player());
  constexpr const char* kChime = SoundCommon::OPEN__QUEST_PRESENT;
  // Two claims are already counted, so this one completes the three. The wait ends when the chime
  // begins, which makes it the zero point for the timing below.
  Open({kDone}, 2).Tap("Slot1/Claim").Until([&] {
    return std::ranges::count(game.audio->played, kChime) == 1;
  });
  // The item must appear on the loudest moment of the chime: still hidden 0.1 before it, visible
  // 0.1 after it.
  EXPECT_FALSE(game.Run(LoudestOnset(kChime) - 0.1).IsShown("QuestGift/Item"));
  EXPECT_TRUE(game.Run(0.2).IsShown("QuestGift/Item"));
  // Back must not throw the gift away; the claim button is still needed below.
  game.UntilShown("QuestGift/Claim").PressBack().Run(1);
  EXPECT_NE(game.TextOf("QuestGift/Name"), "");
  game.Tap("QuestGift/Claim").Run(1);
  EXPECT_EQ(ItemsOf(Player()), items + 1);
  EXPECT_EQ(ItemsOf(PlayerOnServer()), items + 1);
  // The count towards the next gift has started again.
  EXPECT_FALSE(game.IsShown("GiftProgress/Done"));
  ExpectBoardCloses();
}

TEST_F(QuestBoardTest, AGiftThatFailsWaitsForTheNextOpening) {
  Wire().SetFault(ServerFault::Refusal, "quest_extra_claim");
  Open({kDone}, 3).Tap("Slot1/Claim").Run(5);
  // The refused gift is asked for once while the board stays open, even though another quest is
  // claimed meanwhile.
  EXPECT_EQ(Wire().Sent("quest_extra_claim").size(), 1u);
  EXPECT_FALSE(game.IsShown("QuestGift"));
  ExpectBoardCloses();
  Wire().SetFault(ServerFault::None);
  Reopen().UntilShown("QuestGift/Claim");
}

TEST_F(QuestBoardTest, AThirdClaimThatTakesTwoTriesStillOpensTheGift) {
  Wire().SetFault(ServerFault::Refusal, "quest_claim");
  // The refused try must neither count as the third claim nor stop the second try from being it.
  UntilServerIsIdle(Open({kDone}, 2).Tap("Slot1/Claim"));
  Wire().SetFault(ServerFault::None);
  game.Step().Tap("Slot1/Claim").UntilShown("QuestGift/Claim");
}

TEST_F(QuestBoardTest, AFailedClaimLeavesTheBoardUsable) {
  Open({kDone});
  // One fault is a proper refusal, the other an answer that is no game data at all; both must end
  // in the same message with the button still usable.
  for (const ServerFault fault : {ServerFault::Refusal, ServerFault::HtmlPage}) {
    Wire().SetFault(fault, "quest_claim");
    UntilServerIsIdle(game.Tap("Slot1/Claim"));
    EXPECT_TRUE(game.Step().IsShown("QuestPopup/Failure"));
    ExpectMedals(0);
  }
  game.GoOffline().Tap("Slot1/Claim").Run(2);
  EXPECT_EQ(Id::POPUP_STATE(), Id::POPUP_CONNECTION);
}

TEST_F(QuestBoardTest, GoOpensTheHighestLevelOnWhichTheQuestCanAdvance) {
  GameDataManager::Instance()->ADdStarPointToList(11, 3);
  const struct {
    int goal, playerLevel, level;
  } kCases[] = {{8, 30, 30}, {35, 30, 30}, {50, 30, 12}, {37, 30, 0}, {1, 61, 60}};
  for (const auto& [goal, playerLevel, level] : kCases) {
    SCOPED_TRACE(goal);
    Player().game_level = playerLevel;
    Open({MedalQuest("go", goal, 1, 9)}).Tap("Slot1/Go").Run(2);
    // The level number is read only while the level dialog is up, so one left from the round
    // before cannot pass for a result.
    EXPECT_EQ(Id::POPUP_STATE() == Id::POPUP_LEVELINFO ? Globals().NowPlayLevel : 0, level);
    // Closes the level dialog, which would otherwise cover the button that the next round taps.
    if (level > 0) game.PressBack().Run(1);
  }
}

TEST_F(QuestBoardTest, NewQuestsArriveOnTheOpenBoardWhenTheDayEnds) {
  Open({});
  game.SkipHours(24);
  // The server's day has ended with the skipped hours; the device's countdown is cut to 1 so that
  // it runs out while the board is open.
  NetworkManager::questBasicInfo().newQuestRemainTime = 1;
  EXPECT_TRUE(game.Run(4).CanTap("Slot3/Go"));
}

TEST_F(QuestBoardTest, TheBunnysChallengeLeadsToTheBoard) {
  Id::Add(Id::POPUP_BUNNYQUEST);
  game.Run(1).Tap("BunnyQuestPopup/Quest_Button_Go").UntilShown("QuestPopup/Main");
}

// Uses the plain fixture, because the quiet lobby of the other tests would already have opened a
// session with a network.
TEST_F(FeatureTest, TheQuestBoardOpensByItselfOnceAfterAStartWithoutANetwork) {
  StartAsReturningPlayer(game, {.level = 30});
  GiveQuests({kDone});
  game.Restart().GoOffline().Boot().UntilScene("Lobby").UntilShown("QuestPopup/Main").Run(1);
  ReturnToMap(game);
  EXPECT_FALSE(game.GoOnline().Run(3).IsShown("QuestPopup/Main"));
}

}  // namespace
