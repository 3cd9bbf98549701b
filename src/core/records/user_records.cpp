/*
 * Looks up and changes the player's stock, a plain list searched from the front by item id, and
 * judges two fields of the record.
 */
#include "core/records/user_records.h"

#include <algorithm>

#include "engine/strings.h"

bool UserInfo_Jons::HasPlausibleLevel() const {
  constexpr int kMostLevels = 100'000;
  return game_level >= 1 && game_level <= kMostLevels;
}

bool UserInfo_Jons::IsVIP() const { return ParseInt(vip_grade) > 0; }

// The pointer leads into myItemList, so adding a new entry can leave it dangling.
MyItem_Json* UserInfo_Jons::FindItem(int iid) {
  const auto item = std::ranges::find(myItemList, iid, &MyItem_Json::iid);
  return item == myItemList.end() ? nullptr : &*item;
}

int UserInfo_Jons::ItemCount(int iid) const {
  const auto item = std::ranges::find(myItemList, iid, &MyItem_Json::iid);
  return item == myItemList.end() ? 0 : item->item_cnt;
}

void UserInfo_Jons::AddItem(int iid, int count) {
  if (MyItem_Json* item = FindItem(iid)) {
    item->item_cnt += count;
  } else {
    myItemList.push_back({iid, count});
  }
}
