/*
 * Builds a row for each goal of the challenge and brings the rows up to date whenever the popup is
 * initialised.
 */
#include "features/events/challenge/aws_challenge_info_popup.h"

#include "features/events/challenge/ui_aws_challenge_row.h"

void AwsChallengeInfoPopup::Build() {
  const Widget goals = Column().Gap(10);
  for (std::size_t i = 0; i < rows.size(); ++i) {
    // Without a handler the row shows neither the progress bar nor the button.
    goals.With(UIAwsChallengeProgressRow::Make(AWSChallenge::kMoments[i]).As(rows[i]));
  }
  Panel("Popup_Title_Challenge", Hue::Red,
        Column(Row(Portrait(Mascot::Wink, 200),
                   Bubble(Paragraph("Challenge_Explain").Width(310), Anchor::kLeft)),
               goals, Button("Button_OK", Hue::Green, &Popup::Close)));
}

void AwsChallengeInfoPopup::InitPopup() {
  for (const auto& row : rows) row->Refresh();
}
