/*
 * Shows today's box closed, opens it on a tap and then lets the player claim it from the server.
 * ShowPopup fixes the day in nowRewardDay, and the same number later picks the rewards to show, to
 * grant and to report. Items are granted only once the server has confirmed the claim. After that
 * the calendar popup is queued, unless this was the last day.
 */
#include "features/events/welcome_back/welcome_back_over7_days_reward_popup.h"

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "features/events/celebration.h"
#include "features/events/gift_reveal.h"
#include "features/events/welcome_back/welcome_back_gift.h"
#include "features/events/welcome_back/welcome_calendar.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/sound_common.h"
#include "ui/widgets/pulse.h"
#include "ui/widgets/push_button.h"

namespace {

using Self = WelcomeBackOver7DaysRewardPopup;

constexpr float playTime_FX_WelcomeBoxOpened = 1;

// The last value is the level that unlocks the item, or 0 when the item is already unlocked or is
// not in the catalogue.
GiftReveal::Prize PrizeOf(RewardSlot reward) {
  const ItemList_Json* item = GameDataManager::GameData()->FindCatalogueItem(reward.id);
  return {GameUtils::GetItemIcon(reward.id), GameUtils::RewardCountToString(reward.count),
          item && GameUtils::IsItemLocked(reward.id) ? item->unlock_level : 0};
}

}  // namespace

void Self::Build() {
  const Widget invitation =
      Stack(Row(Portrait(Mascot::Cheer, 250),
                Bubble(Paragraph().Width(340).As(txtDay), Anchor::kLeft))
                .At(Anchor::kCenter, {0, 250}),
            Outlined("Gacha_Tap_To_Open", 48).Having<Pulse>().At(Anchor::kCenter, {0, -440}))
          .Named("TapToOpen")
          .FillParent()
          .OnTap(&Self::OnClickTapToOpen)
          .As(btnTapToOpen);
  // The whole screen takes the tap, but only the words should sink under it.
  btnTapToOpen->Get<PushButton>()->face = btnTapToOpen->Find("Bubble");
  GiftReveal::Make("Popup_Title_WelcomeBack",
                   Button("Button_Claim", Hue::Green, &Self::OnClickClaim))
      .As(box)
      .With(invitation)
      .AddTo(*Switch);
}

void Self::ShowPopup() {
  const WelcomebackRewardInfo* calendar = WelcomeCalendar::Record();
  if (!calendar || WelcomeCalendar::RewardsOf(calendar->days_num).empty()) return;
  nowRewardDay = calendar->days_num;
  Open({.animated = false});
}

void Self::InitPopup() {
  std::vector<GiftReveal::Prize> prizes;
  for (const RewardSlot reward : WelcomeCalendar::RewardsOf(nowRewardDay)) {
    prizes.push_back(PrizeOf(reward));
  }
  // Picture 0 is the one that the calendar popup uses for a box not yet claimed.
  box->Present(ImageManager::WelcomebackRewardBox[0], prizes);
  txtDay->text = Tr("WelcomeBack_Todays_Box", nowRewardDay, WelcomeCalendar::kDays);
  // OpenBox hid the invitation the last time, so it has to return for the next box.
  btnTapToOpen->SetActive(true);
}

void Self::OnClickTapToOpen() { StartRoutine(OpenBox()); }

Routine Self::OpenBox() {
  // Hiding the tap area first keeps a second tap from starting this routine again during the wait.
  btnTapToOpen->SetActive(false);
  box->Open();
  AudioManager::PlayEffect(SoundCommon::WELCOMEBACK_BOX_OPEN);
  co_await Wait(playTime_FX_WelcomeBoxOpened);
  PopOut(*box->button, 0);
}

void Self::OnClickClaim() {
  // With the button gone, a second tap cannot send another claim while the first is still
  // unanswered.
  box->button->SetActive(false);
  NetworkManager::Instance()->SendClaimWelcomebackOver7Days({this, &Self::OnClaimAnswered});
}

void Self::OnClaimAnswered(bool claimed) {
  Close();
  // A failed claim grants nothing and leaves the calendar record untouched; the player sees the
  // connection dialog instead.
  if (!claimed) return POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
  for (const RewardSlot reward : WelcomeCalendar::RewardsOf(nowRewardDay)) {
    GameUtils::EarnItemByIID(reward.id, reward.count);
  }
  WelcomeBackGift::ReportClaim(fmt::format("D7+{}", nowRewardDay));
  // The record and the flag are set before the calendar popup is queued, since it reads both: the
  // first for its countdown to the next box, the second for the stamp on today's card.
  WelcomeCalendar::Record()->remain_time = GameConstant::ONE_DAY;
  Globals().showWelcomebackCompleteFX = true;
  if (nowRewardDay != WelcomeCalendar::kDays) {
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_WELCOMEBACK_OVER7DAYS_INFORM);
  }
}
