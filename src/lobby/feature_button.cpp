/*
 * Builds a lobby button and switches it between open, locked and marked. Make lays out all the
 * parts at once, the lock and the mark hidden, and the setters only toggle them. OnFrame reads
 * those same nodes to decide whether to write the lock's text and wiggle the picture, so their
 * visibility is the only record of the state.
 */
#include "lobby/feature_button.h"

#include "core/game_utils.h"
#include "engine/clock.h"
#include "ui/widgets/push_button.h"

namespace {

constexpr float kSide = 96;
constexpr float kCaptionWidth = 112;

}  // namespace

Widget FeatureButton::Make(std::string_view name, std::string_view picture, Hue hue, Wording words,
                           const Handler<>& onTap) {
  const Widget widget = Stack().Named(std::string(name)).Size(kSide, kSide + 14);
  auto& view = widget.GetNode().Add<FeatureButton>();
  // Caption and lock share this place, as SetLocked shows just one of them.
  const Vec2 captionPlace{0, -2};
  const Widget face = Stack(Icon(picture, 70).At(Anchor::kCenter, {0, 4}).As(view.image),
                            Outlined(std::move(words), 23)
                                .MaxWidth(kCaptionWidth)
                                .At(Anchor::kBottom, captionPlace)
                                .As(view.caption),
                            Stack(Icon("icons/lock", 44).At(Anchor::kCenter, {38, 84}),
                                  Outlined({}, 23).MaxWidth(kCaptionWidth).As(view.unlockText))
                                .At(Anchor::kBottom, captionPlace)
                                .As(view.lockSign)
                                .Hidden(),
                            Badge(Verbatim("!")).As(view.mark).Hidden());
  widget.With(face.On(InHue("ui/tile", hue)).Size(kSide, kSide).OnTap(onTap).As(view.button));
  // As has filled view.button in the statement above, so this must follow it.
  view.button->background = face.GetNode().Get<Sprite>();
  return widget;
}

void FeatureButton::SetLocked(bool locked, int level) {
  unlockLevel = level;
  button->SetInteractable(!locked);
  image->node->alpha = locked ? 0.5f : 1;
  caption->node->SetActive(!locked);
  lockSign->SetActive(locked);
  // Unlocking does not bring the mark back; the caller sets it again.
  if (locked) SetMarked(false);
}

void FeatureButton::ShowTime(int seconds) { caption->text = GameUtils::SecToDHMS(seconds); }

void FeatureButton::SetPicture(std::shared_ptr<const Picture> picture) {
  image->picture = std::move(picture);
}

void FeatureButton::OnFrame() {
  if (lockSign->IsActiveSelf()) unlockText->text = Tr("Popup_Title_Level_Info", unlockLevel);
  // A marked button wiggles for the first part of every two seconds.
  const auto beat = static_cast<float>(std::fmod(RealTime(), 2));
  // Falls from 1 to 0 over the first 0.7 seconds: at 0.35 it is 0.5, which limits the swing to 7
  // of the full 14. Clamp01 keeps it at 0 for the rest of the beat.
  const float strength = mark->IsActiveSelf() ? Clamp01(1 - beat / 0.7f) : 0;
  image->node->rotation = 14 * strength * std::sin(beat * 24);
}
