// What the level asks for and how much of it is left. Everything that leaves the board is reported
// here once.
#pragma once

#include <array>
#include <vector>

#include "board/hexa_object_define.h"
#include "board/level_parts.h"
#include "core/singleton.h"
#include "engine/easing.h"

class HexaObject;
class TileObject;

class GoalManager final : public Singleton<GoalManager> {
 public:
  // Writes the counts of the goals that depend on the board back into `goals`.
  void Init(std::vector<CollectObject>& goals);
  // `type` is a toy's type or a yarn ball's place.
  void CollectCheck(BlockType blockType, ColorType colColor, ObstacleType obstacleType,
                    Ref<HexaObject> block, Ref<TileObject> tile, int type);
  void SplashTileCountCheck();
  bool isMissionSuccess();
  // The panel has counted every goal down, which is later than `colCount` says so.
  bool AreLabelsEmpty() const;
  void ChangeGoalTextForJack();
  void ChangeGoalTextForPockeBall();

  int GetLeftObjectCount(int gameMode) const;
  // The share of the goals that is met, in percent, cut to two decimals.
  float GetProgressRatioFloat_net() const;
  float GetProgressRatioFloat(int gameMode, const std::vector<CollectObject>& goals) const;

  std::vector<CollectObject> collectList;
  std::array<int, 4> colCount{};
  bool hasJackCollect = false;
  bool hasYarnCollect = false;
  bool hasBubbleCollect = false;
  int bubbleCollectCount = 0;
  int bringDownCount = 0;
  int whitePaperCount = 0;
  int colorPaperCount = 0;
  // The vertical motion of what flies to the panel: a dip, then the climb.
  Curve anim1{{0, 0}, {0.3f, -0.1f}, {1, 1}};
};
