// Explains the gift mission and says what mood Dulcie is in. Nothing opens it yet.
#pragma once

#include <array>

#include "ui/popup_singleton.h"

class DailyMissionInfoPopup final : public PopupSingleton<DailyMissionInfoPopup> {
 public:
  DailyMissionInfoPopup() : PopupSingleton(POPUP_DEFINE::POPUP_DAILYMISSION_INFO) {}

  // Chooses the words for a player who meets the mission for the first time.
  bool isFirstInform = false;

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void UpdateRemainTime(int seconds);

  Ref<Sprite> dulcie;
  std::array<Ref<Node>, 3> goGifts;
  Ref<Text> txtDesc, txtRemainTime;
};
