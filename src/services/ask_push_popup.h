// Asks the player for permission to send notifications.
#pragma once

#include "ui/popup_singleton.h"

class AskPushPopup final : public PopupSingleton<AskPushPopup> {
 public:
  enum class PopupType { NO_MORE_LIFE = 2 };

  AskPushPopup() : PopupSingleton(POPUP_DEFINE::POPUP_IOS_PUSH_ASK) {}

  PopupType popupType{};

 private:
  void Build() override { NotBuiltYet(); }
};
