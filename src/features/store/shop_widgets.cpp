/*
 * Builds the small pieces from which shops and offers are put together: price buttons, discount
 * bursts, lists of goods and glitter. Most are plain functions that return a Widget for the caller
 * to place. ShowingPrices is a routine instead, because the prices may arrive after the dialog has
 * opened.
 */
#include "features/store/shop_widgets.h"

#include "core/game_utils.h"
#include "engine/draw/particles.h"
#include "features/store/in_app_manager.h"
#include "features/store/products.h"

Widget PriceButton(std::string_view productID, const Handler<>& onTap) {
  return SmallButton(Verbatim(InAppManager::Instance()->GetProductMoneyString(productID)),
                     Hue::Green, onTap)
      .Named("Buy")
      .Width(160);
}

Routine ShowingPrices(Action show) {
  show();
  // If the prices were there from the start, the first call has shown them and a second is not
  // needed.
  if (InAppManager::Instance()->IsReady()) co_return;
  co_await WaitUntil([] { return InAppManager::Instance()->IsReady(); });
  show();
}

Widget DiscountBurst(std::string rate) {
  const Widget words =
      Column(Outlined(Verbatim(std::move(rate)), 44), Outlined("Shop_Off", 28).MaxWidth(100));
  return Stack(Icon("store/burst", 170), words.Gap(-14).Stretch(false)).Rotated(-10);
}

std::string GoodsCountText(RewardSlot slot) {
  // Medals show a bare number; other goods go through RewardCountToString, which words the count.
  return slot.id == Products::kMedals ? std::to_string(slot.count)
                                      : GameUtils::RewardCountToString(slot.count);
}

std::vector<Widget> PackageGoods(const std::vector<RewardSlot>& slots, float size) {
  std::vector<Widget> goods;
  for (const RewardSlot slot : slots) {
    // Medals have an icon of their own and do not go through GetItemIcon.
    const bool isMedals = slot.id == Products::kMedals;
    goods.push_back(Reward(isMedals ? "icons/medal" : GameUtils::GetItemIcon(slot.id),
                           GoodsCountText(slot), size));
  }
  return goods;
}

Widget CrossedOut(const Widget& label) {
  const Widget line = Widget("Line").Height(4).Stretch().Tint(BodyOf(Hue::Red)).Rotated(8);
  return Stack(label, line);
}

Widget Glittering(const Widget& treasure, float size, float sparks) {
  // Lengths scale with the treasure: a size of 100 gives an area of 80 by 70 and sparks of 12 to
  // 22.
  const ParticleRecipe glitter{.sprite = "icons/sparkle",
                               .rate = sparks,
                               .area = {size * 0.8f, size * 0.7f},
                               .life = {0.5f, 0.9f},
                               .size = {size * 0.12f, size * 0.22f},
                               .endScale = 0.2f,
                               .spin = {-60, 60}};
  return Stack(treasure, Widget("Glitter").At(Anchor::kCenter).Having<Particles>(glitter));
}

void ClearRows(Node& list) {
  for (const auto& row : list.Children()) row->SetActive(false);
  list.DestroyChildren();
}
