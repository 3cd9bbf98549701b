/*
 * Asks for a rating and sends the player on to the store page, or, when the popup is closed
 * instead, offers the help desk through a second popup. The stars only drive the display: the
 * number chosen is neither kept nor reported, and the rate button leads to the store for any of
 * them. Each way out goes through CloseThen first, and only if that succeeds is the step reported
 * and acted on.
 */
#include "features/services/review/review_popup.h"

#include <fmt/format.h>

#include "analytics/facebook_manager.h"
#include "core/local_data_manager.h"
#include "engine/tween.h"
#include "features/services/customer_support_manager.h"
#include "features/services/review/store_page.h"
#include "ui/widgets/pulse.h"

namespace {

constexpr float kStarSize = 100;
constexpr float kStarPopSeconds = 0.25f;

// As the analytics number them.
enum class Step { Shown, Closed, StoreOpened, FollowUpShown, FollowUpDeclined, HelpDeskOpened };

void Report(Step step) {
  // Sends the position in the enum, from 0 for Shown to 5 for HelpDeskOpened, so reordering the
  // steps would change what is reported.
  FacebookManager::SendAppEventReviewPopup(std::to_string(static_cast<int>(step)));
}

// Called for the store and for the help desk alike. Closing or choosing later leaves the state as
// it was.
void NeverAskAgain() {
  LocalDataManager::SetWriteReviewState(GameConstant::REVIEW_STATE_WRITE_COMPLETE);
}

}  // namespace

void ReviewPopup::Build() {
  const Widget stars = Row().Gap(8);
  for (int i = 0; i < std::ssize(listStarts); ++i) {
    // The filled star lies over the empty one, and ShowStars switches only the filled one.
    stars.With(Stack(Icon("icons/star_empty", kStarSize),
                     Icon("icons/star", kStarSize).Named("Filled").As(listStarts[i]))
                   .Named(fmt::format("Star{}", i + 1))
                   .OnTap([this, i] { OnStarClick(i); }));
  }
  // The hint and the button share one place, so that the stars stay under the finger.
  const Widget below = Stack(
      Row(Icon("icons/hand", 76).Having<Pulse>(), Label("Review_Hint").Tint(kSoftInk)).As(finger),
      Button("Button_Rate", Hue::Green, &ReviewPopup::OnRateItClick).As(buttonRate));
  Panel("Popup_Title_Review", Hue::Purple,
        Column(Shining(Portrait(Mascot::Wink, 260)), Paragraph("Popup_Description_Review"),
               Well(stars), below.Height(110)));
}

void ReviewPopup::InitPopup() {
  Report(Step::Shown);
  // Starts without stars, which shows the hint and hides the rate button until one is tapped.
  ShowStars(0);
}

void ReviewPopup::ShowStars(int rate) {
  finger->SetActive(rate == 0);
  buttonRate->SetActive(rate > 0);
  for (int i = 0; i < std::ssize(listStarts); ++i) listStarts[i]->SetActive(i < rate);
}

void ReviewPopup::OnStarClick(int index) {
  // The index counts from 0, so a tap on the third star, index 2, fills three.
  ShowStars(index + 1);
  // Shrunk first, so that the tween has a way to spring back to full size; only the tapped star
  // moves.
  listStarts[index]->SetScale(0.4f);
  TweenScale(*listStarts[index], 1, kStarPopSeconds).SetEase(Ease::OutBack).InRealTime();
}

void ReviewPopup::OnRateItClick() {
  if (!CloseThen({})) return;
  Report(Step::StoreOpened);
  NeverAskAgain();
  OpenStorePage();
}

void ReviewPopup::OnCloseClick() {
  if (!CloseThen({})) return;
  Report(Step::Closed);
  // The second popup leads to the help desk, so it is queued only when that is available.
  if (CustomerSupportManager::IsAvailable()) POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_REVIEW_SORRY);
}

void ReviewSorryPopup::Build() {
  Panel("Popup_Title_Review_Sorry", Hue::Blue,
        Column(Portrait(Mascot::Surprised), Paragraph("Popup_Description_Review_Sorry"),
               Row(Button("Button_Later", Hue::Blue, &ReviewSorryPopup::OnLaterClick),
                   Button("Button_Sure", Hue::Green, &ReviewSorryPopup::OnSureClick))));
}

void ReviewSorryPopup::InitPopup() { Report(Step::FollowUpShown); }

void ReviewSorryPopup::OnSureClick() {
  if (!CloseThen({})) return;
  Report(Step::HelpDeskOpened);
  NeverAskAgain();
  CustomerSupportManager::ShowSupportRequest();
}

void ReviewSorryPopup::OnLaterClick() {
  if (CloseThen({})) Report(Step::FollowUpDeclined);
}
