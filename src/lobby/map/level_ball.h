// One level on the map: a ball with its number, and the stars that the player has won there.
#pragma once

#include <array>

#include "engine/component.h"

class PushButton;
class Sprite;
class Text;

enum class LevelBallType { LOCKED, CURRENT, BASIC };

class LevelBall final : public Component {
 public:
  static constexpr int kMaxStars = 3;

  void SetLevel(int level);
  // With `isBeforeLeague`, stars that are new fly in one by one.
  void SetLevelBallImage(LevelBallType type, int earnedStars, bool isBeforeLeague = false);
  void SetActiveLevelBallImage(bool active);
  void SetActiveHardLevelBottom(bool active);

  Ref<PushButton> btnLevelBall;
  Ref<Sprite> img;
  Ref<Node> goImgBottom;
  Ref<Text> txt;
  Ref<Node> crystal;  // The trophy of a level won as a challenge.
  std::array<Ref<Node>, kMaxStars> stars;
  int starCount = 0;

 private:
  void OnCreate() override;
  Routine SetFxGetStars(int count);

  Ref<Node> starSockets;
  Ref<Node> windUp;
};
