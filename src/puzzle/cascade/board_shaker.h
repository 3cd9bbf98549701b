// Shakes the board when something goes off. One shake runs at a time, and the board always ends
// where it rests.
#pragma once

#include <vector>

#include "engine/component.h"
#include "engine/random.h"

enum class ShakeType {
  CREATE_SPECIAL = 0,
  HROCKET = 1,
  VROCKET = 2,
  TNT = 3,
  UFO = 4,
  ROCKET_X_ROCKET = 11,
  TNT_X_ROCKET_1 = 21,
  TNT_X_ROCKET_2 = 22,
  TNT_X_TNT_1 = 23,
  TNT_X_TNT_2 = 24,
  UFO_X_UFO = 41,
};

struct ShakeInfo {
  ShakeType target;
  float delay = 0;
  float duration = 0;
  Vec2 shakeFactor;  // The largest displacement, in cells.
};

struct ShakeBoardData {
  static ShakeBoardData Standard();

  float shakeFrequency = 0;  // Seconds between two displacements.
  std::vector<ShakeInfo> shakeInfos;
};

class BoardShaker final : public Component {
 public:
  void Shake(ShakeType type);
  void SetPosition(float x, float y);

  // They rest at their parents' origins.
  std::vector<Ref<Node>> listShakeTargets;
  ShakeBoardData shakeData = ShakeBoardData::Standard();

 private:
  Routine Run(ShakeInfo info);

  RoutineHandle running;
  Random jolts{1};  // Its own stream, so that tuning a shake does not change which pieces fall.
};

// Shakes the play scene's board.
void ShakeBoard(ShakeType type);
