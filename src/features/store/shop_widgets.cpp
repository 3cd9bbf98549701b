#include "features/store/shop_widgets.h"

#include "engine/draw/particles.h"
#include "features/store/in_app_manager.h"

Widget PriceButton(std::string_view productID, const Handler<>& onTap) {
  return SmallButton(Verbatim(InAppManager::Instance()->GetProductMoneyString(productID)),
                     Hue::Green, onTap)
      .Named("Buy")
      .Width(160);
}

Widget CrossedOut(const Widget& label) {
  const Widget line = Widget("Line").Height(4).Stretch().Tint(BodyOf(Hue::Red)).Rotated(8);
  return Stack(label, line);
}

Widget Glittering(const Widget& treasure, float size, float sparks) {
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
