// The boot scene. It wakes the services that last for the run, sets their first requests going and
// hands over to the title.
#pragma once

#include "core/singleton.h"

class Scene;

void BuildBootScene(Scene& scene);

class GameStart final : public Singleton<GameStart> {
 private:
  void OnStart() override;
  Routine MoveToScene();
};
