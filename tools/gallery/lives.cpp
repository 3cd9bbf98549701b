/*
 * Stages the life shop, the ad dialogs and their rewards, and the refilling of lives in the lobby
 * and in a level. StartAds comes before the dialogs that are to have an ad at hand;
 * CoinShopADPopup is shown with and without it, which gives its two variants. Exhibits inside a
 * level go through EnterLevel, while the refill exhibits reuse ShowLifeShop and then tap its
 * button.
 */
#include "engine/scene.h"
#include "features/ads/ad_exhausted_popup.h"
#include "features/ads/ad_reward_popup.h"
#include "features/ads/coin_shop_ad_popup.h"
#include "features/ads/continue_ad_popup.h"
#include "features/store/lives/free_life_popup.h"
#include "features/store/lives/life_full_popup.h"
#include "features/store/lives/life_manager.h"
#include "features/store/lives/life_shop_popup.h"
#include "gallery.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "support/play.h"
#include "support/sign_in.h"
#include "support/start.h"
#include "support/videos.h"

namespace {

// The loop only takes lives away, so the argument is an upper limit: a player with 5 lives loses
// all of them for 0 and none for 5.
template <int lives>
void ShowLifeShop(Game& game) {
  AnswerTitleQuestions();
  StartAds(game);
  while (LifeManager::Instance()->life > lives) LifeManager::Instance()->RemoveOneLife();
  Show<LifeShopPopup>(game);
}

void ShowUnlimitedLifeShop(Game& game) {
  LifeManager::Instance()->GrantUnlimitedLives(4000);
  Show<LifeShopPopup>(game);
}

template <AdRewardType reward>
void ShowReward(Game& game) {
  NetworkManager::userInfo()->game_level = 40;
  AdRewardPopup::Instance()->reward = reward;
  Show<AdRewardPopup>(game);
}

void ShowCoinOffer(Game& game) {
  StartAds(game);
  Show<CoinShopADPopup>(game);
}

void ShowVideo(Game& game) {
  StartAds(game);
  AdManager::Instance()->ShowAd();
}

// The board, the ads and the days played are set before the scene loads, so that the level starts
// with them.
void EnterLevel(Game& game, int daysPlayed) {
  InstallLevel(Board("R R B R / G Y R G / goals red 12 blue 8"), false);
  StartAds(game);
  NetworkManager::userInfo()->reg_since_ago = daysPlayed;
  game.Load("GamePlay");
}

void ShowBoosterOffer(Game& game) {
  EnterLevel(game, 30);
  MetaContentsManager::Instance()->ingameAdBoosterManager.Initialize(0, 0, 1);
  game.UntilShown("InGameStartBooster");
}

template <HardLevelLoaderType hardness>
void ShowThreeMoves(Game& game) {
  EnterLevel(game, 0);
  // The board has to come to rest first; the hardness is then set just before the dialog that is
  // to show it.
  game.Until(IsAwaitingMove);
  Globals().hardLevelLoaderType = hardness;
  Show<ContinueADPopup>(game);
}

// The lobby runs for three seconds before the shop opens over it, and the tap then refills the
// lives that ShowLifeShop<0> took away.
void ShowRefillInLobby(Game& game) {
  StartAsReturningPlayer(game, {.level = 3}).Run(3);
  ShowLifeShop<0>(game);
  game.Run(1).Tap("Button_RefillLives");
}

// The same refill from inside a level, whose number has to be set before the scene loads.
void ShowRefillInLevel(Game& game) {
  SignIn(game);
  Globals().NowPlayLevel = 5;
  game.Load("GamePlay").Run(5);
  ShowLifeShop<0>(game);
  game.Run(1).Tap("Button_RefillLives");
}

const GalleryRoom kRoom{
    {"LifeShopPopup", ShowLifeShop<0>},
    {"LifeShopPopupFull", ShowLifeShop<5>},
    {"LifeShopPopupUnlimited", ShowUnlimitedLifeShop},
    {"LifeShopPopupRefilledInLobby", ShowRefillInLobby, 1},
    {"LifeShopPopupRefilled", ShowRefillInLevel, 0.8},
    {"LifeFullPopup", Show<LifeFullPopup>},
    {"FreeLifePopup", Show<FreeLifePopup>},
    {"AdRewardPopupLife", ShowReward<AdRewardType::HEART>},
    {"AdRewardPopupBooster", ShowReward<AdRewardType::ROCKET>},
    {"AdRewardPopupCoins", ShowReward<AdRewardType::COIN>},
    {"CoinShopADPopup", ShowCoinOffer},
    {"CoinShopADPopupWaiting", Show<CoinShopADPopup>},
    {"AdExhaustedPopup", Show<AdExhaustedPopup>},
    {"AdCard", ShowVideo},
    {"ContinueADPopup", ShowThreeMoves<HardLevelLoaderType::NONE>},
    {"ContinueADPopupHard", ShowThreeMoves<HardLevelLoaderType::ENTERING>, 2},
    {"InGameStartBooster", ShowBoosterOffer},
};

}  // namespace
