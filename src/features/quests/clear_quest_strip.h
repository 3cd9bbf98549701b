// The quests that a won level has advanced, one at a time. It pages through them by itself, and
// has arrows for looking back.
#pragma once

#include <vector>

#include "engine/tween.h"
#include "ui/theme.h"

class ClearQuestSlot;
struct QuestInfo_Json;

class ClearQuestStrip final : public Component {
 public:
  static Widget Make();

  // One to three of them.
  void Show(const std::vector<QuestInfo_Json>& quests);

 private:
  Routine PageThrough();
  void LeftSlideButton();
  void RightSlideButton();
  void TurnTo(int page);
  void SlideTo(int page, float seconds);
  // Between two numbers while it slides.
  float Page() const;

  Ref<Node> ContestList;
  Ref<Node> LeftSlideObject;
  Ref<Node> RightSlideObject;
  std::vector<Ref<ClearQuestSlot>> listObj;
  Tween slide;
  // An arrow's slide is running.
  bool isSlide = false;
};
