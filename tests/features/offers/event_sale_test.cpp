/*
 * Drives the sale of three packages from its dialog to the one premium draw that completes it.
 * Slot 1 is a gift, slots 2 and 3 go through a payment, and once the three are taken
 * NeedToReward() holds until the draw is settled. The tests take packages with Take(), disturb
 * requests with SetFault(), restart or crash the game, and check that goods and draw arrive
 * exactly once. The tests of ShippedOffers look at the catalogue itself: when offers come, what
 * they contain and what they are worth.
 */
#include "core/game_data_manager.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "features/store/offers/event_sale/event_sale_popup.h"
#include "features/store/offers/show_before_coinshop.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "offer_game.h"
#include "platform/settings_store.h"

namespace {

constexpr const char* kDialog = "EventSalePopup/Main";
constexpr const char* kReward = "EventSaleCompletePopup/Button_OK";
constexpr int kSaleCoins = 150 + 300;
// In seconds: one, two and three hours, 21600 together. The first hour is what the gift in slot 1
// brings on its own.
constexpr int kSaleLives = 3600 + 7200 + 10800;

class EventSale : public OfferGame {
 protected:
  static EventSaleManager& Sale() { return *EventSaleManager::Instance(); }
  Game& Start() { return StartWithOffer(game, Offer::Sale, kPlayer); }
  // Slot 1 needs a mere tap, while the others are led through the store's payment by PayFor(). The
  // 0.6 seconds give the purchase time to go through when no fault or latency is set.
  Game& Take(int slot) {
    return (slot == 1 ? game.Tap("Slot1/Buy") : PayFor(game, fmt::format("Slot{}/Buy", slot)))
        .Run(0.6);
  }
};

TEST_F(EventSale, ItsThreePackagesLeadToOnePremiumDraw) {
  Start();
  const int medals = Player().league_honor_point;
  // The sale lasts two days, and the first moments of them have already gone.
  EXPECT_TRUE(game.TextOf("EventSalePopup/Time").starts_with("1D 23:59"));
  EXPECT_EQ(game.TextOf("Slot2/OriginalPrice"), "USD 3.98");
  EXPECT_EQ(game.TextOf("Slot2/Buy"), "USD 1.99");
  EXPECT_EQ(game.TextOf("Slot3/Buy"), "$3.99");
  EXPECT_TRUE(Lobby::Instance()->uiSaleBtn->image->picture);
  Take(2);
  Take(1);
  EXPECT_EQ(Player().league_honor_point, medals + 20);
  // The order is reported as it grows, "2" and then "2,1". It is kept in the settings across the
  // restart below and removed once the third package is taken.
  EXPECT_EQ(ReportedValues("SPECIAL_PACK_PURCHASED_M", "POSITION_ORDER"), (Texts{"2", "2,1"}));
  EXPECT_EQ(ReportedValues("SPECIAL_PACK_PURCHASED_M", "PURCHASE_COUNT"), (Texts{"1", "1"}));
  EXPECT_EQ(ReportedValues("SPECIAL_PACK_POPUP_OPENED_M", "USER_GROUP"), Texts{"3-3"});

  game.Restart();
  BackOutTo(BootToLobby(), "EventSalePopup");
  EXPECT_FALSE(game.IsShown("Slot1/Buy") || game.IsShown("Slot2/Buy"));
  EXPECT_TRUE(Take(3).PressBack().Run(0.5).IsShown(kDialog));
  EXPECT_TRUE(Sale().NeedToReward());
  EXPECT_FALSE(Service<SettingsStore>().HasKey(EventSaleManager::KEY_PURCHASE_ORDER));
  ExpectCoins(kSaleCoins);
  EXPECT_EQ(SecondsOfLives(), kSaleLives);

  game.UntilShown(kReward).Run(1).PressBack().Run(1);
  const std::string itemsBefore = ToJsonText(PlayerOnServer().myItemList);
  // The server makes the draw but its answer is lost: the items on the server change, while the
  // device still holds the draw as due.
  Wire().SetFault(ServerFault::LostReply, "set_gacha");
  game.Tap(kReward);
  EXPECT_FALSE(UntilAnswered().IsShown(kReward));
  EXPECT_TRUE(Sale().NeedToReward());
  const std::string itemsDrawn = ToJsonText(PlayerOnServer().myItemList);
  EXPECT_NE(itemsDrawn, itemsBefore);

  game.Restart();
  // Asking again must bring back the draw already made: there are three rewards to show, yet the
  // server's item list is the same as before the restart.
  BootToLobby().Tap(kReward).UntilShown("GachaPopup/Main").Run(2);
  EXPECT_EQ(Client().myGachaRewardList.size(), 3u);
  EXPECT_EQ(ToJsonText(PlayerOnServer().myItemList), itemsDrawn);
  EXPECT_FALSE(Sale().NeedToReward());
  ReturnToMap(game);
  EXPECT_FALSE(game.IsShown("Sale"));
  game.Restart();
  EXPECT_FALSE(BootToLobby().IsShown("Sale"));
}

TEST_F(EventSale, TheServerDrawsNothingForAnUnfinishedSale) {
  Start();
  Take(1);
  Outcome draw;
  // Asks for the draw without going through the dialog, with one package of three taken, so the
  // refusal has to come from the server.
  Client().SetGatchStatus(GachaType::REWARD_FREE_PREMIUM, draw.Success(), draw.Failure());
  UntilAnswered();
  EXPECT_EQ(draw.failures, 1);
}

TEST_F(EventSale, TheRewardIsDueHoweverTheLastPackageArrives) {
  const struct {
    int last;
    ServerFault fault;
  } cases[] = {{3, ServerFault::Timeout},
               {3, ServerFault::LostReply},
               {1, ServerFault::Timeout},
               {1, ServerFault::LostReply}};
  for (const auto [last, fault] : cases) {
    SCOPED_TRACE(fmt::format("slot {}, fault {}", last, static_cast<int>(fault)));
    Service<SettingsStore>().DeleteAll();
    Start();
    Take(2);
    // The slots add up to 6, so after slot 2 the one left besides the last is 4 - last: slot 1
    // when the last is 3, slot 3 when it is 1.
    Take(4 - last);
    // With either fault the device has no answer when it crashes. The exact totals below show that
    // the next boot makes up for what is missing and credits nothing twice.
    Wire().SetFault(fault, "buy_");
    Take(last).Crash();
    EXPECT_TRUE(BootToLobby().IsShown(kReward));
    ExpectCoins(kSaleCoins);
    EXPECT_EQ(SecondsOfLives(), kSaleLives);
    game.Restart();
  }
}

TEST_F(EventSale, AGiftThatWasRefusedIsClaimedOnlyWhenAskedForAgain) {
  Start();
  Wire().SetFault(ServerFault::Refusal, "buy_labor_package");
  Take(1);
  EXPECT_TRUE(UntilAnswered().IsShown("IAPFailPopup/Main"));
  EXPECT_EQ(game.TextOf("IAPFailPopup/Description"), Tr("Offer_ClaimFailed"));
  game.Restart();
  BackOutTo(BootToLobby(), "EventSalePopup");
  // The restart does not claim a refused gift by itself; the lives stay at 0 until slot 1 is
  // tapped again.
  EXPECT_EQ(SecondsOfLives(), 0);
  Take(1);
  EXPECT_EQ(SecondsOfLives(), 3600);
}

TEST_F(EventSale, AGiftThatWasPaidComesThoughTheRepeatOfItsClaimIsRefused) {
  Start();
  Wire().SetFault(ServerFault::LostReply, "buy_labor_package");
  Take(1);
  // The gift is already credited on the server when the repeated claim is refused. The dialog
  // reports a failure, but the hour of lives must be there after the next boot.
  Wire().SetFault(ServerFault::Refusal, "buy_labor_package");
  EXPECT_TRUE(UntilAnswered().IsShown("IAPFailPopup/Main"));
  game.Restart();
  BootToLobby();
  EXPECT_EQ(SecondsOfLives(), 3600);
}

TEST_F(EventSale, ItsDrawIsDueOnceThoughTheLastPackagesAreConfirmedAfterIt) {
  Start();
  Take(1);
  for (const int slot : {2, 3}) {
    // With LostReply the server books the payment and the device does not learn of it. The Timeout
    // set after the crash keeps the next boot from confirming it too. That boot avoids
    // BootToLobby(), which waits for the server to become idle.
    Wire().SetFault(ServerFault::LostReply, "fw_exclusive");
    Take(slot).Crash();
    Wire().SetFault(ServerFault::Timeout, "fw_exclusive");
    if (slot == 2) BackOutTo(game.Boot().UntilScene("Lobby"), "EventSalePopup");
  }
  // Narrowed to one product, so that the other payment can now be confirmed. The draw is then made
  // while the last payment is still open.
  Wire().SetFault(ServerFault::Timeout, "fw_exclusive_399");
  game.Boot().UntilScene("Lobby").Run(1).Tap(kReward).UntilShown("GachaPopup/Main");
  EXPECT_FALSE(Sale().NeedToReward());

  // Payments confirmed after the draw must not make it due a second time, nor credit their coins
  // again.
  for (int start = 0; start < 2; ++start) {
    game.Restart();
    EXPECT_FALSE(BootToLobby().IsShown(kReward));
    EXPECT_FALSE(Sale().NeedToReward());
    ExpectCoins(kSaleCoins);
  }
}

TEST_F(EventSale, ItsDrawIsDueHoweverLongAfterItsEndTheLastPackageIsConfirmed) {
  // Both absences are longer than the two days of the sale, so the last package is confirmed when
  // the sale and its button have gone.
  for (const int daysLater : {3, 6}) {
    SCOPED_TRACE(daysLater);
    Service<SettingsStore>().DeleteAll();
    Start();
    Take(1);
    Take(2);
    Wire().SetFault(ServerFault::Timeout, "buy_");
    Take(3).Restart(daysLater * 24);
    BootToLobby().Load("Lobby");
    BackOutTo(game, "EventSaleCompletePopup");
    EXPECT_FALSE(Sale().IsEventOn() || game.IsShown("Sale"));
    ExpectCoins(kSaleCoins);
    // A reward not yet drawn must outlast another restart; after the draw, the next start must not
    // offer it.
    game.Restart();
    BackOutTo(BootToLobby(), "EventSaleCompletePopup");
    EXPECT_FALSE(Sale().IsEventOn() || game.IsShown("Sale"));
    game.Tap(kReward).UntilShown("GachaPopup/Main");
    game.Restart();
    EXPECT_FALSE(BootToLobby().IsShown(kReward));
    game.Restart();
  }
}

TEST_F(EventSale, APaymentThatIsRepeatedEndsTheSaleLikeAnyOther) {
  Start();
  Take(1);
  Take(2);
  Wire().SetFault(ServerFault::Timeout, "buy_");
  Take(3);
  UntilAnswered().PressBack().Run(1);
  Wire().SetFault(ServerFault::None);
  // A plain tap in place of PayFor(): the payment made before is still open, so it is sent to the
  // server again and no new one is asked for.
  game.Tap("Slot3/Buy").UntilShown(kReward);
  EXPECT_FALSE(Service<SettingsStore>().HasKey(EventSaleManager::KEY_PURCHASE_ORDER));
  ExpectCoins(kSaleCoins);
}

TEST_F(EventSale, APackageMayArriveWhileTheDialogCloses) {
  Start();
  Take(2);
  Take(3);
  Wire().latencySeconds = 0.5;
  // With 0.5 seconds of latency the answer is still under way after 0.4, so it arrives when
  // Close() has already been called. The reward must not depend on the dialog being open.
  game.Tap("Slot1/Buy").Run(0.4);
  EventSalePopup::Instance()->Close();
  game.UntilShown(kReward);
}

TEST_F(EventSale, TheRewardWaitsForAPlayerWhoStaysAway) {
  Start();
  for (const int slot : {1, 2, 3}) Take(slot);
  game.Restart(6 * 24);
  BackOutTo(BootToLobby(), "EventSaleCompletePopup").Tap(kReward).UntilShown("GachaPopup/Main");
  EXPECT_FALSE(Sale().NeedToReward());
}

TEST_F(EventSale, ADrawThatTheServerRefusesIsNotOfferedAgain) {
  Start();
  for (const int slot : {1, 2, 3}) Take(slot);
  // A refusal settles the draw just as a success does; if it stayed due, the reward dialog would
  // return with the next lobby.
  Wire().SetFault(ServerFault::Refusal, "set_gacha");
  game.UntilShown(kReward).Run(1).Tap(kReward);
  EXPECT_FALSE(UntilAnswered().Load("Lobby").Run(1).IsShown(kReward));
}

TEST_F(EventSale, ComesByPlaysByItsButtonAndBeforeTheShopUntilItEnds) {
  ReturnToMap(Start());
  for (int plays = 1; plays <= 5; ++plays) {
    Sale().IncreasePlayCount();
    // The dialog comes back by itself at the fifth counted play and not before.
    EXPECT_EQ(game.Load("Lobby").Run(1).IsShown(kDialog), plays == 5);
  }
  game.PressBack().Run(1).Tap("Sale").Run(1).Tap("EventSalePopup/Close").Run(1);
  // On the way to the shop the sale is shown first, and closing it leads on to the shop that was
  // asked for.
  game.Tap("CoinUI").Run(1).Tap("EventSalePopup/Close").UntilShown("PackageCoinShop/Main");

  game.SkipHours(48).Step(2);
  EXPECT_FALSE(game.IsShown("Sale"));
  EXPECT_FALSE(Sale().IsEventOn());
  EXPECT_FALSE(Globals().showBeforeCoinshop->IsBeforePopupExist());
}

TEST_F(EventSale, StaysOffWithoutThreePackagesAndSellsNoneThatTheStoreLacks) {
  PrepareReturningPlayer(kPlayer);
  BeginOffer(Offer::Sale);
  // Two packages are too few for the dialog's three slots, so the whole sale stays off and an
  // error is logged.
  ServerCatalogue().ev_labor_expose_list.pop_back();
  EXPECT_FALSE(BootToLobby().IsShown("Sale"));
  EXPECT_THAT(TestLog().TakeErrors(), testing::ElementsAre(testing::EndsWith("need 3 but 2")));

  game.Restart();
  // Here just one package has no product in the store. It loses its button, while the sale and
  // slot 2 go on.
  ServerCatalogue().ev_labor_expose_list[2].pid = 33;
  BackOutTo(BootToLobby(), "EventSalePopup");
  EXPECT_TRUE(game.CanTap("Slot2/Buy"));
  EXPECT_FALSE(game.IsShown("Slot3/Buy"));
}

TEST_F(EventSale, APictureThatFailsIsAskedForAgain) {
  Wire().SetFault(ServerFault::Status500, "/pictures/");
  Start();
  EXPECT_FALSE(Lobby::Instance()->uiSaleBtn->image->picture);
  Wire().SetFault(ServerFault::None);
  // The button appears without its picture at first; 30 seconds later the picture has been
  // requested again.
  game.SkipHours(30.0 / 3600).Step(3);
  EXPECT_TRUE(Lobby::Instance()->uiSaleBtn->image->picture);
}

using ShippedOffers = OfferGame;

TEST_F(ShippedOffers, ComeSeldomAndOneAtATime) {
  PrepareReturningPlayer({.level = 18, .meetsOffers = true});
  std::string days;
  for (int day = 0; day < 14; ++day) {
    SignIn(game);
    const UserGameDataContainer& data = *GameDataManager::GameData();
    // Every day adds its letters and a dot, so the string reads as a calendar: the sale on days 2
    // and 3, the other offer on days 7 to 9 and 13. Both on one day would read "ST.".
    days += data.ev_labor_expose_info.pack_remain_time > 0 ? "S" : "";
    days += data.ev_optimove_expose_list.empty() ? "" : "T";
    days += ".";
    // Slightly more than 24 hours, so that each sign-in falls a full day after the last.
    game.Restart(24.01);
  }
  EXPECT_EQ(days, ".S.S....T.T.T....T..");
}

TEST_F(ShippedOffers, BeginAtLevel18WithNothingThatIsStillLocked) {
  for (const int level : {17, 18}) {
    PrepareReturningPlayer({.level = level, .meetsOffers = true});
    BeginOffer(Offer::Sale);
    SignIn(game);
    EXPECT_EQ(GameDataManager::GameData()->ev_labor_expose_info.pack_remain_time > 0, level == 18);
    game.Restart();
  }
  const UserGameDataContainer& shop = ServerCatalogue();
  for (const PackageList_Json& package : shop.ev_labor_expose_list) {
    for (const RewardSlot slot : package.Contents()) {
      const ItemList_Json* item = shop.FindCatalogueItem(slot.id);
      // Contents without a catalogue entry have no unlock level and count as 0.
      EXPECT_LE(item ? item->unlock_level : 0, 18) << package.name;
    }
  }
}

TEST_F(ShippedOffers, AreWorthWhatTheirTagsSay) {
  const UserGameDataContainer& shop = ServerCatalogue();
  const auto worth = [&](const PackageList_Json& package) {
    double coins = package.coin;
    for (const auto [id, count] : package.Contents()) {
      const ItemList_Json* item = shop.FindCatalogueItem(id);
      // Items count at their price per piece in the third bundle; 1.0 keeps the division from
      // dropping fractions. What is not in the catalogue adds nothing, so the worth is rather too
      // low than too high.
      if (item) coins += 1.0 * count * item->bundle_3_price / item->bundle_3_cnt;
    }
    return coins;
  };
  // At the best rate of the coin packs that cost no more.
  const auto plainCoins = [&](double cents) {
    double rate = 0;
    for (const CoinList_Json& pack : shop.coinList) {
      // The 2 cents bridge rounded prices: a full price of 398 may still be measured against a
      // pack at 399.
      if (pack.price <= cents + 2) rate = std::max(rate, 1.0 * pack.coin / pack.price);
    }
    return rate * cents;
  };
  const PackageList_Json& best = *shop.FindPackage(16);
  for (const auto* list :
       {&shop.packageList, &shop.ev_labor_expose_list, &shop.ev_optimove_expose_list}) {
    for (const PackageList_Json& package : *list) {
      // Undoes the discount on the tag: 199 cents with a tag of 50 give 199 / 0.5 = 398.
      const double fullPrice = package.price / (1 - package.discountrate_tag * 0.01);
      EXPECT_GE(worth(package) + 1, plainCoins(fullPrice)) << package.name;
      // Packages 12 to 15 must give less per cent paid than package 16, so that this one remains
      // the best bargain among them.
      if (package.pid >= 12 && package.pid < best.pid) {
        EXPECT_LT(worth(package) / package.price, worth(best) / best.price) << package.name;
      }
    }
  }
}

}  // namespace
