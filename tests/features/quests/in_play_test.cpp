// Quests during a level: counting, the strip of the clear dialog, and the warning before giving up.
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/quests/quest.h"
#include "features/quests/quest_continue_popup.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/score_manager.h"
#include "support/online_game.h"
#include "support/play.h"
#include "support/quests.h"
#include "support/videos.h"
#include "support/wayfinder.h"

namespace {

using Id = POPUP_DEFINE;

// The swap matches three red pieces, and nothing red falls in.
PlayedLevel PlayForQuests(const std::string& rules) {
  const auto prepare = [] {
    // The fourth quest counts the same as the second, which shows that only the first three on the
    // list are raised.
    GiveQuests({MedalQuest("bears", 37, 0, 9), MedalQuest("reds", 2, 1, 50),
                MedalQuest("levels", 52, 9, 10), MedalQuest("fourth", 2, 0, 50)});
    ChangePlayer([](UserInfo_Jons& player) { player.coin = 100; });
    Globals().outofmoveAD_req_since_ago = 0;
    Wire().isRecording = true;
  };
  return Play(Board("R R B G / G Y R P / P B P Y / B P Y P / drops Y G B P O / " + rules, 20),
              {.isSignedIn = true, .prepare = prepare});
}

// One swap clears the three reds and wins with a move to spare.
constexpr const char* kWinnable = "goals red 3 / moves 2";
// Neither the goal nor a star can be reached by a single match, so the level stays open.
constexpr const char* kEndless = "goals red 99 / stars 90000 95000 99000 / moves 9";

PlayedLevel& MatchReds(PlayedLevel& game) { return game.Swipe({2, 1}, Up); }

std::vector<int> Progress(const std::vector<QuestInfo_Json>& quests) {
  std::vector<int> values;
  for (const QuestInfo_Json& quest : quests) values.push_back(quest.process_value);
  return values;
}

// Waits for the server first, because the device can be ahead of it. Both lists must hold the same
// values in the same order.
void ExpectProgress(Game& game, const std::vector<int>& values) {
  UntilServerIsIdle(game);
  EXPECT_EQ(Progress(NetworkManager::questInfoList()), values);
  EXPECT_EQ(Progress(QuestsOnServer()), values);
}

Game& Pause(Game& game) { return game.PressBack().Run(1); }
Game& UntilWarned(Game& game) { return game.UntilShown("QuestContinuePopup/Main").Run(1); }

TEST(QuestsInPlay, AWinRaisesTheFirstThreeAndTheStripPagesThroughThoseThatAdvanced) {
  auto game = PlayForQuests(kWinnable);
  MatchReds(game).UntilShown("LevelClearPopup/Main").Run(5);
  // Three reds lift 1 to 4, the win lifts 9 to 10, and no bear was removed. The fourth stays at 0
  // although it counts reds.
  ExpectProgress(game, {0, 4, 10, 0});
  EXPECT_EQ(game.TextOf("Quests/Quest1/Bar"), "4/50");
  EXPECT_FALSE(game.IsShown("Quests/Quest1/Done"));
  EXPECT_TRUE(game.IsShown("Quests/Quest2/Done"));
  // The bears did not advance, so the strip has only two entries.
  EXPECT_FALSE(game.IsShown("Quests/Quest3"));

  const auto xOf = [&](const char* path) { return game.Get(path).ScreenPosition().x; };
  game.Tap("Quests/Right").Run(1);
  // The entry that has been paged to stands in the middle, at x = 0.
  EXPECT_NEAR(xOf("Quests/Quest2"), 0, 1);
  game.Tap("Quests/Left").Run(1);
  EXPECT_NEAR(xOf("Quests/Quest1"), 0, 1);
}

TEST(QuestsInPlay, TheStripFollowsItsQuestsWhenTheAnswerChangesTheList) {
  auto game = PlayForQuests(kWinnable);
  const auto onDevice = NetworkManager::questInfoList();
  // The server now knows two quests in another order, while the line below gives the device its
  // old three back. The answer to the win thus brings a different list than the strip began with.
  GiveQuests({onDevice[1], onDevice[0]});
  NetworkManager::questInfoList() = onDevice;
  MatchReds(game).UntilShown("LevelClearPopup/Main");
  EXPECT_EQ(game.TextOf("Quests/Quest1/Bar"), "4/50");
  EXPECT_FALSE(game.IsShown("Quests/Quest2"));
}

TEST(QuestsInPlay, EachQuestShowsOnceThoughTheListHasShrunkDuringTheLevel) {
  auto game = PlayForQuests(kWinnable);
  auto& quests = NetworkManager::questInfoList();
  quests = {quests[0], quests[2], quests[1]};
  Globals().quest_red_block_remove = 1;
  // Counts with three quests on the list, before one is removed, so positions noted here no longer
  // match when the level is won.
  GameManager::Instance()->CheckQuest();
  quests.erase(quests.begin());
  MatchReds(game).UntilShown("LevelClearPopup/Main");
  EXPECT_TRUE(game.IsShown("Quests/Quest2"));
  EXPECT_FALSE(game.Get("Quests").Find("Quest3"));
}

TEST(QuestsInPlay, ASkippedEndingWonOfflineCountsOnce) {
  auto game = PlayForQuests(kWinnable);
  // The network goes before the ending is skipped, so the result has to wait in the queue.
  MatchReds(game).GoOffline().Until([&] { return game.CanTap("Button_Skip"); }).Tap("Button_Skip");
  game.Run(8).GoOnline().Run(3);
  // The queue may have been sent already when the network came back; a second push must not count
  // the win again.
  Queue().SyncOfflineData();
  ExpectProgress(game, {0, 4, 10, 0});
}

TEST(QuestsInPlay, OnlyTheNewestLevelCountsAsProgressOnTheMap) {
  auto game = PlayForQuests(kWinnable);
  // Makes the level being played an old one, so winning it is no progress on the map.
  Player().game_level = 30;
  EXPECT_EQ(GameManager::CheckCountQuest(31), 0);
  MatchReds(game).UntilShown("LevelClearPopup/Main");
  // These goals gain nothing from an old level, and -1 stands for a goal that does not exist. Goal
  // 31 still counts the win.
  for (const int goal : {1, 52, 62, 66, -1}) EXPECT_EQ(GameManager::CheckCountQuest(goal), 0);
  EXPECT_EQ(GameManager::CheckCountQuest(31), 1);
}

TEST(QuestWarning, ShowsWhatIsAtStakeNowAndQuittingRaisesNothing) {
  auto game = PlayForQuests(kEndless);
  UntilWarned(Pause(MatchReds(game).UntilAtRest()).Tap("Pause_Restart"));
  // The three reds just matched are what would be lost; the other quests have gained nothing and
  // are not listed.
  EXPECT_EQ(game.TextOf("QuestContinuePopup/Quest1"), "3");
  EXPECT_FALSE(game.IsShown("QuestContinuePopup/Quest2"));
  EXPECT_FALSE(game.IsShown("QuestContinuePopup/Medals"));

  game.Tap("Quest_Warning_Keep").Run(1.5);
  // The stakes change after the first warning, and the second must show the new 8 instead of the
  // old 3.
  Globals().quest_red_block_remove = 8;
  ScoreManager::Instance()->TrophyIndex = 3;
  UntilWarned(game.Tap("Button_Quit"));
  EXPECT_EQ(game.TextOf("QuestContinuePopup/Quest1"), "8");
  EXPECT_EQ(game.TextOf("QuestContinuePopup/Medals"), "8");
  game.Tap("Quest_Warning_GiveUp").Run(1);
  // These are the values from before the level: giving up discards the 8 reds.
  ExpectProgress(game, {0, 1, 9, 0});
  EXPECT_EQ(Wire().Sent("game_end").size(), 1u);
  game.UntilScene("Lobby");
}

TEST(QuestWarning, RestartingLosesTheHat) {
  auto game = PlayForQuests(kEndless);
  Globals().oneClearInfo->remainTime.Set(3600);
  Globals().oneClearInfo->startLevel.Set(1);
  Globals().oneClearInfo->step.Set(2);
  // No piece was matched, so the hat alone is reason enough for the warning.
  EXPECT_TRUE(UntilWarned(Pause(game).Tap("Pause_Restart")).IsShown("QuestContinuePopup/Hat"));
  game.Tap("Quest_Warning_GiveUp").UntilShown("LevelInfoPopup/Main");
  EXPECT_EQ(Globals().oneClearInfo->step.Get(), 0);
}

TEST(QuestWarning, QueuedWithNothingToLoseItGivesUpAtOnce) {
  auto game = PlayForQuests(kEndless);
  // Sets the reason and queues the popup by hand, without asking whether anything is at stake.
  QuestContinuePopup::Instance()->continueIndex = QuestContinuePopup::kRestarting;
  Id::Add(Id::POPUP_QUESTCONINUE);
  game.UntilShown("LevelInfoPopup/Main");
  EXPECT_EQ(Wire().Sent("game_end").size(), 1u);
}

TEST(QuestWarning, GivesWayToALevelThatIsWonBehindIt) {
  auto game = PlayForQuests(kWinnable);
  // Gives the warning something to show; otherwise it would not appear anyway and the test would
  // prove nothing.
  Globals().quest_bear_remove = 1;
  MatchReds(game);
  // Queued while the winning match is still running, so the warning and the end of the level
  // compete.
  QuestContinuePopup::QueueFor(QuestContinuePopup::kQuitting);
  game.UntilShown("LevelClearPopup/Main");
  EXPECT_FALSE(game.IsShown("QuestContinuePopup/Main"));
}

// Brings up the warning when no move is left but the level has not been closed yet, then waits
// long enough for the usual offer to have come.
Game& WarnDuringTheLastMove(PlayedLevel& game) {
  StartAds(game);
  // Both conditions are needed: the move is spent before its reds have been counted as a stake.
  MatchReds(game).Until(
      [&] { return game.MovesLeft() == 0 && QuestContinuePopup::IsNeedToShow(); });
  QuestContinuePopup::QueueFor(QuestContinuePopup::kQuitting);
  return UntilWarned(game).Run(5);
}

TEST(QuestWarning, TheUsualOfferWaitsForAShopThatWasOpenedFromIt) {
  auto game = PlayForQuests("goals red 99 / moves 1");
  WarnDuringTheLastMove(game);
  GameManager::Instance()->OnPressCoinButton();
  // The shop is open, and the offer must not come up over it; it follows once the player has
  // backed out.
  EXPECT_FALSE(game.Run(3).IsShown("ComtinuePopup/Main"));
  BackOutTo(game, "ComtinuePopup");
}

TEST(QuestWarning, AVideoAfterTheLastMoveTakesThePlaceOfTheUsualOffer) {
  auto game = PlayForQuests("goals red 99 / moves 1");
  WatchVideoToItsEnd(WarnDuringTheLastMove(game).Tap("Quest_Warning_Video"));
  game.Until(IsAwaitingMove).Run(3);
  // The single move was spent, so all three come from the video.
  EXPECT_EQ(game.MovesLeft(), 3);
  // The usual offer must not follow, since the video has already taken its place.
  EXPECT_FALSE(Id::IsDisplayed());
}

TEST(QuestWarning, SellsFiveMovesOnlyWhenTheServerAgrees) {
  auto game = PlayForQuests(kEndless);
  MatchReds(game).UntilAtRest();
  QuestContinuePopup::QueueFor(QuestContinuePopup::kOutOfMoves);
  Wire().SetFault(ServerFault::Refusal, "item_buy");
  UntilWarned(game).Tap("Continue_PlayOn").Run(2);
  EXPECT_EQ(Id::POPUP_STATE(), Id::POPUP_CONNECTION);
  // One of 9 moves is used, and the refused purchase adds none.
  EXPECT_EQ(game.MovesLeft(), 8);

  Wire().SetFault(ServerFault::None);
  // Closing the connection message has to bring the warning back, so that the purchase can be
  // tried again.
  UntilWarned(game.PressBack()).Tap("Continue_PlayOn").Run(4);
  // 8 + 5 moves, paid with 10 of the 100 coins.
  EXPECT_EQ(game.MovesLeft(), 13);
  EXPECT_EQ(PlayerOnServer().coin, 90);
}

}  // namespace
