/*
 * Checks the steps between a payment and its goods one by one: rebuilding the signed data, writing
 * prices as text, keeping receipts on disk, restoring them through the server and talking to the
 * store. The tests of a damaged stash write its file directly and then let the stash load it.
 * Those on OnlineGame, named Restore and Store, need the server or the store; a restore test
 * stashes receipts, calls StartRestore and waits with Settle before it reads the coins.
 */
#include "core/game_data_manager.h"
#include "features/store/aos_receipt.h"
#include "features/store/checkout.h"
#include "features/store/in_app_manager.h"
#include "features/store/lives/life_manager.h"
#include "features/store/products.h"
#include "platform/files.h"
#include "standins/store/stand_in_store.h"
#include "support/online_game.h"
#include "support/payments.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

ReceiptStash& Stash() { return *ReceiptStash::Instance(); }

TEST(Receipts, SignedDataIsRebuiltFromWhatTheGameKnows) {
  // The product id comes from the third part, not from the first, which says "other". Missing
  // fields are written with empty or zero values, and "extra" is left out.
  const Payload payload{
      R"({"productId":"other","purchaseTime":1700000000000,"purchaseToken":"a b",)"
      R"("developerPayload":"{\"extra\":1,\"is_updated\":true}"})",
      "sig", R"({"productId":"fw_coin_60"})"};
  const AOSReceipt receipt(ToJsonText(NewReceipt{.Payload = ToJsonText(payload)}));
  const std::string escaped = receipt.GetSignedData().value().Json();
  EXPECT_EQ(escaped.find_first_of(" \"{}"), std::string::npos);
  EXPECT_EQ(
      DecodeForm("x=" + escaped).front().second,
      R"({"orderId":"","packageName":"","productId":"fw_coin_60","purchaseTime":1700000000000,)"
      R"("purchaseState":0,"developerPayload":"{\"developerPayload\":\"\",\"is_free_trial\":false,)"
      R"(\"has_introductory_price_trial\":false,\"is_updated\":true,\"accountId\":\"\"}",)"
      R"("purchaseToken":"a b"})");
  EXPECT_FALSE(AOSReceipt("{}").GetSignedData());
}

TEST(Receipts, DollarsHaveNoIdleZeros) {
  // Zeros go from the end of the cents, and the point with them, so 250 gives 2.5 and 500 gives 5,
  // but 1000 keeps the zero of its 10. Below a dollar nothing stands before the point.
  for (const auto& [cents, text] :
       {std::pair{199, "1.99"}, {500, "5"}, {250, "2.5"}, {99, ".99"}, {1000, "10"}}) {
    EXPECT_EQ(Checkout::DollarText(cents), text);
  }
}

TEST(Receipts, ADamagedStashIsKeptAside) {
  Game game;
  Service<Files>().Write(ReceiptStash::PATH_RECEIPT, R"({"receipts":[{"id)");
  // Asking is what loads the file. The half-written text is moved to the copy, and the stash goes
  // on empty.
  EXPECT_FALSE(Stash().IsReceiptExist());
  EXPECT_THAT(TestLog().TakeErrors(), ElementsAre(HasSubstr("Can't load receipts")));
  EXPECT_EQ(Service<Files>().Read(ReceiptStash::kDamagedCopy), R"({"receipts":[{"id)");
  EXPECT_EQ(Service<Files>().Read(ReceiptStash::PATH_RECEIPT), "");
}

TEST(Receipts, ADamagedStashThatCannotBeSetAsideIsNotOverwritten) {
  Game game;
  Service<Files>().Write(ReceiptStash::PATH_RECEIPT, "proof");
  // A folder under the copy's name blocks the move. The stash then refuses the new receipt instead
  // of writing over the old file, and tries again at the next call, with no restart.
  std::filesystem::create_directory(game.DataFolder() / ReceiptStash::kDamagedCopy);
  EXPECT_FALSE(Stash().AddReceipt({.id = 1}));
  EXPECT_EQ(TestLog().TakeErrors().size(), 2u);
  EXPECT_EQ(Service<Files>().Read(ReceiptStash::PATH_RECEIPT), "proof");

  std::filesystem::remove(game.DataFolder() / ReceiptStash::kDamagedCopy);
  EXPECT_TRUE(Stash().AddReceipt({.id = 2}));
  EXPECT_EQ(Service<Files>().Read(ReceiptStash::kDamagedCopy), "proof");
}

using Restore = OnlineGame;

