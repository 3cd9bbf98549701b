// Says at which level teams open.
#pragma once

#include "ui/popup_singleton.h"

class TeamLockPopup final : public PopupSingleton<TeamLockPopup> {
 public:
  TeamLockPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TEAM_LOCK) {}

 private:
  void Build() override;
  void InitPopup() override;

  Ref<Text> joinText;
};
