/*
 * Follows the piggy bank from its arrival after level 17, through filling and purchase, to the
 * next and larger one. Clears put coins into it up to its capacity, the dialog counts them up, and
 * it can be bought when full. StartWith() prepares a bank with given savings, while Win() plays a
 * level on the board to see the dialogs that follow a clear. The later tests disturb the purchase
 * or the server's answer about the bank and check that coins, payments and the button stay right.
 */
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "offer_game.h"
#include "platform/settings_store.h"
#include "puzzle/cascade/move_manager.h"
#include "support/auto_player.h"
#include "support/play.h"

namespace {

class PiggyBank : public OfferGame {
 protected:
  static PiggyBankManager& Bank() { return *PiggyBankManager::Instance(); }

  void StartWith(int saved) {
    PrepareReturningPlayer(kPlayer);
    FillPiggyBank(saved);
    ReturnToMap(BootToLobby());
  }

  // Plays the level on the board. The 200 moves keep the automatic player from running out before
  // the goal. ASSERT_TRUE leaves only this method, so a calling test continues after a failure
  // here.
  void Win(int level) {
    GoOnTo(game, level);
    game.Until(IsAwaitingMove);
    MoveManager::Instance()->moveCount = 200;
    ASSERT_TRUE(PlayToTheEnd(game));
    game.Until([this] { return game.CanTap("LevelClearPopup/Button_Next"); });
  }

