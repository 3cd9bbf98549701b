/*
 * Plays the coin shop's video offer from the tap to the coins on the server. The coins of a video
 * are added when they land in the reward dialog, some time after the video ends, and the tests
 * interrupt that flight in different ways. The fixture counts how often the shop's close handler
 * runs.
 */
#include "features/ads/ad_reward_popup.h"
#include "features/ads/coin_shop_ad_popup.h"
#include "support/lobby_dialogs.h"
#include "support/videos.h"

namespace {

class CoinVideo : public LobbyDialogs {
 protected:
  CoinVideo() {
    ChangePlayer([](UserInfo_Jons& player) { player.game_level = 40; });
    CoinShopADPopup::Instance()->OnCloseHandler = shop.Success();
  }

  void WatchFirstVideo() {
    StartAds(game);
    Open(Id::POPUP_COINSHOP_AD).Tap("Button_WatchVideo");
    WatchVideoToItsEnd(game);
  }
  // The balance after so many paid videos, starting from kCoins.
  static int After(int videos) { return kCoins + videos * Globals().ad_coin_reward; }

  Outcome shop;
};

TEST_F(CoinVideo, PaysWhenTheCoinLandsAndOffersOneMore) {
  WatchFirstVideo();
  UntilOpen(Id::POPUP_AD_REWARD);
  // The dialog is open but the coin still flies, so nothing has been added yet.
  EXPECT_EQ(Player().coin, After(0));
  EXPECT_TRUE(LifeManager::Instance()->isCoinADWaiting);
  game.Run(1);
  EXPECT_EQ(Player().coin, After(1));

  game.Tap("Button_WatchAnother");
  WatchVideoToItsEnd(game);
  game.Run(2).Tap("Button_OK");
  ExpectScreenIsFree();
  EXPECT_EQ(Player().coin, After(2));
  EXPECT_EQ(PlayerOnServer().coin, After(2));

  Open(Id::POPUP_COINSHOP_AD).PressBack();
  ExpectScreenIsFree();
  Open(Id::POPUP_AD_REWARD).PressBack();
  ExpectScreenIsFree();
  // The whole flow, with both dialogs opened again and backed out of, runs the handler once.
  EXPECT_EQ(shop.successes, 1);
}

TEST_F(CoinVideo, ComingBackFromANoticePaysNothingMore) {
  WatchFirstVideo();
  // Set after the first video, so the refusal hits the second one and its reward stays out.
  Wire().SetFault(ServerFault::Refusal, "coin_view_ad");
  AdNetwork().RewardedVideo().failsToLoad = true;
  UntilOpen(Id::POPUP_AD_REWARD).Tap("Button_WatchAnother");
  WatchVideoToItsEnd(game);
  UntilOpen(Id::POPUP_CONNECTION).PressBack();
  UntilOpen(Id::POPUP_AD_REWARD).Tap("Button_WatchAnother");
  UntilOpen(Id::POPUP_AD_EXHAUSTED).Tap("Button_OK");
  // The reward dialog opens for the third time here; only its first opening may pay.
  UntilOpen(Id::POPUP_AD_REWARD).Run(2);
  EXPECT_EQ(Player().coin, After(1));
  EXPECT_EQ(shop.successes, 0);
}

TEST_F(CoinVideo, CoinsInTheAirAreNotLostWithTheScene) {
  WatchFirstVideo();
  // With the dialog goes the flight, and the pay must follow by the next frame.
  AdRewardPopup::Instance()->node->Destroy();
  game.Step();
  EXPECT_EQ(Player().coin, After(1));
}

TEST_F(CoinVideo, CoinsInTheAirAreNotAddedToANewerBalance) {
  WatchFirstVideo();
  // Stands for a balance that arrived after the flight began; adding the old coins to it would
  // make it wrong.
  Player().coin = 77;
  game.Run(4);
  EXPECT_EQ(Player().coin, 77);
}

TEST_F(CoinVideo, TheButtonWaitsForAVideoOnlyWhileTheDialogIsOpen) {
  AdNetwork().RewardedVideo().loadSeconds = 3;
  StartAds(game);
  // Back closes the dialog during the 3 seconds of loading, so the video that arrives later must
  // not start.
  Open(Id::POPUP_COINSHOP_AD).Tap("Button_WatchVideo").PressBack().Run(3);
  EXPECT_TRUE(Wire().Sent("action_ad").empty());
  EXPECT_EQ(shop.successes, 1);

  Open(Id::POPUP_COINSHOP_AD).Tap("Button_WatchVideo");
  CloseVideoEarly(game);
  // The next video needs 3 seconds to load; after 3.2 it can be shown at once.
  game.Run(3.2).Tap("Button_WatchVideo");
  EXPECT_TRUE(game.IsShown("AdCard"));
  EXPECT_EQ(shop.successes, 1);
}

}  // namespace
