/*
 * Prices, labels and carries out the purchase of the move pack. BuyMovePack checks the dialog, the
 * connection and the coins in that order before it asks the server, and the outcome arrives
 * through onBought or the local failure action.
 */
#include "puzzle/dialogs/move_purchase.h"

#include "core/game_data_manager.h"
#include "core/stock_refreshes.h"
#include "net/network_manager.h"
#include "net/unanswered_play.h"
#include "ui/popup.h"

// A pack missing from the catalogue costs 0.
int MovePackPrice() {
  const ItemList_Json* pack = GameDataManager::GameData()->FindCatalogueItem(ItemId::kMovePack);
  return pack ? pack->bundle_1_price : 0;
}

Widget PlayOnLabel(Ref<Text>& price) {
  return Row(ButtonLabel("Continue_PlayOn", Hue::Green), Icon("icons/coin", 58),
             ButtonLabel({}, Hue::Green).As(price))
      .Gap(10);
}

void BuyMovePack(Popup& dialog, const Action& onBought, const Action& onShortOfCoins) {
  constexpr int kSingleBundle = 1;
  if (dialog.isTween || !dialog.IsOpen()) return;
  if (NetworkManager::IsOffLine()) return dialog.StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION);
  const auto isShort = [] { return NetworkManager::userInfo()->coin < MovePackPrice(); };
  // A moves purchase still kept as unanswered goes to the server even if the coins look short.
  if (isShort() && !UnansweredPlay::IsKept(UnansweredPlay::Purchase::Moves)) {
    return onShortOfCoins();
  }
  // A refusal brings the balance that the server knows.
  const Action failed(&dialog, [=, &dialog, refreshes = StockRefreshes::SoFar().coins] {
    // A changed refresh count since the request tells a refusal from silence.
    const bool isRefused = StockRefreshes::SoFar().coins != refreshes;
    if (isRefused && isShort()) return onShortOfCoins();
    dialog.StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION);
  });
  NetworkManager::Instance()->ItemBuy(ItemId::kMovePack, kSingleBundle, "normal", onBought, failed);
}
