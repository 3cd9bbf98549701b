// Buttons of one kind that touch are sewn together, and break together.
#pragma once

#include "engine/component.h"

class ButtonBlock final : public Component {
 public:
  void SetImage();
  void SetState(bool isDuple);
  void SetTutorialDepth();
  void InitDepth();

  bool isFlag = false;  // Locked against hits.
};

class ButtonBlock_2 final : public Component {
 public:
  void SetImage();
  void SetState(bool isDuple);
  void SetTutorialDepth();
  void InitDepth();

  bool isFlag = false;  // Locked against hits.
};
