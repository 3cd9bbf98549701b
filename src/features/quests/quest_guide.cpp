/*
 * Shows one of three spoken lines with its speaker, and keeps a finger on a node of the caller's
 * choice. Make builds the layer hidden and starts the finger's endless bob; SetQuestTutorial fills
 * in the line and fades the layer in, and OnLateFrame then keeps the finger in place.
 */
#include "features/quests/quest_guide.h"

#include "engine/tween.h"

namespace {

struct Line {
  const char* text;
  const char* speaker;
  const char* portrait;
};

// Go by the values: strID_Bunny holds the key for Nibs and goes with the nibs portrait,
// strID_Dulcie the key for Bunny.
constexpr const char* strID_Bunny = "Common_Character_Name_Nibs";
constexpr const char* strID_Dulcie = "Common_Character_Name_Bunny";

// By step.
constexpr Line kLines[] = {
    {"Tutorial_Description_Catch_Bunny_Bunny_Telling_2_level17", strID_Bunny, "loading/nibs"},
    {"Tutorial_Description_Catch_Bunny_Bunny_Telling_3_level17", strID_Bunny, "loading/nibs"},
    {"Tutorial_Description_Catch_Bunny_Dulcie_Telling_2_level7", strID_Dulcie, "mascot/wave"},
};

constexpr Vec2 kFingerTip{34, -62};
constexpr float kBob = 28;
constexpr float kBobSeconds = 0.8f;

}  // namespace

Widget QuestGuide::Make() {
  const Widget layer = Stack().Named("QuestGuide").FillParent().Having<QuestGuide>();
  QuestGuide& guide = *layer.GetNode().Get<QuestGuide>();
  const Widget words =
      Column(Label().Tint(BodyOf(Hue::Purple)).As(guide.tutoText),
             Paragraph().FontSize(27).Lines(3).Named("Line").As(guide.TutorialText));
  Ref<Node> hand;
  layer.With(Row(Portrait(Mascot::Wave, 200).As(guide.portrait),
                 Bubble(words.Gap(2), Anchor::kLeft).Grow())
                 .Width(720)
                 .Inside(Anchor::kBottom, {0, 14}),
             Stack(Icon("icons/hand", 110).At(Anchor::kCenter, kFingerTip).As(hand))
                 .At(Anchor::kCenter)
                 .As(guide.FingerObject));
  // Bobs between -62 and -90, taking 0.8 seconds each way. The hand moves inside FingerObject, so
  // placing that object on the target doesn't disturb the bob.
  TweenAnchorPosY(*hand, kFingerTip.y - kBob, kBobSeconds)
      .SetEase(Ease::InOutQuad)
      .SetLoops(Tween::kForever, Tween::Loop::Yoyo);
  return layer.Hidden();
}

void QuestGuide::SetQuestTutorial(Step step, Node& target) {
  // The step's number is the index, so kLines must keep the order of the enum: Claim 0,
  // WhatFollows 1, Chase 2.
  const Line& line = kLines[static_cast<std::size_t>(step)];
  TutorialText->text = Tr(line.text);
  tutoText->text = Tr(line.speaker);
  portrait->name = line.portrait;
  pointedAt = target;
  node->SetActive(true);
  node->alpha = 0;
  TweenFade(*node, 1, 0.3f);
}

void QuestGuide::OnLateFrame() {
  // Repeated each frame so that the finger follows a target that moves. Without a target it stays
  // where it was.
  if (pointedAt) FingerObject->SetScreenPosition(pointedAt->ScreenPosition());
}
