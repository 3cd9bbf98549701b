// Dims the scene and explains the item while the player aims it.
#pragma once

#include "core/singleton.h"

class ItemUsePopup final : public Singleton<ItemUsePopup> {
 public:
  void ShowPopup(int idx);
  void Close();
};
