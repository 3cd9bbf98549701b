/*
 * Shows a quest's medals plain and doubled, and runs the video that earns the doubling. ShowPopup
 * stores the quest and clears isShowR; a video watched to its end sets the flag and closes the
 * popup. Close then hands the flag to QuestPopup::GetMedal, and declining takes the same path with
 * the flag still false.
 */
#include "features/quests/qeust_more_reward_popup.h"

#include "features/ads/ad_manager.h"
#include "features/quests/quest_popup.h"
#include "features/quests/quest_reports.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"

namespace {

using GameConstant::QuestADType;

constexpr auto kPlacement = GameConstant::ADType::R_QUEST_REWARD_MULTIPLE;

}  // namespace

void QeustMoreRewardPopup::Build() {
  Panel("Quest_Double_Title", Hue::Blue,
        Column(Row(Reward("icons/medal", {}, 130).Named("Plain").As(originMedalText),
                   Icon("glyphs/right", 64).Tint(BodyOf(Hue::Orange)),
                   Shining(Reward("quests/medals", {}, 200).Named("Doubled").As(afterMedalText)))
                   .Gap(20),
               Paragraph("Quest_Double_Description"),
               IconButton("icons/video", "Button_WatchVideo", Hue::Purple,
                          &QeustMoreRewardPopup::ShowAdButton)
                   .MinSize(400, 0),
               Link("Quest_Double_Decline", &QeustMoreRewardPopup::Close)),
        {.width = 640});
}

void QeustMoreRewardPopup::ShowPopup(const QuestInfo_Json& questInfo) {
  if (isTween) return;
  isShowR = false;
  // A copy, because the server's records may be replaced while the video plays and the reports
  // still need this quest.
  boostQuestInfo = questInfo;
  originMedalText->text = std::to_string(questInfo.q_reward_1_num);
  // Widened to 64 bits before the multiplication, so that a large reward doesn't overflow:
  // 1,500,000,000 becomes 3,000,000,000.
  afterMedalText->text = std::to_string(std::int64_t{2} * questInfo.q_reward_1_num);
  NetworkManager::Instance()->Statistics_WatchingAD(
      kPlacement, GameConstant::ADActionType::IMPRESSION, NetworkManager::userInfo()->game_level);
  Open();
}

void QeustMoreRewardPopup::ShowAdButton() {
  // A start is reported only if Watch accepts the request.
  if (AdManager::Instance()->Watch(
          {kPlacement, NetworkManager::userInfo()->game_level, "Quest Multiple Reward"},
          {this, &QeustMoreRewardPopup::RewardVideoResult})) {
    ReportVideoStarted(QuestADType::Quest_Reward_X2, boostQuestInfo);
  }
}

void QeustMoreRewardPopup::RewardVideoResult(bool result) {
  // The music comes back whatever the result. After a video broken off, the popup stays open, so
  // the player can try again or decline.
  AudioManager::PlayBGM(Lobby::MainMusic(), true);
  if (!result) return;
  NetworkManager::ad_honor_double_available_cnt() = 0;
  ReportVideoFinished(QuestADType::Quest_Reward_X2, boostQuestInfo);
  // Has to be set before Close, whose callback passes it on.
  isShowR = true;
  Close();
}

// A tap in the moment between a video and its result must not throw the doubling away.
void QeustMoreRewardPopup::Close() {
  if (AdManager::Instance()->IsBeingWatched()) return;
  CloseThen({this, [this] { QuestPopup::Instance()->GetMedal(isShowR); }});
}
