// Tells the player that a purchase did not go through: either the store has charged nothing, or it
// has been paid and the goods will follow. Tells of a free gift that failed, too. It opens straight
// over the shop, outside the queue.
#pragma once

#include "ui/popup_singleton.h"

class IAPFailPopup final : public PopupSingleton<IAPFailPopup> {
 public:
  enum FailType { IAP, GameServer, Gift };

  IAPFailPopup() : PopupSingleton(kNoPopupId) {}

  void ShowPopup(FailType type);
  void OnClose();
  void Close() override { OnClose(); }

 private:
  void Build() override;

  Ref<Text> txtDesc;
};
