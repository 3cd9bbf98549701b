// Fetches a level's ranking among friends, unless the device has it already.
#include "core/level_ranking_info.h"
#include "net/network_manager.h"

void LevelRankingInfo::SetFriendList(int level, Callback<const Rows&> onComplete) {
  onCompleteEvent = std::move(onComplete);
  pendingLevel = level;
  if (AddLevelRanking(level - 1).IsRankingDataExist() || NetworkManager::IsOffLine()) {
    Deliver(level);
    return;
  }
  NetworkManager::Instance()->proxy.RequestLevelRankingData(
      level, {this, [this, level](bool, const Rows& rows) { OnFriendsArrived(level, rows); }});
}
