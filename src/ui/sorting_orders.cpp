/*
 * Passes the orders that OrderInLayerManager holds by name on to nodes. A BaseOrder reads its
 * order once and then relies on change events, while the overrider asks again in each frame and so
 * needs no subscription.
 */
#include "ui/sorting_orders.h"

#include "engine/scene.h"
#include "ui/order_in_layer_manager.h"

void BaseOrder::OnCreate() {
  if (!key.empty() && Verification()) Initialize();
}

// The subscription ends with this component, as every callback does with its owner.
void BaseOrder::Initialize() {
  const Ref<OrderInLayerManager> manager = OrderInLayerManager::Instance();
  manager->SubscribeOrderChanged({this, &BaseOrder::OnLayerUpdate});
  order = manager->GetOrderInLayer(key);
  SetSortingOrder();
}

void BaseOrder::OnLayerUpdate(const OrderKVP& kvp) {
  if (kvp.key.empty() || !Verification() || kvp.key != key) return;
  order = kvp.order;
  SetSortingOrder();
}

void MeshRendererSortingOrderOverrider::OnFrame() {
  if (!targetMeshRenderer || layerName.empty()) return;
  targetMeshRenderer->sortingOrder =
      OrderInLayerManager::Instance()->GetOrderInLayer(layerName) + orderInLayer;
}

void CanvasScalerForOrthoCamera::SetScale() {
  // A width of 720 on a screen of 1080 by 1920 gives a height of 1280.
  node->size = {nativeWidth, nativeWidth / ScreenSize().x * ScreenSize().y};
  node->position = {0, 0, node->position.z};
}
