/*
 * Presents the card described by Info, which must be set before ShowPopup is called. Opening fills
 * in the texts and marks the goal as claimed; the button then opens the link and closes the popup.
 */
#include "features/events/challenge/aws_challenge_reward_popup.h"

#include "core/game_global_data.h"
#include "features/events/challenge/ui_aws_challenge_row.h"
#include "platform/device.h"

void AwsChallengeRewardPopup::Build() {
  Panel("Popup_Title_Challenge", Hue::Red,
        Column(Shining(GiftCard(340).As(txtRewardPrice), 440), Paragraph().As(txtRewardDesc),
               Button(ButtonLabel({}, Hue::Green).FontSize(36).As(txtRewardButton), Hue::Green,
                      &AwsChallengeRewardPopup::OnClickEarnReward)
                   .Named("EarnReward")),
        {.closeButton = false});
}

void AwsChallengeRewardPopup::ShowPopup() {
  // Cleared even without Info, so that the request for the popup does not stay pending.
  Globals().NeedToRewardPopup = false;
  if (Info) Open();
}

// The cards are issued in English, so these words are too.
void AwsChallengeRewardPopup::InitPopup() {
  // Info is read unchecked here and relies on the test in ShowPopup.
  const AWSChallenge::Goal goal = AWSChallenge::GoalOf(Info->moment);
  // Writes through to the shared model, so the rows and the lobby's check see the goal as claimed
  // at once.
  goal.rewarded.Set(1);
  txtRewardPrice->text = fmt::format("${}", goal.dollars);
  txtRewardDesc->text = goal.isTreasure
                            ? fmt::format("Clear {} levels of the Treasure Hunt", goal.target)
                            : fmt::format("Clear {} levels", goal.target);
  txtRewardButton->text = fmt::format("Accept your ${} gift card", goal.dollars);
}

void AwsChallengeRewardPopup::OnClickEarnReward() {
  if (Info) Service<Device>().OpenURL(Info->url);
  Close();
}
