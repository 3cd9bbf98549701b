// Whatever happens between payment and goods, after the next start the goods are there, once.
#include "features/store/lives/life_manager.h"
#include "features/store/offers/starter_pack_popup.h"
#include "features/store/package_coin_shop.h"
#include "features/store/receipt_stash.h"
#include "platform/files.h"
#include "standins/store/stand_in_store.h"
#include "support/online_game.h"
#include "support/payments.h"
#include "support/start.h"
#include "ui/locale_manager.h"

namespace {

constexpr int kCoinsBefore = 7;
constexpr const char* kLedger = "stand_in_store.json";

// What one payment for this product must bring. The name also picks the dialog in Pay and ends the
// test's name, so it may hold only letters, digits and underscores.
struct Product {
  const char* name;
  const char* button;
  int coins;
  int punchGuns;
  int secondsOfLives;
};

constexpr Product kProducts[] = {
    {"Coins", "Coins1/Buy", 60, 0, 0},
    {"Bundle", "Package12/Buy", 280, 2, 3600},
    {"StarterPack", "StarterPackPopup/Buy", 160, 3, 3600},
};

class PurchaseSafety : public testing::TestWithParam<Product> {
 protected:
  PurchaseSafety() {
    StartAsReturningPlayer(game, {.level = 3, .coins = kCoinsBefore}).Run(0.2);
    gunsBefore = Player().ItemCount(ItemId::kPunchGun);
  }

  // Returns once the store has the money, without waiting for the game to hear of it. An ASSERT
  // here ends this helper alone, not the test that called it.
  void Pay() {
    if (std::string_view(GetParam().name) == "StarterPack") {
      StarterPackPopup::Instance()->ShowPopup();
    } else {
      PackageCoinShop::Instance()->ShowPopup();
    }
    game.Run(0.8).Tap(GetParam().button).Step(2).Tap("PaymentSheet/Button_Buy");
    ++payments;
    ASSERT_EQ(StandInStore::PaymentCount(), payments);
  }

  // Expects the totals of all payments so far, so one test can call it repeatedly: after the
  // fourth Bundle the coins are 7 + 4 * 280 = 1127. Goods that were lost or granted twice show in
  // the game's copy or the server's.
  void CrashAndExpectGoodsOnce() {
    // The new start also ends a fault set on the wire, so the restore gets through unless a test
    // sets one between Crash and Boot.
    game.Crash().Boot().UntilScene("Lobby").Run(0.2);
    UntilServerIsIdle(game);
    const Product& product = GetParam();
    for (const UserInfo_Jons& player : {Player(), PlayerOnServer()}) {
      EXPECT_EQ(player.coin, kCoinsBefore + payments * product.coins);
      EXPECT_EQ(player.ItemCount(ItemId::kPunchGun), gunsBefore + payments * product.punchGuns);
      EXPECT_EQ(player.pay_count, payments);
    }
    const LifeManager& lives = *LifeManager::Instance();
    // freeFeedTime is the whole length granted, not what remains, so it can be compared exactly
    // although the clock has moved on.
    EXPECT_EQ(lives.isFreeLife ? lives.freeFeedTime : 0, payments * product.secondsOfLives);
    EXPECT_FALSE(ReceiptStash::Instance()->IsReceiptExist());
    EXPECT_EQ(StandInStore::PendingCount(), 0);
  }

  void UntilStashed() {
    game.Until([] { return ReceiptStash::Instance()->IsReceiptExist(); }, 1);
  }

