/*
 * Keeps the stack of open dialogs and derives from it the touch blocker, the shades, the lifted
 * counters and the displayed id. Popup calls Push and Remove, which change the stack and the id
 * and then settle the rest. The static calls add reasons of their own for the blocker, and
 * SettleBlocker joins them all into one answer. It only says whether the layer's shade should be
 * dark; OnLateFrame moves the alpha there frame by frame.
 */
#include "ui/popup_layer.h"

#include <algorithm>
#include <ranges>

#include "engine/clock.h"
#include "engine/draw/sprite.h"
#include "engine/input/touchable.h"
#include "engine/scene.h"
#include "engine/tween.h"
#include "ui/popup.h"

namespace {

constexpr Color kShade = Color::Hex(0x1a1038, 0.72f);
// OnLateFrame uses it too: a frame of 0.03 seconds changes the alpha by 0.2, so a full fade takes
// five of them.
constexpr float kFadeSeconds = 0.15f;

void Fade(Node& shade, float alpha) {
  TweenFade(shade, alpha, kFadeSeconds).SetEase(Ease::Linear).InRealTime();
}

class FadeIn final : public Component {
  void OnEnable() override {
    node->alpha = 0;
    Fade(*node, 1);
  }
};

}  // namespace

void PopupLayer::OnCreate() {
  node->SetParent(CurrentScene().interface);
  node->fillsParent = true;
  node->sortingOrder = Layer::kPopups;
  // Made from back to front, so that the blocker covers the scene but not the dialogs.
  shade = node->AddChild("Shade");
  shade->fillsParent = true;
  shade->alpha = 0;
  shade->Add<Sprite>(kShade);
  blocker = node->AddChild("Blocker");
  blocker->SetActive(false);
  blocker->fillsParent = true;
  blocker->Add<Touchable>();
  popupRoot = node->AddChild("Popups");
  popupRoot->fillsParent = true;
  // What the last scene had on display is gone with it.
  POPUP_DEFINE::POPUP_STATE() = 0;
}

Node& PopupLayer::AddShade(Node& parent) {
  Node& shade = parent.AddChild("Blocker");
  shade.SetActive(false);
  shade.fillsParent = true;
  shade.Add<Sprite>(kShade);
  shade.Add<Touchable>();
  shade.Add<FadeIn>();
  return shade;
}

void PopupLayer::FadeOut(Node& shade) { Fade(shade, 0); }

void PopupLayer::TakeOverShade(float alpha) {
  const Ref<PopupLayer> layer = Existing();
  if (!layer) return;
  // A shade that is already darker keeps its alpha, and wasDimmed makes the next OnLateFrame hold
  // it instead of brightening.
  layer->shade->alpha = std::max(layer->shade->alpha, alpha);
  layer->wasDimmed = true;
}

bool PopupLayer::IsDim() { return Existing() && Existing()->shade->alpha > 0; }

void PopupLayer::ShowBlocker(bool show) {
  const Ref<PopupLayer> layer = show ? Instance() : Existing();
  if (!layer) return;
  layer->isHeld = show;
  // Cleared in both cases, so after a hide only a waiting request or an open dialog can still keep
  // the blocker up.
  layer->isKeptForQueue = false;
  layer->SettleBlocker();
}

void PopupLayer::BlockForRequest(bool isWaiting) {
  const Ref<PopupLayer> layer = isWaiting ? Instance() : Existing();
  if (!layer) return;
  // A flag of its own, so the end of a request does not lower a blocker that is up for another
  // reason.
  layer->isRequestWaiting = isWaiting;
  layer->SettleBlocker();
}

bool PopupLayer::IsBlockerShown() { return Existing() && Existing()->blocker->IsActiveSelf(); }

void PopupLayer::OnLateFrame() {
  const float change = UnscaledDeltaTime() / kFadeSeconds;
  // A dialog may follow in the next frame, and until then the light must not flicker.
  const bool mayBrighten = !std::exchange(wasDimmed, isDimmed);
  if (isDimmed || mayBrighten) shade->alpha = Clamp01(shade->alpha + (isDimmed ? change : -change));
  // The queue may have run empty without opening anything.
  if (!POPUP_DEFINE::IsEmpty()) return;
  // FrontId skips a dialog that is not modal while ids wait, so here such a dialog gets the
  // display back.
  if (!POPUP_DEFINE::IsDisplayed()) POPUP_DEFINE::POPUP_STATE() = FrontId();
  if (std::exchange(isKeptForQueue, false)) SettleBlocker();
}

void PopupLayer::Push(Popup& dialog) {
  // A dialog that is opened again moves to the top instead of standing in the stack twice.
  std::erase(stack, Ref<Popup>(&dialog));
  stack.emplace_back(&dialog);
  dialog.node->SetAsLastSibling();
  // From here the dialog itself keeps the blocker up. An older hold left in place would outlast
  // it.
  if (dialog.needsBlocker) isHeld = isKeptForQueue = false;
  // Without an id, a dialog over 3 leaves the state at 3; on a free screen it sets -1.
  if (dialog.HasId() || !POPUP_DEFINE::IsDisplayed()) {
    POPUP_DEFINE::POPUP_STATE() = dialog.popupID;
  }
  // Goes first because it drops dead entries, and SettleCounters reads the last entry unchecked.
  SettleBlocker();
  SettleCounters();
}

void PopupLayer::Remove(const Popup& dialog) {
  std::erase_if(stack, [&](const Ref<Popup>& open) { return open.Get() == &dialog; });
  // Bridges the gap until the next queued dialog opens.
  if (dialog.needsBlocker) isKeptForQueue = !POPUP_DEFINE::IsEmpty();
  if (dialog.HasId() || POPUP_DEFINE::POPUP_STATE() == Popup::kNoPopupId) {
    POPUP_DEFINE::POPUP_STATE() = FrontId();
  }
  SettleBlocker();
  SettleCounters();
}

// A dialog that is not modal lets the queue be served over it.
int PopupLayer::FrontId() const {
  int front = 0;
  // With 3 at the bottom and two dialogs without an id above it, the walk passes -1 twice and ends
  // at 3. Without the 3 it ends at -1, and an empty stack gives 0.
  for (const Ref<Popup>& dialog : stack | std::views::reverse) {
    if (!dialog || (!dialog->isModal && !POPUP_DEFINE::IsEmpty())) continue;
    front = dialog->popupID;
    if (dialog->HasId()) break;
  }
  return front;
}

// The layer's shade lies behind all dialogs, so one that covers another brings its own.
void PopupLayer::SettleBlocker() {
  // Must come before the checks below, which dereference each entry.
  std::erase_if(stack, [](const Ref<Popup>& dialog) { return !dialog; });
  const bool isUp = isHeld || isRequestWaiting || isKeptForQueue ||
                    std::ranges::any_of(stack, [](const auto& open) { return open->needsBlocker; });
  blocker->SetActive(isUp);
  isDimmed = isUp;
  // Of two modal dialogs, the lower leaves its own shade off and relies on the layer's, and the
  // upper turns its own on to darken the lower.
  bool coversAnother = false;
  for (const Ref<Popup>& dialog : stack) {
    isDimmed |= dialog->isModal;
    dialog->shade->SetActive(dialog->isModal && coversAnother);
    coversAnother |= dialog->isModal || dialog->needsBlocker;
  }
}

void PopupLayer::SettleCounters() const {
  OnLiftChange(stack.empty() ? LiftedCounters{} : stack.back()->lifted);
}
