/*
 * Every change goes through Set, which stores and shows the new state, then switches off the rest
 * of the group, and tells its own listener last.
 */
#include "ui/widgets/toggle_button.h"

#include "engine/node.h"

void ToggleButton::Tap() {
  if (!isOn || !node->GetInParents<ToggleGroup>()) SetIsOn(!isOn);
}

void ToggleButton::Set(bool on, bool notify) {
  if (std::exchange(isOn, on) == on) return;
  ShowState();
  const ToggleGroup* group = node->GetInParents<ToggleGroup>();
  // Only switching on reaches out to the others; their Set(false) stops here, so the calls do not
  // go round.
  if (on && group) SwitchOffOthers(*group->node, notify);
  if (notify) onValueChanged(on);
}

void ToggleButton::SwitchOffOthers(const Node& branch, bool notify) {
  ToggleButton* other = branch.Get<ToggleButton>();
  if (other && other != this) other->Set(false, notify);
  // By index, since a listener may add nodes.
  for (std::size_t i = 0; i < branch.Children().size(); ++i) {
    SwitchOffOthers(*branch.Children()[i], notify);
  }
}

void ToggleButton::ShowState() {
  offLook->SetActive(!isOn);
  onLook->SetActive(isOn);
}
