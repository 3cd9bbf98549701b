/*
 * Shows the bundles of `CurrentItem` and buys one of them for coins. InitPopup fills the dialog
 * from the ware table and the server's catalogue, and each card's button leads to BuyItem. From
 * there a player who is offline or short of coins is sent to another dialog; otherwise the server
 * is asked and one of two handlers takes the answer. `isItem` bars a second order meanwhile, and
 * `buyItemIndex` tells the success handler which card the goods fly from. The opener must set
 * `CurrentItem` and the target places beforehand.
 */
#include "features/store/item_shop_popup.h"

#include <algorithm>
#include <ranges>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/game_variables.h"
#include "core/local_data_manager.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/offers/starter_pack_popup.h"
#include "features/store/package_coin_shop.h"
#include "features/store/shop_widgets.h"
#include "lobby/levelstart/level_info_popup.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"
#include "ui/item_texts.h"

namespace {

// How the analytics know a shortage that began here.
struct Shortage {
  int coinShopLocation;
  int starterPackLocation;
};
constexpr Shortage kForBooster{1, 4};
constexpr Shortage kForItem{2, 5};

// Ties an item id to its name in the log, the popup's field that holds its target place, and the
// locations reported when coins run short.
struct Ware {
  int iid;
  const char* logName;
  Vec3 ItemShopPopup::* target;
  Shortage shortage;
};

// What is missing here is not sold: BundlesOf gives nothing for it, and the dialog stays without
// title, text and cards. A new ware needs a row here and a place in the popup.
constexpr Ware kWares[] = {
    {ItemId::kPunchGun, "PUNCH GUN", &ItemShopPopup::punchGunPos, kForItem},
    {ItemId::kSandShovel, "SAND SHOVEL", &ItemShopPopup::sandShovelPos, kForItem},
    {ItemId::kCrossDart, "CROSS DART", &ItemShopPopup::crossDartPos, kForItem},
    {ItemId::kNetGun, "NET GUN", &ItemShopPopup::netGunPos, kForItem},
    {ItemId::kScissors, "SCISSORS", &ItemShopPopup::scissorsGunPos, kForItem},
    {ItemId::kUfo, "UFO", &ItemShopPopup::ufoPos, kForBooster},
    {ItemId::kTurtle, "TURTLE", &ItemShopPopup::turtlePos, kForBooster},
    {ItemId::kThreeMoves, "MOVE+3", &ItemShopPopup::move3Pos, kForBooster},
};

const Ware* FindWare(int iid) {
  const Ware* ware = std::ranges::find(kWares, iid, &Ware::iid);
  return ware == std::end(kWares) ? nullptr : ware;
}

// Empty for what is not sold here. Of two entries in the catalogue the later one holds.
std::vector<ItemList_Json::Bundle> BundlesOf(int iid) {
  // Walking backwards makes the first match the last entry in the catalogue.
  for (const ItemList_Json& item : NetworkManager::itemList() | std::views::reverse) {
    if (item.iid == iid && FindWare(iid)) return item.Bundles();
  }
  return {};
}

// The larger the bundle, the more pictures lie in it.
Widget Heap(int iid, int pictures) {
  const Widget heap = Widget("Heap").Size(160, 130);
  // One picture has size 112, three have 88, so that a fuller heap still fits.
  const float size = 124.0f - 12.0f * pictures;
  for (int i = 0; i < pictures; ++i) {
    // The offset from the middle: three pictures get -1, 0 and 1, two get -0.5 and 0.5. With
    // three, the outer ones sit 38 to the side, at height -8 against 6 in the middle, and lean 14
    // degrees in opposite directions, which makes a fan.
    const float side = i - (pictures - 1) / 2.0f;
    heap.With(ItemIcon(iid, size)
                  .Rotated(-14 * side)
                  .At(Anchor::kCenter, {side * 38, 6 - 14 * side * side}));
  }
  return heap;
}

}  // namespace

void ItemShopPopup::Build() {
  Panel({}, Hue::Blue,
        Column(Shining(Icon({}, 190).As(ItemImage), 290), Paragraph().As(description),
               Row().Gap(12).Pad(0, 28, 0, 0).As(bundles))
            .Gap(16));
}

// `idx` counts from 1 and serves as the number of pictures, the bundle number sent to the server
// and, less one, the index of the heap's node. There are three such nodes, so at() throws for a
// fourth card.
Widget ItemShopPopup::BundleCard(int idx, int count, int price, int saleRate) {
  const Widget buy =
      Button(Row(Icon("icons/coin", 44),
                 ButtonLabel(Verbatim(std::to_string(price)), Hue::Green).FontSize(34))
                 .Gap(4),
             Hue::Green, [this, idx] { BuyItem(idx); });
  const Widget content = Column(Heap(CurrentItem, idx).As(fromPositions.at(idx - 1)),
                                Heading(Verbatim(fmt::format("X {}", count))).Named("Count"),
                                buy.Named("Buy").Pad(10, 0, 10, 10).MinSize(0, 0).Width(168));
  const Widget discount = Tag(Verbatim(Tr("Shop_Discount", saleRate))).Named("Discount");
  // The first bundle shows no discount, whatever its rate.
  return Card(content.Gap(6))
      .Named(fmt::format("Bundle{}", idx))
      .Pad(8, 24, 8, 18)
      .Stretch(false)
      .Width(192)
      .With(discount.At(Anchor::kTop).Hidden(idx == 1 || saleRate <= 0));
}

