/*
 * Tracks the level's goals as one counter for each slot. Init fills in the counts that come from
 * the board and copies the goals, CollectCheck lowers the slots that a removal matches, and
 * isMissionSuccess tests the result together with the score. collectList and colCount share the
 * slot index, so they must be changed together.
 */
#include "play/goal_manager.h"
#include <algorithm>
#include "board/hexa_object.h"
#include "board/level_parts.h"
#include "board/object_type.h"
#include "board/tile_object.h"
#include "core/game_global_data.h"
#include "engine/log.h"
#include "obstacles/yarn.h"
#include "play/game_manager.h"
#include "play/score_manager.h"

namespace {

bool Counts(const ObjectType& goal, const ObjectType& removed) {
  // The order of the tests matters. A Normal goal looks at colour alone, so a special piece of
  // that colour counts as well; an obstacle goal looks at the obstacle alone. What remains
  // compares block types, and needs a goal of Random colour or a UFO.
  if (goal.blockType == BlockType::Normal) return removed.colorType == goal.colorType;
  if (goal.obstacleType != ObstacleType::None) return removed.obstacleType == goal.obstacleType;
  return removed.blockType == goal.blockType &&
         (goal.colorType == ColorType::Random || goal.blockType == BlockType::UFO);
}

int PocketBallsInPlay() {
  return static_cast<int>(GameManager::PiecesWhere([](const HexaObjectAttribute& piece) {
                            return piece.obstacleType == ObstacleType::PocketBall;
                          }).size());
}

}  // namespace

void GoalManager::Init(std::vector<CollectObject>& goals) {
  for (std::size_t slot = 0; slot < goals.size(); ++slot) {
    // A reference into `goals`, so counts taken from the board reach the caller, and also
    // collectList, which is copied after the loop.
    int& count = goals[slot].collectCount;
    const ObstacleType kind = goals[slot].collectObjectType.obstacleType;
    if (kind == ObstacleType::SplashTile) count = GameManager::Instance()->GetSplashRemainCount();
    if (kind == ObstacleType::PocketBall) count = PocketBallsInPlay();
    if (kind == ObstacleType::BringDown_1) bringDownCount = count;
    if (kind == ObstacleType::Bubble) bubbleCollectCount = count;
    hasJackCollect |= kind == ObstacleType::JackInTheBox;
    hasYarnCollect |= kind == ObstacleType::Yarn;
    hasBubbleCollect |= kind == ObstacleType::Bubble;
    // A fifth goal makes at() throw, as there are four counters.
    colCount.at(slot) = count;
  }
  collectList = goals;
}

void GoalManager::CollectCheck(BlockType blockType, ColorType colColor, ObstacleType obstacleType,
                               Ref<HexaObject>, Ref<TileObject>, int) {
  NotBuiltYet();
  for (std::size_t slot = 0; slot < collectList.size(); ++slot) {
    // The loop goes on after a match, so one removal can lower several slots.
    if (!Counts(collectList[slot].collectObjectType, {blockType, colColor, obstacleType})) continue;
    // Held at zero, because isMissionSuccess tests for exactly zero and a surplus removal must not
    // undo a finished goal.
    colCount[slot] = std::max(colCount[slot] - 1, 0);
    if (obstacleType == ObstacleType::BringDown_1) bringDownCount = colCount[slot];
    if (obstacleType == ObstacleType::Bubble) bubbleCollectCount = colCount[slot];
  }
}

void GoalManager::SplashTileCountCheck() {
  CollectCheck(BlockType::None, ColorType::None, ObstacleType::SplashTile, nullptr, nullptr, 0);
}

bool GoalManager::isMissionSuccess() {
  // Slots without a goal stay at zero, so a level with two goals needs just those two finished.
  // With isTreauseLevel set, the score is not asked for.
  return colCount == std::array<int, 4>{} &&
         (Globals().isTreauseLevel ||
          ScoreManager::Instance()->currentScore >= Globals().star_point_1);
}

bool GoalManager::AreLabelsEmpty() const {
  NotBuiltYet();
  return true;
}

void GoalManager::ChangeGoalTextForJack() { NotBuiltYet(); }
void GoalManager::ChangeGoalTextForPockeBall() { NotBuiltYet(); }

int GoalManager::GetLeftObjectCount(int) const {
  NotBuiltYet();
  return 0;
}

float GoalManager::GetProgressRatioFloat(int, const std::vector<CollectObject>&) const {
  NotBuiltYet();
  return 0;
}

float GoalManager::GetProgressRatioFloat_net() const {
  NotBuiltYet();
  return 0;
}
