// The offers that are shown on the way to the coin shop, each time it is asked for.
#pragma once

#include <vector>

#include "ui/popup_manager.h"

class ShowBeforeCoinshop {
 public:
  // An id that is there already keeps its place and its type.
  void AddPopup(int popupID, USE_POPUP_TYPE type);
  void RemovePopup(int popupID);
  bool IsExist(int popupID) const;
  bool IsBeforePopupExist() const { return !listPopupID.empty(); }

  // Queues the coin shop, and over it the offers that belong in this scene.
  void PushBeforePopups();
  bool IsBeforePopupsPushed() const { return isPushBeforePopups; }
  void ResetPushBeforePopupFlag() { isPushBeforePopups = false; }

 private:
  std::vector<PopupInfo> listPopupID;
  bool isPushBeforePopups = false;
};
