/*
 * Turns the presses of a Touchable into a sinking and rising face, and its clicks into onClick. A
 * click is dropped while the button is disabled, its dialog is animating or a TapGuard above it
 * says so.
 */
#include "ui/widgets/push_button.h"

#include "engine/input/touchable.h"
#include "engine/tween.h"
#include "ui/audio_manager.h"
#include "ui/popup.h"
#include "ui/sound_common.h"
#include "ui/widgets/tap_guard.h"

namespace {

constexpr Vec2 kSunk{0.95f, 0.9f};
constexpr float kSinkSeconds = 0.06f;
constexpr float kRiseSeconds = 0.25f;

}  // namespace

void PushButton::OnCreate() {
  // The button itself sinks unless its maker sets another face.
  face = node;
  auto& touchable = node->GetOrAdd<Touchable>();
  touchable.onPress = {this, [this] { Sink(interactable); }};
  touchable.onRelease = {this, [this] { Sink(false); }};
  touchable.onClick = {this, &PushButton::Click};
}

void PushButton::SetInteractable(bool on) {
  // Disabling twice must stop here, or the grey picture and outline would be saved as the usable
  // ones.
  if (std::exchange(interactable, on) == on) return;
  if (!background) {
    face->alpha = on ? 1 : 0.5f;
    return;
  }
  if (on) {
    background->name = usablePicture;
  } else {
    usablePicture = background->name;
    SetHue(*background, Hue::Grey);
  }
  if (Text* label = face->GetInChildren<Text>()) {
    if (!on) usableOutline = label->style.outlineColor;
    label->style.outlineColor = on ? usableOutline : DarkOf(Hue::Grey);
  }
}

void PushButton::Click() {
  const Popup* dialog = node->GetInParents<Popup>();
  if (!interactable || (dialog && dialog->isTween && !worksWhileAnimating)) return;
  const TapGuard* guard = node->GetInParents<TapGuard>();
  if (guard && guard->IgnoresTaps()) return;
  // Read before the handler runs, since that may destroy this button.
  const bool clicks = !isSilent;
  onClick();
  // Many handlers make the sound themselves.
  if (clicks) AudioManager::PlayEffect(SoundCommon::BUTTON_CLICK, true);
}

void PushButton::Sink(bool down) {
  if (std::exchange(isDown, down) == down) return;
  // A press during the rise keeps the old rest scale; the face is then only part of the way back.
  if (down && !motion.IsPlaying()) restScale = face->scale;
  motion.Kill();
  motion = down ? TweenScale(*face, restScale * kSunk, kSinkSeconds)
                : TweenScale(*face, restScale, kRiseSeconds).SetEase(Ease::OutBack);
  motion.InRealTime();
}
