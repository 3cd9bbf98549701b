// Something to press. It sinks under the finger, clicks, and ignores taps while its dialog
// animates.
#pragma once

#include <string>

#include "engine/callback.h"
#include "engine/component.h"
#include "engine/tween.h"

class Sprite;

class PushButton final : public Component {
 public:
  // A button that cannot be used turns grey.
  void SetInteractable(bool on);
  bool IsInteractable() const { return interactable; }
  void Click();

  Action onClick;
  Ref<Node> face;  // What sinks; the button's own node unless set.
  Ref<Sprite> background;
  bool isSilent = false;
  bool worksWhileAnimating = false;
  bool popsIn = false;  // One of a dialog's main buttons, which arrive one after another.

 private:
  void OnCreate() override;
  void Sink(bool down);

  bool interactable = true;
  std::string usablePicture;
  Color usableOutline;
  Vec2 restScale{1, 1};
  bool isDown = false;
  Tween motion;
};
