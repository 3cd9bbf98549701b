// The server's current notices. Each stays until its time has run out or its reward was claimed,
// and every game init replaces them all.
#pragma once

#include <vector>

#include "core/records/event_records.h"
#include "features/events/base_info.h"

class NoticeInfo final : public BaseInfo {
 public:
  void UpdateInfo(const std::vector<NoticeInfo_Json>& notices);
  bool IsForceNoticeExist() const;
  // Also from the device's copy of the game init, so that an offline start does not bring it back.
  void RemoveClaimed(int nid);

  std::vector<NoticeInfo_Json> listNoticeInfos;
  Observable<bool> noticeExist;

 private:
  void OnTick(int sec);
};
