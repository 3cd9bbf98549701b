// Announces, in the lobby, the item that the last level's tutorial has introduced.
#pragma once

#include "ui/popup_singleton.h"

class ItemReveal;

class ItemUnLockPopup final : public PopupSingleton<ItemUnLockPopup> {
 public:
  ItemUnLockPopup() : PopupSingleton(POPUP_DEFINE::POPUP_ITEMUNLOCK) {}

 private:
  void Build() override;
  void InitPopup() override;

  Ref<ItemReveal> reveal;
  Ref<Text> itemName;
  Ref<Text> itemDescription;
};
