/*
 * Draws a goal as one picture at full size or as two smaller ones in opposite corners, whichever
 * its row in the goal table calls for.
 */
#include "features/quests/quest_icon.h"

#include "features/quests/quest_goals.h"

Widget QuestIcon::Make(float size) {
  // At size 100 each of the pair measures 68, so they overlap by 36.
  constexpr float kPairShare = 0.68f;
  const Widget widget = Stack().Named("Goal").Size(size, size).Having<QuestIcon>();
  QuestIcon& icon = *widget.GetNode().Get<QuestIcon>();
  return widget.With(Icon({}, size).As(icon.single),
                     Icon({}, size * kPairShare).Inside(Anchor::kTopLeft).As(icon.first),
                     Icon({}, size * kPairShare).Inside(Anchor::kBottomRight).As(icon.second));
}

void QuestIcon::CheckGoalImage(int goal) {
  const QuestGoal row = QuestGoal::Of(goal);
  // The partner decides the layout: goal 13 shows two rockets, goal 8 one. All three names are set
  // each time, so a reused icon keeps nothing of its last goal.
  second->name = row.partnerIcon;
  const bool isPair = !second->name.empty();
  first->name = isPair ? row.icon : "";
  single->name = isPair ? "" : row.icon;
}
