// The policy library's dialog: a full date of birth, then the children's privacy policy to accept.
// Only whether the player is under thirteen is kept, and what was answered is not asked again.
#pragma once

#include <string>

#include "features/services/consent/consent_popup.h"

class DropDown;

namespace LUMO_UTIL {

class COPPAManager final : public ConsentPopup<COPPAManager> {
 public:
  // `pushLog` hears the status now and after each answer. With `isReset` the stored answers are
  // forgotten first.
  void Init(bool isReset, Callback<std::string> pushLog, Action checkComplete);
  // The months count from 1, and 0 stands for a month or a year that is not chosen yet.
  static int DaysIn(int month, int year);

 private:
  void Build() override;
  void setConnectorData() const;
  void setAgeInit();
  void setPolicyViewInit();
  void SetDayItem();
  int ChosenYear() const;
  void ClickAgeSetting();
  void ClickPolicyLink();
  void ClickPolicyOK();

  Ref<Node> _ageSettingPopupGO, _policyViewPopupGO;
  Ref<DropDown> _yearDropDown, _monthDropDown, _dayDropDown;
  int newestYear = 0;
  Action _checkComplete;
  Callback<std::string> _pushLog;
};

}  // namespace LUMO_UTIL
