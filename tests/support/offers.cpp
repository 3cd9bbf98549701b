#include "support/offers.h"

#include "core/local_data_manager.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "platform/settings_store.h"
#include "standins/server/offers.h"
#include "support/server_world.h"
#include "support/wayfinder.h"

void BeginOffer(Offer offer) {
  // The stored turn is one less than the offer's index: Coins, which is 2, is stored as 1, and
  // Sale as -1.
  const OfferRota due{.turn = static_cast<int>(offer) - 1, .nextAt = 1};
  ServerWorld().Save(LocalDataManager::GetBRUID(), OfferRota::kRecord, due);
}

// The player comes before the offer, which is filed under the id on the device, and both come
// before the boot.
Game& StartWithOffer(Game& game, Offer offer, const ReturningPlayer& player) {
  PrepareReturningPlayer(player);
  BeginOffer(offer);
  game.Boot().UntilScene("Lobby");
  return BackOutTo(game, offer == Offer::Sale ? "EventSalePopup" : "OptimoveTargetingPopup");
}

void MeetPiggyBank() {
  Service<SettingsStore>().SetInt(PiggyBankManager::KEY_PIGGY_FIRST, 1);
  LocalDataManager::SetOneDaySTMRefuse();
}

void FillPiggyBank(int coins) {
  const PiggyBankInfoResult bank{
      .piggyNum = 1, .piggyEachCoin = 4, .piggyNeedCoin = 120, .piggySavedCoin = coins};
  ServerWorld().Save(LocalDataManager::GetBRUID(), "piggy_bank", bank);
}
