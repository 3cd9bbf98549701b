/*
 * Decides whether a player may be offered a coin video. Each test builds on the one before it:
 * allowed, then loaded, then no longer waiting.
 */
#include "features/store/coin_video.h"

#include "core/game_global_data.h"
#include "features/ads/ad_manager.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"

namespace CoinVideo {

bool IsAllowed() {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  return !AdManager::Instance()->IsAdBlocked() && player.pay_count == 0 &&
         NetworkManager::ad_coin_available_cnt() >= 1 &&
         player.reg_since_ago > Globals().AD_For_Coin_SinceAgo &&
         player.game_level > Globals().AD_For_Coin_UnlockLV;
}

bool IsADAvailable() { return IsAllowed() && AdManager::Instance()->IsAdLoaded(); }

bool FollowsShop() { return IsADAvailable() && !LifeManager::Instance()->isCoinADWaiting; }

}  // namespace CoinVideo
