/*
 * Builds one place on the board with three faces in it, a quest card, a waiting text and a video
 * offer, and switches between them. Each Show method turns its own face on and hides no other, so
 * `Clear` has to run before a slot changes its face. `SlideIn`, `FillGauge` and `ShowClaimed` then
 * move the card that `ShowQuest` has filled. `OnFrame` keeps the remaining time and the empty mark
 * up to date. The card's buttons pass on the `qid` held at the moment of the press.
 */
#include "features/quests/quest_slot.h"

#include "core/game_utils.h"
#include "core/player_state.h"
#include "features/leagues/league_medals.h"
#include "features/quests/completion_mark.h"
#include "features/quests/quest.h"
#include "features/quests/quest_icon.h"
#include "features/store/lives/life_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"
#include "ui/ui_image_text_pair.h"
#include "ui/widgets/progress_bar.h"

namespace {

constexpr Vec2 kSize{600, 184};
constexpr float kButtonWidth = 168;
constexpr float kOffScreen = -1000;
constexpr float kSlideSeconds = 0.5f;
constexpr float kGaugeDelay = 0.8f;
constexpr float kGaugeSeconds = 1;

}  // namespace

Widget QuestSlot::Make(Actions actions) {
  const Widget place = Stack().On("ui/well").Size(kSize.x, kSize.y).Having<QuestSlot>();
  QuestSlot& slot = *place.GetNode().Get<QuestSlot>();
  // Must precede `QuestCard`, which copies the listeners out of `actions` while it builds the
  // buttons.
  slot.actions = std::move(actions);
  const Widget emblem = Icon("lobby/quests", 96).Tint(DarkOf(Hue::Cream).WithAlpha(0.2f));
  return place.With(emblem.As(slot.emptyMark), slot.Placeholder(), slot.VideoOffer(),
                    slot.QuestCard());
}

Widget QuestSlot::QuestCard() {
  // The listener is copied now but `qid` is read on the press, so a card built once serves every
  // quest that it shows later.
  const auto tell = [this](const Callback<std::string>& listener) {
    return Handler<>(this, [this, listener] { listener(qid); });
  };
  const Widget task =
      Column(Stack(Paragraph().FontSize(27).Lines(3).Left().Named("Task").As(QuestDescriptionText))
                 .Left()
                 .Stretch()
                 .Height(100),
             Bar(Hue::Green, 38)
                 .As(QuestSlider)
                 .As(GuageInfoText)
                 .With(CompletionMark(52).At(Anchor::kRight, {-18, 0}).As(QuestRewardAni)));
  const Widget bonus = Tag({}, Hue::Green).As(BonusTagObject).As(RewardInfoBuffText);
  // Go and Claim report to the same listener, `actions.go`. `ShowQuest` shows one or the other,
  // depending on whether the quest is complete.
  const Widget prize =
      Column(Amount("icons/medal", {}, 54).Named("Prize").As(reward).As(effectStartPos),
             SmallButton("Quest_Button_Go", Hue::Blue, tell(actions.go))
                 .Named("Go")
                 .Width(kButtonWidth)
                 .As(GoButtonObj),
             SmallButton("Common_Button_CLAIM", Hue::Green, tell(actions.go))
                 .Named("Claim")
                 .Width(kButtonWidth)
                 .As(ClaimButtonObj));
  // Both swap buttons lie on the same corner, which works because `ShowQuest` turns on one of them
  // at most.
  const auto swapButton = [&](Hue hue, const Callback<std::string>& listener) {
    return RoundButton("glyphs/retry", hue, tell(listener), 60).At(Anchor::kTopLeft, {16, -16});
  };
  return Card(Row(QuestIcon::Make(108).As(QuestInfoImage), task.Gap(6).Grow(),
                  prize.Gap(10).Width(kButtonWidth))
                  .Gap(14))
      .Named("Quest")
      .Size(kSize.x, kSize.y)
      .At(Anchor::kCenter)
      .As(QuestObj)
      .As(cardPicture)
      .With(
          bonus.Scaled(0.8f).At(Anchor::kTopRight, {-36, -8}),
          Tag("Quest_New").Named("New").Scaled(0.85f).At(Anchor::kBottomLeft, {70, 22}).As(NewObj),
          swapButton(Hue::Orange, actions.cancel).Named("Cancel").As(CancelObject),
          swapButton(Hue::Purple, actions.cancelByVideo)
              .Named("CancelByVideo")
              .With(Icon("icons/video", 34).At(Anchor::kRight, {6, 10}))
              .As(CancelRewardObject));
}

Widget QuestSlot::Placeholder() {
  return Column(Paragraph().Tint(kSoftInk).Lines(2).As(waitText),
                Counter("icons/clock", 250).As(countdown).As(RemainTimeText))
      .Named("Placeholder")
      .Gap(12)
      .Pad(24, 0)
      .As(CompleteQuestObj);
}

Widget QuestSlot::VideoOffer() {
  const Widget wait = Column(Caption("Quest_NextQuests").Lines(2),
                             Amount("icons/clock", {}, 44).As(RewardvedioTimeText));
  return Row(wait.Gap(6).Grow(), IconButton("icons/video", "Quest_Button_OneMore", Hue::Purple,
                                            {this, [this] { actions.watchForQuest(); }})
                                     .Named("VideoForQuest")
                                     .Width(330))
      .Pad(20, 0)
      .As(RewardvedioObj);
}

