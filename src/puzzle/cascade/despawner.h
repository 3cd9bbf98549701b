// Returns a pooled effect by itself, `lifeTime` after each spawn.
#pragma once

#include <string>
#include <string_view>

#include "engine/component.h"

class Despawner final : public Component {
 public:
  Despawner(std::string_view poolName, float lifeTime) : poolName(poolName), lifeTime(lifeTime) {}

  void Despawn();

  std::string poolName;  // Without one, the effect stays.
  float lifeTime;        // At 0, it stays too.
  float SAFETY_QUIT_TIME = 10;

 private:
  void OnEnable() override;
  Routine Expire();
};
