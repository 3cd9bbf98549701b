// The whole game, with what the tests of the offers ask of it.
#pragma once

#include "features/store/lives/life_manager.h"
#include "standins/store/stand_in_store.h"
#include "support/feature_test.h"
#include "support/offers.h"
#include "support/payments.h"
#include "support/wayfinder.h"

class OfferGame : public FeatureTest {
 protected:
  using Texts = std::vector<std::string>;

  static constexpr int kCoins = 7;
  static inline const ReturningPlayer kPlayer{.level = 18, .coins = kCoins};

  static int SecondsOfLives() {
    const LifeManager& lives = *LifeManager::Instance();
    return lives.isFreeLife ? lives.freeFeedTime : 0;
  }

  void ExpectCoins(int gained) {
    EXPECT_EQ(Player().coin, kCoins + gained);
    EXPECT_EQ(PlayerOnServer().coin, kCoins + gained);
  }

  // Long frames, so that time-outs do not take thousands of them.
  Game& UntilAnswered() {
    for (int i = 0; i < 100 && Client().isNetWorking; ++i) game.SkipHours(10.0 / 3600);
    return game.Run(1);
  }

  Game& BootToLobby() {
    UntilServerIsIdle(game.Boot().UntilScene("Lobby"));
    return game.Run(1);
  }
};