  // The 1.5 seconds let the savings finish counting up, so that Savings() then reads the final
  // figure.
  Game& OpenDialog() { return game.Tap("Piggy").Run(1.5); }
  std::string Savings() { return game.TextOf("PiggyBankPopup/Savings"); }
};

TEST_F(PiggyBank, ArrivesWithLevel18IntroducesItselfOnceAndFillsWithEachClear) {
  StartAsReturningPlayer(game, {.level = 17});
  ReturnToMap(game);
  EXPECT_FALSE(game.IsShown("Piggy"));

  Win(17);
  BackOutTo(game, "PiggyBankPopup");
  EXPECT_EQ(Savings(), "0/120");
  EXPECT_TRUE(Id::IsContain(Id::POPUP_LEVELINFO)) << "what follows a clear still follows";

  Win(18);
  BackOutTo(game, "PiggyBankPopup").Run(0.5);
  EXPECT_EQ(Savings(), "4/120") << "once a day it shows a clear's coins";
  Win(19);
  BackOutTo(game, "LevelInfoPopup");
  // The flag marks coins the dialog has not shown yet. It stays set while the dialog keeps away
  // and is cleared once the player opens it.
  EXPECT_TRUE(Bank().coinEarnedLocal) << "the dialog has not come again";
  ReturnToMap(game);
  EXPECT_EQ(game.TextOf("Piggy"), "8/120");

  game.Tap("Piggy").UntilShown("PiggyBankPopup/Savings");
  EXPECT_NE(Savings(), "8/120") << "it counts up";
  game.Run(1.5);
  EXPECT_EQ(Savings(), "8/120");
  EXPECT_FALSE(Bank().coinEarnedLocal);
  EXPECT_FALSE(game.IsShown("PiggyBankPopup/Buy"));
  game.Tap("PiggyBankPopup/Button_Play").UntilShown("LevelInfoPopup/Main");
  EXPECT_EQ(Globals().NowPlayLevel, 20);
}

TEST_F(PiggyBank, StopsAtItsCapacityAndThenRefusesCoins) {
  StartWith(118);
  WinLevel(3);
  // A clear brings 4 coins, so 118 would become 122, but the bank stops at its capacity.
  // PrevCoin() keeps the figure from before the clear.
  EXPECT_EQ(Bank().SavedCoin(), 120);
  EXPECT_EQ(Bank().PrevCoin(), 118);
  EXPECT_TRUE(OpenDialog().CanTap("PiggyBankPopup/Buy"));
  EXPECT_FALSE(Bank().IsCoinRefused());
  game.PressBack().Run(1);
  EXPECT_TRUE(game.IsShown("Piggy/FullFX"));

  WinLevel(4);
  OpenDialog();
  // Filling up to the brim did not count as a refusal above; a clear that finds the bank already
  // full does.
  EXPECT_TRUE(Bank().IsCoinRefused());
  Bank().DoStateAction();
  UntilServerIsIdle(game);
  EXPECT_EQ(Bank().SavedCoin(), 120);
}

TEST_F(PiggyBank, AFullOneIsBoughtAndTheNextArrives) {
  StartWith(120);
  EXPECT_EQ(OpenDialog().TextOf("PiggyBankPopup/Buy"), "$1.99");
  PayFor(game, "PiggyBankPopup/Buy").PressBack().Run(1);
  // The back key has no effect while the coins fly, and the play button is invisible because it
  // would not respond.
  EXPECT_TRUE(game.IsShown("PiggyBankPopup/Main")) << "while its coins fly";
  EXPECT_EQ(game.Get("PiggyBankPopup/Button_Play").alpha, 0) << "it would be deaf";
  ExpectCoins(120);
  EXPECT_EQ(ReportedValues("COIN_PURCHASED_M_5", "PRODUCT_TYPE_SPECIFIC"),
            Texts{"Small piggy bank"});
  game.Run(2);
  EXPECT_FALSE(Id::IsDisplayed());
  EXPECT_EQ(game.TextOf("Piggy"), "0/300");
  EXPECT_EQ(OpenDialog().Get("PiggyBankPopup/Button_Play").alpha, 1);
}

TEST_F(PiggyBank, APaymentThatTheServerMissedIsNotAskedForAgain) {
  for (const bool isKilled : {false, true}) {
    StartWith(120);
    // One payment more than before is allowed for the whole case, whether the player crashes or
    // taps again.
    const int payments = StandInStore::PaymentCount() + 1;
    Wire().SetFault(ServerFault::LostReply, "buy_package");
    PayFor(OpenDialog(), "PiggyBankPopup/Buy");
    UntilAnswered().Tap("IAPFailPopup/Button_OK").Run(1);
    Wire().SetFault(ServerFault::None);
    // The server has already granted the purchase. Both ways, a new boot and a second tap on Buy,
    // must finish the old payment, leaving 120 coins and the next bank.
    isKilled ? (game.Crash(), BootToLobby()) : game.Tap("PiggyBankPopup/Buy").Run(3);
    EXPECT_EQ(StandInStore::PaymentCount(), payments);
    ExpectCoins(120);
    EXPECT_EQ(game.TextOf("Piggy"), "0/300");
    game.Restart();
  }
}

TEST_F(PiggyBank, OneThatTheStoreLacksIsNotForSale) {
  PrepareReturningPlayer(kPlayer);
  // The bank comes from the settings, as the server refuses to name one. It is full, yet without a
  // product in the store it shows no price button.
  Service<SettingsStore>().SetString(PiggyBankManager::KEY_PIGGY_INFO,
                                     ToJsonText(PiggyBankInfo{4, 10, 50, 50}));
  Wire().SetFault(ServerFault::Refusal, "get_piggy_info");
  ReturnToMap(BootToLobby());
  EXPECT_FALSE(OpenDialog().IsShown("PiggyBankPopup/Buy"));
  EXPECT_EQ(Savings(), "50/50");
  EXPECT_EQ(TestLog().TakeErrors().size(), 1u);
}

TEST_F(PiggyBank, IsHiddenUntilTheServerHasNamedOneAndKeptWhenItIsAway) {
  PrepareReturningPlayer(kPlayer);
  Wire().SetFault(ServerFault::Refusal, "get_piggy_info");
  EXPECT_FALSE(BootToLobby().IsShown("Piggy"));
  Wire().SetFault(ServerFault::None);
  // A refused question is put again with the next lobby, and the answer is remembered for the
  // offline start below.
  EXPECT_TRUE(game.Load("Lobby").Run(1).IsShown("Piggy"));
  game.Restart().GoOffline();
  EXPECT_EQ(BootToLobby().TextOf("Piggy"), "0/120");

  game.Restart().GoOnline();
  ServerCatalogue().optionList.push_back({0, "piggy_on", "0"});
  EXPECT_FALSE(BootToLobby().IsShown("Piggy"));
  // Reset() must not bring the button back while the server's option switches the bank off.
  Bank().Reset();
  UntilServerIsIdle(game);
  EXPECT_FALSE(game.IsShown("Piggy")) << "when an earlier payment for one is granted";
}

}  // namespace
