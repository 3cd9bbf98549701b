// Each level's leaderboard among friends. Rows are fetched when a level is first shown, and a list
// too short to look like a contest is padded with made-up rivals. Friends who could not be fetched
// are asked for again at the next showing. A game init makes a new one.
#pragma once

#include <deque>
#include <set>
#include <vector>

#include "core/records/league_records.h"
#include "engine/callback.h"

class LevelRankingInfo final : public Object {
 public:
  using Rows = std::vector<GameRank_Json>;

  explicit LevelRankingInfo(int nCurrentLevel);

  // The player's own row of the level `nIdx` + 1, or null. Valid until that level's rows change.
  GameRank_Json* GetLevelRankingData(int nIdx);
  GameRank_Json* GetCurrentLevelRankingList();
  // Records a clear: makes the player's row if there is none, and keeps the best score and the best
  // grade in it and in the saved grades.
  GameRank_Json& CheckAndAddRankData(int nIdx, int nScore, int nStarPoint);
  void GetStarCount(int& bronzeCount, int& silverCount, int& goldCount) const;

  // Answers with the level's rows, best first. Only the latest call is answered.
  void SetFriendList(int level, Callback<const Rows&> onComplete);
  void ClearOnCompleteEvent() { onCompleteEvent = {}; }
  // Asks anew for what somebody still expects of `previous`.
  void TakeOverFrom(const LevelRankingInfo& previous);

  // Level n is element n - 1.
  std::deque<GameRankList> rankingList;

 private:
  GameRankList& AddLevelRanking(int nIdx);
  void OnFriendsArrived(int level, const Rows& rows);
  void Deliver(int level);

  Callback<const Rows&> onCompleteEvent;
  int pendingLevel = 0;
  std::set<int> unheardLevels;  // Shown, but the server has not named the friends there.
};
