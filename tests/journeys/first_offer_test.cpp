/*
 * Opens the starter pack for a returning player at level 35 and checks that its buy button shows a
 * price in dollars.
 */
#include <gtest/gtest.h>

#include "standins/server/world.h"
#include "support/payments.h"
#include "support/start.h"

TEST(FirstOffer, ShowsItsPriceThoughTheStoreConnectsAfterItOpens) {
  Game game;
  for (auto& option : ServerCatalogue().optionList) {
    if (option.option_id == "popup_order_num") option.option_value = "39";
  }
  StartAsReturningPlayer(game, {.level = 35}).UntilShown("StarterPackPopup/Buy").Run(1);
  EXPECT_TRUE(game.TextOf("StarterPackPopup/Buy").starts_with('$'));
}
