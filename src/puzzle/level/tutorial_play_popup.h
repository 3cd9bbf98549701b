// A page that explains an obstacle with a little film. The first three pages are steps of a
// tutorial, which goes on when they close; the others are the treasure hunt's help.
#pragma once

#include <array>

#include "engine/timer.h"
#include "ui/popup_singleton.h"

class TutorialPlayPopup final : public PopupSingleton<TutorialPlayPopup> {
 public:
  TutorialPlayPopup() : PopupSingleton(POPUP_DEFINE::POPUP_PLAYTUTORIAL) {}

  void ShowPopup() { Open({.blocker = false}); }
  void Close() override;

  // 1 jack-in-the-box, 2 hidden toys, 3 boats, 4 shields, 5 paint, 6 paint and then shields.
  int tutoIDX = 0;
  // The player has asked for the page, and so need not wait to close it.
  bool isShowButton = false;

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;

  void Explain(int page);
  void RecordHelpView();
  void CLickNextTutoButton();
  void ClickPrevTutoButton();
  void Slide(int fromPage, int toPage, float direction);
  Routine CloseTutoAni();

  std::array<Ref<Node>, 5> films;  // By page, from 1.
  Ref<Text> descriptionText;
  Ref<Node> NextButton;
  Ref<Node> RightButton;
  Ref<Node> LeftButton;
  Subscription buttonAppears;
  bool isShowButtonAni = false;
  bool isTutoMove = false;
};
