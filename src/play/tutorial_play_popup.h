// A page that explains an obstacle.
#pragma once

#include "core/singleton.h"

class TutorialPlayPopup final : public Singleton<TutorialPlayPopup> {
 public:
  void ShowPopup();

  int tutoIDX = 0;
  bool isShowButton = false;
};
