// A control that is on or off: a check box, a switch or a tab. Under a ToggleGroup only one is on
// at a time, and a tap cannot switch that one off.
#pragma once

#include "engine/component.h"
#include "engine/event.h"

class ToggleGroup final : public Component {};

class ToggleButton final : public Component {
 public:
  ToggleButton(Ref<Node> offLook, Ref<Node> onLook)
      : offLook(std::move(offLook)), onLook(std::move(onLook)) {}

  bool IsOn() const { return isOn; }
  void SetIsOn(bool on) { Set(on, true); }
  void SetIsOnWithoutNotify(bool on) { Set(on, false); }
  void Tap();

  // Only when the value really changes.
  Event<bool> onValueChanged;

 private:
  void OnCreate() override { ShowState(); }
  void Set(bool on, bool notify);
  void SwitchOffOthers(const Node& branch, bool notify);
  void ShowState();

  Ref<Node> offLook;
  Ref<Node> onLook;
  bool isOn = false;
};
