// The scene between levels: the map, the top bar and the buttons of every feature.
#pragma once

#include "core/singleton.h"

class Lobby final : public Singleton<Lobby> {
 public:
  void Set3QuestsComplete();
  void CheckTbox();
};
