/*
 * Taps through the dialogs that sell, earn or give lives and then compares the popups, the lives
 * and the coins with what the server holds or was sent. The LifeShop fixture begins with
 * advertisements started and no lives, so both a refill and a video can be offered. Its tests open
 * a popup with Open and bend the server's answers through Wire(). The last two tests build their
 * own game, one in the lobby and one in a level.
 */
#include "lobby/lobby.h"
#include "support/lobby_dialogs.h"
#include "support/play.h"
#include "support/start.h"
#include "support/videos.h"

namespace {

LifeManager& Lives() { return *LifeManager::Instance(); }

// Must not be called while unlimited lives run: RemoveOneLife then leaves the count as it is, and
// the loop would never end.
void SpendAllLives() {
  while (Lives().life > 0) Lives().RemoveOneLife();
}

class LifeShop : public LobbyDialogs {
 protected:
  LifeShop() {
    StartAds(game);
    SpendAllLives();
  }
};

TEST_F(LifeShop, OffersWhatSuitsThePlayer) {
  struct Case {
    const char* name;
    void (*prepare)();
    bool refill, video;
  };
  // The cases share one game and their changes pile up, so the order matters. useLifeShopFrame2
  // stays on after the second case, yet the refill is back in the third and fourth, where no video
  // is offered. The fourth sets both pay_count and the views to 0, so the missing video is due to
  // the views alone. Unlimited lives come last because nothing takes them back.
  const Case kCases[] = {
      {"no lives", [] {}, true, true},
      {"video only", [] { Globals().useLifeShopFrame2 = true; }, false, true},
      {"has paid", [] { Player().pay_count = 1; }, true, false},
      {"no views left", [] { Player().pay_count = NetworkManager::ad_life_available_cnt() = 0; },
       true, false},
      {"unlimited", [] { Lives().GrantUnlimitedLives(60); }, false, false},
  };
  for (const Case& c : kCases) {
    SCOPED_TRACE(c.name);
    c.prepare();
    Open(Id::POPUP_LIFESHOP);
    EXPECT_EQ(game.CanTap("Button_RefillLives"), c.refill);
    EXPECT_EQ(game.CanTap("Button_VideoForLife"), c.video);
    game.PressBack();
    ExpectScreenIsFree();
  }
}

TEST_F(LifeShop, ARefillIsPaidOnceAndARefusedOneCanBeTriedAgain) {
  Wire().SetFault(ServerFault::Refusal, "life_buy");
  Open(Id::POPUP_LIFESHOP).Tap("Button_RefillLives").Run(1);
  EXPECT_EQ(Lives().life, 0);

  Wire().SetFault(ServerFault::None);
  // Half a second of delay keeps the first payment under way when the second tap lands.
  Wire().latencySeconds = 0.5;
  const Vec2 button = game.Get("Button_RefillLives").ScreenPosition();
  game.TapAt(button).TapAt(button).Run(2);
  EXPECT_EQ(game.TextOf("LifeCount"), "5");
  EXPECT_EQ(PlayerOnServer().coin, kCoins - NetworkManager::lifeList()[0].price);
  EXPECT_FALSE(game.IsShown("Button_RefillLives"));
}

TEST_F(LifeShop, AnUnansweredRefillAsksForCoinsOnlyIfItWasNotPaid) {
  // Absent means that the server never saw the payment, LostReply that it was paid and the answer
  // vanished. Absent goes first because it leaves 0 lives for the next round, whereas LostReply
  // ends with 5.
  for (const ServerFault fault : {ServerFault::Absent, ServerFault::LostReply}) {
    SCOPED_TRACE(static_cast<int>(fault));
    ChangePlayer([](UserInfo_Jons& player) { player.coin = NetworkManager::lifeList()[0].price; });
    Wire().SetFault(fault, "life_buy");
    Open(Id::POPUP_LIFESHOP).Tap("Button_RefillLives");
    Settle();
    // With no coins left a second payment is impossible, so 5 lives can come only from recognising
    // the first one.
    ChangePlayer([](UserInfo_Jons& player) { player.coin = 0; });
    Wire().SetFault(ServerFault::None);
    game.Tap("Button_RefillLives").Run(1);
    const bool wasPaid = fault == ServerFault::LostReply;
    EXPECT_EQ(Lives().life, wasPaid ? 5 : 0);
    EXPECT_EQ(Id::IsContain(Id::POPUP_COINSHOP) || Id::POPUP_STATE() == Id::POPUP_COINSHOP,
              !wasPaid);
    Id::Clear();
    if (Id::IsDisplayed()) game.PressBack();
    ExpectScreenIsFree();
  }
}

TEST_F(LifeShop, MakesWayForWhatIsMissingAndComesBack) {
  Open(Id::POPUP_LIFESHOP).GoOffline().Tap("Button_RefillLives");
  UntilOpen(Id::POPUP_CONNECTION).GoOnline().PressBack();
  ChangePlayer([](UserInfo_Jons& player) { player.coin = 0; });
  UntilOpen(Id::POPUP_LIFESHOP).Tap("Button_RefillLives");
  // The coin shop goes in front while the life shop stays queued behind it, which is how the
  // player gets back.
  EXPECT_EQ(Id::PeekPopup(), Id::POPUP_COINSHOP);
  EXPECT_TRUE(Id::IsContain(Id::POPUP_LIFESHOP));
}

TEST_F(LifeShop, OnlyAWholeVideoGivesALife) {
  Open(Id::POPUP_LIFESHOP).Tap("Button_VideoForLife").PressBack().Run(1);
  EXPECT_EQ(Lives().life, 0);
  game.Tap("Button_VideoForLife");
  WatchVideoToItsEnd(game);
  UntilOpen(Id::POPUP_AD_REWARD).Tap("Button_OK");
  ExpectScreenIsFree();
  EXPECT_EQ(Lives().life, 1);
  // Two videos were started but one request was sent: the abandoned one never reached the server.
  EXPECT_EQ(Wire().Sent("life_view_ad").size(), 1u);
}

TEST_F(LifeShop, AVideosLifeStaysWhenTheServerRefuses) {
  Wire().SetFault(ServerFault::Refusal, "life_view_ad");
  Open(Id::POPUP_LIFESHOP).Tap("Button_VideoForLife");
  WatchVideoToItsEnd(game);
  UntilOpen(Id::POPUP_CONNECTION).PressBack();
  EXPECT_EQ(UntilOpen(Id::POPUP_LIFESHOP).TextOf("LifeCount"), "1");
}

TEST_F(LifeShop, TheGiftIsAnHourAndIsMarkedAsGiven) {
  Open(Id::POPUP_FREELIFE).Tap("Button_OK");
  ExpectScreenIsFree();
  EXPECT_NEAR(Lives().GetFreeLifeRemainTimeSec(), 3600, 4);
  EXPECT_TRUE(Client().IsEarnFreeLifeForFirstZeroLife());
  Open(Id::POPUP_FULLLIFE).Tap("Button_OK");
  ExpectScreenIsFree();
}

TEST(LifeShopInTheLobby, OpensFromTheHeartAndItsVideoFillsTheTopBar) {
  Game game;
  StartAsReturningPlayer(game, {.level = 3}).Run(3);
  SpendAllLives();
  game.Tap("LifeUI").Run(1).Tap("Button_VideoForLife");
  WatchVideoToItsEnd(game);
  game.Run(2).Tap("AdRewardPopup/Button_OK").Run(1);
  EXPECT_EQ(Lobby::Existing()->textLifeCount->text, "1");
  EXPECT_TRUE(game.CanTap("LifeUI"));
}

TEST(LifeShopInALevel, ARefillLeadsFromTheFailureToTheLevelStart) {
  auto game = Play(Board("R R B R / G Y R G"), {.isSignedIn = true});
  ChangePlayer([](UserInfo_Jons& player) { player.coin = 100; });
  SpendAllLives();
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_LEVELFAIL);
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_LIFESHOP);
  game.Run(1);
  EXPECT_TRUE(game.IsShown("LifeUI"));
  game.Tap("Button_RefillLives").Until([] { return Lives().life == 5; });
  EXPECT_EQ(POPUP_DEFINE::PeekPopup(), POPUP_DEFINE::POPUP_LEVELINFO);
  // The level start is alone in the queue, so neither the failure nor the shop comes up again
  // behind it.
  EXPECT_EQ(POPUP_DEFINE::GetPopupCount(), 1);
}

}  // namespace
