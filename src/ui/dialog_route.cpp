/*
 * Finds the row of a popup id in a scene's table and calls its show or back function; the first
 * row with that id counts.
 */
#include "ui/dialog_route.h"

#include <algorithm>

#include "engine/log.h"

void ShowRoute(std::span<const DialogRoute> table, int popupID) {
  const auto route = std::ranges::find(table, popupID, &DialogRoute::id);
  // A missing row and one without a show function are treated alike.
  if (route != table.end() && route->show) {
    route->show(popupID);
  } else if (popupID != POPUP_DEFINE::POPUP_NONE) {
    LogWarning("[POPUP_QUEUE] This scene's table opens no dialog for id {}", popupID);
  }
  // The dialog before this one left the blocker up for it.
  if (!POPUP_DEFINE::IsDisplayed() && POPUP_DEFINE::IsEmpty()) PopupLayer::ShowBlocker(false);
}

void PassBackKey(std::span<const DialogRoute> table, int popupID) {
  const std::vector<Ref<Popup>>& open = PopupLayer::OpenDialogs();
  // Asked before the table, so popupID does not matter here.
  if (!open.empty() && open.back() && !open.back()->HasId()) return open.back()->OnBackKey();
  const auto route = std::ranges::find(table, popupID, &DialogRoute::id);
  if (route != table.end() && route->back) route->back();
}
