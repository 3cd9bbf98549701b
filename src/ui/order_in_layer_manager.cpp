/*
 * Keeps a table of layer names and their sorting orders, filled in OnCreate from the scene's layer
 * constants. A change is only announced: UpdateLayer hands the entry to the subscribers, and a
 * later lookup still gives the order from the table.
 */
#include "ui/order_in_layer_manager.h"

#include <algorithm>

#include "engine/scene.h"

void OrderInLayerManager::OnCreate() {
  data.listOrders = {
      {"Backdrop", Layer::kBackdrop},   {"World", Layer::kWorld},
      {"Interface", Layer::kInterface}, {"AboveInterface", Layer::kAboveInterface},
      {"Popups", Layer::kPopups},       {"AbovePopups", Layer::kAbovePopups},
      {"Overlay", Layer::kOverlay},
  };
}

int OrderInLayerManager::GetOrderInLayer(std::string_view key) const {
  // Case counts, so "popups" does not find "Popups" and yields -1.
  const auto entry = std::ranges::find(data.listOrders, key, &OrderKVP::key);
  return entry != data.listOrders.end() ? entry->order : kUnknownOrder;
}

Subscription OrderInLayerManager::SubscribeOrderChanged(Callback<const OrderKVP&> OnChange) {
  return OnChangeSubscribes.Add(std::move(OnChange));
}

void OrderInLayerManager::UnsubscribeOrderChanged(const Owner& owner) {
  OnChangeSubscribes.Remove(owner);
}

void OrderInLayerManager::UpdateLayer(const OrderKVP& kvp) const { OnChangeSubscribes(kvp); }
