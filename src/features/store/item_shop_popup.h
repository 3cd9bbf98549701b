// Sells one kind of item or start booster for coins, in three bundles, in the lobby and in a level.
// A player who is short of coins is sent to the coin shop and comes back.
#pragma once

#include <array>

#include "ui/popup_singleton.h"

class ItemShopPopup final : public PopupSingleton<ItemShopPopup> {
 public:
  ItemShopPopup() : PopupSingleton(POPUP_DEFINE::POPUP_INGAMEITEMSHOP) {}

  void ShowPopup();
  // The bundles count from 1.
  void BuyItem(int idx);

  // Set by whoever opens it.
  int CurrentItem = 0;
  // Where bought items fly to, in the world.
  Vec3 move3Pos, ufoPos, turtlePos;
  Vec3 punchGunPos, sandShovelPos, crossDartPos, netGunPos, scissorsGunPos;

 private:
  void Build() override;
  void InitPopup() override;
  Widget BundleCard(int idx, int count, int price, int saleRate);
  void GoToCoinShop(int price);
  void OnItemBuySuccessed();
  void OnItemBuyFailed();

  int buyItemIndex = -1;
  // False while a purchase is on its way.
  bool isItem = true;
  Ref<Sprite> ItemImage;
  Ref<Text> description;
  Ref<Node> bundles;
  std::array<Ref<Node>, 3> fromPositions;
};

using LobbyItemShopPopup = ItemShopPopup;
