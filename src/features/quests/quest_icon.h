// The picture of a quest's goal: one thing, or the two specials of a pair.
#pragma once

#include "ui/theme.h"

class QuestIcon final : public Component {
 public:
  static Widget Make(float size);

  void CheckGoalImage(int goal);

 private:
  Ref<Sprite> single;
  Ref<Sprite> first;
  Ref<Sprite> second;
};
