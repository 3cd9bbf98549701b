/*
 * Plays through the level-start dialog in a simulated game and checks what a start costs. Tests
 * open a quiet lobby, open the dialog for a level and tap its widgets by name. Results are read
 * from the global booster flags, the item counts, the lives and the popup queue as well as from
 * the dialog. Stock and buffs are set before the dialog opens, so that its first state already
 * reflects them.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/ads/ad_manager.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/services/developer/developer_panel.h"
#include "features/store/item_shop_popup.h"
#include "features/store/lives/life_manager.h"
#include "lobby/levelstart/level_info_popup.h"
#include "lobby/levelstart/loading_popup.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "puzzle/level/hard_level_manager.h"
#include "standins/server/stand_in_http_client.h"
#include "support/game.h"
#include "support/play.h"
#include "support/quiet_lobby.h"
#include "support/sign_in.h"
#include "support/videos.h"

namespace {

using Queue = POPUP_DEFINE;
using Buff = LifeManager::Buff;
// Button names and item ids differ: the dialog's Rocket is stocked as kThreeMoves and its TNT as
// kTurtle.
constexpr int kRocket = ItemId::kThreeMoves, kUfo = ItemId::kUfo, kTnt = ItemId::kTurtle;

int Stock(int iid) { return NetworkManager::userInfo()->ItemCount(iid); }
LifeManager& Lives() { return *LifeManager::Instance(); }
StandInHttpClient& Wire() { return Service<StandInHttpClient>(); }

// Empties the queue as it reads it, giving the ids in display order, so the next expectation
// starts from nothing.
std::vector<int> DrainQueue() {
  std::vector<int> ids;
  while (!Queue::IsEmpty()) ids.push_back(Queue::GetNextPopup());
  return ids;
}

class LevelStart : public testing::Test {
 protected:
  Game& Tap(const std::string& name) { return game.Tap("LevelInfoPopup/" + name); }
  bool Shows(const std::string& name) const { return game.IsShown("LevelInfoPopup/" + name); }
  std::string TextOf(const std::string& name) const {
    return game.TextOf("LevelInfoPopup/" + name);
  }
  void Play() { Tap("Button_Play").UntilScene("GamePlay"); }

  // Waits on the queue's state, with a limit of 20, then runs 0.8 longer so the dialog can settle
  // before a test taps it.
  void UntilDisplayed(int popupID) {
    game.Until([popupID] { return Queue::POPUP_STATE() == popupID; }, 20).Run(0.8);
  }

  Game game;
};

// Starting with 3 of each item, Rocket is chosen and paid for (3 - 1 = 2), UFO is chosen but
// covered by its buff (stays 3), and TNT is tapped on and off again (stays 3). One of five lives
// goes.
TEST_F(LevelStart, ShowsTheGoalsAndPlayTakesOneLifeAndTheChosenBoosters) {
  OpenQuietLobby(game, 42);
  Lives().GrantBuff(Buff::UFO, 600);
  Wire().isRecording = true;
  // An earlier level, because the map fetches the newest one's goals from the server.
  OpenLevelStart(game, 41);
  EXPECT_EQ(TextOf("Ribbon"), "Level 41");
  EXPECT_EQ(TextOf("Goal2"), "12");
  EXPECT_FALSE(Shows("Goal4"));

  Tap("Rocket");
  Tap("UFO");
  Tap("TNT");
  Tap("TNT");
  EXPECT_TRUE(Shows("UFO/Chosen"));
  EXPECT_EQ(TextOf("TNT/Stock"), "3");
  // The position is read up front so that the second tap hits the same point even if the first has
  // already changed the dialog. A double tap must still start a single level.
  const Vec2 play = game.Get("Button_Play").ScreenPosition();
  game.TapAt(play).TapAt(play).UntilScene("GamePlay");

  EXPECT_EQ(Lives().life, 4);
  EXPECT_EQ(Wire().Sent("game_start").size(), 1);
  EXPECT_EQ((std::array{Stock(kRocket), Stock(kUfo), Stock(kTnt)}), (std::array{2, 3, 3}));
}

TEST_F(LevelStart, StartsWithoutAConnection) {
  OpenLevelStart(OpenQuietLobby(game, 3), 3).GoOffline();
  Play();
  EXPECT_EQ(Globals().NowPlayLevel, 3);
}

TEST_F(LevelStart, ALockedBoosterCannotBeChosenAndClosingDropsTheChoice) {
  OpenQuietLobby(game, 20);
  SetStock(kUfo, 5);
  OpenLevelStart(game, 20);
  EXPECT_EQ(TextOf("UFO/UnlockLevel"), "Lv 37");
  EXPECT_EQ(TextOf("UFO/Stock"), "2");
  Tap("UFO");
  Tap("Rocket");
  EXPECT_FALSE(Globals().useUFO);
  EXPECT_TRUE(Globals().useRocket);

  // Closing has to clear the flag, since useRocket is global and would otherwise carry over into a
  // later start.
  Tap("Close").Run(0.5);
  EXPECT_FALSE(Globals().useRocket);
  EXPECT_FALSE(Queue::IsDisplayed());
  EXPECT_EQ(Lives().life, 5);
}

TEST_F(LevelStart, ABoosterThatIsLockedOrFreeIgnoresTapsInSilence) {
  OpenQuietLobby(game, 20);
  Lives().GrantBuff(Buff::Rocket, 600);
  OpenLevelStart(game, 20);
  game.audio->played.clear();
  Tap("UFO");
  Tap("Rocket");
  EXPECT_TRUE(game.audio->played.empty());
  EXPECT_TRUE(Globals().useRocket);
}

TEST_F(LevelStart, AnEmptySlotLeadsToTheShopAndBackWithTheChoiceKept) {
  OpenQuietLobby(game, 42);
  SetStock(kTnt, 0);
  OpenLevelStart(game, 42);
  Tap("Rocket");
  Tap("TNT");
  UntilDisplayed(Queue::POPUP_LOBBYITEMSHOP);
  EXPECT_EQ(ItemShopPopup::Instance()->CurrentItem, kTnt);
  game.PressBack();
  UntilDisplayed(Queue::POPUP_LEVELINFO);
  EXPECT_TRUE(Shows("Rocket/Chosen"));
}

TEST_F(LevelStart, ABuffThatEndsLeavesNothingChosenThatCannotBePaid) {
  OpenQuietLobby(game, 42);
  SetStock(kUfo, 0);
  Lives().GrantBuff(Buff::UFO, 60);
  OpenLevelStart(game, 42);
  ASSERT_TRUE(Globals().useUFO);
  ASSERT_TRUE(Shows("UFO/Buff"));

  // 0.1 hours is 360 seconds, well past the 60 granted. With the buff gone and no UFO in stock,
  // the choice is dropped and the slot offers to add one.
  game.SkipHours(0.1).Run(0.2);
  EXPECT_FALSE(Globals().useUFO);
  EXPECT_FALSE(Shows("UFO/Buff"));
  EXPECT_TRUE(Shows("UFO/Add"));
}

TEST_F(LevelStart, WithoutALifeThePlayerGetsOneRefillAndThenTheShop) {
  OpenLevelStart(OpenQuietLobby(game, 12), 12);
  // The order of the offers matters: the call at the end of the first pass uses up the one refill,
  // so the second pass reaches the shop. The dialog is queued behind the offer so that the player
  // returns to it.
  for (const int offer : {Queue::POPUP_FREELIFE, Queue::POPUP_LIFESHOP}) {
    while (Lives().life > 0) Lives().RemoveOneLife();
    Tap("Button_Play");
    EXPECT_THAT(DrainQueue(), testing::ElementsAre(offer, Queue::POPUP_LEVELINFO));
    NetworkManager::Instance()->SetEarnFreeLifeForFirstZeroLife();
    OpenLevelStart(game.Run(0.5), 12);
  }
}

TEST_F(LevelStart, ATutorialWaitsForItsFreeBoosterEvenUnderABuff) {
  OpenQuietLobby(game, 17);
  Lives().GrantBuff(Buff::Rocket, 600);
  OpenLevelStart(game, 17).PressBack().Run(0.5);
  ASSERT_TRUE(Shows("BoosterTutorial"));
  EXPECT_FALSE(game.CanTap("Button_Play"));
  EXPECT_FALSE(Globals().useRocket);

  Tap("Rocket");
  // The first tap finishes the tutorial and chooses the Rocket; the second must not undo that
  // choice.
  Tap("Rocket");
  EXPECT_FALSE(Shows("BoosterTutorial"));
  EXPECT_TRUE(Globals().useRocket);
}

TEST_F(LevelStart, ATutorialCanBeFinishedAgainAfterAVisitToTheShopAndCostsNothing) {
  OpenQuietLobby(game, 37);
  SetStock(kRocket, 0);
  OpenLevelStart(game, 37);
  Tap("UFO");
  // With no Rocket in stock this tap leads to the shop, interrupting the dialog after the UFO was
  // chosen. The UFO is tapped again on return, and its stock stays at 3.
  Tap("Rocket");
  UntilDisplayed(Queue::POPUP_LOBBYITEMSHOP);
  game.PressBack();
  UntilDisplayed(Queue::POPUP_LEVELINFO);
  Tap("UFO");
  Play();
  EXPECT_EQ(Stock(kUfo), 3);
}

TEST_F(LevelStart, AReplayTeachesNothing) {
  OpenLevelStart(OpenQuietLobby(game, 18), 17);
  EXPECT_FALSE(Shows("BoosterTutorial"));
}

TEST_F(LevelStart, AHardLevelMarksItsBestBooster) {
  OpenQuietLobby(game, 42);
  HardLevelManager::Instance()->Initialize({{.gid = 42, .best_iid = kUfo}});
  OpenLevelStart(game, 42);
  EXPECT_TRUE(Shows("UFO/BestItem"));
  EXPECT_FALSE(Shows("Rocket/BestItem"));
  Play();
  EXPECT_EQ(Globals().hardLevelLoaderType, HardLevelLoaderType::FAILED);
}

TEST_F(LevelStart, RepeatedFailureEarnsAVideoWhoseBoosterWaitsForTheLevel) {
  OpenQuietLobby(game, 42);
  AdManager::Instance()->InitAdMobMediation();
  Globals().lastFailedLevel = 42;
  // One failure short of the threshold brings no offer; the increment further down reaches it
  // exactly.
  Globals().lastFailedCount = Globals().continueFailRewardCount - 1;
  OpenLevelStart(game.Run(0.5), 42);
  EXPECT_FALSE(Shows("VideoBooster"));

  ++Globals().lastFailedCount;
  OpenLevelStart(game.PressBack().Run(0.5), 42);
  WatchVideoToItsEnd(Tap("VideoBooster"));
  UntilDisplayed(Queue::POPUP_AD_REWARD);
  game.PressBack();
  UntilDisplayed(Queue::POPUP_LEVELINFO);
  EXPECT_TRUE(Shows("VideoBooster/Chosen"));
  EXPECT_NE(Globals().adRewardBooster, AdRewardType::NONE);

  // The prize is tied to level 42: once that dialog is left and level 41 is opened, it is gone.
  OpenLevelStart(game.PressBack().Run(0.5), 41);
  EXPECT_EQ(Globals().adRewardBooster, AdRewardType::NONE);
}

TEST_F(LevelStart, ATreasureLevelChargesNeitherAVideoPrizeNorAnEmptyStock) {
  OpenQuietLobby(game, 50).GoOffline();
  GameGlobalData& state = Globals();
  InstallLevel(Board("R R B R / G Y R G", 1), /*isTreasure=*/true);
  state.adRewardBooster = AdRewardType::TNT;
  state.useRocket = state.useUFO = true;
  SetStock(kRocket, 0);
  LoadingPopup::Instance()->ShowPopup(true, false);
  // Rocket is in use with none held and stays at 0 rather than dropping to -1, UFO is paid for (3
  // - 1 = 2), and TNT comes from the video, so its 3 are kept.
  EXPECT_EQ((std::array{Stock(kRocket), Stock(kUfo), Stock(kTnt)}), (std::array{0, 2, 3}));
}

