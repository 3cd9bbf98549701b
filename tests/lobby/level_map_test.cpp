/*
 * Tests the lobby's map of levels, the walk to the next level after a clear, and the overview of
 * stages. Most tests open a quiet lobby at a given level, some with a given number of levels, and
 * then tap, drag or scroll and look at the nodes on the screen. A clear is not played but
 * recorded, after which the lobby is loaded again and the map does the rest. A stage has 15
 * levels, and the star list counts from 0, so index 6 is level 7.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/draw/sprite.h"
#include "engine/draw/text.h"
#include "engine/run.h"
#include "engine/scene.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "features/social/user_picture.h"
#include "lobby/lobby.h"
#include "lobby/map/level_ball.h"
#include "lobby/map/map_layout.h"
#include "lobby/map/stage_manager.h"
#include "lobby/map/stage_rect_occlusion.h"
#include "net/network_manager.h"
#include "support/game.h"
#include "support/quiet_lobby.h"
#include "support/reported.h"
#include "ui/popup_define.h"
#include "ui/sound_common.h"

namespace {

StageManager& Map() { return *StageManager::Instance(); }
LevelBall& Ball(int level) { return *Map().FindLevelball(level); }
// A reference into the live user info, so assigning to it moves the player without any server.
int& GameLevel() { return NetworkManager::userInfo()->game_level; }
std::string Named(int level) { return "Level" + std::to_string(level); }

// Counts the node itself and everything below it.
int CountNodes(const Node& node) {
  int count = 1;
  for (const auto& child : node.Children()) count += CountNodes(*child);
  return count;
}

// All that can stand there at once, without those that need a server of one's own.
void ShowButtonsOfEveryEvent(Game& game) {
  ShowEveryButton();
  for (const char* button : {"Challenge", "Costumes", "FanPage", "MoreGames"})
    game.Get(button).SetActive(false);
}

void ComeBackFromClear(Game& game, int level, int stars) {
  // Leaves the player's level as it is: raising it is the task of the map, once the lobby is
  // loaded. The level played has to be set first, since the map walks on from there.
  Globals().NowPlayLevel = level;
  NetworkManager::Instance()->RefreshRankData(level, 1000, stars);
  game.Load("Lobby").Step(2);
}

TEST(LevelMap, OpensWithThePlayersLevelWithinReachInEveryLayout) {
  for (const Vec2 screen : {kShortScreen, kLongScreen}) {
    Game game({.screenSize = screen});
    // The lands repeat every six stages and the opening heights every five.
    OpenQuietLobby(game, 2, 450);
    ShowButtonsOfEveryEvent(game);
    // 450 levels are 30 stages, the smallest number in which each of the six lands meets each of
    // the five opening heights.
    for (int level = 1; level <= 450; ++level) {
      GameLevel() = level;
      // The new level shows on the map once the stages are laid out again.
      Map().SetStageAll();
      ASSERT_TRUE(game.Step().CanTap(Named(level))) << level;
      // Places are measured from the middle of the screen, so the ball must keep 200 units from
      // the upper and lower edges. On a screen 800 high it has to lie between -200 and 200.
      ASSERT_LT(std::abs(Ball(level).node->ScreenPosition().y), screen.y / 2 - 200) << level;
    }
  }
}

TEST(LevelMap, GlidesToALevelUntilWhatStandsOnItIsClearOfEveryButton) {
  constexpr int kLevels = 90;
  Game game;
  OpenQuietLobby(game, kLevels, kLevels);
  ShowButtonsOfEveryEvent(game);
  // Starts at the bottom, so that the loop glides up from each level to the next and meets the
  // balls in all their positions.
  Map().JumpToStage(1, false);
  for (int level = 1; level <= kLevels; ++level) {
    GameLevel() = level;
    Map().LoadUserPictures();
    bool hasArrived = false;
    Map().ScrollToLevelBall(level, {WholeRun(), [&] { hasArrived = true; }});
    game.Until([&] { return hasArrived; }).Step(2);
    const Rect picture = Map().myPicture->userPic->node->ScreenRect();
    for (const auto& bar : {Lobby::Instance()->leftButtons, Lobby::Instance()->rightButtons}) {
      for (const auto& button : bar->Children()) {
        // Hidden buttons cover nothing and do not count. The rectangle tested is the player's
        // picture, which stands higher than the ball under it.
        ASSERT_TRUE(!button->IsActive() || picture.Intersection(button->ScreenRect()).IsEmpty())
            << level << " behind " << button->name;
      }
    }
  }
}

TEST(LevelMap, EveryBallCanBeScrolledClearOfEveryButtonAndTapped) {
  constexpr int kLevels = 90;
  for (const Vec2 screen : {kShortScreen, kLongScreen}) {
    Game game({.screenSize = screen});
    OpenQuietLobby(game, kLevels, kLevels);
    Map().JumpToStage(1, false);
    Lobby& lobby = *Lobby::Instance();
    for (int level = 1; level <= kLevels; ++level) {
      SCOPED_TRACE(level);
      ShowButtonsOfEveryEvent(game);
      game.Step();
      // Half way between the lowest buttons at the sides and the bar at the bottom.
      const auto wayToGo = [&] { return -350 - Ball(level).node->ScreenPosition().y; };
      // Pulls in steps of at most 120 units and measures anew each time. If the map follows the
      // finger exactly, a ball at 0 goes to -120, -240 and then, being 110 short, to -350.
      // Anything within 100 units will do, and 30 pulls are the limit.
      for (int pulls = 0; pulls < 30 && std::abs(wayToGo()) > 100; ++pulls)
        game.Drag({0, 0}, {0, std::clamp(wayToGo(), -120.f, 120.f)}, 20).Run(0.2);

      // The pad is what takes the tap, so the whole of it has to be free and not just the picture
      // of the ball.
      const Rect pad = game.Get(Named(level) + "/Pad").ScreenRect();
      for (const auto& bar : {lobby.leftButtons, lobby.rightButtons, lobby.botUI})
        ASSERT_TRUE(pad.Intersection(bar->ScreenRect()).IsEmpty());
      game.Run(1).Tap(Named(level));
      lobby.SetEnabled(true);
      game.UntilShown("LevelInfoPopup/Main").Run(0.6);
      ASSERT_EQ(Globals().NowPlayLevel, level);
      // The popup has to be gone before the next round, or it would catch the drags.
      game.PressBack().Until([] { return !POPUP_DEFINE::IsDisplayed(); });
    }
  }
}

TEST(LevelMap, AGlideEndsWhereAJumpWould) {
  Game game;
  OpenQuietLobby(game, 50);
  Map().JumpToStage(2, false);
  // The jump gives the place to compare with. Going home in between makes sure that the glide has
  // some way to go.
  const float place = Map().stageScroll->Offset();
  Map().JumpToHome();
  Map().ScrollToStage(2);
  game.Run(2);
  EXPECT_EQ(Map().stageScroll->Offset(), place);
}

TEST(LevelMap, OnlyOpenLevelsStart) {
  Game game;
  // At level 4, level 5 is still closed, while level 3 is won and can be played again.
  OpenQuietLobby(game, 4).Tap("Level5").Run(1);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
  game.Tap("Level3").UntilShown("LevelInfoPopup/Main");
  EXPECT_EQ(Globals().NowPlayLevel, 3);
}

TEST(LevelMap, ARelabelledPageKeepsNothingOfItsOldLook) {
  Game game;
  OpenQuietLobby(game, 16, 140);
  // Gives the whole first stage the best grade: a 4 shows as three stars and a crystal.
  for (int index = 0; index < 15; ++index)
    GameDataManager::Instance()->ADdStarPointToList(index, 4);
  FacebookManager::Instance()->isFBLogin = true;
  NetworkManager::friendsList() = {{.fb_uid = "7", .game_level = 3},
                                   {.fb_uid = "8", .game_level = 3}};
  Map().SetStageAll();
  EXPECT_EQ(Ball(3).starCount, 3);
  EXPECT_TRUE(Ball(3).crystal->IsActive());
  EXPECT_TRUE(Ball(3).node->GetInChildren<FriendsPicture>());

  Map().JumpToStage(10, false);
  game.Step();
  // Levels 121 to 150 are stages 9 and 10. Their balls must show no star, crystal or friend left
  // over from the levels that were set up above.
  for (int level = 121; level <= 150; ++level) {
    EXPECT_EQ(Ball(level).txt->text, std::to_string(level));
    EXPECT_EQ(Ball(level).starCount, 0);
    EXPECT_FALSE(Ball(level).crystal->IsActive());
  }
  EXPECT_FALSE(game.IsShown("FriendPicture") || game.IsShown("FX_LevelBallIdle"));
  // The player is at level 16, far from these stages, so no picture of theirs may be left here.
  EXPECT_FALSE(Map().myPicture);
}

TEST(LevelMap, AMapOfOneStageStillHasItsClouds) {
  Game game;
  OpenQuietLobby(game, 2, 5);
  EXPECT_TRUE(game.IsShown("Level1") && game.IsShown("FX_ComingSoon"));
}

TEST(LevelMap, FiveThousandLevelsCostWhatNinetyDo) {
  // Scrolls far down, jumps to the first stage and back home, and counts what the map then
  // consists of. Ending at home makes the two counts comparable.
  const auto nodesAfterScrolling = [](int levelCount, int level) {
    Game game;
    OpenQuietLobby(game, level, levelCount);
    const float before = Map().stageScroll->Offset();
    for (int i = 0; i < 6; ++i) game.Drag({0, -400}, {0, 400}).Run(0.3);
    // Scrolling back lowers the offset. Two pages are enough to make rows leave the screen and be
    // used again.
    EXPECT_LT(Map().stageScroll->Offset(), before - 2 * kPageSize.y);
    Map().JumpToStage(1, false);
    EXPECT_TRUE(game.Step().CanTap("Level1"));
    Map().JumpToHome();
    EXPECT_TRUE(game.Step().CanTap(Named(level)));
    // The number of rows does not depend on the number of levels.
    EXPECT_EQ(Map().stageScroll->Rows().size(), 4u);
    game.Tap("Stages").Run(1);
    EXPECT_LE(game.Get("MiniMap").GetInChildren<DynamicScrollRect>()->Rows().size(), 9u);
    return CountNodes(*Lobby::Instance()->MainMapObject);
  };
  // Both players stand on the eighth level of a stage: 4987 and 82 each leave 7 when divided by
  // 15. Otherwise the nodes around them could differ for reasons other than the length of the map.
  EXPECT_EQ(nodesAfterScrolling(5000, 4988), nodesAfterScrolling(90, 83));
}

TEST(MoveOn, LandsTheStarsWalksAndOffersTheNextLevel) {
  Game game;
  ComeBackFromClear(OpenQuietLobby(game, 7), 7, 2);
  // The result is recorded already, but the ball gets its stars only when they land.
  EXPECT_EQ(Ball(7).starCount, 0);
  // Taps during the walk must do nothing, not even click. The level also stays 7 until the walk is
  // over.
  game.Tap("Settings").Tap("Stages").Tap("Level6").Run(1.5);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
  EXPECT_EQ(std::ranges::count(game.audio->played, SoundCommon::BUTTON_CLICK), 0);
  EXPECT_EQ(Ball(7).starCount, 2);
  EXPECT_EQ(GameLevel(), 7);

  game.UntilShown("LevelInfoPopup/Main");
  EXPECT_EQ(Globals().NowPlayLevel, 8);
  // The new level has to reach the device's own data and the saved game as well, not just the
  // memory.
  EXPECT_EQ(LocalDataManager::GetGameLevel(), 8);
  EXPECT_EQ(Map().myPicture->node->position.XY(), BallPosition(8) + StageManager::kPictureOffset);
  EXPECT_NE(GameDataManager::LoadSavedGameInitFileData().find("\"game_level\":8"),
            std::string::npos);
}

TEST(MoveOn, DialogsWaitForItsEndAndTheNextLevelComesAfterThem) {
  Game game;
  OpenQuietLobby(game, 20);
  Globals().teddyLeagueClearPoint = 8;
  ComeBackFromClear(game, 20, 2);
  // Queued while the walk is going on. It and the unlocked item must wait for its end, and the
  // next level must wait for both.
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_ONE_CLEAR);
  Globals().isScissorsTutorial = true;
  game.Run(1);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
  // The way out stays open, over the medals that are flying.
  game.PressBack().UntilShown("QuitPopup/Main");
  // The medals have to pass beneath the quit dialog.
  EXPECT_LT(game.Get("FX_GoodsEarn").sortingOrder, Layer::kPopups);
  game.Until([] { return !Lobby::IsBusy(); }).Run(1).Tap("Button_Stay");
  game.UntilShown("OneClearPopup/Main").Run(1).Tap("OneClearPopup/Button_Play");
  game.UntilShown("ItemUnLockPopup/Main").Run(1).PressBack();
  game.UntilShown("LevelInfoPopup/Main");
  EXPECT_EQ(Globals().NowPlayLevel, 21);
}

TEST(MoveOn, DialogsComeAfterItThoughAGiftCardChallengeTakesThePlaceOfTheNextLevel) {
  Game game;
  ComeBackFromClear(OpenQuietLobby(game, 20), 20, 2);
  // While the challenge has time left, the next level's popup stays away, but the queued dialog
  // must still come.
  Globals().awsChallengeInfo->remain_time.Set(1000);
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_ONE_CLEAR);
  game.UntilShown("OneClearPopup/Main").Run(1).PressBack().Run(2);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
}

TEST(MoveOn, MedalsSoundAsGrandAsTheClearThatEarnedThem) {
  constexpr const char* kChimes[] = {SoundCommon::LOBBY_GET_STAR_1, SoundCommon::LOBBY_GET_STAR_2,
                                     SoundCommon::LOBBY_GET_STAR_3};
  // Two stars with 8 medals, for example, play the star sound twice and the second chime once. The
  // last pair earns no medals and must be silent in spite of its three stars.
  for (const auto& [stars, medals] : {std::pair{1, 3}, {2, 8}, {3, 16}, {3, 0}}) {
    Game game;
    OpenQuietLobby(game, 20);
    Globals().teddyLeagueClearPoint = medals;
    // Forgets what opening the lobby played, so that the counts hold the sounds of the walk alone.
    game.audio->played.clear();
    ComeBackFromClear(game, 20, stars);
    game.Run(2.6);
    const auto count = [&](const char* sound) {
      return std::ranges::count(game.audio->played, sound);
    };
    EXPECT_EQ(count(SoundCommon::GET_STAR), medals > 0 ? stars : 0);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(count(kChimes[i]), medals > 0 && stars == i + 1);
  }
}

TEST(MoveOn, SkipsNoLevelWhenTheServerSpeaksFirst) {
  // The server's word comes before, during or late in the walk. Each time the level must end at 8:
  // a walk that added one to what the server said would reach 9.
  for (const double seconds : {0.0, 1.0, 2.2}) {
    Game game;
    ComeBackFromClear(OpenQuietLobby(game, 7), 7, 1);
    game.Run(seconds);
    NetworkManager::Instance()->SetUserInfo({{"game_level", 8}});
    EXPECT_EQ(Lobby::ReachedLevel(), 8);
    game.UntilShown("LevelInfoPopup/Main");
    EXPECT_EQ(GameLevel(), 8);
  }
}

TEST(MoveOn, CrossesToTheNextStage) {
  Game game;
  // Level 30 is the last of stage 2 and level 31 the first of stage 3.
  ComeBackFromClear(OpenQuietLobby(game, 30, 31), 30, 3);
  game.UntilShown("LevelInfoPopup/Main").Run(1).PressBack().Run(1);
  EXPECT_TRUE(game.CanTap("Level31"));
}

TEST(MoveOn, KeepsANextLevelThatLiesFurtherDownInView) {
  Game game;
  ComeBackFromClear(OpenQuietLobby(game, 38), 38, 3);
  game.UntilShown("LevelInfoPopup/Main");
  // The y axis points up, so the pad's lower edge has to lie above the button's upper edge.
  EXPECT_GT(game.Get("Level39/Pad").ScreenRect().min.y, game.Get("Ranking").ScreenRect().max.y);
}

TEST(MoveOn, StopsAfterTheLastLevel) {
  // Level 31 stands alone in its stage and 45 fills its own, so the map ends once within a page
  // and once at its edge.
  for (const int last : {31, 45}) {
    Game game;
    ComeBackFromClear(OpenQuietLobby(game, last, last), last, 3);
    game.Run(4);
    // The level still goes up by one, past the last that exists, which marks the last one as won.
    EXPECT_EQ(GameLevel(), last + 1);
    EXPECT_FALSE(POPUP_DEFINE::IsDisplayed() || Lobby::IsBusy());
  }
}

TEST(MoveOn, AClearThatTheMapNeverShowedStillCounts) {
  Game game;
  OpenQuietLobby(game, 7);
  // Records stars for level 7 without saying that it was just played, as if the game had ended
  // before the map could show it. The lobby has to catch up at once, without a walk.
  GameDataManager::Instance()->ADdStarPointToList(6, 2);
  game.Load("Lobby").Step(2);
  EXPECT_EQ(GameLevel(), 8);
}

TEST(StageOverview, CountsTrophiesAndMovesTheMap) {
  Game game;
  OpenQuietLobby(game, 40);
  // Levels 16 to 30, all of stage 2, get a crystal. Level 31 gets three stars without one, so
  // stage 3 counts one gold and no crystal.
  for (int index = 15; index < 31; ++index) {
    GameDataManager::Instance()->ADdStarPointToList(index, index < 30 ? 4 : 3);
  }
  game.Tap("Stages").Run(1);
  // The map already shows the player's own stage, so there is no way home to offer. The button is
  // there once the map has moved to stage 1.
  EXPECT_FALSE(game.IsShown("Lobby_Button_Home"));
  EXPECT_EQ(game.TextOf("StageRow2/Crystal"), "15/15");
  EXPECT_EQ(game.TextOf("StageRow3/Gold"), "1/15");
  EXPECT_EQ(game.TextOf("StageRow3/Crystal"), "0/15");

  EXPECT_TRUE(game.Tap("StageRow1").Run(1).CanTap("Level1"));
  EXPECT_TRUE(game.Tap("Stages").Run(1).Tap("Lobby_Button_Home").Run(1).CanTap("Level40"));
  game.Tap("Stages").Run(1).PressBack().Run(1);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
}

TEST(StageOverview, TheWayHomeIsReportedAfterTheLastLevelToo) {
  Game game;
  // Level 61 of 60 is a player who has won everything and whose own level has no ball on the map.
  OpenQuietLobby(game, 61, 60).Tap("Stages").Run(1).Tap("StageRow3").Run(1);
  game.Tap("Stages").Run(1).Tap("Lobby_Button_Home").Run(1);
  EXPECT_EQ(ReportedValues("Minimap_Action_Tracking_M", "MAP_MOVE").back(), "HOME");
}

}  // namespace
