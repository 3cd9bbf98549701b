/*
 * Lays out three day cards and seven reward slots in Build, then fills them from the calendar
 * record for each showing. ShowPopup must store the number of claimed days in nowRewardDay first,
 * because ShowDays draws the cards from it and ShowNextBox looks up the day after it. The claim
 * dialog passes a one-shot flag through Globals, which turns today's check mark into a delayed
 * stamp. While the popup is open, OnFrame counts down the record's own remain_time.
 */
#include "features/events/welcome_back/welcome_back_over7_days_inform_popup.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "features/events/celebration.h"
#include "features/events/welcome_back/welcome_calendar.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/sound_common.h"
#include "ui/ui_image_text_pair.h"
#include "ui/widgets/pulse.h"

namespace {

using Self = WelcomeBackOver7DaysInformPopup;

constexpr float kStampDelay = 1;
constexpr Vec2 kStampPlace{44, -44};
// The slots stand in rows of three and four. Five rewards leave the first of each row empty.
constexpr int kSlotsInTopRow = 3;
constexpr std::array kSlotsOfFive{1, 2, 4, 5, 6};

}  // namespace

void Self::Build() {
  const Widget days = Row().Gap(12);
  for (DayBox& box : listRewardBox) days.With(DayCard(box));
  const Widget top = Row(), bottom = Row();
  for (int i = 0; i < std::ssize(listImgTxtPair); ++i) {
    (i < kSlotsInTopRow ? top : bottom).With(Reward({}, {}, 96).As(listImgTxtPair[i]));
  }
  const Widget next = Column(Row(Label("WelcomeBack_Next_Box").MaxWidth(330),
                                 Counter("icons/clock", 240).As(txtRemainTime)),
                             Well(Column(top.Gap(30), bottom.Gap(30)).Gap(8)));
  Panel("Popup_Title_WelcomeBack", Hue::Orange,
        Column(Paragraph("WelcomeBack_Calendar"), days, next.Gap(14).As(nextBox),
               Button("Button_Continue", Hue::Green, &Popup::Close)));
}

Widget Self::DayCard(DayBox& box) {
  const Widget picture =
      Stack(Icon({}, 150).As(box.imgBox),
            Icon("icons/check", 84).At(Anchor::kCenter, kStampPlace).As(box.goCompletedIcon));
  // The stamp sits exactly where the check icon does, so a later showing can put the plain icon in
  // its place without a visible shift.
  box.goFxCompleted = AddCompletedStamp(picture.GetNode());
  box.goFxCompleted->position = kStampPlace;
  const Widget arrow =
      Stack(Icon("glyphs/down", 34)).On(InHue("ui/round", Hue::Green)).Size(56, 56);
  return Card(Column(picture, Label().As(box.txtDay)).Gap(4))
      .Width(192)
      .With(arrow.Having<Pulse>().At(Anchor::kTop, {0, -2}).As(box.goArrow));
}

void Self::ShowPopup() {
  if (!WelcomeCalendar::Record()) return;
  // The clamp keeps the day usable as an index and a limit: a days_num of 5 becomes 3, and a
  // negative one becomes 0.
  nowRewardDay = std::clamp(WelcomeCalendar::Record()->days_num, 0, WelcomeCalendar::kDays);
  Open();
}

void Self::InitPopup() {
  ShowDays();
  ShowNextBox();
}

void Self::ShowDays() {
  // Reading the flag also clears it, so one claim is celebrated by one stamp and the next showing
  // draws a plain check.
  const bool isJustClaimed = std::exchange(Globals().showWelcomebackCompleteFX, false);
  for (int day = 1; day <= WelcomeCalendar::kDays; ++day) {
    const DayBox& box = listRewardBox[day - 1];
    const bool isClaimed = day <= nowRewardDay;
    // Just after claiming day 2, day 1 has its check, day 2 has no mark until StampToday runs, and
    // day 3 has the arrow. After day 3 no card matches the arrow's test.
    const bool isStamped = isJustClaimed && day == nowRewardDay;
    box.txtDay->text = Tr("Popup_Description_WelcomeBack_Login_D7+_Day", day);
    box.imgBox->name = ImageManager::WelcomebackRewardBox[isClaimed ? 1 : 0];
    box.goCompletedIcon->SetActive(isClaimed && !isStamped);
    box.goFxCompleted->SetActive(false);
    box.goArrow->SetActive(day == nowRewardDay + 1);
    if (isStamped) StartRoutine(StampToday(box.goFxCompleted));
  }
}

Routine Self::StampToday(Ref<Node> stamp) {
  co_await Wait(kStampDelay);
  // The popup may have been closed during the wait, and the sound must not play without it.
  if (!IsOpen()) co_return;
  stamp->SetActive(true);
  AudioManager::PlayEffect(SoundCommon::WELCOMEBACK_COMPLETE);
}

void Self::ShowNextBox() {
  const auto rewards = WelcomeCalendar::RewardsOf(nowRewardDay + 1);
  nextBox->SetActive(nowRewardDay < WelcomeCalendar::kDays && !rewards.empty());
  // Slots keep their state between showings, so all are switched off before the needed ones are
  // filled.
  for (const Ref<Node>& slot : listImgTxtPair) slot->SetActive(false);
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    // Seven rewards use slots 0 to 6 in order. With five, the third reward (i = 2) goes to slot 4,
    // the second place of the bottom row, because slots 0 and 3 stay empty.
    Node& slot = *listImgTxtPair.at(rewards.size() > kSlotsOfFive.size() ? i : kSlotsOfFive[i]);
    slot.SetActive(true);
    slot.Get<UIImageTextPair>()->Init(GameUtils::GetItemIcon(rewards[i].id),
                                      GameUtils::RewardCountToString(rewards[i].count));
  }
}

void Self::OnFrame() {
  if (!IsOpen()) return;
  elapsedTime += UnscaledDeltaTime();
  const auto seconds = static_cast<int>(elapsedTime);
  // Only whole seconds leave the record and the fraction is carried over: 0.98 plus a frame of
  // 0.05 takes off one second and keeps 0.03.
  elapsedTime -= static_cast<float>(seconds);
  int& left = WelcomeCalendar::Record()->remain_time;
  left = left > seconds ? left - seconds : 0;
  txtRemainTime->text = GameUtils::MakeHourTimeString(left);
}
