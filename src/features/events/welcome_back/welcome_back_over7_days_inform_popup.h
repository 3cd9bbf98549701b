// The welcome-back calendar: which of its three boxes are claimed, what the next one holds and when
// it can be opened.
#pragma once

#include <array>

#include "ui/popup_singleton.h"

class WelcomeBackOver7DaysInformPopup final
    : public PopupSingleton<WelcomeBackOver7DaysInformPopup> {
 public:
  WelcomeBackOver7DaysInformPopup()
      : PopupSingleton(POPUP_DEFINE::POPUP_WELCOMEBACK_OVER7DAYS_INFORM) {}

  // Does nothing for a player without a calendar.
  void ShowPopup();

 private:
  struct DayBox {
    Ref<Sprite> imgBox;
    Ref<Node> goCompletedIcon, goFxCompleted, goArrow;
    Ref<Text> txtDay;
  };

  void Build() override;
  static Widget DayCard(DayBox& box);
  void InitPopup() override;
  void OnFrame() override;
  void ShowDays();
  void ShowNextBox();
  Routine StampToday(Ref<Node> stamp);

  int nowRewardDay = -1;
  float elapsedTime = 0;
  std::array<DayBox, 3> listRewardBox;
  std::array<Ref<Node>, 7> listImgTxtPair;
  Ref<Node> nextBox;
  Ref<Text> txtRemainTime;
};
