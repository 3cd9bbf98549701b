/*
 * Keeps the list of running notices and tells observers whether there are any. UpdateInfo hooks
 * OnTick to the LifeManager's ticking, and OnTick unhooks itself once the list is empty.
 */
#include "features/services/notices/notice_info.h"

#include <algorithm>

#include "core/game_data_manager.h"
#include "core/records/game_init_records.h"
#include "features/store/lives/life_manager.h"

void NoticeInfo::UpdateInfo(const std::vector<NoticeInfo_Json>& notices) {
  listNoticeInfos = notices;
  std::erase_if(listNoticeInfos, [](const NoticeInfo_Json& notice) {
    return notice.is_activate == 0 || notice.remain_time < 1;
  });
  noticeExist.Set(!listNoticeInfos.empty());
  // Guards against hooking OnTick twice, which would count every second double.
  if (initalized.Get()) return;
  LifeManager::Instance()->OnTicking.Add(this, &NoticeInfo::OnTick);
  initalized.Set(true);
}

bool NoticeInfo::IsForceNoticeExist() const {
  return std::ranges::count(listNoticeInfos, 1, &NoticeInfo_Json::is_force) > 0;
}

void NoticeInfo::RemoveClaimed(int nid) {
  const auto isClaimed = [nid](const NoticeInfo_Json& notice) { return notice.nid == nid; };
  std::erase_if(listNoticeInfos, isClaimed);
  noticeExist.Set(!listNoticeInfos.empty());
  std::erase_if(GameDataManager::GameData()->notice, isClaimed);
  GameDataManager::Instance()->SaveTextFileFromJsonData();
}

void NoticeInfo::OnTick(int sec) {
  // With 5 seconds left, a tick of 5 leaves 0, and the notice goes.
  for (NoticeInfo_Json& notice : listNoticeInfos) notice.remain_time -= sec;
  std::erase_if(listNoticeInfos,
                [](const NoticeInfo_Json& notice) { return notice.remain_time < 1; });
  if (!listNoticeInfos.empty()) return;
  // Also reached on the first tick after RemoveClaimed has emptied the list.
  noticeExist.Set(false);
  LifeManager::Instance()->OnTicking.Remove(this);
  initalized.Set(false);
}
