// Offers that the server aims at a group of players.
#pragma once

#include <vector>

#include "core/records/shop_records.h"

namespace OptimoveTargeting {

class Manager {
 public:
  bool IsPopupShowed() const;
  void ShowPopup();
  bool IsPlayCountReachToShowPopup() const;
  void ResetPlayCount();
  void Initialize(const OptimoveExposeInfo& info, const std::vector<PackageList_Json>& packages);

  bool IsPopupShowedOnSessionStart = false;
};

}  // namespace OptimoveTargeting
