/*
 * Fills a basket with balls of yarn and gives them up one by one as hits arrive. `ballList` is the
 * state the methods share: its front is the next ball to go, and its length tells which slot that
 * ball is in. After each round of hits the basket shakes if any balls are left, and otherwise
 * leaves.
 */
#include "puzzle/obstacles/yarn.h"

#include <array>

#include "core/game_global_data.h"
#include "engine/effect.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kPointsPerBall = 50;
constexpr float kShakeSeconds = 0.467f;
constexpr float kRollAwaySeconds = 0.633f;
constexpr float kLeaveSeconds = 0.9f;

constexpr float kBallDepth = -0.1f;
constexpr int kSlotCount = 10;
// From the anchor's cell. A basket that is not full has its balls in the last of these.
// clang-format off
constexpr std::array<Vec2, kSlotCount> kSlots{{
    {0, 0.12f},  {0.52f, 0.12f},  {1, 0.12f},
         {0.2f, -0.2f}, {0.74f, -0.2f},
    {0, -0.57f}, {0.52f, -0.57f}, {1, -0.57f},
         {0.2f, -1},    {0.74f, -1}}};
// clang-format on

}  // namespace

void Yarn::Build() {
  HidePicture();
  YarnAni = AddAnimation("WoolBox");
  YarnAni->node->position += Vec3{kLargeObstacleMiddle};
}

void Yarn::SetYarn(int index) {
  isShake = false;
  ballList.clear();
  // The last slots are filled: an index of 4 starts at slot 5 and makes five balls. The index may
  // be 9 at most, as a larger one would start below zero and `at` would throw.
  for (int slot = kSlotCount - 1 - index; slot < kSlotCount; ++slot) {
    Node& ball = BlockPool().Spawn("FX_Wool", *node);
    ball.position = {kSlots.at(slot), kBallDepth};
    ballList.emplace_back(ball.Get<Effect>());
  }
}

void Yarn::ReduceOneBall(int cnt) {
  // An empty list means that the basket is already leaving, and Leave must not start twice.
  if (ballList.empty()) return;
  // Surplus hits are dropped: three hits on two balls take two.
  for (int taken = 0; taken < cnt && !ballList.empty(); ++taken) GiveUpBall();
  ballList.empty() ? Leave() : Shake();
}

void Yarn::GiveUpBall() {
  // This must be worked out before the ball is erased. With four balls left, the next one is in
  // slot 6.
  const int slot = kSlotCount - static_cast<int>(ballList.size());
  const Ref<Effect> ball = ballList.front();
  ballList.erase(ballList.begin());
  ScoreManager::Instance()->AddScore(kPointsPerBall, piece, /*isCollect=*/false, nullptr);
  if (GoalManager::Instance()->hasYarnCollect) {
    CountForGoal(ObstacleType::Yarn, slot);
    AudioManager::PlayEffect(SoundCommon::WOOL_COLLECT);
    Pool::Despawn(ball->node);
  } else {
    ball->node->position.z -= 1;
    ball->Play("WoolDrop");
    AudioManager::PlayEffect(SoundCommon::WOOL_DROP);
    Pool::DespawnAfter(ball->node, kRollAwaySeconds);
  }
}

void Yarn::Shake() {
  // Hits that arrive during a shake do not restart it.
  if (std::exchange(isShake, true)) return;
  YarnAni->Play("WoolBoxShake");
  for (const Ref<Effect>& ball : ballList) ball->Play("WoolShake");
  Later(kShakeSeconds, [this] { isShake = false; });
}

void Yarn::Leave() {
  AudioManager::PlayEffect(SoundCommon::WOOLBOX_REMOVE);
  YarnAni->Play("WoolBoxGone");
  // The turn waits, or the pieces would fall into the gap in the middle of the next swap.
  GameManager::Instance()->AddDeletedSpecialBock();
  After(this, kLeaveSeconds, [this] {
    // The other cells' parts go before the anchor, and the drop starts only when all four cells
    // are clear.
    ObstaclePart::RemoveAllOf(*piece);
    Remove();
    GameManager::Instance()->RemoveDeletedSpecialBlock();
    Globals().isDropStart = true;
  });
}

void YarnNear::ReduceOneYarn() {
  if (Yarn* basket = FindAnchor<Yarn>()) basket->ReduceOneBall(1);
}