TEST_F(Restore, KeepsOnlyWhatMayYetBeGranted) {
  // The forged receipt claims pack 6 with the signed data of pack 1. It is stashed before the
  // genuine one, so a refusal must not hold up those behind it: pack 2 still brings its 110 coins.
  Receipt forged = CoinReceipt(1), empty = CoinReceipt(1), unknown = CoinReceipt(1);
  forged.id = 6;
  empty.signed_data.clear();
  unknown.id = 99;
  for (const Receipt& receipt : {forged, CoinReceipt(2), empty, unknown})
    Stash().AddReceipt(receipt);
  Stash().StartRestore();
  Settle();
  EXPECT_THAT(TestLog().TakeErrors(), ElementsAre(HasSubstr("Coin info 99")));
  EXPECT_EQ(Player().coin, kCoins + 110);
  EXPECT_EQ(Stash().TryToGetRestoredReceipt().size(), 1u);
  EXPECT_EQ(Wire().Sent("buy_coin").at(0)["params"]["restore"], "1");
  EXPECT_EQ(Wire().Sent("buy_coin").size(), 3u);

  // The crash makes the stash load from its file, where the forged receipt alone is left; the
  // granted, empty and unknown ones are gone.
  game.Crash();
  EXPECT_EQ(*Stash().GetReceipt(0), forged);
  EXPECT_FALSE(Stash().GetReceipt(1));
}

TEST_F(Restore, FindsThePackagesOfOffers) {
  const PackageList_Json offer{
      .pid = 240, .coin = 33, .price = 199, .bundle_2_id = 10, .bundle_2_cnt = 600};
  ServerCatalogue().ev_optimove_expose_list = {offer};
  GameDataManager::GameData()->ev_optimove_expose_list = {offer};
  // The payment names just the product, so the note made at the order is what leads to package
  // 240.
  ReceiptStash::NoteOrder("fw_exclusive_199", offer.pid);
  ASSERT_TRUE(Stash().Adopt(*PaymentFor("fw_exclusive_199")));
  Stash().StartRestore();
  Settle();
  EXPECT_EQ(Player().coin, kCoins + 33);
  EXPECT_EQ(LifeManager::Instance()->freeFeedTime, 600);
}

TEST_F(Restore, TheServerTakesOnlyThePackagesOwnProduct) {
  Outcome outcome;
  for (const int pid : {18, 39, 204}) {
    Client().SendBuyPacakge(PaymentFor("fw_exclusive_199"), pid, {}, outcome.Failure());
  }
  Client().SendBuyFreePacakge(18, {}, outcome.Failure());
  Settle();
  EXPECT_EQ(outcome.failures, 4);
  EXPECT_EQ(PlayerOnServer().coin, kCoins);
}

using Store = OnlineGame;

TEST_F(Store, HasPricesOnlyOnceItIsReady) {
  Service<StandInStore>().initializationFailure =
      InitializationFailureReason::PurchasingUnavailable;
  InAppManager& store = *InAppManager::Instance();
  Outcome outcome;
  store.PurchaseItem(1, "fw_coin_60", {&outcome, outcome.Success()}, {&outcome, outcome.Failure()});
  game.Step(3);
  EXPECT_EQ(outcome.failures, 1);
  EXPECT_EQ(store.GetProductMoneyString("fw_coin_60"), "none");

  Service<StandInStore>().initializationFailure.reset();
  store.Initialize();
  game.Step(3);
  EXPECT_EQ(Products::All().size(), 27u);
  for (const std::string& id : Products::All()) EXPECT_GT(store.GetProductPrice(id), 0) << id;
  for (const CoinList_Json& pack : NetworkManager::coinList()) {
    // The server's prices are in cents, the store's in dollars.
    EXPECT_EQ(store.GetProductPrice(Products::CoinPack(pack.cid)), pack.price / 100.0);
  }
}

TEST_F(Store, KeepsAPaymentThatNobodyCanTake) {
  InAppManager::Instance();
  game.Step(3);
  Globals().use_iap_restore = 0;
  // Bought from the store directly, so no caller in the game waits for it, and restoring is off.
  // The payment has to stay pending rather than be confirmed with no goods given.
  Service<AppStore>().InitiatePurchase("fw_coin_60");
  game.Step(2).Tap("PaymentSheet/Button_Buy").Step(3);
  EXPECT_EQ(StandInStore::PendingCount(), 1);
}

}  // namespace
