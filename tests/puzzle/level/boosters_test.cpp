/*
 * Checks how boosters reach the board: chosen before the level, earned from an ad, queued in
 * waitingBoosters or granted by the one-clear event. The prepare hook sets globals before the
 * level starts, whereas later tests queue a booster on the GameManager and call CheckingBoostItems
 * themselves. Landing is judged by counting special pieces, so a booster that is lost, doubled or
 * dropped on another one shows up as a wrong number.
 */
#include <gtest/gtest.h>

#include "core/game_global_data.h"
#include "core/records/user_records.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "lobby/meta_contents_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/level/booster_type.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/input_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "support/play.h"

namespace {

const std::string kGrid = "R R B G / G Y R O / K O K P / O K O P / ";

int Rockets(const PlayedLevel& game) {
  return game.Count(BlockType::HorizontalRocket) + game.Count(BlockType::VerticalRocket);
}

// The four use flags give one piece each and the ad reward adds a second TNT, five in all. Two
// boosters on one cell would make a count fall short. The remaining rewards raise the moves from
// 10 to 14.
TEST(Boosters, EachChosenOneLandsOnAPieceOfItsOwn) {
  auto game = Play(Board(kGrid + "moves 10"), {.prepare = [] {
                     GameGlobalData& globals = Globals();
                     globals.useUFO = globals.useTNT = globals.useRocket = globals.useBoomerang =
                         globals.isAd3MoveStart = true;
                     globals.adRewardBooster = AdRewardType::TNT;
                     MetaContentsManager::Instance()->ingameAdBoosterManager.EarnedBoosterID = 4;
                   }});
  game.Run(2);
  EXPECT_EQ(game.Count(BlockType::UFO), 1);
  EXPECT_EQ(game.Count(BlockType::TNT), 2);
  EXPECT_EQ(game.Count(BlockType::Boomerang), 1);
  EXPECT_EQ(Rockets(game), 1);
  EXPECT_EQ(game.MovesLeft(), 14);
  EXPECT_FALSE(Globals().useUFO || Globals().useTNT || Globals().isAd3MoveStart);
}

TEST(Boosters, LandAsSoonAsNoMoreIsTaught) {
  const struct {
    const char* name;
    bool isChallenge;
    void (*endLesson)(PlayedLevel&);
  } kCases[] = {
      {"followed", false, [](PlayedLevel& game) { game.Swipe({2, 1}, Up); }},
      {"skipped", false, [](PlayedLevel& game) { game.Tap("TutorialSkip/Button_Skip"); }},
      {"none in a challenge", true, [](PlayedLevel&) {}},
  };
  for (const auto& [name, isChallenge, endLesson] : kCases) {
    SCOPED_TRACE(name);
    auto game =
        Play(Board(kGrid + "say Button_Yes / lift 0,0 1,0 / swap 2,1 2,0"), {.prepare = [=] {
               Globals().useUFO = true;
               Globals().isChallenge = isChallenge;
             }});
    // The challenge case has no lesson, so there is nothing to hold the booster back and these
    // checks are passed over.
    if (Globals().isTutorial) {
      EXPECT_EQ(game.Count(BlockType::UFO), 0);
      EXPECT_GT(game.Get("BoosterPivot").position.z, game.Get("Blocker").position.z);
    }
    endLesson(game);
    game.UntilAtRest().Run(2);
    EXPECT_EQ(game.Count(BlockType::UFO), 1);
  }
}

TEST(Boosters, OneWhoseTargetHasGoneFliesAgain) {
  auto game = Play(Board(kGrid));
  const Ref<GameManager> referee = GameManager::Instance();
  // The array is indexed by booster type and holds how many of that type still have to land.
  referee->waitingBoosters[static_cast<int>(BoosterType::UF0)] = 1;
  referee->CheckingBoostItems();
  TimelineManager::Instance()->SetEventType(EventType::Destroy_Start);
  // Every normal piece goes, so whichever one the booster was flying to is gone too. It has to
  // pick a new target and still land exactly once.
  for (const auto& piece : referee->GetSortedNormal())
    DestroyManager::Instance()->DestroBlockOne(piece);
  game.UntilAtRest();
  EXPECT_FALSE(referee->IsBoosterQueued());
  EXPECT_EQ(game.Count(BlockType::UFO), 1);
}

TEST(Boosters, OneThatFindsTheBoardBusyLandsWhenItIsThePlayersAgain) {
  const struct {
    const char* busyWith;
    std::function<void(PlayedLevel&)> begin;
    std::function<void()> end;
  } kCases[] = {
      {"an aim that is cancelled", [](PlayedLevel& game) { game.Arm(ItemId::kPunchGun); },
       [] { InputManager::Instance()->CancelItem(); }},
      {"a swap without a match",
       [](PlayedLevel&) { TimelineManager::Instance()->SetEventType(EventType::Swap_Start); },
       [] { TimelineManager::Instance()->SetEventType(EventType::ReadyInput); }}};
  for (const auto& [busyWith, begin, end] : kCases) {
    SCOPED_TRACE(busyWith);
    auto game = Play(Board(kGrid, 1), {.isTreasure = true});
    const Ref<GameManager> referee = GameManager::Instance();
    referee->waitingBoosters[static_cast<int>(BoosterType::UF0)] = 1;
    referee->CheckingBoostItems();
    // The board is made busy once the turn check is over, while the booster is still to land. Two
    // seconds without a UFO then show that it waits, and two more after the end that it was kept.
    game.Until([] { return !Globals().isCheckingTurn; });
    begin(game);
    game.Run(2);
    EXPECT_EQ(game.Count(BlockType::UFO), 0);
    end();
    game.Run(2);
    EXPECT_EQ(game.Count(BlockType::UFO), 1);
  }
}

TEST(Boosters, BadRewardsOfTheOneClearEventAreSkipped) {
  auto game = Play(
      Board(kGrid), {.prepare = [] {
        OneClearBoosterInfo& event = *Globals().oneClearInfo;
        event.remainTime.Set(1000);
        event.step.Set(1);
        // Ids and counts are paired by position. 0, 99 and -4 are no valid boosters, 1 with a
        // count of 2 gives the two boomerangs, and 3 has no count because the second list is
        // shorter, so it is skipped.
        event.rewardInfo = {{.step = 1, .listID = {0, 99, -4, 1, 3}, .listCount = {1, 1, 1, 2}}};
      }});
  EXPECT_EQ(game.Count(BlockType::Boomerang), 2);
  EXPECT_EQ(GameManager::Instance()->GetSpecialCount(), 2);
}

}  // namespace
