// The server's current notices.
#pragma once

#include <vector>

#include "core/records/event_records.h"
#include "features/events/base_info.h"

class NoticeInfo final : public BaseInfo {
 public:
  bool IsForceNoticeExist() const;
  void UpdateInfo(const std::vector<NoticeInfo_Json>& notices);

  // Observable, so that subscribers hear of a change instead of having to ask for it.
  Observable<bool> noticeExist;
};
