/*
 * Shows the mission's gifts and carries a due gift from claim to reward. On opening, a set
 * STMManger::isReward starts the claim; the answer leads to the box's show or to a failure text.
 * On closing, the outcome goes back to STMManger, which decides what follows. nowIdx is the gift
 * on view, isShowReward locks the dialog during a claim, and isMove locks browsing during a fade.
 */
#include "features/events/mission/daily_mission_popup.h"

#include <algorithm>

#include "core/game_constant.h"
#include "core/game_utils.h"
#include "engine/tween.h"
#include "features/events/celebration.h"
#include "features/events/gift_reveal.h"
#include "features/events/mission/mission_look.h"
#include "features/events/newest_level.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kLastGift = STMManger::kGifts - 1;
constexpr float kFadeSeconds = 0.3f;
constexpr float kBeforeLidOpens = 0.5f;
constexpr float kAfterLidOpens = 1.5f;
constexpr std::array kDescriptions{"Popup_Description_MagicBox_Info_Level_1",
                                   "Popup_Description_MagicBox_Info_Level_2",
                                   "Popup_Description_MagicBox_Info_Level_3"};

// Here even hours are counted in minutes.
std::string SetItemIconReward(int count) {
  return count < GameConstant::ONE_HOUR ? GameUtils::RewardCountToString(count)
                                        : Tr("Treasure_Minutes", count / GameConstant::ONE_MINUTE);
}

// Once all are claimed, all can be looked at again.
int FirstGiftFor(int mood) { return mood <= kLastGift ? mood : 0; }

}  // namespace

void DailyMissionPopup::Build() {
  const Widget rewards = Row().Gap(8).Height(146).As(rewardRow);
  for (Ref<Node>& slot : rewardObjects) rewards.With(RewardTile().As(slot));
  Panel("Popup_Title_Gift_Mission", Hue::Green,
        Column(Counter("icons/clock", 260).As(txtRemainTime), GiftRow(), Well(rewards).Pad(10, 16),
               Stack(Paragraph().Lines(3).As(rewardText)).Stretch().Height(104),
               Button("Button_Play", Hue::Green, &DailyMissionPopup::ClickPalyButton))
            .Gap(16));
  // The reveal hangs beside Main under Switch, so the two can be shown in turn.
  GiftReveal::Make("Mission_Gift_Earned",
                   Button("Button_Claim", Hue::Green, &DailyMissionPopup::ClickCloseRewardButton))
      .As(rewardObject)
      .AddTo(*Switch);
}

Widget DailyMissionPopup::GiftRow() {
  const auto arrow = [this](std::string_view glyph, int step) {
    return RoundButton(glyph, Hue::Blue, [this, step] { Browse(nowIdx + step); }, 72);
  };
  return Stack(Shining(Icon({}, 250).As(GiftBoxImage), 360).At(Anchor::kCenter, {100, 0}),
               Icon({}, 260).At(Anchor::kCenter, {-122, -4}).As(dulcie),
               arrow("glyphs/left", -1).Named("Left").At(Anchor::kLeft, {24, 0}).As(LeftButtonObj),
               arrow("glyphs/right", 1)
                   .Named("Right")
                   .At(Anchor::kRight, {-24, 0})
                   .As(RightButtonObj))
      .Stretch()
      .Height(290);
}

// The dialog object is reused, so the result and the visible half are set back before anything is
// drawn from the manager.
void DailyMissionPopup::InitPopup() {
  stm = STMManger::Instance();
  setResult = false;
  rewardObject->node->SetActive(false);
  Main->SetActive(true);
  nowIdx = FirstGiftFor(stm->DulcieFeeling());
  UpdateDesc();
  SetRewardInfo();
  stm->OnRemainTimeChange.Add(this, &DailyMissionPopup::UpdateRemainTime);
  UpdateRemainTime(stm->RemainTime());
}

void DailyMissionPopup::OnOpened() {
  // Clearing the flag as it is read sends the claim once. OnGiveRewardResult also relies on it
  // being clear by the time the dialog closes after a claim.
  if (std::exchange(stm->isReward, false)) SetRewardToServer();
}

void DailyMissionPopup::Close() {
  // Ignored from the claim's request until the button under the box appears, so the dialog cannot
  // vanish before the answer is handled.
  if (!isShowReward) CloseThen({});
}

void DailyMissionPopup::OnBackKey() {
  rewardObject->node->IsActive() ? ClickCloseRewardButton() : Close();
}

void DailyMissionPopup::OnClosed() {
  stm->OnRemainTimeChange.Remove(this);
  // Only now does the manager move on, so a next gift that is due is not queued while this one is
  // still on show. setResult is true only after an accepted claim.
  stm->OnGiveRewardResult(setResult);
}

void DailyMissionPopup::UpdateRemainTime(int seconds) {
  txtRemainTime->text = MissionLook::TimeLeft(seconds);
}

void DailyMissionPopup::UpdateDesc() {
  // A target is reached by clearing the level before it.
  const int target = stm->GetGiftGIDByIndex(nowIdx);
  rewardText->text = target == STMManger::kNoLevel ? "" : Tr(kDescriptions.at(nowIdx), target - 1);
  dulcie->name = MissionLook::DulcieIn(stm->DulcieFeeling());
  // Claimed gifts cannot be browsed back to while others remain: at mood 1 the left arrow shows on
  // gift 2 but not on gift 1.
  LeftButtonObj->SetActive(nowIdx > FirstGiftFor(stm->DulcieFeeling()));
  RightButtonObj->SetActive(nowIdx < kLastGift);
}

