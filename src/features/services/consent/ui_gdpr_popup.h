// The form on which a player accepts the privacy policy: tick the box, then confirm. Whichever of
// the two is to be pressed next pulses.
#pragma once

#include <string>

#include "ui/widgets/widget.h"

class Pulse;
class PushButton;
class ToggleButton;

class UIGDPRPopup final : public Component {
 public:
  static Widget Make(const std::string& policyAddress, const Handler<>& onOK);

  // An empty text leaves the usual one.
  void SetDesc(const std::string& header, const std::string& footer);

 private:
  void OnToggleValueChange(bool isOn);

  Ref<Text> txtHeaer;
  Ref<Text> txtFooter;
  Ref<ToggleButton> ToggleAccept;
  Ref<PushButton> okButton;
  Ref<Pulse> acceptPulse;
  Ref<Pulse> okPulse;
};
