/*
 * Checks how nodes get their sorting order, from the named table or from an overrider, and how a
 * canvas gets its size from the screen. Canvases read the table when they are added and follow
 * UpdateLayer afterwards, while the other two components act when the engine steps.
 */
#include "ui/sorting_orders.h"

#include <gtest/gtest.h>

#include "support/bare_engine.h"
#include "ui/order_in_layer_manager.h"

namespace {

TEST(SortingOrders, FollowTheTableAndThenTheirOwnKey) {
  BareEngine run;
  // The first of two equal names counts, and names are case sensitive, so "cards" below finds
  // nothing and gets -1.
  OrderInLayerManager::Instance()->data.listOrders = {{"Cards", 7}, {"Cards", 8}};
  Node &cards = run.AddNode(), &unknown = run.AddNode(), &late = run.AddNode();
  cards.Add<CanvasOrder>("Cards", cards);
  unknown.Add<CanvasOrder>("cards", unknown);
  // A target set after construction gets no order, not even from the later update.
  late.Add<CanvasOrder>("Cards", nullptr).target = late;
  EXPECT_EQ(cards.sortingOrder, 7);

  OrderInLayerManager::Instance()->UpdateLayer({"Cards", 20});
  EXPECT_EQ(cards.sortingOrder, 20);
  EXPECT_EQ(unknown.sortingOrder, -1);
  EXPECT_EQ(late.sortingOrder, std::nullopt);
  // The update reaches the canvases but leaves the table as it was.
  EXPECT_EQ(OrderInLayerManager::Instance()->GetOrderInLayer("Cards"), 7);
}

TEST(SortingOrders, AnOverriderHoldsItsTargetOnceItHasALayer) {
  BareEngine run;
  Node& node = run.AddNode();
  auto& overrider = node.Add<MeshRendererSortingOrderOverrider>();
  overrider.targetMeshRenderer = node;
  overrider.orderInLayer = 2;
  run.Step();
  EXPECT_EQ(node.sortingOrder, std::nullopt);
  overrider.layerName = "Popups";
  run.Step();
  EXPECT_EQ(node.sortingOrder, Layer::kPopups + 2);
}

TEST(SortingOrders, AScaledCanvasTakesTheScreensProportions) {
  BareEngine run;
  run.engine.SetScreenSize({1080, 1920});
  Node& node = run.AddNode();
  node.Add<CanvasScalerForOrthoCamera>(768);
  run.Step();
  EXPECT_EQ(node.size.x, 768);
  // The width is fixed at 768, and the height follows as 768 * 1920 / 1080 = 1365.333.
  EXPECT_NEAR(node.size.y, 1365.333, 0.01);
}

}  // namespace
