// The timed sale of special packs.
#pragma once

#include <string>

#include "core/records/shop_records.h"
#include "core/singleton.h"
#include "engine/event.h"

// A forward declaration is enough, as the header only names Picture inside a shared_ptr.
class Picture;

// A singleton whose node is kept across scenes, so its counters and flags carry over from one
// scene to the next.
class EventSaleManager final : public Singleton<EventSaleManager> {
 public:
  void StartUp();
  bool IsPlayCountReachToShowPopup() const;
  void ResetPlayCount();
  void AssignButtonImage(Callback<std::shared_ptr<const Picture>> setter);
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
  // Initialize takes none of these four strings, so they have to be assigned directly.
  std::string Url;
  std::string TitleImageName;
  std::string BGImageName;
  std::string ButtonImageName;

  bool isShowThisSession = false;
  Event<int> OnRemainTimeChange;

 private:
  void OnCreate() override;
};
