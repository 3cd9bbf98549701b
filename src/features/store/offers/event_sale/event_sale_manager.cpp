/*
 * Holds the state of the sale and answers whether it is on. Initialize stores the server's data,
 * and StartUp then checks it, fetches three pictures and starts the countdown, so the Url and the
 * picture names have to be set before StartUp. OnTick lowers the remaining time and passes it to
 * the listeners. RegistPurchasedItem records packages as they are confirmed, and with the last one
 * marks the reward as due in the settings, where it outlives the run.
 */
#include "features/store/offers/event_sale/event_sale_manager.h"

#include <algorithm>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/scene.h"
#include "engine/timer.h"
#include "features/store/lives/life_manager.h"
#include "features/store/offers/show_before_coinshop.h"
#include "features/store/products.h"
#include "net/network_manager.h"
#include "net/picture_fetcher.h"
#include "platform/settings_store.h"
#include "ui/popup_define.h"

namespace {

constexpr int kFirstLevel = 16;
constexpr float kRetrySeconds = 30;
constexpr int kDialogWidth = 700;
constexpr const char* kNone = "N/A";

// The defaults serve a letter that kGroups doesn't list: the dialog every 2 plays, reported as
// "N/A". Groups f to h set their own interval but keep that report.
struct Group {
  std::string_view letter;
  int playsBetweenShowings = 2;
  const char* reportedAs = kNone;
};

constexpr Group kGroups[] = {{"a", 2, "1"},   {"b", 2, "2"}, {"c", 3, "3-1"}, {"d", 4, "3-2"},
                             {"e", 5, "3-3"}, {"f", 3},      {"g", 4},        {"h", 5}};

Group GroupOf(std::string_view letter) {
  const Group* group = std::ranges::find(kGroups, letter, &Group::letter);
  return group == std::end(kGroups) ? Group{} : *group;
}

SettingsStore& Settings() { return Service<SettingsStore>(); }

}  // namespace

void EventSaleManager::OnCreate() { KeepAcrossScenes(*node); }

void EventSaleManager::Initialize(const EventSaleExposeInfo& info,
                                  const std::vector<EventSalePurchasedInfo>& purchases,
                                  const std::vector<PackageList_Json>& packages) {
  exposeInfo = info;
  listPurchasedInfo = purchases;
  listEventSalePackages = packages;
  // A sale with a package still to take is a new one since the last draw. The first-run data lists
  // the packages, but no sale.
  const bool isSale = info.pack_remain_time > 0 || !purchases.empty();
  // Removing the key lets RegistPurchasedItem make a new reward due. Once all packages are taken
  // the key stays, since a 0 there stops a second reward.
  if (isSale && !IsPurchasedAll()) Settings().DeleteKey(KEY_EVENT_SALE_REWARD);
}

void EventSaleManager::StartUp() {
  // The order matters: the run's one attempt is used up first, and a sale without time left is
  // never verified, so it logs no errors.
  if (std::exchange(isStartUp, true) || exposeInfo.pack_remain_time <= 0 || !Verification()) return;
  Load(button, ButtonImageName, kOwnSize);
  Load(title, TitleImageName, kDialogWidth);
  Load(background, BGImageName, kDialogWidth);
  Globals().showBeforeCoinshop->AddPopup(POPUP_DEFINE::POPUP_EVENT_SALE,
                                         USE_POPUP_TYPE::LOBBY_ONLY);
  countdown = LifeManager::Instance()->CreateTimer({this, &EventSaleManager::OnTick});
}

bool EventSaleManager::Verification() {
  if (Url.empty()) {
    LogError("[EventSale] Integrity Check failed : url missing...");
  } else if (TitleImageName.empty()) {
    LogError("[EventSale] Integrity Check failed : title image name missing...");
  } else if (BGImageName.empty()) {
    LogError("[EventSale] Integrity Check failed : bg image name missing...");
  } else if (ButtonImageName.empty()) {
    LogError("[EventSale] Integrity Check failed : button Image name missing...");
  } else if (listEventSalePackages.size() != kPackageCount) {
    LogError("EventSale] Integrity Check failed : Not enough package need 3 but {}",
             listEventSalePackages.size());
  } else {
    isVerified = true;
  }
  return isVerified;
}

// A sale with every package taken stays on while its draw is due. At level 16, with 50 seconds
// left and the reward setting at 1, this is true; RewardComplete then ends it.
bool EventSaleManager::IsEventOn() const {
  return isVerified && NetworkManager::userInfo()->game_level >= kFirstLevel &&
         (!IsPurchasedAll() || NeedToReward()) && exposeInfo.pack_remain_time > 0;
}

// ---- The countdown and the pictures ----

