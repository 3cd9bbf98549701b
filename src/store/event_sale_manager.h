// The timed sale of special packs.
#pragma once

#include <string>

#include "core/singleton.h"
#include "net/records/shop_records.h"

class EventSaleManager final : public Singleton<EventSaleManager> {
 public:
  void Initialize(const EventSaleExposeInfo& info,
                  const std::vector<EventSalePurchasedInfo>& purchases,
                  const std::vector<PackageList_Json>& packages);

  void IncreasePlayCount();
  bool IsEventOn() const;
  bool IsPurchasedAll() const;
  bool NeedToReward() const;
  std::string GetUserGroup() const;
  // Answers with every position bought so far, separated by commas.
  std::string AddPurchaseOrder(int position);

  int totalPlayCount = 0;
  std::string Url;
  std::string TitleImageName;
  std::string BGImageName;
  std::string ButtonImageName;

 private:
  void OnCreate() override;
};
