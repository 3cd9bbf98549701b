// The whole game, with what the tests of the offers ask of it.
#pragma once

#include <algorithm>

#include "analytics/event_params.h"
#include "features/store/lives/life_manager.h"
#include "standins/social/local_social_network.h"
#include "standins/store/stand_in_store.h"
#include "support/offers.h"
#include "support/online_game.h"
#include "support/payments.h"
#include "support/wayfinder.h"
#include "ui/popup_define.h"

class OfferGame : public testing::Test {
 protected:
  using Id = POPUP_DEFINE;
  using Texts = std::vector<std::string>;

  static constexpr int kCoins = 7;
  static inline const ReturningPlayer kPlayer{.level = 18, .coins = kCoins};

  static int SecondsOfLives() {
    const LifeManager& lives = *LifeManager::Instance();
    return lives.isFreeLife ? lives.freeFeedTime : 0;
  }

  // One parameter of each event of that name in this run.
  static Texts Reported(std::string_view name, std::string_view key) {
    Texts values;
    for (const auto& event : dynamic_cast<LocalSocialNetwork&>(Service<SocialSdk>()).events) {
      const auto field = std::ranges::find(event.parameters, key, &EventField::key);
      if (event.name == name && field != event.parameters.end()) {
        values.push_back(ToText(field->value));
      }
    }
    return values;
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

  Game game;
};
