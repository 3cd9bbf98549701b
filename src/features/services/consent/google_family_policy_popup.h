// Asks how old the player is. The age can be typed or tapped in, and none is suggested.
#pragma once

#include "features/services/consent/consent_popup.h"

class TextField;

class GoogleFamilyPolicyPopup final : public ConsentPopup<GoogleFamilyPolicyPopup> {
 public:
  void ShowPopup(Callback<int> onAge);

 private:
  void Build() override;
  void InitPopup() override;

  Widget Keypad();
  void Enter(const std::string& age);
  void OnAgeInputUpdate(const std::string& age);
  void OnClickAccept();

  Ref<TextField> ageInput;
  Ref<Node> goAcceptButton;
  Ref<Node> hint;
  Callback<int> onCloseCallBack;
};
