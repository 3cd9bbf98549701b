/*
 * Shows the three steps of the one-clear event with their boosters, a bar that reaches to the
 * player's step, and the time left. InitPopup fills everything from the shared event object and
 * subscribes to its remaining time, and OnClosed ends that subscription. If a step-up is waiting
 * to be shown, the bar first goes back one step and then runs forward.
 */
#include "features/events/one_clear/one_clear_popup.h"

#include <algorithm>

#include "core/game_utils.h"
#include "engine/tween.h"
#include "features/events/newest_level.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/events/one_clear/ui_one_clear_slot.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"
#include "ui/widgets/progress_bar.h"

namespace {

// By step: to the marks under the first two hats, and to the end.
constexpr std::array aryStepSliderValues{0.f, 0.17f, 0.5f, 1.f};
// A slot's width of 192 plus the row's gap of 12, so the marks at -204, 0 and 204 sit under the
// slots' centres.
constexpr float kSlotPitch = 204;
constexpr float kSliderSeconds = 0.5f;

}  // namespace

void OneClearPopup::Build() {
  const Widget slots = Row().Gap(12);
  const Widget track = Stack(Bar(Hue::Pink).As(slider)).Stretch().Height(60);
  for (int i = 0; i < std::ssize(stepSlots); ++i) {
    slots.With(UIOneClearSlot::Make(i + 1).As(stepSlots[i]));
    track.With(Stack(Outlined(Verbatim(std::to_string(i + 1)), 32))
                   .On(InHue("ui/round", Hue::Purple))
                   .Size(62, 62)
                   .At(Anchor::kCenter, {kSlotPitch * static_cast<float>(i - 1), 0}));
  }
  Panel("Popup_Title_One_Clear", Hue::Pink,
        Column(Counter("icons/clock", 300).As(txtRemain), Paragraph("One_Clear_Explain"), slots,
               track, Caption("One_Clear_Warning"),
               Button("Button_Play", Hue::Green, &OneClearPopup::GoToCurrentLevel))
            .Gap(16));
}

void OneClearPopup::InitPopup() {
  OneClearBoosterInfo& event = *Globals().oneClearInfo;
  event.remainTime.Subscribe(this, &OneClearPopup::SetRemainTime);
  const int step = std::clamp(event.step.Get(), 0, OneClearBoosterInfo::kMaxStep);
  for (int i = 0; i < std::ssize(stepSlots); ++i) {
    stepSlots[i]->SetActiveFX(i + 1 == step);
    // Rewards are looked up by their step number, not by position, so the server's list may come
    // in any order or with gaps. A step that is not found is logged and its slot is not filled.
    const auto info = std::ranges::find(event.rewardInfo, i + 1, &OneClearBoosterRewardInfo::step);
    if (info != event.rewardInfo.end()) {
      stepSlots[i]->Initialize(*info);
    } else {
      LogError("[Error] OneClearPopup step{} reward information not found!!", i + 1);
    }
  }
  // A tween still running on the bar would overwrite the value set next.
  KillTweens(slider);
  slider->value = aryStepSliderValues[step];
  // The exchange clears the flag as it reads it, so the celebration plays once. The test for step
  // 1 or more comes first because ShowStepUpFX indexes with step - 1.
  if (step >= 1 && event.stepUp.isStepUp && std::exchange(event.stepUp.showPopupStepUp, false)) {
    ShowStepUpFX(step);
  }
}

void OneClearPopup::OnClosed() { Globals().oneClearInfo->remainTime.Unsubscribe(this); }

void OneClearPopup::SetRemainTime(int seconds) {
  txtRemain->text = GameUtils::SecToDHMS(std::max(seconds, 0));
}

void OneClearPopup::ShowStepUpFX(int step) {
  // For step 2 the bar jumps back to 0.17 and runs to 0.5 in half a second, while the slot's own
  // effects wait until it has nearly arrived.
  slider->value = aryStepSliderValues[step - 1];
  TweenValue(slider, slider->value, aryStepSliderValues[step], kSliderSeconds, [this](float value) {
    slider->value = value;
  }).SetEase(Ease::InOutQuad);
  stepSlots[step - 1]->ActivateStepUpFX();
  AudioManager::PlayEffect(SoundCommon::ONE_CLEAR_STEP_UP);
}

void OneClearPopup::GoToCurrentLevel() {
  QueueNewestLevel();
  Close();
}
