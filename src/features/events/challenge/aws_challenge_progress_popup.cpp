/*
 * Shows the goals with their progress and the time left. From InitPopup to OnClosed it listens to
 * the shared models: the stock's flag refreshes the rows, and the remaining time rewrites the
 * clock. A row's button leads to the treasure hunt or to the newest level.
 */
#include "features/events/challenge/aws_challenge_progress_popup.h"

#include "core/game_utils.h"
#include "features/events/challenge/ui_aws_challenge_row.h"
#include "features/events/newest_level.h"
#include "lobby/lobby.h"

void AwsChallengeProgressPopup::Build() {
  const Widget goals = Column().Gap(10);
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const auto moment = AWSChallenge::kMoments[i];
    // Captures the moment by value, as the loop variable is gone by the time of the tap.
    const auto go = [this, moment] { Go(AWSChallenge::GoalOf(moment).isTreasure); };
    goals.With(UIAwsChallengeProgressRow::Make(moment, go).As(rows[i]));
  }
  Panel("Popup_Title_Challenge", Hue::Red,
        Column(Row(Icon("icons/clock", 52), Label().As(txtRemainTime)).Gap(8), goals,
               Button("Button_OK", Hue::Green, &Popup::Close)));
}

void AwsChallengeProgressPopup::InitPopup() {
  Globals().awsChallengeReamin->initalized.Subscribe(this,
                                                     &AwsChallengeProgressPopup::SetupProgressUI);
  Globals().awsChallengeInfo->remain_time.Subscribe(this, [this](int seconds) {
    // The remaining time can drop below zero, which the clock shows as zero.
    txtRemainTime->text = Tr("Challenge_Time_Left", GameUtils::SecToDHMS(std::max(seconds, 0)));
  });
}

void AwsChallengeProgressPopup::OnClosed() {
  // Must undo both subscriptions of InitPopup, or a closed popup would still be called.
  Globals().awsChallengeReamin->initalized.Unsubscribe(this);
  Globals().awsChallengeInfo->remain_time.Unsubscribe(this);
}

void AwsChallengeProgressPopup::SetupProgressUI() {
  for (const auto& row : rows) row->Refresh();
}

void AwsChallengeProgressPopup::Go(bool toTreasureMap) {
  if (toTreasureMap) return void(CloseThen({Lobby::Instance(), &Lobby::CilckTreasureBoxButton}));
  QueueNewestLevel();
  Close();
}
