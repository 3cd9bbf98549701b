/*
 * Draws a gift card and the row that describes one goal. Make lays out the parts and stores
 * references to them in the component, and Refresh fills them from the goal and the player's
 * levels. Refresh has to run before the row shows anything meaningful, and again when the models
 * change.
 */
#include "features/events/challenge/ui_aws_challenge_row.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/player_state.h"
#include "lobby/lobby.h"
#include "ui/widgets/progress_bar.h"
#include "ui/widgets/push_button.h"

// The height and the lettering follow the width: 340 gives a card about 235 high with a font size
// of about 92.
Widget GiftCard(float width) {
  return Stack(Outlined({}, width * 0.27f).At(Anchor::kCenter, Vec2{0.16f, -0.1f} * width))
      .On(InHue("events/gift_card", Hue::Blue))
      .Size(width, width * 0.69f);
}

// An empty handler hides the bar and the button, but both are still built, so Refresh can set them
// without a check.
Widget UIAwsChallengeProgressRow::Make(AWSChallenge::MOMENT_TYPE moment, const Handler<>& onGo) {
  const Widget content = Row();
  const Widget widget = Card(content).Named(AWSChallenge::GoalOf(moment).name);
  auto& row = widget.GetNode().Add<UIAwsChallengeProgressRow>();
  row.moment = moment;
  content.With(
      Stack(GiftCard(150).As(row.imgGiftCard).As(row.txtValue),
            Icon("icons/check", 64).At(Anchor::kBottomRight, {-14, 14}).As(row.goRewardIcon),
            Tag("Challenge_Sold_Out")
                .MaxWidth(160)
                .At(Anchor::kCenter)
                .Rotated(12)
                .As(row.goSoldOutIcon)),
      Column(Paragraph().FontSize(26).Lines(3).As(row.txtGoal),
             Bar().As(row.slider).As(row.txtProgress).Hidden(!onGo))
          .Gap(8)
          .Grow(),
      SmallButton("Challenge_Go", Hue::Green, onGo)
          .MinSize(0, 0)
          .Width(118)
          .As(row.btnGo)
          .Hidden(!onGo));
  return widget;
}

void UIAwsChallengeProgressRow::Refresh() {
  const AWSChallenge::Goal goal = AWSChallenge::GoalOf(moment);
  // Dereferenced unchecked, so the player's record must be loaded before a row is refreshed.
  const UserInfo_Jons& player = *PlayerState::userInfo();
  const int next = goal.isTreasure ? player.game_level_tbox : player.game_level;
  // The counter names the next level: 31 means 30 cleared. The clamp shows 80 as 50 of 50 and
  // keeps a counter of 0 from giving -1.
  const int cleared = std::clamp(next - 1, 0, goal.target);
  // Stock counts only once the server has reported it, so that no goal looks sold out before then.
  // A claimed goal keeps its check mark even when the cards run out.
  const bool hasEnded =
      Globals().awsChallengeReamin->initalized.Get() && goal.IsSoldOut() && !goal.IsClaimed();
  // The hunt cannot be entered below its start level, so its button stays disabled until then.
  const bool isLocked = goal.isTreasure && Lobby::ReachedLevel() < Globals().treasure_start_level;

  node->SetActive(goal.isOffered);
  txtValue->text = fmt::format("${}", goal.dollars);
  txtGoal->text =
      Tr(goal.isTreasure ? "Challenge_Goal_Treasure" : "Challenge_Goal_Levels", goal.target);
  imgGiftCard->alpha = hasEnded ? 0.5f : 1;
  goSoldOutIcon->SetActive(hasEnded);
  goRewardIcon->SetActive(goal.IsClaimed());
  slider->Set(hasEnded ? 0 : cleared, goal.target);
  txtProgress->text = hasEnded ? Tr("Challenge_Ended") : fmt::format("{}/{}", cleared, goal.target);
  btnGo->SetInteractable(!goal.IsClaimed() && !hasEnded && !isLocked);
}