  Game game;
  int gunsBefore = 0;
  int payments = 0;
};

TEST_P(PurchaseSafety, ACrashAtAnyStep) {
  {
    SCOPED_TRACE("the store has been paid and has not said so");
    // The money is taken at once but reported 5 seconds later, so the crash comes while the
    // payment is pending.
    Service<StandInStore>().reportSeconds = 5;
    Pay();
    ASSERT_EQ(StandInStore::PendingCount(), 1);
    CrashAndExpectGoodsOnce();
  }
  {
    SCOPED_TRACE("the receipt is stashed and the server has not seen it");
    Wire().SetFault(ServerFault::Timeout, "buy_");
    Pay();
    UntilStashed();
    CrashAndExpectGoodsOnce();
  }
  {
    SCOPED_TRACE("the server has granted and its answer is on the way");
    Wire().latencySeconds = 3;
    Pay();
    UntilStashed();
    // The server has carried out the purchase already; the 3 seconds hold up its answer alone.
    ASSERT_EQ(PlayerOnServer().pay_count, payments);
    CrashAndExpectGoodsOnce();
  }
  {
    SCOPED_TRACE("the goods are there, but neither the store nor the stash has let go");
    Wire().latencySeconds = Service<StandInStore>().reportSeconds = 0.2f;
    Pay();
    // The ledger must be read here, while it still lists the payment as pending, and the stash
    // after the receipt has been written. Once both have let go, the old files are put back before
    // the crash, as if the last writes had never happened.
    const std::string ledger = Service<Files>().Read(kLedger).value();
    UntilStashed();
    const std::string stash = Service<Files>().Read(ReceiptStash::PATH_RECEIPT).value();
    game.Until([] { return !ReceiptStash::Instance()->IsReceiptExist(); }, 1);
    Service<Files>().Write(kLedger, ledger);
    Service<Files>().Write(ReceiptStash::PATH_RECEIPT, stash);
    CrashAndExpectGoodsOnce();
  }
}

TEST_P(PurchaseSafety, ADroppedReplyAndThenADroppedRestore) {
  Wire().SetFault(ServerFault::LostReply, "buy_");
  Pay();
  // Up to 30 jumps of 10 seconds: the game needs time to give up, and the limit makes a popup that
  // never comes fail the test instead of hanging it.
  for (int i = 0; i < 30 && !game.IsShown("IAPFailPopup/Main"); ++i) game.SkipHours(10.0 / 3600);
  EXPECT_EQ(game.TextOf("IAPFailPopup/Description"), Tr("Popup_Description_Payment_Failed_2"));
  EXPECT_FALSE(Client().isNetWorking);

  game.Crash();
  // Set between Crash and Boot, so that the restore at the start loses its reply too and the
  // receipt stays in the stash.
  Wire().SetFault(ServerFault::LostReply, "buy_");
  game.Boot().UntilScene("Lobby");
  ASSERT_TRUE(ReceiptStash::Instance()->IsReceiptExist());
  // Copied now, because the next start empties the stash and the signature is still needed to
  // search the log.
  const Receipt receipt = *ReceiptStash::Instance()->GetReceipt(0);
  CrashAndExpectGoodsOnce();

  EXPECT_FALSE(TestLog().Contains(receipt.signature));
  EXPECT_FALSE(TestLog().Contains("purchaseToken"));
}

TEST_P(PurchaseSafety, ADroppedReplyWhoseRetryIsAnsweredCountsAsGranted) {
  Wire().SetFault(ServerFault::LostReply, "buy_");
  Pay();
  UntilStashed();
  // The first request has been granted and its reply lost by now; what is let through is the
  // retry.
  Wire().SetFault(ServerFault::None);
  for (int i = 0; i < 30 && Client().isNetWorking; ++i) game.SkipHours(10.0 / 3600);
  EXPECT_FALSE(game.IsShown("IAPFailPopup/Main"));
  EXPECT_EQ(Player().coin, kCoinsBefore + GetParam().coins);
  EXPECT_FALSE(Globals().coinPurchaseInfo);
  EXPECT_FALSE(ReceiptStash::Instance()->IsReceiptExist());
  CrashAndExpectGoodsOnce();
}

INSTANTIATE_TEST_SUITE_P(Of, PurchaseSafety, testing::ValuesIn(kProducts),
                         [](const auto& info) { return info.param.name; });

TEST(StarterPack, ComesWithTheLivesThatWereShownThoughItHasChangedSince) {
  Game game;
  StartAsReturningPlayer(game, {.level = 3}).Run(0.2);
  Service<StandInStore>().reportSeconds = 5;
  StarterPackPopup::Instance()->ShowPopup();
  game.Run(0.8).Tap("StarterPackPopup/Buy").Step(2).Tap("PaymentSheet/Button_Buy").Crash();
  // Changed after the payment and before the restore: the 3600 seconds must come from what was
  // bought, not the 60 from the new catalogue.
  ServerCatalogue().packageList.at(0).unlimit_life_time = 60;
  UntilServerIsIdle(game.Boot().UntilScene("Lobby"));
  EXPECT_EQ(LifeManager::Instance()->freeFeedTime, 3600);
}

TEST(SalePack, ArrivesOnceAfterACrashBeforeOrAfterTheServerHasGrantedIt) {
  Game game;
  StartAsReturningPlayer(game, {.level = 3, .coins = 0});
  const std::vector<CoinSaleList_Json> sale{{.cid = 1, .coin = 90, .ori_coin = 60}};
  int bought = 0;
  for (const ServerFault fault : {ServerFault::Timeout, ServerFault::LostReply}) {
    // The sale is put back before the purchase and again before the start, so the pack is known
    // both times. The balance goes from 0 to 90 to 180, whether the server had missed the request
    // or granted it.
    ServerCatalogue().coinSaleList = sale;
    Wire().SetFault(fault, "buy_");
    Client().SendBuyCoinSale(PaymentFor("fw_coin_60_sale"), 1, {}, {});
    game.Step(2).Crash();
    ServerCatalogue().coinSaleList = sale;
    UntilServerIsIdle(game.Boot().UntilScene("Lobby"));
    EXPECT_EQ(Player().coin, 90 * ++bought);
    EXPECT_FALSE(ReceiptStash::Instance()->IsReceiptExist());
  }
}

}  // namespace
