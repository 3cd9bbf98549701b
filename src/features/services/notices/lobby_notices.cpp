// The lobby's News button, and the notices that open by themselves.
#include "core/game_global_data.h"
#include "features/services/notices/notice_info.h"
#include "features/services/notices/notice_popup.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"

// The button's visibility follows noticeExist through the subscription, so it needs no update
// elsewhere.
void Lobby::InitNotice() {
  NoticePopup::SettleUnheardClaims();
  noticeButton->SetMarked(true);
  Globals().noticeInfo->noticeExist.Subscribe(noticeButton, &FeatureButton::SetShown);
}

void Lobby::OnClickNoticeButton() {
  if (!POPUP_DEFINE::IsDisplayed()) NoticePopup::Instance()->ShowPopup();
}

// Queued, unlike the tap on the button, so it can wait its turn behind other dialogs.
void Lobby::CheckNotice() {
  if (Globals().noticeInfo->IsForceNoticeExist()) POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_NOTICE);
}
