// What the fixtures of the features start from: a game that has not booted yet.
#pragma once

#include <gmock/gmock.h>

#include "support/online_game.h"
#include "support/reported.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"

class FeatureTest : public testing::Test {
 protected:
  using Id = POPUP_DEFINE;

  void ExpectScreenIsFree() {
    game.Run(1);
    EXPECT_FALSE(Id::IsDisplayed());
    EXPECT_FALSE(PopupLayer::IsBlockerShown());
    EXPECT_FALSE(Client().isNetWorking);
  }

  // Of all kinds together.
  static int ItemsOf(const UserInfo_Jons& player) {
    int count = 0;
    for (const MyItem_Json& item : player.myItemList) count += item.item_cnt;
    return count;
  }

  Game game;
};
