/*
 * Answers questions about the sale with fixed values after calling NotBuiltYet: the group is
 * "N/A", and all three yes-or-no questions get false.
 */
#include "store/event_sale_manager.h"

#include "engine/log.h"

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
