// The shop for coins and packages.
#pragma once

#include "analytics/event_params.h"
#include "core/singleton.h"
#include "engine/callback.h"

class PackageCoinShop final : public Singleton<PackageCoinShop> {
 public:
  void setAppEventPayload(const EventParams& /*payload*/) { NotBuiltYet(); }
  void ShowPopup(const Action& onClose) {
    NotBuiltYet();
    onClose();
  }

  // Opens with every product showing.
  bool isShowAll = false;
};
