// The object of the first scene that lasts for the run. It notes whether the screen is a long one,
// and times the first session of a player whom the server does not know yet.
#pragma once

#include "engine/component.h"

class PersistentRoot final : public Component {
 public:
  static bool IsLongScreen(Vec2 size);

 private:
  void OnCreate() override;
  Routine SessionCheck();

  float time = 0;
};
