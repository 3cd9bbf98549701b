// The way every dialog pops in and out. A part that is not set is not animated. It runs in real
// time, so a dialog opens and closes also while the game stands still.
#pragma once

#include <array>
#include <vector>

#include "engine/callback.h"
#include "engine/component.h"
#include "engine/tween.h"

class PopupTween final : public Component {
 public:
  // Calls back after 0.2 s, while the parts are still settling.
  void ShowPopup(Action OnComplete = {});
  void ShowPopupimmediate(Action OnComplete = {});
  // Calls back after 0.2 s, or after 0.5 s if there is a slide.
  void ClosePopup(Action OnComplete = {});

  Ref<Node> MainBG;
  std::array<Ref<Node>, 5> Buttons;
  Ref<Node> FriendList;  // Anchored to the bottom of the screen, from where it rises.
  Ref<Node> slide1;      // Comes from the right.
  Ref<Node> slide2;      // Comes from the left.
  Ref<Node> CloseButton;

 private:
  Routine ShowTweenStart(Action OnComplete);
  Routine ShowTweenClose(Action OnComplete);
  std::vector<Ref<Node>> Parts() const;
  void Interrupt();

  std::vector<Tween> running;
};
