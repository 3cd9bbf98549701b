/*
 * Builds one goal and keeps its number and its check mark in step. Each new count passes through
 * Write, which holds it at zero or above and chooses between number and mark. Show adds the sound
 * and the growing mark when the count first reaches zero, and CountDown pops the slot before that.
 */
#include "puzzle/level/goal_slot.h"

#include <algorithm>

#include "engine/tween.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"
#include "ui/theme.h"

namespace {

constexpr float kLargestIcon = 82;
constexpr float kPopScale = 1.15f;
constexpr float kPopSeconds = 0.2f;
constexpr float kCheckSeconds = 0.35f;

}  // namespace

Widget GoalSlot::Make(std::string_view picture, int count, float width) {
  // A width of 100 gives an icon of 54 and leaves 46 for the number. At 168 the icon stops at 82,
  // leaving 86.
  const float iconSize = std::min(kLargestIcon, width * 0.54f);
  const float room = width - iconSize;
  const Widget row = Row().Named("Goal").Gap(0);
  GoalSlot& slot = row.GetNode().Add<GoalSlot>();
  row.With(Icon(picture, iconSize).As(slot.icon),
           Stack(Label().FontSize(iconSize * 0.55f).MaxWidth(room - 4).As(slot.label),
                 Icon("icons/check", std::min(room, 62.f)).Named("Met").As(slot.check))
               .Left()
               .Pad(2, 0, 0, 0)
               .Size(room, iconSize));
  // Write is called directly, so a goal that starts at zero shows its mark without sound or
  // animation.
  slot.Write(count);
  return row.Stretch(false);
}

void GoalSlot::CountDown() {
  Pop();
  Show(shown - 1);
}

void GoalSlot::Show(int count) {
  const bool wasMet = IsMet();
  Write(count);
  // Celebrates just the step from unmet to met, so repeating a zero stays silent.
  if (wasMet || !IsMet()) return;
  AudioManager::PlayEffect(SoundCommon::GOAL_COMPLETE);
  check->SetScale(0);
  TweenScale(*check, 1, kCheckSeconds).SetEase(Ease::OutBack);
}

void GoalSlot::Pop() {
  for (Node* part : {label->node, icon->node}) {
    TweenScale(*part, kPopScale, kPopSeconds).OnComplete(part, [part] {
      TweenScale(*part, 1, kPopSeconds);
    });
  }
}

void GoalSlot::Write(int count) {
  shown = std::max(count, 0);
  label->text = IsMet() ? "" : std::to_string(shown);
  check->SetActive(IsMet());
}
