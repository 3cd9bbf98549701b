// The island of the treasure hunt: five balls on a trail, and the box at its end with a bubble that
// tells what it holds. It only shows things; TreasureboxManager decides what and when.
#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "engine/callback.h"
#include "engine/component.h"
#include "features/quests/treasure/treasure_hunt.h"

class Sprite;
class Text;
class TreasureChest;

class TreasureMap final : public Component {
 public:
  enum class BallState { Locked, Open, Cleared };

  static constexpr float kBoxFallSeconds = 1.6166f;

  TreasureMap(Callback<int> onBall, Action onBox)
      : onBall(std::move(onBall)), onBox(std::move(onBox)) {}

  // These take a level from 1 to 5.
  Node& Ball(int level) const { return *balls.at(level - 1).node; }
  void ShowBall(int level, BallState state);

  // Takes the box and all that belongs to it away.
  void HideBox();
  void DropBox();
  void ShowBox();
  void ShowPrizes(const std::vector<RewardSlot>& prizes);
  void ShowComplete();

  Ref<TreasureChest> chest;

 private:
  struct LevelBall {
    Ref<Node> node;
    Ref<Sprite> image;
    Ref<Text> number;
    Ref<Node> flag;
  };

  void OnCreate() override;
  void AddBall(int level);

  Callback<int> onBall;
  Action onBox;
  std::array<LevelBall, TreasureHunt::kLevels> balls;
  Ref<Node> box, prizeBubble, prizeRow, CompleteObject;
};
