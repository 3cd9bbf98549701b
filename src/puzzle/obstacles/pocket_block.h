// A numbered ball. It waits, grey and fixed, until its number comes up, and from then on is swapped
// and matched like a piece of its colour. Every ball that goes wakes the next number.
#pragma once

#include <vector>

#include "puzzle/obstacles/obstacle.h"

class Text;

class Pocket_Block final : public Obstacle {
 public:
  // Takes on the look and the rules that `isActive` calls for.
  void SetActive();
  void SetColor(ColorType color);
  // Scores and counts it, once. The caller removes the piece.
  void DeleteEffectPocketBall();

  bool isActive = false;
  Ref<Node> IdleEffect;

 private:
  void Build() override;
  void OnEnable() override;
  void ShowWaiting();
  void ShowAwake();
  void ShowNumber(Color tint);
  void PlayActivation();

  // The piece itself has no colour while it waits, so that it matches nothing.
  ColorType nowColor = ColorType::None;
  bool isDelete = false;
  int generation = 0;
  std::vector<Ref<Text>> indexText;  // One on each of the piece's looks.
};
