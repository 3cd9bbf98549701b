// Shows a level's goals and the start boosters before it is played.
#pragma once

#include "ui/popup_singleton.h"

class LevelInfoPopup final : public PopupSingleton<LevelInfoPopup> {
 public:
  LevelInfoPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LEVELINFO) {}

  void InitGoal(int level);

 private:
  void Build() override;
};
