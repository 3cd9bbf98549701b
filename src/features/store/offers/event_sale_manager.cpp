/*
 * Answers questions about the sale with fixed values: the event is off, not all packages are
 * purchased, no reward is due and the dialog isn't called for. The group is "N/A", and a purchase
 * order holds just the position passed in. No method here reads or changes the counters, names or
 * flags.
 */
#include "features/store/offers/event_sale_manager.h"

#include "engine/log.h"
#include "engine/scene.h"

std::string EventSaleManager::GetUserGroup() const {
  NotBuiltYet();
  return "N/A";
}

std::string EventSaleManager::AddPurchaseOrder(int position) {
  NotBuiltYet();
  return std::to_string(position);
}

bool EventSaleManager::IsEventOn() const {
  NotBuiltYet();
  return false;
}

bool EventSaleManager::IsPurchasedAll() const {
  NotBuiltYet();
  return false;
}

bool EventSaleManager::NeedToReward() const {
  NotBuiltYet();
  return false;
}

void EventSaleManager::Initialize(const EventSaleExposeInfo&,
                                  const std::vector<EventSalePurchasedInfo>&,
                                  const std::vector<PackageList_Json>&) {
  NotBuiltYet();
}

// Keeps the manager's node, and so its public state, through scene changes.
void EventSaleManager::OnCreate() { KeepAcrossScenes(*node); }

void EventSaleManager::IncreasePlayCount() { NotBuiltYet(); }

void EventSaleManager::StartUp() { NotBuiltYet(); }

bool EventSaleManager::IsPlayCountReachToShowPopup() const {
  NotBuiltYet();
  return false;
}

void EventSaleManager::ResetPlayCount() { NotBuiltYet(); }

void EventSaleManager::AssignButtonImage(Callback<std::shared_ptr<const Picture>> /*setter*/) {
  NotBuiltYet();
}
