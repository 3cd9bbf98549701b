// Asks the player for permission to send notifications.
#pragma once

#include "ui/popup_singleton.h"

class AskPushPopup final : public PopupSingleton<AskPushPopup> {
 public:
  enum class Type { LEVEL_CLEAR, LAST_LEVEL_CLEAR, NO_MORE_LIFE };

  AskPushPopup() : PopupSingleton(POPUP_DEFINE::POPUP_IOS_PUSH_ASK) {}

  Type popupType = Type::LEVEL_CLEAR;

 private:
  void Build() override { NotBuiltYet(); }
};
