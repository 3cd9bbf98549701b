// A signed-in player with coins and items, in an empty scene that counts as the lobby.
#pragma once

#include <gmock/gmock.h>

#include "core/game_global_data.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "net/offline_data_manager.h"
#include "standins/server/stand_in_http_client.h"
#include "support/game.h"
#include "support/sign_in.h"
#include "support/test_log.h"

inline NetworkManager& Client() { return *NetworkManager::Instance(); }
inline UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }
inline OfflineDataManager& Queue() { return *OfflineDataManager::Instance(); }
inline StandInHttpClient& Wire() { return Service<StandInHttpClient>(); }

inline void WinLevel(int level) {
  Client().GameResult({.isSuccess = true, .score = 100, .level = level});
}

// Counts how a request ended.
struct Outcome : Object {
  auto Success() {
    return Action(this, [this] { ++successes; });
  }
  auto Failure() {
    return Action(this, [this] { ++failures; });
  }
  // For requests that report both ends through one callback: true counts as a success, false as a
  // failure.
  auto Either() {
    return Callback<bool>(this, [this](bool ok) { ++(ok ? successes : failures); });
  }

  int successes = 0;
  int failures = 0;
};

class OnlineGame : public testing::Test {
 protected:
  static constexpr int kCoins = 5000;
  static constexpr int kGuns = 3;

  // The sign-in goes first, because the changes after it are made to the player that it provides.
  OnlineGame() {
    SignIn(game);
    ChangePlayer([](UserInfo_Jons& player) {
      player.coin = kCoins;
      // AddItem is given the difference, so the stock ends at kGuns whatever it was before: with
      // one gun it adds 2, with five it adds -2.
      player.AddItem(ItemId::kPunchGun, kGuns - player.ItemCount(ItemId::kPunchGun));
    });
    Globals().CURRENT_SCENE = GameGlobalData::LOBBY_SCENE;
    Wire().isRecording = true;
  }

  // Long frames, so that time-outs do not take thousands of them.
  void Settle() {
    // Lets a second go by at a time until no request is pending, for 300 seconds at most. A failed
    // check after that leaves only Settle, so the calling test runs on.
    for (int seconds = 0; !Wire().IsIdle() && seconds < 300; ++seconds) Pass(1);
    ASSERT_TRUE(Wire().IsIdle());
  }

  // An hour has 3600 seconds, so Pass(5) makes five skips of one second each.
  void Pass(int seconds) {
    for (int i = 0; i < seconds; ++i) game.SkipHours(1.0 / 3600);
  }

  Game game;
};
