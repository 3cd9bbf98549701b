// Explains the first quest: a speaker under the board, and a finger that bobs at what to look at.
// It takes no touches.
#pragma once

#include "ui/theme.h"

class QuestGuide final : public Component {
 public:
  enum class Step { Claim, WhatFollows, Chase };

  static Widget Make();

  void SetQuestTutorial(Step step, Node& target);
  void Hide() { node->SetActive(false); }

 private:
  void OnLateFrame() override;

  Ref<Sprite> portrait;
  Ref<Text> tutoText;
  Ref<Text> TutorialText;
  Ref<Node> FingerObject;
  Ref<Node> pointedAt;
};
