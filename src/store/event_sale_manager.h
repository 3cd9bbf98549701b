// The timed sale of special packs.
#pragma once

#include <string>

#include "core/singleton.h"

class EventSaleManager final : public Singleton<EventSaleManager> {
 public:
  bool IsEventOn() const;
  bool IsPurchasedAll() const;
  bool NeedToReward() const;
  std::string GetUserGroup() const;
  // Answers with every position bought so far, separated by commas.
  std::string AddPurchaseOrder(int position);

  int totalPlayCount = 0;
};
