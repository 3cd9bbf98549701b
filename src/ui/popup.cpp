/*
 * Takes a dialog through its life. OnCreate makes the shell and calls Build, which hangs the
 * content under Switch by way of Panel or Body. Open pushes the dialog on the layer, fills it,
 * lays it out and starts the animation that ends in TweenComp; CloseThen does the same towards
 * TweenCompClose. Both are guarded by isTween, which is set before an animation and cleared when
 * it ends.
 */
#include "ui/popup.h"

#include <algorithm>

#include "engine/input/touchable.h"
#include "ui/popup_tween.h"
#include "ui/widgets/box.h"
#include "ui/widgets/push_button.h"

namespace {

// The ribbon stands above the frame, so the frame sits a little low to look centred.
constexpr Vec2 kPanelOffset{0, -16};

// No hue maps to itself, so the ribbon always differs from the frame. A Hue without a case here
// gets pink.
Hue RibbonHueFor(Hue panel) {
  switch (panel) {
    case Hue::Blue:
    case Hue::Grey:
      return Hue::Pink;
    case Hue::Purple:
    case Hue::Green:
      return Hue::Orange;
    case Hue::Red:
    case Hue::Pink:
      return Hue::Purple;
    case Hue::Orange:
    case Hue::Yellow:
    case Hue::Cream:
      return Hue::Red;
    case Hue::Wood:
      return Hue::Green;
  }
  return Hue::Pink;
}

// Goes depth first, parent before children, so the slots fill in layout order. Buttons beyond the
// last free slot are left out.
void EnlistMainButtons(const Node& branch, PopupTween& tween) {
  const PushButton* button = branch.Get<PushButton>();
  if (button && button->popsIn) {
    const auto free = std::ranges::find_if(tween.Buttons, [](const auto& slot) { return !slot; });
    if (free != tween.Buttons.end()) *free = button->node;
  }
  for (const auto& child : branch.Children()) EnlistMainButtons(*child, tween);
}

}  // namespace

void Popup::OnCreate() {
  popupTween = node->Add<PopupTween>();
  Switch = node->AddChild("Switch");
  Switch->SetActive(false);
  Switch->fillsParent = true;
  shade = PopupLayer::AddShade(*Switch);
  guard = Switch->AddChild("Guard");
  guard->fillsParent = true;
  guard->Add<Touchable>();
  // Comes last, because Panel and Body write to popupTween and Switch.
  Build();
}

Widget Popup::Panel(Wording title, Hue hue, Widget content) {
  return Panel(std::move(title), hue, content, {});
}

Widget Popup::Panel(Wording title, Hue hue, Widget content, const PanelOptions& options) {
  const Widget sheet = Stack(content).Named("Sheet").On("ui/sheet").Pad(25, 40, 25, 30).Stretch();
  const Widget panel = Stack(sheet).On("ui/panel").As(frame).Pad(20, 44, 20, 40);
  panel.With(Ribbon(std::move(title), hue).At(Anchor::kTop, {0, -14}).As(ribbon).As(titleText));
  if (options.closeButton) {
    const Widget close = RoundButton("glyphs/close", Hue::Red,
                                     options.onClose ? options.onClose : &Popup::Close, 80);
    panel.With(close.Silent()
                   .Named("Close")
                   .At(Anchor::kTopRight, {-30, -22})
                   .As(popupTween->CloseButton));
  }
  SetPanelHue(hue);
  return Body(panel.Width(options.width).At(Anchor::kCenter, kPanelOffset));
}

// Buttons added to the content after this call are not enlisted.
Widget Popup::Body(Widget content) {
  Main = content.Named("Main").AddTo(*Switch);
  popupTween->MainBG = Main;
  EnlistMainButtons(*Main, *popupTween);
  return content;
}

void Popup::SetPanelHue(Hue hue) {
  SetHue(*frame, hue);
  SetHue(*ribbon, RibbonHueFor(hue));
  titleText->style.outlineColor = DarkOf(RibbonHueFor(hue));
}

void Popup::ShowPopup(Action onClose) {
  // Returns before the handler is replaced, so a call during an animation cannot drop the one
  // already waiting.
  if (isTween) return;
  OnCloseHandler = std::move(onClose);
  Open();
}

bool Popup::Open() { return Open({}); }

bool Popup::Open(Opening how) {
  if (isTween) return false;
  isTween = true;
  // Set before Push, which reads both needsBlocker and lifted.
  needsBlocker = how.blocker;
  lifted = {};
  PopupLayer::Instance()->Push(*this);
  guard->SetActive(isModal);
  Switch->SetActive(true);
  // As a callback, so that a dialog that fails to fill itself still opens and can be closed.
  Action(this, &Popup::InitPopup)();
  if (Main) Box::LayOutNow(*Main);
  const Action opened(this, &Popup::TweenComp);
  how.animated ? popupTween->ShowPopup(opened) : popupTween->ShowPopupimmediate(opened);
  return true;
}

void Popup::TweenComp() {
  // Cleared first, so that OnOpened may already close the dialog.
  isTween = false;
  OnOpened();
}

bool Popup::CloseThen(Action then) { return CloseThen(std::move(then), {}); }

bool Popup::CloseThen(Action then, Closing how) {
  if (isTween || !IsOpen()) return false;
  isTween = true;
  if (how.animated) PopupLayer::FadeOut(*shade);
  const Action closed(this, [this, then, how] { TweenCompClose(then, how); });
  how.animated ? popupTween->ClosePopup(closed) : closed();
  return true;
}

void Popup::TweenCompClose(const Action& then, const Closing& how) {
  isTween = false;
  Switch->SetActive(false);
  // Keep must act before Remove, or the blocker would drop for a moment when the queue is empty.
  // Hide must act after it, because Remove may keep the blocker up for the queue.
  if (how.blocker == Blocker::Keep && needsBlocker) PopupLayer::ShowBlocker(true);
  PopupLayer::Instance()->Remove(*this);
  if (how.blocker == Blocker::Hide) PopupLayer::ShowBlocker(false);
  if (how.displayed) POPUP_DEFINE::POPUP_STATE() = *how.displayed;
  // Copied, since OnClosed or the close's own action may open this dialog again with another
  // handler.
  const Action handler = OnCloseHandler;
  Action(this, &Popup::OnClosed)();
  then();
  handler();
}

void Popup::RaiseBlocker() {
  needsBlocker = true;
  PopupLayer::Instance()->SettleBlocker();
}

void Popup::Lift(LiftedCounters counters) {
  lifted = counters;
  PopupLayer::Instance()->SettleCounters();
}

Popup* Popup::Displayed() {
  for (const Ref<Popup>& dialog : PopupLayer::OpenDialogs()) {
    if (dialog && dialog->popupID == POPUP_DEFINE::POPUP_STATE()) return dialog.Get();
  }
  return nullptr;
}

void Popup::StepAsideFor(int otherPopupID) {
  if (isTween || !IsOpen()) return;
  // From an empty queue, 3 making way for 10 gives 3, 10, so 10 is shown and then 3. Both are
  // queued before the close, so that Remove finds ids waiting and keeps the blocker.
  POPUP_DEFINE::Add(popupID);
  POPUP_DEFINE::Add(otherPopupID);
  CloseThen({});
}
