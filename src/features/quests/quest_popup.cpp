/*
 * Runs the quest dialog: it shows the player's quests in a fixed set of slots, with progress
 * towards the gift, and acts on the buttons. InitPopup resets the flags and fills the dialog,
 * OnOpened sees to a gift that is due, and Refresh does both again when nothing is under way.
 * Slots hand back a quest's id, which is looked up anew before it is used. The flags isTween and
 * isExtaraPopup hold off refreshing, closing and the go button while something else is in
 * progress.
 */
#include "features/quests/quest_popup.h"

#include <algorithm>
#include <utility>

#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/tween.h"
#include "features/ads/ad_manager.h"
#include "features/quests/completion_mark.h"
#include "features/quests/quest_gift.h"
#include "features/quests/quest_goals.h"
#include "features/quests/quest_guide.h"
#include "features/quests/quest_slot.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"

namespace {

using GameConstant::ADActionType;
using GameConstant::ADType;

// The first quest lasts ten levels, and the guide sees the player through it.
constexpr int kLastGuidedLevel = 17;
constexpr float kNoticeSeconds = 3;

int PlayerLevel() { return NetworkManager::userInfo()->game_level; }

bool IsGuidedClaim(const QuestInfo_Json& quest) {
  // With isClearLevel set the limit drops from 17 to 16, so a player at level 17 is guided only
  // while the flag is off.
  return IsComplete(quest) && PaysCoins(quest) &&
         PlayerLevel() <= kLastGuidedLevel - (Globals().isClearLevel ? 1 : 0);
}

// Needs all three: the quest is unfinished, it allows cancelling, and the player has cancellations
// left.
bool CanBeCancelled(const QuestInfo_Json& quest) {
  return !IsComplete(quest) && quest.q_cancelable == 1 &&
         NetworkManager::questBasicInfo().quest_cancel_able_cnt > 0;
}

void ReportOffer(ADType type) {
  NetworkManager::Instance()->Statistics_WatchingAD(type, ADActionType::IMPRESSION, PlayerLevel());
}

}  // namespace

void QuestPopup::Build() {
  // Every slot is built here once; later fills just clear and reuse them.
  const Widget list = Column().Gap(14).As(questList);
  for (std::size_t i = 0; i < slots.size(); ++i) {
    list.With(QuestSlot::Make({.go{this, &QuestPopup::GoButton},
                               .cancel{this, &QuestPopup::CancleQuestClick},
                               .cancelByVideo{this, &QuestPopup::CancleQuestRewardAdClick},
                               .watchForQuest{this, &QuestPopup::ShowADVideo}})
                  .Named(fmt::format("Slot{}", i + 1))
                  .As(slots[i]));
  }
  const Widget status =
      Column(Portrait(Mascot::Wave), Heading().Lines(4).Named("Status").As(CommingSoonText));
  const Widget notice = Tile(Hue::Red, Outlined("Quest_Failed", 28).Lines(2).MaxWidth(560));
  Panel("Lobby_Button_Quests", Hue::Purple,
        Column(status.As(CommingSoonObj), list.With(GiftProgress())).Pad(0, 8, 0, 0))
      .With(notice.Named("Failure").At(Anchor::kBottom, {0, -30}).As(failureNotice));
  QuestGuide::Make().As(TutorialObj).AddTo(*Switch);
  QuestGift::Make(&QuestPopup::CloseExtraAni).As(gift).AddTo(*Switch);
}

Widget QuestPopup::GiftProgress() {
  const Widget marks = Row().Gap(6).Stretch(false);
  for (Ref<Node>& mark : CompletGuageObj) {
    marks.With(Stack(Icon("quests/socket", 62), CompletionMark(62).At(Anchor::kCenter).As(mark)));
  }
  return Row(Caption("Quest_Gift_Hint").FontSize(25).Left().Grow(), marks,
             Shining(Icon("icons/gift", 92), 124).As(giftIcon))
      .Named("GiftProgress")
      .Gap(12)
      .Pad(14, 0, 6, 0);
}

void QuestPopup::InitPopup() {
  // Must come before Fill, which passes isShowGaugeAni on to the gauges.
  isShowGaugeAni = hasGiftFailed = isExtaraPopup = false;
  failureNotice->SetActive(false);
  Fill();
}

void QuestPopup::OnOpened() { ClaimGiftIfDue(); }

void QuestPopup::Refresh() {
  // Redrawing now would clear slots that are still in use by an animation or the gift.
  if (isTween || isExtaraPopup || !IsOpen()) return;
  Fill();
  ClaimGiftIfDue();
}

void QuestPopup::Fill() {
  // Hidden first, because FillSlots may bring the guide back for a finished quest.
  TutorialObj->Hide();
  // All slots are cleared, since FillSlots touches no more than the quests and one slot after
  // them.
  for (const Ref<QuestSlot>& slot : slots) slot->Clear();
  const std::string& message = NetworkManager::questBasicInfo().quest_status_message;
  CommingSoonText->text = message.empty() ? Tr("Quest_ComingSoon") : message;

  const bool isUnlocked = PlayerLevel() >= Globals().quest_min_level;
  CommingSoonObj->SetActive(!isUnlocked);
  questList->SetActive(isUnlocked);
  if (isUnlocked) FillSlots();
  for (int k = 0; k < kClaimsForGift; ++k) {
    // With a progress of 2 the first two marks are lit.
    CompletGuageObj[k]->SetActive(k < NetworkManager::questExtraInfo().extraGoalProcess);
  }
  Lobby::Instance()->Set3QuestsComplete();
}

