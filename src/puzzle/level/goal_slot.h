// One goal on the top bar: its picture and the number still to collect, which gives way to a check
// mark. The number lags behind the real count, since it waits for what flies to it.
#pragma once

#include <string_view>

#include "engine/component.h"

class Sprite;
class Text;
class Widget;

class GoalSlot final : public Component {
 public:
  static Widget Make(std::string_view picture, int count, float width);

  // The number swells and goes down by one.
  void CountDown();
  void Show(int count);
  void Pop();

  int Shown() const { return shown; }
  bool IsMet() const { return shown == 0; }

  Ref<Sprite> icon;

 private:
  void Write(int count);

  Ref<Text> label;
  Ref<Node> check;
  int shown = 0;
};
