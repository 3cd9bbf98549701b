/*
 * Picks one start booster, shows it with either a use or a buy button, and marks it for the
 * level-start dialog once accepted. InitPopup makes the choice and stores it in currentItem, which
 * the button handlers, the price and the reveal all rely on. Using the booster and a successful
 * purchase both end in SelectAndClose. Declining or accepting resets currentItem to 0, while
 * stepping aside for another dialog keeps it.
 */
#include "puzzle/dialogs/in_game_item_recommed_popup.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/game_variables.h"
#include "core/local_data_manager.h"
#include "engine/random.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/lives/life_manager.h"
#include "lobby/levelstart/start_booster.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/item_reveal.h"
#include "puzzle/level/game_manager.h"
#include "ui/item_texts.h"

namespace {

constexpr int kSingleBundle = 1;
constexpr int kShopFromLobbyItems = 1;
constexpr int kShopFromLevelItems = 2;
constexpr int kStarterPackFromLevel = 1;

// Owned, and not already given by a buff.
std::vector<int> UsableBoosters() {
  std::vector<int> usable;
  for (const auto& [iid, count] : NetworkManager::userInfo()->myItemList) {
    const StartBooster* booster = StartBooster::Find(iid);
    // The three extra moves stay usable even when a buff already grants them; other boosters drop
    // out in that case.
    const bool helps = booster && (iid == ItemId::kThreeMoves || !booster->IsBuffed());
    if (helps && count > 0) usable.push_back(iid);
  }
  return usable;
}

// The catalogue price wins, and the booster's usual price stands in when the catalogue lacks the
// item. That fallback dereferences the lookup, so itemID must belong to a start booster.
int PriceOf(int itemID) {
  const ItemList_Json* item = GameDataManager::GameData()->FindCatalogueItem(itemID);
  return item ? item->bundle_1_price : StartBooster::Find(itemID)->usualPrice;
}

// The step is sent in the first field when the player owns a usable booster and in the second when
// they do not. InitPopup must therefore set is_use_item_buy before the first report.
void Report(const char* step) {
  const bool isOwned = Globals().is_use_item_buy;
  FacebookManager::SendAppEventStartItem(isOwned ? step : "NULL", isOwned ? "NULL" : step, "NULL",
                                         "NULL", "NULL", "NULL");
}

}  // namespace

void InGameItemRecommedPopup::QueueRetry() {
  const GameGlobalData& globals = Globals();
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_LEVELINFO);
  // All three conditions must hold. With start_item_use_buy_count at 3, a third counted retry
  // qualifies, but only with exactly one life left. The recommendation is added after the
  // level-start dialog although it is meant to appear ahead of it, so the order of the two calls
  // matters.
  if (globals.NowPlayLevel >= globals.start_item_use_level &&
      globals.recommed_retry_count >= globals.start_item_use_buy_count &&
      LifeManager::Instance()->life == 1) {
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_ITEMRECOMMEND);
  }
}

void InGameItemRecommedPopup::Build() {
  Panel("ItemRecommend_Title", Hue::Green,
        Column(ItemReveal::Make().As(reveal), Headline({}, Hue::Green).Named("Name").As(itemName),
               Paragraph().As(itemDescription),
               Button("ItemRecommend_Use", Hue::Green, &InGameItemRecommedPopup::ItemUseButton)
                   .As(UseButtonObj),
               IconButton("icons/coin", {}, Hue::Green, &InGameItemRecommedPopup::ItemBuyButton)
                   .Silent()
                   .Named("Buy")
                   .As(BuyButtonObj)
                   .As(coinText)));
}

void InGameItemRecommedPopup::InitPopup() {
  if (!GameUtils::IsLobbyScene()) Lift({.coins = true, .lives = true});
  // Showing the dialog starts the count again, so the next suggestion needs a full run of retries.
  Globals().recommed_retry_count = 0;
  const std::vector<int> usable = UsableBoosters();
  Globals().is_use_item_buy = !usable.empty();
  Report("Popup Impression");
  UseButtonObj->SetActive(!usable.empty());
  BuyButtonObj->SetActive(usable.empty());
  // In a level it keeps its booster across a visit to the shop, unless it is now to use another.
  const bool isUsable = usable.empty() || std::ranges::count(usable, currentItem) > 0;
  if (currentItem == 0 || !isUsable || GameUtils::IsLobbyScene())
    currentItem = usable.empty() ? RandomPick(StartBooster::kAll).iid : RandomPick(usable);
  itemName->text = ItemName(currentItem);
  itemDescription->text = Tr("Popup_Description_Item_Inducement_02", itemName->text);
  coinText->text = std::to_string(PriceOf(currentItem));
  reveal->Play(currentItem);
}

void InGameItemRecommedPopup::Close() {
  // A refused close must leave currentItem alone, since the dialog is then still showing that
  // booster.
  if (!CloseThen({})) return;
  Report("Close Button Clicked");
  currentItem = 0;
}

void InGameItemRecommedPopup::ItemUseButton() {
  // Taps are ignored while the dialog is moving or not open, which keeps one booster from being
  // accepted twice.
  if (isTween || !IsOpen()) return;
  Report("Use Button Clicked");
  SelectAndClose();
}

void InGameItemRecommedPopup::ItemBuyButton() {
  if (isTween || !IsOpen()) return;
  const ItemList_Json* item = GameDataManager::GameData()->FindCatalogueItem(currentItem);
  // The coin check needs a catalogue entry; without one the request goes straight to ItemBuy. When
  // coins are short, currentItem is kept so that InitPopup can offer the same booster after the
  // shop.
  if (item && NetworkManager::userInfo()->coin < item->bundle_1_price) {
    StepAsideFor(POPUP_DEFINE::POPUP_COINSHOP);
    Globals().CoinShopLocation =
        GameUtils::IsLobbyScene() ? kShopFromLobbyItems : kShopFromLevelItems;
    return NetworkManager::Instance()->CheckStarterPack(kStarterPackFromLevel);
  }
  Report("Buy Button Clicked");
  // A failed purchase also keeps currentItem, so the player can return to the same offer.
  const Action failed(this, [this] { StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION); });
  NetworkManager::Instance()->ItemBuy(currentItem, kSingleBundle, "recommended",
                                      {this, &InGameItemRecommedPopup::OnItemBuySuccessed}, failed);
}

void InGameItemRecommedPopup::OnItemBuySuccessed() {
  // About where the level-start dialog is going to show its boosters.
  const Vec3 move3Pos = ScreenToWorld({0, -150});
  const GameVariables& tuning = LocalDataManager::var;
  // The effect reads currentItem and the position of the reveal, so it has to start before
  // SelectAndClose resets the one and closes the other.
  GoodsEarnManager::Instance()->ShowEarnEffect(
      *node, Goods::TypeOfItem(currentItem), tuning.ItemShop[0].count,
      GameUtils::IsLobbyScene() ? tuning.ItemShopScaleLobby : tuning.ItemShopScaleInGame,
      reveal->node->WorldPosition(), move3Pos, tuning.ItemShop[0].time,
      GameConstant::EARN_GOODS_MOVE_AROUND_SPEED, tuning.ItemShopMoveSpeed);
  SelectAndClose();
}

void InGameItemRecommedPopup::SelectAndClose() {
  // Writes the mark on all boosters, not just the chosen one, so that an earlier recommendation is
  // taken back. This must happen before currentItem becomes 0.
  for (const StartBooster& booster : StartBooster::kAll)
    booster.Recommended() = booster.iid == currentItem;
  currentItem = 0;
  CloseThen({});
}