// Routines and tweens are stopped before the values are reset, since one still running would write
// over them: a slide would move the card again, and a gauge would go on filling for the next
// quest.
void QuestSlot::Clear() {
  qid.clear();
  StopAllRoutines();
  gaugeMotion.Kill();
  KillTweens(*QuestObj);
  QuestObj->position.x = 0;
  QuestObj->alpha = 1;
  QuestObj->SetScale(1);
  QuestSlider->value = 0;
  for (const Ref<Node>& part :
       {QuestObj, CompleteQuestObj, RewardvedioObj, NewObj, QuestRewardAni}) {
    part->SetActive(false);
  }
}

void QuestSlot::ShowQuest(const QuestInfo_Json& quest, Cancel cancel) {
  qid = quest.qid;
  const bool isDone = IsComplete(quest);
  QuestObj->SetActive(true);
  cardPicture->name = isDone ? InHue("ui/card_lit", Hue::Yellow) : "ui/card";
  QuestInfoImage->CheckGoalImage(quest.q_goal);
  QuestDescriptionText->text = DescriptionOf(quest);
  GuageInfoText->text = ProgressTextOf(quest);
  GoButtonObj->SetActive(!isDone);
  ClaimButtonObj->SetActive(isDone);
  // `Cancel::None` matches neither test and so hides both buttons.
  CancelObject->SetActive(cancel == Cancel::Plain);
  CancelRewardObject->SetActive(cancel == Cancel::ByVideo);

  reward->Init(CheckRewardImage(quest.q_reward_1), std::to_string(quest.q_reward_1_num));
  BonusTagObject->SetActive(LifeManager::Instance()->isMedalBuff == 1 && !PaysCoins(quest));
  // The bonus is half the reward in whole numbers, rounded down: 15 medals show (+7).
  RewardInfoBuffText->text = fmt::format("(+{})", quest.q_reward_1_num / 2);
}

// The daily quests pay medals, so they begin with the league.
void QuestSlot::ShowCountdown() {
  // From the first league level on, the text announces the next quests and the clock runs. Below
  // it, the text names that level and the clock is hidden, as no daily quests are coming.
  const bool comeDaily = PlayerState::userInfo()->game_level >= FirstLeagueLevel();
  waitText->text = comeDaily ? Tr("Quest_NextQuests") : Tr("Quest_MoreAtLevel", FirstLeagueLevel());
  countdown->SetActive(comeDaily);
  CompleteQuestObj->SetActive(true);
  // Called at once so that the time and the empty mark are right before the next frame comes.
  OnFrame();
}

void QuestSlot::ShowVideoOffer() {
  RewardvedioObj->SetActive(true);
  OnFrame();
}

void QuestSlot::OnFrame() {
  // A time that has run out below zero shows as 0, and the upper limit keeps the cast to `int`
  // within range.
  const float seconds = std::clamp(PlayerState::questBasicInfo().newQuestRemainTime, 0.0f, 1e9f);
  // Only the waiting text and the video offer switch the mark off. It stays active when a quest
  // card is shown.
  emptyMark->SetActive(!CompleteQuestObj->IsActiveSelf() && !RewardvedioObj->IsActiveSelf());
  RemainTimeText->text = RewardvedioTimeText->text =
      GameUtils::MakeHourTimeString(static_cast<int>(seconds));
}

// The card jumps 1000 units to the left and slides home in half a second. The New tag and
// `onArrived` wait for its arrival, so if `Clear` kills the tween on the way, the card is reset
// instead.
void QuestSlot::SlideIn(Action onArrived) {
  QuestObj->position.x = kOffScreen;
  TweenAnchorPosX(*QuestObj, 0, kSlideSeconds).OnComplete(this, [this, onArrived] {
    NewObj->SetActive(true);
    onArrived();
  });
}

// `value` is the filled share, and from 1 on the gauge counts as full. Without animation the mark
// and its sound come at once; otherwise the bar starts after 0.8 seconds and they follow at about
// 1.8.
void QuestSlot::FillGauge(float value, bool isAnimated) {
  if (isAnimated) return void(StartRoutine(AnimateGauge(value)));
  QuestSlider->value = value;
  if (value >= 1) ShowGaugeFull();
}

Routine QuestSlot::AnimateGauge(float value) {
  co_await Wait(kGaugeDelay);
  // The tween is kept in a member because it is not part of the routine: `Clear` and `ShowClaimed`
  // stop the routine and kill the tween separately.
  gaugeMotion =
      TweenValue(this, 0, value, kGaugeSeconds, [this](float now) { QuestSlider->value = now; });
  // Lasts as long as the tween, so that the mark and sound come when the bar has filled.
  co_await Wait(kGaugeSeconds);
  if (value >= 1) ShowGaugeFull();
}

void QuestSlot::ShowGaugeFull() {
  QuestRewardAni->SetActive(true);
  AudioManager::PlayEffect(SoundCommon::QUEST_CLAIM_BAR);
}

void QuestSlot::ShowClaimed() {
  constexpr float kLingers = 1.4f, kFades = 0.4f;
  // A claim can come while the gauge is still filling, so its motion is ended and the bar set to
  // full. The mark is turned on directly, not through `ShowGaugeFull`, which would add the gauge's
  // sound to the one the board plays for the reward.
  StopAllRoutines();
  gaugeMotion.Kill();
  QuestSlider->value = 1;
  QuestRewardAni->SetActive(true);
  TweenPunchScale(*QuestObj, 0.04f, 0.4f);
  // The fade starts after 1.4 seconds and takes 0.4, so the card is gone at 1.8, shortly before
  // the board ends the reward at 1.933 and redraws.
  TweenFade(*QuestObj, 0, kFades).SetDelay(kLingers);
}
