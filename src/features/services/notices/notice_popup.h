// The news. It shows the current notices one after another, each with its picture and its rewards.
// Only OK moves on: it claims the rewards, and a notice whose claim fails is kept for next time.
#pragma once

#include <cstddef>

#include "analytics/event_params.h"
#include "core/records/event_records.h"
#include "ui/popup_singleton.h"

class UINoticePopup;

class NoticePopup final : public PopupSingleton<NoticePopup> {
 public:
  NoticePopup() : PopupSingleton(POPUP_DEFINE::POPUP_NOTICE) {}

  // Grants what is left to grant of the notices whose claim was paid, but never answered.
  static void SettleUnheardClaims();

  // Shows nothing when the notices have run out meanwhile.
  void ShowPopup();
  // Opens again on the notice that is then due, if there is one.
  void Close() override;

 private:
  void Build() override;
  void InitPopup() override;
  void DownloadPicture();
  void Confirm();
  void OnConfirmed(bool isGranted);

  Ref<UINoticePopup> ui;
  std::size_t noticeIndex = 0;
  NoticeInfo_Json noticeInfo;  // A copy, since it may expire while it is on show.
  EventParams appEventPayload;
  int showings = 0;
  bool isConfirming = false;
};
