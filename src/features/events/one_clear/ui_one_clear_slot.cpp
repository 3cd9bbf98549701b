/*
 * Builds and drives one card of the one-clear dialog: a hat above up to three boosters. Make lays
 * out the parts, Initialize fills the booster rows, and SetActiveFX sets the resting look.
 * ActivateStepUpFX comes after SetActiveFX, which switches the confetti off.
 */
#include "features/events/one_clear/ui_one_clear_slot.h"

#include "engine/pool.h"
#include "engine/tween.h"
#include "features/events/celebration.h"
#include "features/events/one_clear/hats.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "ui/image_manager.h"
#include "ui/ui_image_text_pair.h"

namespace {

constexpr const char* kStepUpEffect = "FX_OneClearStepUp";
// When the bar has arrived under the slot.
constexpr float kStepUpAt = 0.45f;

}  // namespace

Widget UIOneClearSlot::Make(int step) {
  // The template is shared by the slots, so only the first Make defines it.
  if (!HasTemplate(kStepUpEffect)) {
    DefineEffect(kStepUpEffect, {{.length = 1.6f, .layers = Confetti(kStepUpAt, 0.9f)}});
  }
  // Three rows of 72 and two gaps of 4, fixed so that cards with fewer boosters keep the same
  // height.
  const Widget items = Column().Gap(4).Height(3 * 72 + 8);
  const Widget crown = Stack().Size(150, 140);
  const Widget widget = Card(Column(crown, Divider(), items).Gap(8));
  auto& slot = widget.GetNode().Add<UIOneClearSlot>();
  crown.With(Shining(Stack(), 200).At(Anchor::kCenter).As(slot.rays),
             Icon(InHue("events/hat", kHatHues.at(step - 1)), 132).As(slot.hat));
  slot.confetti = Instantiate(kStepUpEffect, crown.GetNode());
  for (auto& item : slot.rewardItems) items.With(Amount({}, {}, 72).FontSize(32).As(item).Hidden());
  return widget.Named(fmt::format("Step{}", step)).Width(192).As(slot.card);
}

void UIOneClearSlot::Initialize(const OneClearBoosterRewardInfo& info) {
  for (std::size_t i = 0; i < rewardItems.size(); ++i) {
    // Ids are one above the image index: id 3 shows image 2, while id 0 or a missing entry gives
    // -1 and hides the row. The count is read only after that test, so a short list is not
    // overrun.
    const int type = i < info.listID.size() ? info.listID[i] - 1 : -1;
    const bool isShown =
        type >= 0 && type < std::ssize(ImageManager::BoosterItemImage) && info.listCount[i] != 0;
    rewardItems[i]->node->SetActive(isShown);
    if (isShown) {
      rewardItems[i]->Init(ImageManager::BoosterItemImage[type],
                           fmt::format("x{}", info.listCount[i]));
    }
  }
}

void UIOneClearSlot::SetActiveFX(bool active) {
  card->name = active ? InHue("ui/card_lit", Hue::Yellow) : "ui/card";
  rays->SetActive(active);
  confetti->SetActive(false);
}

void UIOneClearSlot::ActivateStepUpFX() {
  // Switched on at once, because kStepUpAt is already built into the effect; the tweens below get
  // the same delay one by one.
  confetti->SetActive(true);
  PopOut(*rays, kStepUpAt);
  TweenPunchScale(*hat, 0.5f, 0.6f).SetDelay(kStepUpAt);
  for (const auto& item : rewardItems) TweenPunchScale(*item->node, 0.3f, 0.5f).SetDelay(kStepUpAt);
}
