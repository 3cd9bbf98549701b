// A choice among a few texts: it shows the chosen one, and all of them when tapped.
#pragma once

#include <string>
#include <vector>

#include "engine/component.h"
#include "engine/event.h"

class Text;

class DropDown final : public Component {
 public:
  explicit DropDown(Ref<Text> caption) : caption(std::move(caption)) {}

  // The texts as they are shown, not their keys.
  void SetOptions(std::vector<std::string> texts);
  int Value() const { return value; }
  void SetValue(int index);
  void SetValueWithoutNotify(int index);

  void ShowList();
  void HideList();

  Event<int> onValueChanged;

 private:
  void OnDisable() override { HideList(); }

  Ref<Text> caption;
  Ref<Node> list;
  std::vector<std::string> options;
  int value = 0;
};
