/*
 * Animates the parts of a dialog with tweens that are kept in `running`. Each public call first
 * completes what is left in that list. Opening and closing then start a routine that fills it
 * again and calls back after a fixed wait, while the immediate variant sets the final state and
 * calls back before it returns.
 */
#include "ui/popup_tween.h"

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "engine/tween.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kPopSeconds = 0.5f;
constexpr float kShrinkSeconds = 0.2f;
constexpr float kSlideSeconds = 0.5f;
constexpr float kPanelStartScale = 0.7f;
constexpr float kUnseenScale = 0.01f;
// The gaps shrink from 0.05 s to 0.02 s. The fifth button starts at 0.19 s and settles at 0.69 s,
// long after the callback at 0.2 s.
constexpr std::array kPopDelays{0.05f, 0.10f, 0.14f, 0.17f, 0.19f};
constexpr float kOpenSeconds = 0.2f;
constexpr float kFriendListStart = -100;

Tween PopIn(const Ref<Node>& part, float delay) {
  if (!part) return {};
  // Set at once and not by the tween, so that the part does not stand at full size during its
  // delay.
  part->SetScale(kUnseenScale);
  return TweenScale(*part, 1, kPopSeconds).SetEase(Ease::OutBounce).SetDelay(delay).InRealTime();
}

Tween Slide(const Ref<Node>& part, float to, Ease ease) {
  if (!part) return {};
  return TweenAnchorPosX(*part, to, kSlideSeconds).SetEase(ease).InRealTime();
}

float FriendListRest(float onLongScreen) { return Globals().isLongResolution ? onLongScreen : 69; }

}  // namespace

void PopupTween::ShowPopup(Action OnComplete) {
  Interrupt();
  StartRoutine(ShowTweenStart(std::move(OnComplete)));
}

void PopupTween::ShowPopupimmediate(Action OnComplete) {
  Interrupt();
  for (const Ref<Node>& part : Parts()) {
    if (part) part->SetScale(1);
  }
  if (slide1) slide1->position.x = 0;
  if (slide2) slide2->position.x = 0;
  if (FriendList) {
    FriendList->SetActive(true);
    FriendList->position = {0, FriendListRest(15)};
  }
  OnComplete();
}

void PopupTween::ClosePopup(Action OnComplete) {
  AudioManager::PlayEffect(SoundCommon::BUTTON_CLOSE_CLICK);
  Interrupt();
  StartRoutine(ShowTweenClose(std::move(OnComplete)));
}

Routine PopupTween::ShowTweenStart(Action OnComplete) {
  AudioManager::PlayEffect(SoundCommon::POPUP_OPEN);
  if (MainBG) {
    MainBG->SetScale(kPanelStartScale);
    running.push_back(TweenScale(*MainBG, 1, kPopSeconds).SetEase(Ease::OutExpo).InRealTime());
  }
  for (std::size_t i = 0; i < Buttons.size(); ++i)
    running.push_back(PopIn(Buttons[i], kPopDelays[i]));
  running.push_back(PopIn(CloseButton, kOpenSeconds));
  // Both start one screen width away from their rest at 0, and must be there before their tweens
  // are made.
  if (slide1) slide1->position.x = ScreenSize().x;
  if (slide2) slide2->position.x = -ScreenSize().x;
  running.push_back(Slide(slide1, 0, Ease::OutQuart));
  running.push_back(Slide(slide2, 0, Ease::OutQuart));
  if (FriendList) FriendList->SetActive(false);

  co_await WaitRealTime(kOpenSeconds);
  if (FriendList) {
    // Placed before it is switched on, so that it does not show at its old position first. Its
    // rise takes 1 s and begins just before the callback, so the list is still moving when the
    // caller carries on.
    FriendList->position = {0, kFriendListStart};
    FriendList->SetActive(true);
    running.push_back(TweenAnchorPos(*FriendList, {0, FriendListRest(0)}, 1)
                          .SetEase(Ease::OutQuart)
                          .InRealTime());
  }
  OnComplete();
}

Routine PopupTween::ShowTweenClose(Action OnComplete) {
  AudioManager::PlayEffect(SoundCommon::POPUP_CLOSE);
  if (FriendList) FriendList->SetActive(false);
  running.push_back(Slide(slide1, ScreenSize().x, Ease::InQuart));
  running.push_back(Slide(slide2, -ScreenSize().x, Ease::InQuart));
  if (MainBG)
    running.push_back(TweenScale(*MainBG, 0, kShrinkSeconds).SetEase(Ease::InBack).InRealTime());
  // As long as the longest tween that was started: with a slide, the panel has shrunk after 0.2 s
  // and the callback still waits for the slide to end at 0.5 s.
  co_await WaitRealTime(slide1 || slide2 ? kSlideSeconds : kShrinkSeconds);
  OnComplete();
}

// Unset parts are in the list too, so a caller has to check each one.
std::vector<Ref<Node>> PopupTween::Parts() const {
  std::vector<Ref<Node>> parts{MainBG, FriendList, slide1, slide2, CloseButton};
  parts.insert(parts.end(), Buttons.begin(), Buttons.end());
  return parts;
}

// The opening tweens outlast the opening, and would fight whatever comes next.
void PopupTween::Interrupt() {
  // The list is emptied before the first tween completes, so `running` can take new tweens without
  // upsetting this loop.
  for (const Tween& tween : std::exchange(running, {})) tween.Complete();
}
