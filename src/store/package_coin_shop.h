// The shop for coins and packages.
#pragma once

#include "core/singleton.h"

class PackageCoinShop final : public Singleton<PackageCoinShop> {
 public:
  // Opens with every product showing.
  bool isShowAll = false;
};
