// Tells the player, before they rejoin, that the next season asks less of them.
#pragma once

#include "ui/popup_singleton.h"

class LeagueNoticePopup final : public PopupSingleton<LeagueNoticePopup> {
 public:
  LeagueNoticePopup() : PopupSingleton(POPUP_DEFINE::POPUP_LEAGUE_NOTICE) {}

 private:
  void Build() override;
  void InitPopup() override;
  void OnClickOK() { Close(); }
};
