// The shop for coins and packages.
#pragma once

#include "core/singleton.h"
#include "engine/callback.h"

class PackageCoinShop final : public Singleton<PackageCoinShop> {
 public:
  void ShowPopup(const Action& onClose) {
    NotBuiltYet();
    onClose();
  }

  // Opens with every product showing.
  bool isShowAll = false;
};
