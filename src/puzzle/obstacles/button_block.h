// Buttons show a hole for every hit that they still take. Those of one kind that touch are sewn
// together, and when one of them breaks the whole group goes with it.
#pragma once

#include "puzzle/board/position_type.h"
#include "puzzle/obstacles/obstacle.h"

class SewnButton : public StagedObstacle {
 public:
  void SetImage();
  // Shows the threads to its neighbours on the right and below.
  void CheckLine();
  // Breaks it along with its group, whatever stages it has left.
  void DestroyButtonBlock(float delay);
  // The threads stay behind the dimmer while the piece is lifted in front of it.
  void SetTutorialDepth();
  void InitDepth();

  // The button of its own kind on that side.
  SewnButton* Neighbour(PositionType side) const;
  // It is broken, though it may still be waiting for the ripple to reach it.
  bool isDestory() const { return stage < 0; }

 protected:
  SewnButton(std::string_view pictures, std::string_view effect)
      : StagedObstacle(pictures), effect(effect) {}

 private:
  void Build() override;
  void Break() override;
  void ShowHit() override;
  Routine LeaveAfter(float delay);

  std::string_view effect;
  Ref<Node> RightLine;
  Ref<Node> DownLine;
};

class ButtonBlock final : public SewnButton {
 public:
  ButtonBlock() : SewnButton("obstacles/button_round_", "FX_Button") {}
};

class ButtonBlock_2 final : public SewnButton {
 public:
  ButtonBlock_2() : SewnButton("obstacles/button_square_", "FX_Button_B") {}
};
