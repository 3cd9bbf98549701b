// Suggests a start booster to a player who keeps failing and is down to their last life: one that
// they own, or else one to buy. The level-start dialog that follows has it selected. It serves
// the lobby as well as a level.
#pragma once

#include "ui/popup_singleton.h"

class ItemReveal;

class InGameItemRecommedPopup final : public PopupSingleton<InGameItemRecommedPopup> {
 public:
  InGameItemRecommedPopup() : PopupSingleton(POPUP_DEFINE::POPUP_ITEMRECOMMEND) {}

  // Queues the level-start dialog, with this one ahead of it if it is due.
  static void QueueRetry();

  // Declines.
  void Close() override;
  void ItemUseButton();
  void ItemBuyButton();

 private:
  void Build() override;
  void InitPopup() override;
  void OnItemBuySuccessed();
  void SelectAndClose();

  Ref<ItemReveal> reveal;
  Ref<Text> itemName;
  Ref<Text> itemDescription;
  Ref<Node> UseButtonObj;
  Ref<Node> BuyButtonObj;
  Ref<Text> coinText;
  // Remembered over a visit to the coin shop; 0 for none.
  int currentItem = 0;
};

using LobbyItemRecommedPopup = InGameItemRecommedPopup;
