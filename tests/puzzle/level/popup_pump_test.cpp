/*
 * Checks how queued popup ids are handled during a level: shops give way to a connection notice,
 * and an id that belongs to the lobby is discarded along with the blocker. The coin counter is
 * checked as well.
 */
#include <gtest/gtest.h>

#include "net/network_manager.h"
#include "puzzle/level/game_manager.h"
#include "support/play.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"

namespace {

const std::string kGrid = "R R B G / G Y R O / K O K P / O K O P / ";

TEST(PopupPump, ShopsNeedAConnectionAndTheBackKeyClosesTheNotice) {
  auto game = Play(Board(kGrid));
  for (const int id : {POPUP_DEFINE::POPUP_COINSHOP, POPUP_DEFINE::POPUP_STARTERPACK}) {
    POPUP_DEFINE::Add(id);
    game.Run(1);
    EXPECT_EQ(POPUP_DEFINE::GetNowPopupState(), POPUP_DEFINE::POPUP_CONNECTION);
    game.PressBack().Run(1);
    EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
  }
}

TEST(PopupPump, AnIdOfTheLobbyIsDroppedAndLeavesNoBlocker) {
  auto game = Play(Board(kGrid));
  PopupLayer::ShowBlocker(true);
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_ONE_CLEAR);
  game.Run(1);
  EXPECT_TRUE(POPUP_DEFINE::IsEmpty());
  EXPECT_FALSE(PopupLayer::IsBlockerShown());
}

TEST(Counters, ShowWhatThePlayerHasNow) {
  auto game = Play(Board(kGrid));
  EXPECT_FALSE(game.IsShown("CoinUI"));
  GameManager::Instance()->ShowCoinUI(true, true);
  // The balance changes after the counter is shown, so the new text proves that it is read again
  // on the next step.
  NetworkManager::userInfo()->coin = 1234;
  EXPECT_EQ(game.Step().TextOf("CoinUI"), "1234");
}

}  // namespace
