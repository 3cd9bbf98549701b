/*
 * Checks the lobby around its dialogs: the start-up gate, the top bar, the team tutorial, and
 * helpers for bundle ids and profile pictures. Several tests set the lobby's public fields and the
 * globals by hand, then step the game and read the popup queue or the texts on screen. The queue
 * is what links taps, start-up and the Back key, so the order in which ids enter and leave it is a
 * main concern.
 */
#include "lobby/lobby.h"

#include <gmock/gmock.h>

#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/draw/picture.h"
#include "engine/draw/screenshot.h"
#include "engine/input/input.h"
#include "features/social/profile_image_queue.h"
#include "features/store/lives/life_manager.h"
#include "lobby/feature_button.h"
#include "lobby/meta_contents_manager.h"
#include "lobby/spotlight.h"
#include "net/network_manager.h"
#include "platform/files.h"
#include "standins/server/stand_in_http_client.h"
#include "support/quiet_lobby.h"
#include "support/scripted_web.h"
#include "support/sign_in.h"
#include "support/start.h"
#include "support/test_log.h"
#include "ui/popup_define.h"

namespace {

using Id = POPUP_DEFINE;
using testing::ElementsAre;

Game& UntilOpen(Game& game, int id) {
  return game.Until([id] { return Id::POPUP_STATE() == id; }, 10).Run(0.8);
}

TEST(StartUp, TheGateOpensOnlineOfflineAndWithAFailingServer) {
  const std::function<void(Game&)> troubles[] = {
      [](Game&) {}, [](Game& game) { game.GoOffline(); },
      [](Game&) { Service<StandInHttpClient>().SetFault(ServerFault::Status500); }};
  for (const auto& trouble : troubles) {
    Game game;
    StartAsReturningPlayer(game, {.level = 45}).Run(1).Restart();
    // The trouble is set between the restart and the boot, so it hits the returning player's
    // start-up and not the preparation.
    trouble(game);
    game.Boot().UntilScene("Lobby").Until([] { return Globals().isCheckedGameStartUpPopup; });
    EXPECT_FALSE(Lobby::Instance()->isTutorialTeam && NetworkManager::IsOffLine());
    EXPECT_EQ(Globals().popupSession, 2);
  }
}

TEST(StartUp, DialogsComeInTheServersOrder) {
  Game game;
  OpenQuietLobby(game, 9);
  Lobby& lobby = *Lobby::Instance();
  lobby.waitUpdatePopups = true;
  Globals().isCheckedGameStartUpPopup = Globals().isCompleteLeagueNetwork = false;
  Globals().listGameStartUpPopupIDs = {65, 39, 33, 1, 13};
  lobby.FirstShowPopupList.clear();
  for (const int id : {27, 39, 74, 34, 52, 75}) lobby.RoutePopup(id);
  Id::Add(46);
  // While the league flag is false the gate holds the routed dialogs back, and the queue has just
  // the directly added 46.
  game.Step(3);
  EXPECT_EQ(Id::GetPopupCount(), 1);

  Globals().isCompleteLeagueNetwork = true;
  game.Step();
  std::vector<int> order;
  while (!Id::IsEmpty()) order.push_back(Id::GetNextPopup());
  // Although 46 was queued first, it comes out last, behind the start-up dialogs. 39 is named in
  // both lists but appears once, and 52 was routed yet is left out.
  EXPECT_THAT(order, ElementsAre(75, 74, 39, 34, 27, 1, 46));
  EXPECT_EQ(Globals().NowPlayLevel, 9);
}

TEST(TopBar, CountsLivesAndCoins) {
  Game game;
  OpenQuietLobby(game, 3);
  ChangePlayer([](UserInfo_Jons& player) { player.coin = 1250; });
  LifeManager::Instance()->RemoveOneLife();
  game.Step();
  EXPECT_EQ(game.TextOf("CoinUI"), "1250");
  EXPECT_EQ(game.TextOf("LifeCount"), "4");
  // 61 seconds after 20:00 the clock reads 18:59; the shortened prefix tolerates up to nine
  // seconds more.
  EXPECT_THAT(game.Run(61).TextOf("LifeTime"), testing::StartsWith("18:5"));

  // The format changes at 100 hours: 360,000 seconds are 4 days (345,600) plus 4 hours (14,400).
  for (const auto& [seconds, text] : {std::pair{359'999, "99:59:59"}, {360'000, "4D 04:00:00"}}) {
    Lobby::Instance()->RemainSaleTimeCal(seconds);
    EXPECT_EQ(Lobby::Instance()->SaleTimeText->text, text);
  }
}

TEST(TopBar, TheLevelDialogMakesWayForTheShopsAndComesBack) {
  Game game;
  OpenQuietLobby(game, 3);
  LifeManager::Instance()->RemoveOneLife();
  OpenLevelStart(game, 3);
  UntilOpen(game.Tap("LifeUI"), Id::POPUP_LIFESHOP);
  UntilOpen(game.Tap("CoinUI"), Id::POPUP_COINSHOP);
  // One Back leads straight from the coin shop to the level dialog, without stopping at the life
  // shop opened before it.
  UntilOpen(game.PressBack(), Id::POPUP_LEVELINFO);
  UntilOpen(game.PressBack().Run(1).PressBack(), Id::POPUP_QUIT);
}

TEST(Teams, AnOfflineTapEndsTheTutorial) {
  Game game;
  OpenQuietLobby(game, 3);
  Lobby& lobby = *Lobby::Instance();
  lobby.teamButton->SetShown(true);
  lobby.isTutorialTeam = true;
  lobby.teamSpotlight->Show();
  EXPECT_FALSE(game.Step().CanTap("Settings"));
  UntilOpen(game.GoOffline().Tap("Teams"), Id::POPUP_CONNECTION);
  EXPECT_FALSE(lobby.teamSpotlight->IsShown());
}

TEST(Lobby, DeveloperKeysAreDeadInALiveBuild) {
  Game game;
  OpenQuietLobby(game, 3);
  // The stored 1 serves as the witness: if key A still worked as a developer key, the value would
  // not survive the steps below.
  LocalDataManager::SetOneDayFBData();
  Input::Get().PressKey(Key::A);
  game.Step(2);
  EXPECT_EQ(LocalDataManager::GetOneDayFBData(), 1);
}

TEST(ExclusiveBundles, AnUnknownPriceBuysNothing) {
  EXPECT_EQ(MetaContentsManager::GetExclusiveBundleIDByPrice(1499), "fw_exclusive_1499");
  EXPECT_EQ(MetaContentsManager::GetExclusiveBundleIDByPrice(100), "");
  EXPECT_EQ(TestLog().TakeErrors().size(), 1u);
}

TEST(ProfileImages, OnlyRealPicturesFromSafePlacesAreKept) {
  Game game;
  ScriptedWeb& web = ScriptedWeb::Install("https://pictures.test");
  const std::string png = TakeScreenshot().Shrunk(8, 8).ToPng();
  Sprite& row = CurrentScene().interface.AddChild("Row").Add<Sprite>();
  const auto fetch = [&](const char* id, const char* url) {
    // Clearing the picture keeps one left by an earlier fetch from counting as a success.
    row.picture = nullptr;
    ProfileImageQueue::Instance()->ReserveDownloadProfileImage(id, url, row);
    game.Run(0.3);
    return row.picture != nullptr;
  };
  const char* address = "https://pictures.test/a";
  // Bodies are served in order. The first two fetches must be turned down before they reach the
  // web, so the bad body is left for the third.
  web.bodies = {"not a picture", png};
  EXPECT_FALSE(fetch("../up", address));
  EXPECT_FALSE(fetch("ann", "file:///etc/passwd"));
  EXPECT_FALSE(fetch("ann", address));
  EXPECT_FALSE(Service<Files>().Exists("pictures/ann.jpg"));

  // The row is reused before its first picture has set out.
  ProfileImageQueue::Instance()->ReserveDownloadProfileImage("bob", address, row);
  EXPECT_TRUE(fetch("ann", address));
  EXPECT_TRUE(fetch("ann", address));
  // Two requests in all: the bad body for ann, then the PNG. The refused id and address sent none,
  // bob's was dropped when the row was reused, and the last fetch used the kept picture.
  EXPECT_EQ(web.requests.size(), 2u);
}

}  // namespace
