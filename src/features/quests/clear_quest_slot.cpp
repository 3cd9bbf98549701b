/*
 * Shows one quest as a card with a gauge. Make builds the card and binds the component's Refs,
 * SetSlot writes the texts and stores where the gauge is to end, and SetAnimation runs it up to
 * there, so SetSlot has to come first.
 */
#include "features/quests/clear_quest_slot.h"

#include "engine/timer.h"
#include "engine/tween.h"
#include "features/quests/completion_mark.h"
#include "features/quests/quest.h"
#include "features/quests/quest_icon.h"
#include "ui/widgets/progress_bar.h"

Widget ClearQuestSlot::Make() {
  const Widget row = Row().Gap(10);
  const Widget card = Card(row).Pad(14, 4, 20, 12).Having<ClearQuestSlot>();
  ClearQuestSlot& slot = *card.GetNode().Get<ClearQuestSlot>();
  const Widget gauge =
      Bar(Hue::Green, 36)
          .As(slot.questSlideImage)
          .As(slot.questGoalProcessText)
          .With(CompletionMark(50).At(Anchor::kRight, {-14, 0}).As(slot.CompleteAni));
  row.With(QuestIcon::Make(78).As(slot.iconImage),
           Column(Label().FontSize(23).As(slot.taskText), gauge).Gap(2).Grow());
  return card;
}

void ClearQuestSlot::SetSlot(const QuestInfo_Json& quest) {
  CompleteAni->SetActive(false);
  iconImage->CheckGoalImage(quest.q_goal);
  taskText->text = DescriptionOf(quest);
  questGoalProcessText->text = ProgressTextOf(quest);
  guageValue = GaugeOf(quest);
  // The bar stays empty until SetAnimation, so a card that is still out of sight doesn't give its
  // progress away.
  questSlideImage->value = 0;
}

void ClearQuestSlot::SetAnimation() {
  constexpr float kDelay = 0.5f, kSeconds = 1;
  TweenValue(this, 0, guageValue, kSeconds, [this](float now) {
    questSlideImage->value = now;
  }).SetDelay(kDelay);
  // Runs 1.5 seconds after the call, when the gauge has arrived. A complete quest has a gauge of
  // exactly 1, so the comparison is not at the mercy of rounding; 4 of 10 ends at 0.4 without a
  // tick.
  After(this, kDelay + kSeconds, [this] { CompleteAni->SetActive(guageValue >= 1); });
}
