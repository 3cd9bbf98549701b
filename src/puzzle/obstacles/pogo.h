// The two ends of a pogo stick's path: the stick, and the flag that it hops to. They only show
// things; no kind of level lays such a path at present.
#pragma once

#include <array>

#include "engine/component.h"

class PogoStart_Block final : public Component {
 public:
  void StartPogo();
  // Shows hop 1, 2 or 3.
  void MovePogo(int idx);
  void InitPogo();

 private:
  void OnCreate() override;
  void ShowHop(int idx);

  Ref<Node> StartObject;
  Ref<Node> IdleObject;
  std::array<Ref<Node>, 3> MoveObjects;
};

class PogoEnd_Block final : public Component {
 public:
  void SuccessEffectShow();

 private:
  void OnCreate() override;
  void ShowSuccess(bool isShown);

  Ref<Node> IdleObject;
  Ref<Node> SuccessEffect;
};