void EventSaleManager::OnTick(int seconds) {
  // The clamp comes before the subtraction, so the result can be negative: 1 second left and a
  // tick of 5 give -4. Listeners have to cope with values below 0.
  exposeInfo.pack_remain_time = std::max(exposeInfo.pack_remain_time, 0) - seconds;
  UpdateGameData();
  notificationOnRemainTimerChange(exposeInfo.pack_remain_time);
  if (exposeInfo.pack_remain_time > 0) return;
  Globals().showBeforeCoinshop->RemovePopup(POPUP_DEFINE::POPUP_EVENT_SALE);
  LifeManager::KillTimer(countdown);
}

// The device's copy of the game data is what a start without a network goes by.
void EventSaleManager::UpdateGameData() const {
  GameDataManager::GameData()->ev_labor_expose_info = exposeInfo;
  GameDataManager::GameData()->ev_labor_purchase_list = listPurchasedInfo;
}

Subscription EventSaleManager::SubscribeRemainTimeChangeEvent(const Callback<int>& listener) {
  listener(exposeInfo.pack_remain_time);
  return notificationOnRemainTimerChange.Add(listener);
}

void EventSaleManager::Load(Image& image, const std::string& name, int shownSize) {
  // A null picture means the fetch failed, and the same load is tried again after 30 seconds,
  // without a limit. The reference to the image stays good because it is a member of this manager.
  const auto arrived = [this, &image, name, shownSize](std::shared_ptr<const Picture> picture) {
    image.picture = std::move(picture);
    if (image.picture) return image.waiting(image.picture);
    AfterRealTime(this, kRetrySeconds, [=, this, &image] { Load(image, name, shownSize); });
  };
  FetchAndKeepPicture(Url + "/" + name, name, shownSize, {this, arrived});
}

void EventSaleManager::Image::Assign(ImageSetter setter) {
  picture ? setter(picture) : void(waiting = std::move(setter));
}

// ---- Showing the dialog again ----

void EventSaleManager::IncreasePlayCount() {
  if (!IsEventOn()) return;
  ++playCount;
  ++totalPlayCount;
}

// Zero has to be excluded, as 0 is a multiple of any interval. Group "d" gets the dialog at plays
// 4, 8 and 12, unless ResetPlayCount starts the count again.
bool EventSaleManager::IsPlayCountReachToShowPopup() const {
  return IsEventOn() && !exposeInfo.group.empty() && playCount != 0 &&
         playCount % GroupOf(exposeInfo.group).playsBetweenShowings == 0;
}

std::string EventSaleManager::GetUserGroup() const { return GroupOf(exposeInfo.group).reportedAs; }

// ---- Purchases ----

std::string EventSaleManager::GetIAPBundleIDByPid(int pid) {
  const std::string product = Products::SalePackage(pid);
  return product.empty() ? kNone : product;
}

bool EventSaleManager::IsPurchased(int pid) const {
  return std::ranges::count(listPurchasedInfo, pid, &EventSalePurchasedInfo::pay_id) > 0;
}

// This is also true for an empty package list, which is why NeedToReward tests for that
// separately.
bool EventSaleManager::IsPurchasedAll() const {
  return std::ranges::all_of(
      listEventSalePackages, [this](int pid) { return IsPurchased(pid); }, &PackageList_Json::pid);
}

void EventSaleManager::RegistPurchasedItem(int pid) {
  if (std::ranges::count(listEventSalePackages, pid, &PackageList_Json::pid) == 0) return;
  // A package confirmed twice is listed once, but the steps below still run for it and must stay
  // harmless when repeated.
  if (!IsPurchased(pid)) listPurchasedInfo.push_back({.pay_id = pid});
  UpdateGameData();
  GameDataManager::Instance()->SaveTextFileFromJsonData();
  if (!IsPurchasedAll()) return;
  Settings().DeleteKey(KEY_PURCHASE_ORDER);
  // The last packages may be confirmed after the draw, which is then on record with a 0.
  if (!Settings().HasKey(KEY_EVENT_SALE_REWARD)) Settings().SetInt(KEY_EVENT_SALE_REWARD, 1);
}

bool EventSaleManager::NeedToReward() const {
  return !listEventSalePackages.empty() && IsPurchasedAll() &&
         Settings().GetInt(KEY_EVENT_SALE_REWARD) == 1;
}

void EventSaleManager::RewardComplete() {
  // With no time left IsEventOn turns false at once. The next tick goes below 0, tells the
  // listeners and stops the timer.
  exposeInfo.pack_remain_time = 0;
  Settings().SetInt(KEY_EVENT_SALE_REWARD, 0);
}

// With "0,2" stored, position 1 gives "0,2,1". The answer contains the new position even when it
// isn't stored.
std::string EventSaleManager::AddPurchaseOrder(int position) {
  std::string order = Settings().GetString(KEY_PURCHASE_ORDER);
  order += fmt::format("{}{}", order.empty() ? "" : ",", position);
  // Of a sale that has just ended with a repeated payment, nothing is kept.
  if (!IsPurchasedAll()) Settings().SetString(KEY_PURCHASE_ORDER, order);
  return order;
}
