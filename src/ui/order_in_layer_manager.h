// Sorting orders by name, so that things which belong to one level of the picture share a number
// that is written down once.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/singleton.h"
#include "engine/event.h"

struct OrderKVP {
  std::string key;
  int order = 0;
};

struct OrderInLayerData {
  std::vector<OrderKVP> listOrders;
};

class OrderInLayerManager final : public Singleton<OrderInLayerManager> {
 public:
  static constexpr int kUnknownOrder = -1;

  // The first entry with exactly that key counts.
  int GetOrderInLayer(std::string_view key) const;

  Subscription SubscribeOrderChanged(Callback<const OrderKVP&> OnChange);
  void UnsubscribeOrderChanged(const Owner& owner);
  // Moves everything that names the entry's key. The table stays as it is.
  void UpdateLayer(const OrderKVP& kvp) const;

  // Starts out with the scene's layers.
  OrderInLayerData data;

 private:
  void OnCreate() override;

  Event<const OrderKVP&> OnChangeSubscribes;
};
