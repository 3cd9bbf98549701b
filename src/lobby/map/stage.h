// One page of the level map: a land with its fifteen balls along the road, or the clouds beyond the
// last stage. A page is relabelled as the map scrolls, and nothing of its earlier look survives
// that.
#pragma once

#include <array>
#include <vector>

#include "engine/component.h"
#include "lobby/map/map_layout.h"

class LevelBall;
class Scenery;
class Sprite;
class Text;

class Stage final : public Component {
 public:
  void Refresh();
  int DrawnStageNumber() const { return drawnStageNumber; }

  int currentStageNumber = -1;
  std::array<Ref<LevelBall>, kLevelsPerStage> listLevelBalls;

 private:
  void OnCreate() override;
  void SpawnLevelball(int level);
  void PlaceFriends(int level, Node& ball);
  // From the map's pool, until the next refresh.
  Node& Borrow(std::string_view templateName, Node& parent);

  int drawnStageNumber = -1;
  Ref<Sprite> BackFroundImage;
  Ref<Scenery> scenery;
  Ref<Node> pivotLevelBalls;
  Ref<Node> signpost;
  Ref<Text> stageText;
  std::vector<Ref<Node>> borrowed;
};
