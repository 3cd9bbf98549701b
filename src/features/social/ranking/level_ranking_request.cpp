// Fetches a level's ranking among friends, unless the device has it already.
#include "core/level_ranking_info.h"
#include "net/network_manager.h"

void LevelRankingInfo::SetFriendList(int level, Callback<const Rows&> onComplete) {
  onCompleteEvent = std::move(onComplete);
  pendingLevel = level;
  // Levels count from 1 and the rankings from 0, so level 1 looks up entry 0.
  const bool isKnown = AddLevelRanking(level - 1).IsRankingDataExist();
  if (isKnown && !unheardLevels.contains(level)) return Deliver(level);
  // Marked before the offline check and the request, so that a level whose request gets no answer
  // is not taken for known.
  unheardLevels.insert(level);
  if (NetworkManager::IsOffLine()) return Deliver(level);
  const auto answered = [this, level](bool isHeard, const Rows& rows) {
    // Without an answer the caller is still served, from what the device holds.
    isHeard ? OnFriendsArrived(level, rows) : Deliver(level);
  };
  NetworkManager::Instance()->proxy.RequestLevelRankingData(level, {this, answered});
}
