/*
 * Keeps the rows of each level's leaderboard, merges the player's own results into them and hands
 * a finished list to whoever waits for it. A reply from the server goes through OnFriendsArrived,
 * which swaps the rows in, puts an earlier local result back and calls Deliver; that one pads,
 * scores and sorts a copy for the callback. Methods taking nIdx count levels from 0, those taking
 * level count from 1.
 */
#include "core/level_ranking_info.h"

#include <algorithm>
#include <functional>
#include <numeric>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/player_state.h"
#include "engine/strings.h"

namespace {

using Rows = LevelRankingInfo::Rows;

constexpr std::size_t kFewestRowsOfAContest = 3;

void AddDummyRankers(Rows& rows, const GameInfo_Json& level) {
  const std::pair<const char*, int> rivals[] = {
      {"Elka", level.star_point_1},
      {"Marlo", level.star_point_2},
      {"Wilmet", level.star_point_3},
      {"Tibbs", std::midpoint(level.star_point_2, level.star_point_3)},
      {"Corvin", std::midpoint(level.star_point_1, level.star_point_2)},
  };
  for (const auto& [name, score] : rivals)
    rows.push_back({.fb_uid = name, .best_score = std::to_string(score)});
}

// The text wins whenever it is filled, so a row with best_score "1200" and nBestScore 900 scores
// 1200, and text that is no number scores 0.
int ScoreOf(const GameRank_Json& row) {
  return row.best_score.empty() ? row.nBestScore : ParseInt(row.best_score).value_or(0);
}

// Padding comes before scoring because made-up rivals carry only the text score, and the sort
// compares nBestScore.
void MakeUpFriendList(Rows& rows, int level) {
  const GameInfo_Json* record = GameDataManager::FindLevel(level);
  if (record && rows.size() < kFewestRowsOfAContest) AddDummyRankers(rows, *record);
  for (GameRank_Json& row : rows) row.nBestScore = ScoreOf(row);
  std::ranges::sort(rows, std::greater(), &GameRank_Json::nBestScore);
}

}  // namespace

LevelRankingInfo::LevelRankingInfo(int nCurrentLevel) {
  if (nCurrentLevel > 0) AddLevelRanking(nCurrentLevel - 1);
}

// Answers the entry, adding it and any before it that are missing.
GameRankList& LevelRankingInfo::AddLevelRanking(int nIdx) {
  // With two entries and an nIdx of 4 this adds gids 3, 4 and 5, so gid stays index + 1. A
  // negative nIdx adds nothing and makes at() throw.
  while (std::ssize(rankingList) <= nIdx)
    rankingList.push_back({.gid = static_cast<int>(rankingList.size()) + 1});
  return rankingList.at(nIdx);
}

GameRank_Json* LevelRankingInfo::GetLevelRankingData(int nIdx) {
  if (nIdx < 0 || nIdx >= std::ssize(rankingList)) return nullptr;
  Rows& rows = rankingList[nIdx].ranking;
  if (rows.empty()) return nullptr;
  const auto own = std::ranges::find(rows, GameDataManager::MyBRUID(), &GameRank_Json::br_uid);
  return own == rows.end() ? nullptr : &*own;
}

GameRank_Json* LevelRankingInfo::GetCurrentLevelRankingList() {
  return GetLevelRankingData(Globals().NowPlayLevel - 1);
}

GameRank_Json& LevelRankingInfo::CheckAndAddRankData(int nIdx, int nScore, int nStarPoint) {
  GameRank_Json* own = GetLevelRankingData(nIdx);
  if (!own) {
    own = &AddLevelRanking(nIdx).ranking.emplace_back();
    own->br_uid = GameDataManager::MyBRUID();
    own->fb_uid = PlayerState::userInfo()->fb_uid;
  }
  own->nBestScore = std::max(ScoreOf(*own), nScore);
  own->best_score = std::to_string(own->nBestScore);

  GameDataManager& store = *GameDataManager::Instance();
  own->star_point = std::max(store.GetStarPoint(nIdx + 1), nStarPoint);
  store.ADdStarPointToList(nIdx, own->star_point);
  return *own;
}

void LevelRankingInfo::GetStarCount(int& bronzeCount, int& silverCount, int& goldCount) const {
  bronzeCount = silverCount = goldCount = 0;
  for (const GameRankList& entry : rankingList) {
    // AddLevelRanking appends entries in order of gid, so the first one beyond the player's level
    // ends the count.
    if (entry.gid > PlayerState::userInfo()->game_level) break;
    const int grade = GameDataManager::Instance()->GetStarPoint(entry.gid);
    if (grade == 1) ++bronzeCount;
    if (grade == 2) ++silverCount;
    if (grade == 3) ++goldCount;
  }
}

void LevelRankingInfo::TakeOverFrom(const LevelRankingInfo& previous) {
  if (previous.onCompleteEvent) SetFriendList(previous.pendingLevel, previous.onCompleteEvent);
}

void LevelRankingInfo::OnFriendsArrived(int level, const Rows& rows) {
  unheardLevels.erase(level);
  const GameRank_Json* own = GetLevelRankingData(level - 1);
  // Score and grade are copied out here because replacing the rows below leaves `own` dangling.
  const int score = own ? ScoreOf(*own) : 0;
  const int grade = own ? own->star_point : 0;
  AddLevelRanking(level - 1).ranking = rows;
  // The server may not have heard of the latest clear.
  if (score > 0) CheckAndAddRankData(level - 1, score, grade);
  Deliver(level);
}

void LevelRankingInfo::Deliver(int level) {
  Rows& known = AddLevelRanking(level - 1).ranking;
  Rows rows = known;
  MakeUpFriendList(rows, level);
  // Until the friends are known, the rivals stay in the copy and the stored rows remain unpadded.
  if (!unheardLevels.contains(level)) known = rows;
  // The callback is emptied before it runs, so a new request it makes from inside is not wiped
  // afterwards.
  if (level == pendingLevel) std::exchange(onCompleteEvent, {})(rows);
}
