// The timed sale of three packages, one of them free, with a premium draw for taking them all. It
// is filled at each game init, started by the lobby, and lasts for the run.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/records/shop_records.h"
#include "core/singleton.h"
#include "engine/event.h"

class Picture;

class EventSaleManager final : public Singleton<EventSaleManager> {
 public:
  using ImageSetter = Callback<std::shared_ptr<const Picture>>;

  static constexpr int kPackageCount = 3;
  static constexpr const char* KEY_PURCHASE_ORDER = "EVENTSALE_PURCHASE_ORDER";
  static constexpr const char* KEY_EVENT_SALE_REWARD = "EVENTSALE_NEED_REWARD";

  void Initialize(const EventSaleExposeInfo& info,
                  const std::vector<EventSalePurchasedInfo>& purchases,
                  const std::vector<PackageList_Json>& packages);
  // Only the first call of a run counts: a sale that is off then stays off.
  void StartUp();
  bool IsEventOn() const;

  void IncreasePlayCount();
  void ResetPlayCount() { playCount = 0; }
  bool IsPlayCountReachToShowPopup() const;

  // "N/A" for a package that the store does not sell.
  static std::string GetIAPBundleIDByPid(int pid);
  bool IsPurchased(int pid) const;
  bool IsPurchasedAll() const;
  // The last of the sale's packages makes the reward due, once for each sale and however long after
  // its end. Other packages are ignored.
  void RegistPurchasedItem(int pid);
  // Every package has been taken, and the draw for it not yet made.
  bool NeedToReward() const;
  void RewardComplete();

  std::string GetUserGroup() const;
  // Answers with every position bought so far, separated by commas.
  std::string AddPurchaseOrder(int position);

  // The listener hears of the seconds left at once, and then as they pass.
  Subscription SubscribeRemainTimeChangeEvent(const Callback<int>& listener);
  // The setter gets its picture at once, or when it arrives. It replaces one that still waits.
  void AssignButtonImage(ImageSetter setter) { button.Assign(std::move(setter)); }
  void AssignTitleImage(ImageSetter setter) { title.Assign(std::move(setter)); }
  void AssignBGImage(ImageSetter setter) { background.Assign(std::move(setter)); }

  std::string Url;
  std::string TitleImageName;
  std::string BGImageName;
  std::string ButtonImageName;

  std::vector<PackageList_Json> listEventSalePackages;
  int totalPlayCount = 0;
  bool isShowThisSession = false;

 private:
  struct Image {
    void Assign(ImageSetter setter);

    std::shared_ptr<const Picture> picture;
    ImageSetter waiting;
  };

  void OnCreate() override;
  bool Verification();
  void Load(Image& image, const std::string& name, int shownSize);
  void OnTick(int seconds);
  void UpdateGameData() const;

  bool isStartUp = false;
  bool isVerified = false;
  EventSaleExposeInfo exposeInfo;
  std::vector<EventSalePurchasedInfo> listPurchasedInfo;
  int playCount = 0;
  Image button, title, background;
  Event<int> notificationOnRemainTimerChange;
  Subscription countdown;
};
