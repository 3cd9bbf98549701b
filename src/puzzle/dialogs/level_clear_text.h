// The banner that swoops over the board when the goals are met. Winning with the very last move
// earns a face of its own.
#pragma once

#include "engine/component.h"

class LevelClearText final : public Component {
 public:
  void SetSuperClear(bool isSuperClear);
  void SetActive(bool isActive) { node->SetActive(isActive); }

 private:
  void OnCreate() override;

  Ref<Node> NormalClear;
  Ref<Node> SuperClear;
};
