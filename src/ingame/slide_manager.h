// The short transitions of a level: the goals before play, and the hand-over to the finale.
#pragma once

#include "core/singleton.h"

class SlideManager final : public Singleton<SlideManager> {
 public:
  void ShowSlide_GameStart();
  void ShowFinaleEffect();
};
