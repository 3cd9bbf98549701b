#include <gtest/gtest.h>

#include "support/start.h"

TEST(FirstOffer, ShowsItsPriceThoughTheStoreConnectsAfterItOpens) {
  Game game;
  StartAsReturningPlayer(game, {.level = 33}).UntilShown("StarterPackPopup/Buy").Run(1);
  EXPECT_TRUE(game.TextOf("StarterPackPopup/Buy").starts_with('$'));
}
