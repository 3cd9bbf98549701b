// Introduces a button of the lobby: everything else is dimmed, a hand points at it, and Dulcie says
// what it is for. Only that button can be tapped meanwhile.
#pragma once

#include <string>

#include "engine/component.h"

class Spotlight final : public Component {
 public:
  Spotlight(Ref<Node> target, std::string textKey)
      : target(std::move(target)), textKey(std::move(textKey)) {}

  void Show();
  void Hide();
  bool IsShown() const { return node->IsActiveSelf(); }

 private:
  void OnCreate() override;
  void OnLateFrame() override;

  Ref<Node> target;
  Ref<Node> shade;
  Ref<Node> hand;
  std::string textKey;
};
