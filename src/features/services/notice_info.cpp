/*
 * Reports no forced notice, whatever list UpdateInfo was given.
 */
#include "features/services/notice_info.h"

#include "engine/log.h"

void NoticeInfo::UpdateInfo(const std::vector<NoticeInfo_Json>&) { NotBuiltYet(); }

bool NoticeInfo::IsForceNoticeExist() const {
  NotBuiltYet();
  return false;
}
