/*
 * Keeps how many of each goal are left and decides whether they are met. Init copies the goals,
 * fills the panel and reads the starting counts from its slots; collectList, slots and colCount
 * then share one index. CollectCheck offers each removed piece to every slot, lowering colCount at
 * once while the number on the panel may wait for a flight. Progress and success are worked out
 * from colCount, so they do not depend on running animations.
 */
#include "puzzle/level/goal_manager.h"

#include <algorithm>
#include <numeric>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_flights.h"
#include "puzzle/level/goal_slot.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/obstacles/obstacle_traits.h"

namespace {

bool IsObstacleGoal(const ObjectType& goal) {
  return goal.blockType != BlockType::Normal && goal.obstacleType != ObstacleType::None;
}

// A goal of normal blocks asks only for the colour, so a special piece of that colour counts too.
// An obstacle goal asks only for the kind. Other goals need the same block type and the colour
// Random, which a UFO goal can do without.
bool Counts(const ObjectType& goal, const ObjectType& removed) {
  if (goal.blockType == BlockType::Normal) return removed.colorType == goal.colorType;
  if (IsObstacleGoal(goal)) return removed.obstacleType == goal.obstacleType;
  return removed.blockType == goal.blockType &&
         (goal.colorType == ColorType::Random || goal.blockType == BlockType::UFO);
}

bool FliesByItself(ObstacleType kind) {
  return kind == ObstacleType::JackInTheBox || kind == ObstacleType::PocketBall;
}

// Stops at 0, because the counts are summed later and a negative one would hide what another goal
// still lacks.
void Lower(int& count) { count = std::max(count - 1, 0); }

void CountFromTheBoard(GoalManager::Goals& goals) {
  bool countsPaint = Globals().GAME_MODE == GameGlobalData::GAME_SPLASH;
  for (auto& [kind, count] : goals) {
    // The exchange lets only the first paint goal take the board's count, and only in splash mode.
    if (kind.obstacleType == ObstacleType::SplashTile && std::exchange(countsPaint, false))
      count = GameManager::Instance()->GetSplashRemainCount();
    if (kind.obstacleType != ObstacleType::PocketBall) continue;
    count = static_cast<int>(GameManager::PiecesWhere([](const HexaObjectAttribute& piece) {
                               return piece.obstacleType == ObstacleType::PocketBall;
                             }).size());
  }
}

float PercentDone(int required, int left) {
  // With nothing required the result is 0, which also avoids dividing by zero. With 20 required
  // and 5 left it is 75.
  if (required < 1) return 0;
  return static_cast<float>(required - left) * 100 / static_cast<float>(required);
}

}  // namespace

void GoalManager::Init(Goals& goals) {
  CheckCollectJack(goals);
  // Changes the caller's list as well, so the copy below and the caller agree on the counts found
  // on the board.
  CountFromTheBoard(goals);
  collectList = goals;
  hasGoalList = true;
  scoringUnsatifiedCount = 0;
  FillPanel();
  // Must follow FillPanel, as the starting counts are read back from what the slots show.
  for (std::size_t slot = 0; slot < slots.size(); ++slot) colCount[slot] = slots[slot]->Shown();
}

void GoalManager::CheckCollectJack(const Goals& goals) {
  for (const auto& [kind, count] : goals) {
    // The flags are only ever switched on here, while the two counts take the value of the last
    // matching goal.
    hasJackCollect |= kind.obstacleType == ObstacleType::JackInTheBox;
    hasYarnCollect |= kind.obstacleType == ObstacleType::Yarn;
    hasBubbleCollect |= kind.obstacleType == ObstacleType::Bubble;
    if (kind.obstacleType == ObstacleType::BringDown_1) bringDownCount = count;
    if (kind.obstacleType == ObstacleType::Bubble) bubbleCollectCount = count;
  }
}

void GoalManager::CollectCheck(BlockType blockType, ColorType colColor, ObstacleType obstacleType,
                               Ref<HexaObject> block, Ref<TileObject> tile, int type) {
  for (std::size_t slot = 0; slot < slots.size(); ++slot)
    GetCollectCount(slot, {blockType, colColor, obstacleType}, block, tile, type);
}