void DailyMissionPopup::SetRewardInfo() {
  GiftBoxImage->name = ImageManager::GiftImages.at(nowIdx);
  const STMRewardInfo gift = stm->GetRewardInfo(nowIdx);
  // Step 1 has room for two rewards, step 2 for three and step 3 for all four tiles. Any other
  // step hides every tile.
  const int slots = gift.step >= 1 && gift.step <= STMManger::kGifts ? gift.step + 1 : 0;
  for (int i = 0; i < std::ssize(rewardObjects); ++i) {
    const bool isFilled = i < slots && i < std::ssize(gift.rewards);
    rewardObjects[i]->SetActive(isFilled);
    if (!isFilled) continue;
    rewardObjects[i]->GetInChildren<UIImageTextPair>()->Init(
        ImageManager::GetIconImage(gift.rewards[i].id), SetItemIconReward(gift.rewards[i].count));
  }
}

// A press during a fade is dropped. Otherwise the text and arrows change at once, while the
// picture and tiles follow in AniReward.
void DailyMissionPopup::Browse(int index) {
  if (isMove) return;
  nowIdx = std::clamp(index, 0, kLastGift);
  UpdateDesc();
  StartRoutine(AniReward());
}

Routine DailyMissionPopup::AniReward() {
  isMove = true;
  for (const float alpha : {0.f, 1.f}) {
    // The first pass fades out and the second fades in, so the contents are swapped while they are
    // invisible. Both together take 0.6 seconds.
    if (alpha > 0) SetRewardInfo();
    TweenFade(*GiftBoxImage->node, alpha, kFadeSeconds);
    TweenFade(*rewardRow, alpha, kFadeSeconds);
    co_await Wait(kFadeSeconds);
  }
  isMove = false;
}

void DailyMissionPopup::ClickPalyButton() {
  if (isShowReward) return;
  // After a mission's start STMManger has already listed the level dialog, and a second entry
  // would show a level twice.
  if (!POPUP_DEFINE::IsContain(POPUP_DEFINE::POPUP_LEVELINFO)) QueueNewestLevel();
  Close();
}

// ---- The claim ----

void DailyMissionPopup::SetRewardToServer() {
  // Set before the request goes out, so that Close is already blocked while the answer is awaited.
  isShowReward = true;
  NetworkManager& network = *NetworkManager::Instance();
  // Noted before sending: if no answer arrives, the note remains, and the next status from the
  // server can settle whether the gift was paid.
  stm->NoteClaim();
  const ServerWait wait = ServerWait::Full();
  network.ReqSetDulcieHappiness(
      wait.Then(Callback<bool>(this, &DailyMissionPopup::OnClaimAnswered)));
}

void DailyMissionPopup::OnClaimAnswered(bool claimed) {
  // A refusal or failure unlocks the dialog at once, while success keeps it locked until
  // ShowRewardPopoup is through.
  setResult = isShowReward = claimed;
  if (claimed) {
    // The note is found by the current mood, so it must be dropped before MakeDulcyHappier raises
    // that mood.
    stm->ForgetClaim();
    // The arrows may have led on to another gift.
    nowIdx = stm->DulcieFeeling();
    StartRoutine(ShowRewardPopoup(stm->GetRewardInfo(nowIdx)));
  } else {
    rewardText->text = Tr("Mission_Claim_Failed");
  }
}

// The gift is taken by value because the caller passes a temporary, which a routine that waits
// must not refer to.
Routine DailyMissionPopup::ShowRewardPopoup(STMRewardInfo rewardInfo) {
  // The server counts the gift as given, so it is granted before any of the show.
  std::vector<GiftReveal::Prize> prizes;
  for (const RewardSlot reward : rewardInfo.rewards) {
    GameUtils::EarnItemByIID(reward.id, reward.count);
    prizes.push_back({ImageManager::GetIconImage(reward.id), SetItemIconReward(reward.count)});
  }
  Main->SetActive(false);
  rewardObject->Present(ImageManager::GiftImages.at(nowIdx), prizes);
  co_await Wait(kBeforeLidOpens);
  AudioManager::PlayEffect(SoundCommon::MISSION_REWARD_BOX_OPEN);
  rewardObject->Open();
  // Raised only after Present has used nowIdx for the claimed gift. From here DulcieFeeling gives
  // the index of the next one, which ClickCloseRewardButton browses to.
  stm->MakeDulcyHappier();
  co_await Wait(kAfterLidOpens);
  // The button appears 1.5 seconds after the lid starts, when the last prize has landed, and the
  // lock is lifted with it.
  PopOut(*rewardObject->button, 0);
  isShowReward = false;
}

void DailyMissionPopup::ClickCloseRewardButton() {
  if (isShowReward) return;
  rewardObject->node->SetActive(false);
  // With the last gift taken there is nothing to go on to. Otherwise the dialog returns and fades
  // over to the next gift.
  if (stm->DulcieFeeling() == STMManger::HAPPIEST) return Close();
  Main->SetActive(true);
  Browse(stm->DulcieFeeling());
}
