/*
 * Stages the piggy bank, the sales and targeted offers, the cross promotion and the coin sale.
 * Most functions work on the server's side: they change its catalogue, configuration or faults,
 * and then let the game fetch the result as it would in play. The order decides what is seen,
 * since a change has to be in place before the request that should meet it, and a fault must come
 * after the requests that should still succeed.
 */
#include "support/offers.h"

#include "features/ads/cross_promotion/cross_promotion_manager.h"
#include "features/ads/cross_promotion/cross_promotion_popup.h"
#include "features/store/offers/event_sale/event_sale_complete_popup.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "features/store/offers/piggy_bank/piggy_bank_popup.h"
#include "gallery.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "standins/server/stand_in_http_client.h"
#include "support/payments.h"
#include "support/quiet_lobby.h"
#include "support/server_world.h"
#include "support/sign_in.h"
#include "support/wayfinder.h"

namespace {

// The bank is filled with the lobby already open, so the manager has to be told to act on it;
// waiting for the server keeps its answers from arriving in the middle of the exhibit.
void PrepareBank(Game& game, int coins) {
  OpenQuietLobby(game, 20);
  FillPiggyBank(coins);
  PiggyBankManager::Instance()->DoStateAction();
  UntilServerIsIdle(game);
}

template <int kCoins, bool kHasEarned>
void ShowBank(Game& game) {
  PrepareBank(game, kCoins);
  // Earned before the dialog opens, so that the dialog has the new coins to deal with.
  if (kHasEarned) PiggyBankManager::Instance()->EarnCoins();
  Show<PiggyBankPopup>(game);
}

template <int kCoins>
void ShowFlight(Game& game) {
  PrepareBank(game, kCoins);
  // The coins are earned first, and the lobby then shows them on their way to the bank, with no
  // dialog open.
  PiggyBankManager::Instance()->EarnCoins();
  Lobby::Instance()->ShowCoinToPiggyBank();
}

template <Offer kOffer>
void ShowOffer(Game& game) {
  StartWithOffer(game, kOffer);
}

void ShowFailedClaim(Game& game) {
  StartWithOffer(game, Offer::LifeBonus);
  // Set once the offer is on screen, so that the offer itself arrives and the claim is refused.
  Service<StandInHttpClient>().SetFault(ServerFault::Refusal);
  game.Tap("OptimoveTargetingPopup/Claim");
}

// Puts packages 15 and 16 into slots 1 and 2 of the sale, before the game starts and asks for it.
void ShowLargestBundles(Game& game) {
  for (int slot : {1, 2}) {
    PackageList_Json& package = ServerCatalogue().ev_labor_expose_list.at(slot);
    // The assignment below overwrites the whole package, so the slot's own pid is kept aside and
    // put back.
    const int pid = package.pid;
    package = *ServerCatalogue().FindPackage(14 + slot);
    package.pid = pid;
  }
  StartWithOffer(game, Offer::Sale);
}

void ConfigurePromotion() {
  Service<Configuration>().crossPromotionHost = StandInHttpClient::kHost;
}

// The host must be configured before callAppInfo uses it, and the dialog waits for the answer so
// that it does not open without its content.
template <class Dialog>
void ShowPoster(Game& game) {
  ConfigurePromotion();
  OpenQuietLobby(game, 55);
  CrossPromotionManager::Instance()->callAppInfo("FWK", "all", "android", "json");
  game.Until([] { return CrossPromotionManager::Instance()->isCrossPromotionSuceess; });
  Show<Dialog>(game);
}

// Gathers the sale, the cross promotion and a bank of 120 coins on the map. The sale comes first
// because it starts the game; the others are added after the return to the map.
void ShowButtons(Game& game) {
  ConfigurePromotion();
  ReturnToMap(StartWithOffer(game, Offer::Sale));
  CrossPromotionManager::Instance()->callAppInfo("FWK", "all", "android", "json");
  FillPiggyBank(120);
  PiggyBankManager::Instance()->DoStateAction();
}

void ShowCoinSale(Game& game) {
  OpenQuietLobby(game, 40);
  // Entered into the catalogue after the lobby has opened, so the sale has to be asked for
  // explicitly by the check that follows.
  ServerCatalogue().coinSaleInfo = {.cont_imgsrc = ServerWorld().PictureAddress("offers/coin_sale"),
                                    .content_value = "50",
                                    .remain_time = 18429};
  NetworkManager::Instance()->CheckSaleData();
}

// The third value is the settling time in seconds. Short ones, such as 0.55 for the earning bank,
// stop in the middle of a movement.
const GalleryRoom kRoom{
    {"PiggyBankPopup", ShowBank<40, false>},
    {"PiggyBankPopup-Earning", ShowBank<40, true>, 0.55},
    {"PiggyBankPopup-Full", ShowBank<118, true>, 1.5},
    {"PiggyBankPopup-Refusing", ShowBank<120, true>, 0.55},
    {"PiggyButton-Filling", ShowFlight<40>, 0.9},
    {"PiggyButton-Refusing", ShowFlight<120>, 1.1},
    {"EventSalePopup", ShowOffer<Offer::Sale>},
    {"EventSalePopup-Taken",
     [](Game& game) { StartWithOffer(game, Offer::Sale).Tap("EventSaleFreePackage/Buy"); }, 0.6},
    {"EventSalePopup-Largest", ShowLargestBundles},
    {"EventSaleCompletePopup", Show<EventSaleCompletePopup>},
    {"OptimoveTargetingPopup-Bonus", ShowOffer<Offer::CoinBonus>},
    {"OptimoveTargetingPopup-Failed", ShowFailedClaim},
    {"OptimoveTargetingPopup-Coin", ShowOffer<Offer::Coins>},
    {"OptimoveTargetingPopup-CoinLife", ShowOffer<Offer::CoinsAndLives>},
    {"OptimoveTargetingPopup-Package", ShowOffer<Offer::Toolbox>},
    {"CoinSaleInfoPopup", ShowCoinSale, 1.5},
    {"CrossPromotionPopup", ShowPoster<CrossPromotionPopup>},
    {"AmbermothCrossPromotionPopup", ShowPoster<AmbermothCrossPromotionPopup>},
    {"OfferButtons", ShowButtons},
};

}  // namespace