// The id depends on the scene and must be set before Open, as the same dialog serves both.
void ItemShopPopup::ShowPopup() {
  popupID = GameUtils::IsLobbyScene() ? POPUP_DEFINE::POPUP_LOBBYITEMSHOP
                                      : POPUP_DEFINE::POPUP_INGAMEITEMSHOP;
  Open();
}

// Makes the dialog ready for a new order: `isItem` is still false after a successful purchase, and
// the old cards belong to whatever was sold last.
void ItemShopPopup::InitPopup() {
  Lift({.coins = true, .lives = true});
  buyItemIndex = -1;
  isItem = true;
  const bool isSold = FindWare(CurrentItem) != nullptr;
  titleText->text = isSold ? ItemName(CurrentItem) : "";
  description->text = isSold ? ItemDescription(CurrentItem) : "";
  ItemImage->name = isSold ? ImageManager::GetIconImage(CurrentItem) : "";
  ClearRows(*bundles);
  for (int idx = 1; const auto& [count, price, saleRate] : BundlesOf(CurrentItem)) {
    BundleCard(idx++, count, price, saleRate).AddTo(*bundles);
  }
}

void ItemShopPopup::BuyItem(int idx) {
  const auto offers = BundlesOf(CurrentItem);
  // The catalogue is read again at each tap, so the index is checked against the bundles of this
  // moment. An item that is not sold has none and stops here.
  if (!isItem || isTween || idx < 1 || idx > std::ssize(offers)) return;
  if (NetworkManager::IsOffLine()) return StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION);
  buyItemIndex = idx;
  const int price = offers[idx - 1].price;
  if (NetworkManager::userInfo()->coin < price) return GoToCoinShop(price);
  // Set before the request goes out, so that further taps are refused until OnItemBuyFailed or the
  // next InitPopup.
  isItem = false;
  NetworkManager::Instance()->ItemBuy(CurrentItem, idx, "normal",
                                      {this, &ItemShopPopup::OnItemBuySuccessed},
                                      {this, &ItemShopPopup::OnItemBuyFailed});
}

// Hands the same event data to the coin shop and the starter pack, so that both can tell which
// item and price led there.
void ItemShopPopup::GoToCoinShop(int price) {
  const bool isLobby = GameUtils::IsLobbyScene();
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  const Ref<LevelInfoPopup> levelInfo = LevelInfoPopup::Existing();
  const EventParams payload{
      {"FROM_WHERE", isLobby ? "Lobby Item Shop Popup" : "InGame Item Shop Popup"},
      {"PLAYER_LEVEL", player.game_level},
      {"LEVEL", isLobby && levelInfo ? levelInfo->GetCurrentLevel() : Globals().NowPlayLevel},
      {"CURRENT_COINS", player.coin},
      {"CURRENT_LIVES", player.life},
      {"TARGET_ITEM", CurrentItem},
      {"TARGET_PRICE", price}};
  PackageCoinShop::Instance()->setAppEventPayload(payload);
  StarterPackPopup::setAppEventPayload(payload);

  // FindWare cannot be null here, since BuyItem has already refused an item without bundles.
  const Shortage shortage = FindWare(CurrentItem)->shortage;
  Globals().CoinShopLocation = shortage.coinShopLocation;
  StepAsideFor(POPUP_DEFINE::POPUP_COINSHOP);
  NetworkManager::Instance()->CheckStarterPack(shortage.starterPackLocation);
}

void ItemShopPopup::OnItemBuySuccessed() {
  const Ware* ware = FindWare(CurrentItem);
  if (ware && buyItemIndex != -1) {
    LogInfo("CURRENT_ITEM : {0} {1}", ware->logName, CurrentItem);
    const GameVariables& tuning = LocalDataManager::var;
    // The number of flying pieces and their time come from the tuning table, not from the bundle's
    // count; the second card uses entry 1.
    const auto [count, seconds] = tuning.ItemShop.at(buyItemIndex - 1);
    GoodsEarnManager::Instance()->ShowEarnEffect(
        *node, Goods::TypeOfItem(CurrentItem), count,
        GameUtils::IsLobbyScene() ? tuning.ItemShopScaleLobby : tuning.ItemShopScaleInGame,
        fromPositions.at(buyItemIndex - 1)->WorldPosition(), this->*ware->target, seconds,
        GameConstant::EARN_GOODS_MOVE_AROUND_SPEED, tuning.ItemShopMoveSpeed);
  }
  Close();
}

// Orders are allowed again, so the player can retry after the connection dialog.
void ItemShopPopup::OnItemBuyFailed() {
  isItem = true;
  StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION);
}