void QuestPopup::FillSlots() {
  const auto& quests = NetworkManager::questInfoList();
  const std::size_t count = std::min(quests.size(), slots.size());
  // Cancelling by video is for players who have never paid, and needs an ad that is loaded
  // already.
  const bool byVideo =
      NetworkManager::userInfo()->pay_count < 1 && AdManager::Instance()->IsAdLoaded();
  for (std::size_t i = 0; i < count; ++i) FillSlot(*slots[i], quests[i], byVideo);
  // Set after the loop, so that every slot of the first fill gets the same value and later fills
  // get the other.
  if (count > 0) isShowGaugeAni = true;
  // Reported once per fill, however many quests offer it, and limited to the quests that have a
  // slot.
  if (byVideo && std::ranges::any_of(std::span(quests).first(count), CanBeCancelled)) {
    ReportOffer(ADType::R_QUEST_SKIP);
  }

  // The video offer needs an empty list. Otherwise the first free slot shows the countdown: with
  // two quests that is slots[2]. If the quests take up all slots, neither appears.
  if (count == 0 && NetworkManager::questBasicInfo().ad_available_cnt >= 1 &&
      IsVideoReady(ADType::R_QUEST_ADD_1)) {
    ReportOffer(ADType::R_QUEST_ADD_1);
    slots[0]->ShowVideoOffer();
  } else if (count < slots.size()) {
    slots[count]->ShowCountdown();
  }
}

void QuestPopup::FillSlot(QuestSlot& slot, const QuestInfo_Json& quest, bool mayCancelByVideo) {
  using enum QuestSlot::Cancel;
  slot.ShowQuest(quest, !CanBeCancelled(quest) ? None : mayCancelByVideo ? ByVideo : Plain);
  slot.FillGauge(GaugeOf(quest), !isShowGaugeAni);
  if (IsGuidedClaim(quest)) {
    isTutorial = true;
    TutorialObj->SetQuestTutorial(QuestGuide::Step::Claim, *slot.ClaimButtonObj);
  }

  std::vector<std::string>& seen = Globals().showedQuestList;
  // A quest slides in once, and only while it has no progress. The ids seen are kept in Globals,
  // so reopening the dialog doesn't repeat the slide.
  if (quest.process_value != 0 || std::ranges::count(seen, quest.qid) > 0) return;
  seen.push_back(quest.qid);
  const bool isFirstQuest = PaysCoins(quest) && PlayerLevel() == Lobby::kQuestUnlockLevel;
  // The stored flag is read when the handler runs and set before the guide appears, so the chase
  // is explained a single time. The button's reference is captured by value because the handler
  // outlives this call.
  slot.SlideIn({this, [this, isFirstQuest, go = slot.GoButtonObj] {
                  if (!isFirstQuest || LocalDataManager::GetQuestTutoStart() != 0) return;
                  LocalDataManager::SetQuestTutoStart();
                  TutorialObj->SetQuestTutorial(QuestGuide::Step::Chase, *go);
                }});
}

bool QuestPopup::IsAtRest() const {
  return IsOpen() && !isTween && !isExtaraPopup && !AdManager::Instance()->IsBeingWatched();
}

void QuestPopup::GoButton(const std::string& qid) {
  if (!IsAtRest()) return;
  // The list may have changed since the slot was drawn. If the quest is gone, the dialog is filled
  // again instead.
  const QuestInfo_Json* quest = FindQuest(qid);
  if (!quest) return Refresh();
  if (IsComplete(*quest)) return OfferOrClaim(*quest);
  Close1();
  FindGoalLevel(quest->q_goal);
}

void QuestPopup::FindGoalLevel(int goal) {
  const int level = FindLevelForGoal(goal);
  // No level reached so far can advance the goal, so NowPlayLevel stays as it was and no level
  // dialog is queued.
  if (level == 0) return;
  Globals().NowPlayLevel = level;
  if (goal == QuestGoal::kCrystalTrophies) {
    Globals().crystalAccess = GameGlobalData::CrystalAccess::QUEST;
  }
  POPUP_DEFINE::PushLast(POPUP_DEFINE::POPUP_LEVELINFO);
}

void QuestPopup::Close() {
  // The guide is hidden only if the dialog does close; a refused close leaves it in place.
  if (IsAtRest() && CloseThen({})) TutorialObj->Hide();
}

void QuestPopup::Close1() {
  // FillSlot sets this when it points at a claim, and Close by itself leaves it set.
  isTutorial = false;
  Close();
}

// Returns true when offline, after asking the dialog to close and adding the connection dialog.
bool QuestPopup::LeaveIfOffline() {
  if (!NetworkManager::IsOffLine()) return false;
  Close();
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
  return true;
}

void QuestPopup::OnRequestFailed() {
  // Has to be cleared first, or Refresh would return at once and leave the slots as they were
  // before the request.
  isTween = false;
  Refresh();
  // The fade of an earlier notice may still be waiting out its 3 seconds and would cut this one
  // short.
  KillTweens(*failureNotice);
  failureNotice->SetActive(true);
  failureNotice->alpha = 1;
  TweenFade(*failureNotice, 0, 0.3f).SetDelay(kNoticeSeconds);
}
