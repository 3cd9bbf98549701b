// Where things are on the level map. Stages take turns through six lands, each with its own road
// and scenery. Places on a page are measured from the middle of its lower edge.
#pragma once

#include <array>

#include "engine/geometry.h"
#include "engine/scene.h"

inline constexpr int kLevelsPerStage = 15;
inline constexpr int kGoldGrade = 3;
inline constexpr int kCrystalGrade = 4;

inline constexpr Vec2 kPageSize{750, 2048};
// The balls of a page stand in a container that is this far up and this much enlarged.
inline constexpr float STAGE_HALF_HEIGHT = 512;
inline constexpr float LEVELBALL_PARENT_SCALE = 1.2f;

// Things reach over the edges of their page, so all pages are drawn layer by layer.
struct MapLayer {
  static constexpr int kScenery = Layer::kWorld + 1;
  static constexpr int kBalls = Layer::kWorld + 2;
  static constexpr int kPlayer = Layer::kWorld + 3;
  static constexpr int kSky = Layer::kWorld + 4;
};

struct Land {
  // Its ground is the sprite "map/ground_<name>", and assets/map/<name>.txt lists its scenery.
  const char* name;
  const char* emblem;
  Vec2 signpost;
  std::array<int, kLevelsPerStage> levelBallX;
  std::array<int, kLevelsPerStage> levelBallY;
};

const Land& LandOf(int stage);
constexpr int FirstLevelOf(int stage) { return (stage - 1) * kLevelsPerStage + 1; }
constexpr int SlotOf(int level) { return (level - 1) % kLevelsPerStage; }
// Inside the container of its page.
Vec2 BallPosition(int level);
// From the foot of the whole map.
float BallHeight(int level);

// The level on which the player's picture stands. After a clear that is the cleared one until the
// map has moved on, whatever the server has said in the meantime.
int LevelOnMap();
