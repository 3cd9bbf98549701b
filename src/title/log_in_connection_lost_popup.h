// Tells a player at the title that signing in needs a connection, and that playing does not.
#pragma once

#include "ui/popup_singleton.h"

class LogInConnectionLostPopup final : public PopupSingleton<LogInConnectionLostPopup> {
 public:
  LogInConnectionLostPopup() : PopupSingleton(POPUP_DEFINE::POPUP_CONNECTION) {}

 private:
  void Build() override;
};
