// The short transitions of a level: the goals before play, with a booster on offer now and then,
// the hand-over to the finale, and the pause before the dialog of a lost level.
#pragma once

#include "core/singleton.h"
#include "engine/callback.h"

class InGameStartBoosterAD;

class SlideManager final : public Singleton<SlideManager> {
 public:
  void ShowSlide_GameStart();
  // Closes the start slide now. However often it is asked to, the slide closes once.
  void OnClickSkipBooster();
  // Holds the start slide open until OnClickSkipBooster.
  void StopSlideWating();

  void ShowFinaleEffect();

  void ShowFailEffect();
  void SkipFailAnimation();

 private:
  void OnCreate() override;

  Routine showslideGameStart();
  static Routine Timer(float sec, Action OnFinish);
  static void ShowSliderPopup();
  static void CloseSliderPopup();
  bool OfferBooster();
  void WithdrawBooster();
  void ClosingSlider();
  void SetReadyToPlay();

  Routine startFailAnimation();
  void ShowFailDialog();

  Ref<Node> FailSkipObject;
  RoutineHandle slideWait;
  RoutineHandle failWait;
  Ref<InGameStartBoosterAD> boosterUI;
  bool isSlideOpen = false;
};