void GoalManager::GetCollectCount(std::size_t slot, const ObjectType& removed,
                                  const Ref<HexaObject>& block, const Ref<TileObject>& tile,
                                  int type) {
  const ObjectType& goal = collectList[slot].collectObjectType;
  if (!Counts(goal, removed)) return;
  const ObstacleType kind = removed.obstacleType;
  const bool isObstacle = IsObstacleGoal(goal);
  // Obstacles fly by their trait even when none are left to collect. Other pieces fly only while
  // their goal still needs some, so this test must come before the count is lowered.
  if (isObstacle ? TraitsOf(kind).fliesToPanel : colCount[slot] > 0) {
    if (kind == ObstacleType::BringDown_1) Lower(bringDownCount);
    AnimateCollect(slots[slot], kind, block, tile, type);
  } else if (isObstacle && !FliesByItself(kind)) {
    slots[slot]->CountDown();
  }
  if (isObstacle && kind == ObstacleType::Bubble) Lower(bubbleCollectCount);
  Lower(colCount[slot]);
}

void GoalManager::SplashTileCountCheck() {
  // With neither block nor tile there is nothing to fly, so the number on the panel falls at once.
  CollectCheck(BlockType::None, ColorType::None, ObstacleType::SplashTile, nullptr, nullptr, 0);
}

void GoalManager::CheckPogoMode() {
  colCount[0] = 0;
  if (!slots.empty()) slots[0]->Show(0);
}

bool GoalManager::isMissionSuccess() {
  if (GetLeftObjectCount_net() != 0) return false;
  const int score = ScoreManager::Instance()->currentScore;
  // Treasure levels ask for no score; elsewhere the first star must be reached as well.
  if (score >= Globals().star_point_1 || Globals().isTreauseLevel) return true;
  // Counts each check that fails on score alone but reports only the first, until Init resets the
  // count.
  if (++scoringUnsatifiedCount == 1) {
    FacebookManager::SendAppEventScoringUnsatisfied(Globals().star_point_1, scoringUnsatifiedCount,
                                                    score);
  }
  return false;
}

int GoalManager::GetLeftObjectCount(int gameMode) const {
  const bool isCounted =
      gameMode == GameGlobalData::GAME_TILE || gameMode == GameGlobalData::GAME_COLLECT;
  return isCounted ? GetLeftObjectCount_net() : 0;
}

int GoalManager::GetRequiredObjectCount(const Goals& goals) {
  int required = 0;
  for (const CollectObject& goal : goals) required += goal.collectCount;
  return required;
}

float GoalManager::GetProgressRatioFloat(int gameMode, const Goals& goals) const {
  // In modes that GetLeftObjectCount does not count, 0 are left, so the result is 100 as long as
  // something is required.
  return PercentDone(GetRequiredObjectCount(goals), GetLeftObjectCount(gameMode));
}

int GoalManager::GetProgressRatioPercentile(int gameMode, const Goals& goals) const {
  return static_cast<int>(GetProgressRatioFloat(gameMode, goals));
}

int GoalManager::GetLeftObjectCount_net() const {
  return std::reduce(colCount.begin(), colCount.end());
}

float GoalManager::GetProgressRatioFloat_net() const {
  const double percent = PercentDone(GetRequiredObjectCount_net(), GetLeftObjectCount_net());
  // Cuts to two decimals without rounding up: 2 of 3 done gives 66.66.
  return static_cast<float>(std::trunc(percent * 100) / 100);
}

std::optional<GoalManager::Goals> GoalManager::TryToGetCollectList() const {
  // An empty result means that Init has not run, as opposed to a level with an empty list.
  return hasGoalList ? std::optional(collectList) : std::nullopt;
}

void GoalManager::CheckSandTile_Collect(const TileObject& tile) {
  if (Globals().GAME_MODE == GameGlobalData::GAME_TILE) ShowPaperPlane(tile);
}

int GoalManager::GetSandTileCount() {
  return static_cast<int>(std::ranges::count_if(kCellsByRow, [](DataPos cell) {
    return TileAt(cell) && IsSand(TileAt(cell)->tileObjectAttribute.tileType);
  }));
}
