// The offers that are shown on the way to the coin shop.
#pragma once

class ShowBeforeCoinshop {
 public:
  bool IsBeforePopupExist() const;
  bool IsBeforePopupsPushed() const;
  void ResetPushBeforePopupFlag();
  void PushBeforePopups();
};
