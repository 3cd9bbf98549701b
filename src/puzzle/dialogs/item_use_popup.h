// Dims the scene and explains the item while the player aims it. It is no dialog of the queue: the
// board stays live, and what the item can hit stands in front of the dimmer.
#pragma once

#include "core/singleton.h"

class ItemUsePopup final : public Singleton<ItemUsePopup> {
 public:
  void ShowPopup(int itemIdx);
  void Close();
  void CancelItem();

 private:
  void OnCreate() override;

  Ref<Node> Switch;
  Ref<Node> dimmer;
};
