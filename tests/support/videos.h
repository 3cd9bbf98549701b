// Playing the stand-in's videos as a player would.
#pragma once

#include "features/ads/ad_manager.h"
#include "standins/ads/local_ad_network.h"
#include "support/game.h"

inline LocalAdNetwork& AdNetwork() { return static_cast<LocalAdNetwork&>(Service<AdSdk>()); }

// Does what the title scene does, and waits until the loads and their retries have been answered.
inline void StartAds(Game& game, bool hasVideos = true) {
  AdNetwork().RewardedVideo().failsToLoad = !hasVideos;
  AdManager::Instance()->InitAdMobMediation();
  game.Step(8);
}

// Both return once the dialog that asked has heard the result.
inline void WatchVideoToItsEnd(Game& game) {
  game.UntilShown("AdCard/Button_Continue").Step(2).Tap("AdCard/Button_Continue").Run(0.2);
}
inline void CloseVideoEarly(Game& game) {
  game.UntilShown("AdCard").Step(2).Tap("AdCard/Close").Run(0.2);
}
