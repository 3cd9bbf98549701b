/*
 * Checks the queue that keeps play made without a usable server. Entries are written to the
 * settings store as one game_offline_sync command, survive a crash and go out when the network
 * returns. Purchases are not put in the queue: they wait for it to be flushed first and fail if
 * that fails. The last test covers the watcher that decides whether the network is there at all.
 */
#include "core/local_data_manager.h"
#include "net/internet_reachability_watcher.h"
#include "platform/settings_store.h"
#include "support/online_game.h"

namespace {

using OfflineQueue = OnlineGame;
using eState = InternetReachabilityWatcher::eState;

std::string Stored() { return Service<SettingsStore>().GetString("offlineData"); }

TEST_F(OfflineQueue, PlaySurvivesACrashAndGoesOutWhenTheNetworkReturns) {
  Outcome start;
  game.GoOffline();
  // Offline, the start succeeds within the call itself, before a single frame has run.
  Client().SendGameStart(1, {0, 0, 0}, start.Success());
  EXPECT_EQ(start.successes, 1);
  Client().ItemUse(ItemId::kPunchGun);
  WinLevel(1);
  game.Step();
  EXPECT_THAT(Wire().recorded, testing::IsEmpty());

  game.Crash();
  Client();
  game.Run(2);
  // The new run is still offline, so the server must not have heard of the win yet.
  EXPECT_EQ(PlayerOnServer().game_level, 1);
  game.GoOnline().Run(2);
  EXPECT_EQ(PlayerOnServer().game_level, 2);
  EXPECT_EQ(PlayerOnServer().ItemCount(ItemId::kPunchGun), kGuns - 1);
  EXPECT_EQ(Stored(), "none");
}

TEST_F(OfflineQueue, ListsAreEmptyAtFirstAndNullAfterAFlush) {
  Queue().AddOfflineData(EnumOfflineDataType::item_use, {{"iid", 2}});
  EXPECT_EQ(Stored(), R"({"cmd":"game_offline_sync","br_uid":")" + Player().br_uid +
                          R"(","id":0,"params":{"game_start":[],"game_end":[],)"
                          R"("game_start_tbox":[],"game_end_tbox":[],"item_use":[{"iid":2}],)"
                          R"("game_start_champ":[],"game_end_champ":[]}})");
  Queue().SyncOfflineData();
  Settle();
  // The first entry after a flush creates its own list alone; the others are null now, where they
  // were [] before.
  Queue().AddOfflineData(EnumOfflineDataType::game_start, {{"gid", 1}});
  EXPECT_THAT(Stored(), testing::HasSubstr(R"("game_start":[{"gid":1}],"game_end":null)"));
}

TEST_F(OfflineQueue, WhatIsAddedDuringAFlushIsSentOnceToo) {
  Outcome flushes;
  Queue().AddOfflineData(EnumOfflineDataType::item_use, {{"iid", ItemId::kPunchGun}});
  Queue().SyncOfflineData(flushes.Either());
  // Added while the first flush is under way. The second flush sends nothing at once, hence one
  // request so far, but both callers succeed in the end and two guns are gone: neither entry is
  // lost or sent twice.
  Queue().AddOfflineData(EnumOfflineDataType::item_use, {{"iid", ItemId::kPunchGun}});
  Queue().SyncOfflineData(flushes.Either());
  EXPECT_EQ(Wire().Sent("game_offline_sync").size(), 1u);
  Settle();
  EXPECT_EQ(flushes.successes, 2);
  EXPECT_EQ(PlayerOnServer().ItemCount(ItemId::kPunchGun), kGuns - 2);
}

TEST_F(OfflineQueue, APurchaseWaitsForTheFlushAndIsDroppedWithIt) {
  Outcome abandoned, lives;
  Wire().SetFault(ServerFault::Absent);
  WinLevel(1);
  Settle();
  // The win is still queued, so the purchase has to wait for a flush, which fails against a
  // missing server. The item_buy itself is never sent, not even once the server is back.
  Client().ItemBuy(ItemId::kUfo, 1, "normal", abandoned.Success(), abandoned.Failure());
  Settle();
  EXPECT_EQ(abandoned.failures, 1);
  EXPECT_FALSE(Client().isNetWorking);

  Wire().SetFault(ServerFault::None);
  Client().SendLifeBuy(lives.Success(), lives.Failure());
  Settle();
  EXPECT_EQ(lives.successes, 1);
  EXPECT_EQ(Player().game_level, 2);
  EXPECT_THAT(Wire().Sent("item_buy"), testing::IsEmpty());
}

TEST_F(OfflineQueue, WithoutAnIdPlayIsQueuedAndPurchasesFailUnsent) {
  Outcome purchase;
  LocalDataManager::SetBRUID("off");
  WinLevel(1);
  Client().ItemBuy(ItemId::kMovePack, 1, "normal", purchase.Success(), purchase.Failure());
  game.Step(2);
  EXPECT_EQ(purchase.failures, 1);
  EXPECT_FALSE(game.IsShown("LoadingBlocker"));
  EXPECT_THAT(Wire().recorded, testing::IsEmpty());
  // The result was queued while no id was known, so the entry must not carry one.
  EXPECT_FALSE(Json::parse(Stored())["params"]["game_end"][0].contains("br_uid"));
}

TEST_F(OfflineQueue, TheLastTreasureLevelIsNeverQueued) {
  Wire().SetFault(ServerFault::Absent);
  // Of the treasure levels 4 and 5, the last one is left out of the queue, so a single entry with
  // gid 4 remains.
  for (const int level : {4, 5}) {
    Client().GameResulttBox({.isSuccess = true, .level = level});
    EXPECT_TRUE(Client().isSuceesTreasureResult);
    Settle();
    EXPECT_FALSE(Client().isSuceesTreasureResult || Client().isNetWorking);
  }
  const Json queued = Json::parse(Stored())["params"]["game_end_tbox"];
  ASSERT_EQ(queued.size(), 1u);
  EXPECT_EQ(queued[0]["gid"], 4);
}

TEST_F(OfflineQueue, APortalOrASilentProbeIsNotTheNetwork) {
  const auto watcher = InternetReachabilityWatcher::Instance();
  std::vector<eState> states;
  watcher->StateNotifier.Add(watcher, [&](eState state) { states.push_back(state); });
  for (const ServerFault fault : {ServerFault::HtmlPage, ServerFault::Timeout}) {
    game.GoOffline().Run(1);
    // Going offline is announced too, and must not count among the two states awaited below.
    states.clear();
    Wire().SetFault(fault);
    game.GoOnline().Until([&] { return states.size() == 2; });
    EXPECT_THAT(states, testing::ElementsAre(eState::ONLINE_PENDING, eState::OFFLINE));
  }
  Wire().SetFault(ServerFault::None);
  // Nothing is triggered by hand here: the watcher goes on probing and finds the network by
  // itself.
  game.Run(1);
  EXPECT_TRUE(watcher->IsOnline());
}

}  // namespace
