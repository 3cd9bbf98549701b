/*
 * Builds the goal display and fills it from the level in play. Make creates the widgets and binds
 * them to a GoalSummary component on the same node. Fill pairs each entry of the global collect
 * list with the count at the same index in GoalManager, and hides the bubble that
 * ShowHardLevelBubble later grows, so Fill has to come first.
 */
#include "puzzle/dialogs/goal_summary.h"

#include <fmt/format.h>

#include "core/game_global_data.h"
#include "engine/random.h"
#include "engine/strings.h"
#include "engine/tween.h"
#include "puzzle/level/goal_manager.h"
#include "ui/image_manager.h"
#include "ui/theme.h"

namespace {

constexpr int kHardLevelRemarks = 3;

// `missing` is what is still to be collected: 20 required with 5 missing reads 15/20, and 0
// missing shows a check mark instead of numbers.
Widget Goal(const std::string& picture, int required, int missing) {
  if (missing == 0) {
    return Reward(picture).With(Icon("icons/check", 68).Named("Done").At(Anchor::kBottom, {0, 22}));
  }
  return Reward(picture, fmt::format("{}/{}", required - missing, required))
      .With(Icon("icons/cross", 40).At(Anchor::kTopRight, {-8, -12}));
}

bool IsHardLevel() { return Globals().hardLevelLoaderType != HardLevelLoaderType::NONE; }

}  // namespace

Widget GoalSummary::Make() {
  const Widget view = Column().Named("GoalSummary").Having<GoalSummary>();
  // The component must already be on the node here, because the widgets below are bound straight
  // into its fields.
  GoalSummary& summary = *view.GetNode().Get<GoalSummary>();
  const Widget bubble =
      Bubble(Paragraph().FontSize(27).Lines(2).As(summary.txtTalkBubble), Anchor::kLeft);
  return view.With(Row(Portrait(Mascot::Wink, 150), bubble.Size(410, 124).As(summary.goTalkBubble))
                       .Gap(22)
                       .As(summary.hardLevelRow),
                   Well(Row().Gap(30).Pad(0, 10, 0, 0).As(summary.goals))
                       .With(Tag("Continue_AlmostThere", Hue::Orange)
                                 .At(Anchor::kTop)
                                 .As(summary.FailLeftObject)));
}

// Within a tenth of all goals, or within one piece where they are few.
bool GoalSummary::IsAlmostThere(int required, int missing) {
  // Halves round to the even number: 25 required gives 2.5 and allows 2 missing, while 35 gives
  // 3.5 and allows 4. Up to 10 required, one missing piece is allowed.
  return missing <= (required > 10 ? RoundHalfToEven(static_cast<float>(required) / 10) : 1);
}

void GoalSummary::Fill() {
  const GoalManager& progress = *GoalManager::Instance();
  const auto& list = Globals().collectList;
  int required = 0;
  int missing = 0;
  // Clears the goals of an earlier call, which would otherwise stay beside the new ones.
  goals->DestroyChildren();
  // Goals beyond kMostGoals are neither shown nor counted in the totals.
  for (std::size_t i = 0; i < std::min(list.size(), GoalManager::kMostGoals); ++i) {
    const ObjectType& kind = list[i].collectObjectType;
    Goal(ImageManager::GetImageName(kind.blockType, kind.colorType, kind.obstacleType),
         list[i].collectCount, progress.colCount[i])
        .AddTo(*goals);
    required += list[i].collectCount;
    missing += progress.colCount[i];
  }
  // The totals decide, not the single goals: 1 of 20 and 4 of 30 missing make 5 of 50, which is
  // just within the limit.
  FailLeftObject->SetActive(IsAlmostThere(required, missing));
  hardLevelRow->SetActive(IsHardLevel());
  goTalkBubble->SetScale(0);
}

void GoalSummary::ShowHardLevelBubble() {
  if (!IsHardLevel()) return;
  txtTalkBubble->text = Tr(fmt::format("Popup_Description_Fail_Hard_Level_Balloon_{0}",
                                       1 + RandomInt(0, kHardLevelRemarks)));
  TweenScale(*goTalkBubble, 1, 0.2f).SetEase(Ease::OutBack).SetDelay(0.5f);
}
