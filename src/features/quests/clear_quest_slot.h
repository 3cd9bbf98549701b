// A quest that a level has advanced, as the clear dialog shows it: its gauge fills to the new
// progress, and a full one gets its tick.
#pragma once

#include "ui/theme.h"

class ProgressBar;
class QuestIcon;
struct QuestInfo_Json;

class ClearQuestSlot final : public Component {
 public:
  static Widget Make();

  void SetSlot(const QuestInfo_Json& quest);
  void SetAnimation();

 private:
  Ref<QuestIcon> iconImage;
  Ref<Text> taskText;
  Ref<Text> questGoalProcessText;
  Ref<ProgressBar> questSlideImage;
  Ref<Node> CompleteAni;
  float guageValue = 0;
};
