// The server's current notices.
#pragma once

#include <vector>

#include "events/base_info.h"
#include "net/records/event_records.h"

class NoticeInfo final : public BaseInfo {
 public:
  bool IsForceNoticeExist() const;
  void UpdateInfo(const std::vector<NoticeInfo_Json>& notices);

  // Being observable, it lets a listener follow changes without asking again.
  Observable<bool> noticeExist;
};
