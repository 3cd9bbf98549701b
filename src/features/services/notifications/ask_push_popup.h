// Explains why the game would like to send notifications, before the system asks for permission.
// Every way out but Yes declines.
#pragma once

#include "features/services/notifications/ui_ask_push.h"
#include "ui/popup_singleton.h"

class AskPushPopup final : public PopupSingleton<AskPushPopup> {
 public:
  using Type = UIAskPush::Moment;

  AskPushPopup() : PopupSingleton(POPUP_DEFINE::POPUP_IOS_PUSH_ASK) {}

  void Close() override { Answer(false); }

  // Set by whoever opens it.
  Type popupType = Type::LEVEL_CLEAR;

 private:
  void Build() override;
  void InitPopup() override { ui->Show(popupType); }
  void Answer(bool isAllowed);

  Ref<UIAskPush> ui;
};
