// Moves the view of the level map: it knows where each stage lies, jumps or glides to a stage or a
// level, and lets go when the player drags. Positions are offsets of the list, from the map's foot.
#pragma once

#include "engine/callback.h"
#include "engine/component.h"

class ScrollView;
class Stage;

class StageRectOcclusion final : public Component {
 public:
  // How many pages the map keeps.
  static constexpr int MaxContentSize = 4;

  static float GetPositionFromStage(int stage);
  static int GetStageFromPosition(float offset);

  // Puts that level in view.
  void Init(int level);
  // These two ignore a stage that has no levels. At home the player's own level comes into view.
  void JumpToStage(int stage, bool isHome);
  void ScrollToStage(int stage);
  void ScrollToClosestStage();
  // Glides no further than it takes to have that level in view.
  void Follow(int level);
  // Centres the level's ball.
  void moveToLevelBall(int level, Action onArrival);
  void StopLerp();
  // The page that the view is on.
  Ref<Stage> GetCurrentStage() const;

  int CurrentStage = 0;

 private:
  void OnCreate() override;
  void OnFrame() override;
  float PositionShowing(int level) const;
  float NearestShowing(int level, float offset) const;
  void GlideTo(float offset);
  void FollowView();

  Ref<ScrollView> scrollRect;
  std::optional<float> lerpTarget;
  Action OnMoveToLevelFinished;
};
