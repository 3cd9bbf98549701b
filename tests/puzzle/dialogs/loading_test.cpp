/*
 * Follows the screens on either side of a level: which tips a loading screen may show, what
 * starting a level charges and reports, and how a level that cannot be built or an interstitial
 * leads back to the lobby. The Loading tests share a fixture that sets the player to level 2,
 * while the broken level starts from the lobby with a Game of its own. Results are read from the
 * screen, the globals and the commands sent.
 */
#include "level_under_way.h"
#include "puzzle/dialogs/in_game_loading_popup.h"
#include "support/quiet_lobby.h"
#include "support/videos.h"
#include "ui/loading_screen.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Loading = LevelUnderWay;

TEST_F(Loading, NamedLevelsBeatRangesAndUnsoundTipsAreSkipped) {
  NetworkManager::toolTipList() = {{1, 1, "3, 3,9"}, {2, 1, "", 1, 5}, {3, 1, "", 0, 8},
                                   {4, 2, "3"},      {0, 1, "3"},      {5, 1, "3,x"}};
  // The first row names level 3 twice, so tip 1 comes back twice, and tip 2 is left out although
  // its range of 1 to 5 covers the level.
  EXPECT_THAT(LoadingScreen::TipsFor(3), ElementsAre(1, 1));
  EXPECT_THAT(LoadingScreen::TipsFor(5), ElementsAre(2));
  // Of the ranges, just 0 to 8 covers level 6, and a range that starts at 0 is dropped.
  EXPECT_THAT(LoadingScreen::TipsFor(6), IsEmpty());
}

TEST_F(Loading, DrawsNewTipsEachTimeButKeepsThemForALongWait) {
  LoadingScreen& screen = LoadingScreen::AddTo(CurrentScene().interface);
  std::set<std::string> tips;
  for (int i = 0; i < 20; ++i) {
    screen.ShowMapSwitch();
    tips.insert(game.TextOf("LoadingScreen/Bubble"));
  }
  EXPECT_GT(tips.size(), 1);
  EXPECT_EQ(game.Step().Get("LoadingScreen/Caption").alpha, 1);
  screen.ShowPictureFor(false);
  EXPECT_LT(game.Step().Get("LoadingScreen").alpha, 0.2f);
  // The reference stays valid across the next Run, so the same node is seen hidden after 0.4
  // seconds and visible after a full second.
  const Node& caption = game.Run(0.4).Get("LoadingScreen/Caption");
  EXPECT_EQ(caption.alpha, 0);
  game.Run(0.6);
  EXPECT_EQ(caption.alpha, 1);
}

TEST_F(Loading, StartsOnceAndChargesOnlyBoostersThatAreOwnedAndNotBuffed) {
  Enter(kGoesOn);
  // Two kinds are in stock and the UFO is buffed, so a single kThreeMoves is charged, from 2 to 1,
  // even though the popup is shown twice.
  Player().myItemList = {{ItemId::kThreeMoves, 2}, {ItemId::kUfo, 2}};
  Globals().useRocket = Globals().useUFO = Globals().useTNT = true;
  Globals().SetHardLevelLoaderType(HardLevelLoaderType::ENTERING);
  LifeManager::Instance()->isUFOBuff = 1;
  InGameLoadingPopup::Instance()->ShowPopup(true, false, false);
  InGameLoadingPopup::Instance()->ShowPopup(true, false, false);

  EXPECT_TRUE(game.IsShown("Loading_HardAhead"));
  EXPECT_EQ(Globals().hardLevelLoaderType, HardLevelLoaderType::FAILED);
  EXPECT_EQ(Player().ItemCount(ItemId::kThreeMoves), 1);
  EXPECT_EQ(Player().ItemCount(ItemId::kUfo), 2);
  ASSERT_EQ(Wire().Sent("game_start").size(), 1);
  const Json start = Wire().Sent("game_start")[0]["params"];
  EXPECT_EQ(start["special_ball_1"], ItemId::kThreeMoves);
  EXPECT_EQ(start["special_ball_2"], 0);
  EXPECT_EQ(start["special_ball_3"], 0);
}

TEST(BrokenLevel, LeadsBackToTheLobbyWithNothingLost) {
  constexpr int kLevel = 45;
  Game game;
  OpenQuietLobby(game, kLevel);
  SetStock(ItemId::kUfo, 2);
  // Nothing but the gid is filled in, so the level is found but has no board to build.
  NetworkManager::subLevelInfo().emplace_back().gid = kLevel;
  const int lives = LifeManager::Instance()->life;
  OpenLevelStart(game, kLevel);
  Globals().useUFO = true;
  game.Tap("LevelInfoPopup/Button_Play").UntilScene("GamePlay").UntilScene("Lobby").Run(1);
  EXPECT_THAT(TestLog().TakeErrors(), ElementsAre(testing::HasSubstr("cannot be built")));
  EXPECT_EQ(LifeManager::Instance()->life, lives);
  EXPECT_EQ(NetworkManager::userInfo()->ItemCount(ItemId::kUfo), 2);
  EXPECT_EQ(PlayerOnServer().ItemCount(ItemId::kUfo), 2);
  EXPECT_FALSE(Globals().useUFO);
}

TEST_F(Loading, AnInterstitialThatIsDueComesBetweenTheClearAndTheLobby) {
  NetworkManager::adList().push_back({.aid = 8, .unlock_level = kLevel, .play_count = 1});
  StartAds(game);
  PlayUntil(kWins, "LevelClearPopup");
  game.Tap("Button_Next").UntilShown("AdCard");
  EXPECT_FALSE(game.IsShown("LoadingScreen"));
  WatchVideoToItsEnd(game);
  game.UntilScene("Lobby");
  EXPECT_FALSE(Globals().isAfterClearLevel);
  EXPECT_EQ(Wire().Sent("game_play_view_ad").size(), 1);
}

}  // namespace
