// How far each goal has got, as the offers to play on show it: with a word of encouragement when
// little is missing, and one from Dulcie on a hard level.
#pragma once

#include "engine/component.h"

class Text;
class Widget;

class GoalSummary final : public Component {
 public:
  static Widget Make();
  static bool IsAlmostThere(int required, int missing);

  // From the level in play. Hides Dulcie's bubble.
  void Fill();
  // Does nothing unless the level is a hard one.
  void ShowHardLevelBubble();

 private:
  Ref<Node> goals;
  Ref<Node> FailLeftObject;
  Ref<Node> hardLevelRow;
  Ref<Node> goTalkBubble;
  Ref<Text> txtTalkBubble;
};