TEST_F(LevelStart, InALevelItRestartsOrLeadsBackToTheLobby) {
  OpenLevelStart(OpenQuietLobby(game, 42), 42);
  Play();
  Globals().oneClearInfo->boosterFailedStep = 2;
  Queue::Add(Queue::POPUP_LEVELINFO);
  UntilDisplayed(Queue::POPUP_LEVELINFO);
  EXPECT_TRUE(Shows("Hat"));
  // The level already runs in the GamePlay scene, so the restart is recognised by the dialog
  // vanishing. The first start took a life (5 to 4) and the restart takes another (4 to 3), while
  // closing below costs none.
  Tap("Button_Play").Until([] { return !LevelInfoPopup::Existing(); });
  EXPECT_EQ(Lives().life, 3);

  Queue::Add(Queue::POPUP_LEVELINFO);
  UntilDisplayed(Queue::POPUP_LEVELINFO);
  EXPECT_FALSE(Shows("Hat"));
  Tap("Close").UntilScene("Lobby");
  EXPECT_EQ(Lives().life, 3);
}

TEST_F(LevelStart, TheLobbyQueuesWhatComesBeforeTheDialog) {
  using testing::ElementsAre;
  OpenQuietLobby(game, 42);
  Lobby& lobby = *Lobby::Instance();
  lobby.GameStart(Globals().GameMaxLevel + 1, false, false);
  EXPECT_THAT(DrainQueue(), ElementsAre());

  // Enough retries alone bring no recommendation. It appears once lives are down to 1 as well, and
  // then goes ahead of the level dialog.
  Globals().recommed_retry_count = Globals().start_item_use_buy_count;
  lobby.GameStart(42, false, false);
  EXPECT_THAT(DrainQueue(), ElementsAre(Queue::POPUP_LEVELINFO));
  while (Lives().life > 1) Lives().RemoveOneLife();
  lobby.GameStart(42, false, false);
  EXPECT_THAT(DrainQueue(), ElementsAre(Queue::POPUP_ITEMRECOMMEND, Queue::POPUP_LEVELINFO));

  NetworkManager::userInfo()->game_level = 3;
  Globals().isPunchGunTutorial = Globals().isNetGunTutorial = true;
  StageManager::Instance()->leaguePopupNum = 0;
  lobby.GameStart(3, false, true);
  EXPECT_THAT(DrainQueue(), ElementsAre(Queue::POPUP_LEAGUEREWARD, Queue::POPUP_ITEMUNLOCK,
                                        Queue::POPUP_LEVELINFO));
}

TEST_F(LevelStart, TheDeveloperFieldStartsAValidLevelForFree) {
  OpenQuietLobby(game, 3).GoOffline();
  for (const char* typed : {"", "x", "0", "9999"}) DeveloperPanel::GoLevel(typed);
  EXPECT_FALSE(IsSceneLoadPending());
  DeveloperPanel::GoLevel("30");
  game.UntilScene("GamePlay");
  EXPECT_EQ(Globals().NowPlayLevel, 30);
  EXPECT_EQ(Lives().life, 5);
}

TEST_F(LevelStart, TheLoadingDialogCoversTheSwitchOfMaps) {
  OpenQuietLobby(game, 50);
  // The order matters: the first pass leads to the treasure map and the second, by the same call,
  // back again.
  for (const bool isTreasure : {true, false}) {
    LoadingPopup::Instance()->ShowPopup(false, true);
    game.Run(1.7);
    EXPECT_EQ(Lobby::Instance()->TreasureMapObject->IsActive(), isTreasure);
    EXPECT_FALSE(Queue::IsDisplayed());
  }
}

}  // namespace
