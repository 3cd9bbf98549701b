/*
 * Leads the player through the notices. ShowPopup picks the one at noticeIndex, InitPopup fills
 * the view, Confirm claims the reward, and OnConfirmed grants it and closes, which calls ShowPopup
 * again until the index passes the end.
 */
#include "features/services/notices/notice_popup.h"

#include <algorithm>

#include "analytics/app_event_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "features/services/notices/notice_claims.h"
#include "features/services/notices/notice_info.h"
#include "features/services/notices/notice_rewards.h"
#include "features/services/notices/ui_notice_popup.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "net/picture_fetcher.h"
#include "net/server_wait.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

// The server's answer brings everything else.
void GrantOnDevice(RewardSlot reward) {
  if (NoticeReward::IsUnlimitedLives(reward.id)) {
    LifeManager::Instance()->GrantUnlimitedLives(reward.count);
  } else if (reward.id == NoticeReward::kMedalBuff) {
    LifeManager::Instance()->GrantBuff(LifeManager::Buff::Medal, reward.count);
  }
}

}  // namespace

void NoticePopup::SettleUnheardClaims() {
  // A notice still listed in the game data has not been paid, so its claim is left alone.
  const auto isStillDue = [](int nid) {
    return std::ranges::count(GameDataManager::GameData()->notice, nid, &NoticeInfo_Json::nid) > 0;
  };
  for (const RewardSlot reward : NoticeClaims().TakePaid(isStillDue)) GrantOnDevice(reward);
}

void NoticePopup::Build() {
  Panel({}, Hue::Blue, UINoticePopup::Make(&NoticePopup::Confirm).As(ui), {.closeButton = false});
  // The title belongs to the panel, but SetupUI writes it through the view.
  ui->txtTitle = titleText;
}

void NoticePopup::ShowPopup() {
  if (isTween) return;
  const auto& notices = Globals().noticeInfo->listNoticeInfos;
  // With A, B and C, a granted A leaves the list and B takes index 0. If B fails, the index
  // becomes 1 and C follows. Once C is granted, 1 is past the end, so the index returns to 0 and B
  // waits for the next opening.
  if (noticeIndex >= notices.size()) {
    noticeIndex = 0;
    if (POPUP_DEFINE::IsEmpty()) PopupLayer::ShowBlocker(false);
    return;
  }
  noticeInfo = notices[noticeIndex];
  Open();
}

void NoticePopup::InitPopup() {
  ui->SetupUI(noticeInfo);
  DownloadPicture();
  appEventPayload = {{"BR_UID", LocalDataManager::GetBRUID()}, {"NID", noticeInfo.nid}};
  AppEventManager::LogFacebookEvent("NOTICE_SHOWED_M", std::nullopt, appEventPayload);
}

void NoticePopup::DownloadPicture() {
  ui->RefreshTexture();
  // Each showing has its own number, so a picture that arrives after the next notice has opened is
  // dropped.
  const auto arrived = [this, showing = ++showings](std::shared_ptr<const Picture> picture) {
    if (showing == showings) ui->SetTexture(std::move(picture));
  };
  FetchPicture(noticeInfo.desc_img_src, UINoticePopup::kPictureWidth, {this, arrived});
}

void NoticePopup::Confirm() {
  // Further taps do nothing until the answer has come.
  if (std::exchange(isConfirming, true)) return;
  AppEventManager::LogFacebookEvent("NOTICE_CLICKED_M", std::nullopt, appEventPayload);
  // Noted before sending, so that a claim whose answer gets lost can still be settled later.
  const bool isRepeat = NoticeClaims().Note(noticeInfo.nid, noticeInfo.Rewards());
  const ServerWait wait = ServerWait::Full();
  NetworkManager::Instance()->ReqNotice(
      noticeInfo.nid, wait.Then(Callback<bool>(this, &NoticePopup::OnConfirmed)), isRepeat);
}

void NoticePopup::OnConfirmed(bool isGranted) {
  // Lowered first, because Close does nothing while a claim is running.
  isConfirming = false;
  if (isGranted) {
    // Forgotten before granting, so that SettleUnheardClaims cannot grant the same reward again.
    NoticeClaims().Forget(noticeInfo.nid);
    for (const RewardSlot reward : noticeInfo.Rewards()) GrantOnDevice(reward);
    if (!noticeInfo.Rewards().empty()) AudioManager::PlayEffect(SoundCommon::QUEST_GET_REWARD);
    Globals().noticeInfo->RemoveClaimed(noticeInfo.nid);
    AppEventManager::LogFacebookEvent("NOTICE_EARNED_M", std::nullopt, appEventPayload);
  } else {
    ++noticeIndex;
  }
  Close();
}

void NoticePopup::Close() {
  if (!isConfirming) CloseThen({this, [this] { ShowPopup(); }});
}
