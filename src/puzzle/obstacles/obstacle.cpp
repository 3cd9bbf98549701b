/*
 * Carries out what the obstacles share: locks, goals, points, removal and the piece's looks. In a
 * StagedObstacle, SetStage gives the first stage and a short lock, and SetState then takes the
 * hits. Each one that counts lowers the stage, leads to Break or to the next picture, and ends in
 * ShowHit.
 */
#include "puzzle/obstacles/obstacle.h"

#include <fmt/format.h>

#include "engine/draw/sprite.h"
#include "engine/tween.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"

namespace {

constexpr float kWobble = 0.18f;
constexpr float kWobbleSeconds = 0.4f;
// In front of the piece's picture, and behind its cover and the next row of grass.
constexpr float kAnimationDepth = -0.05f;

}  // namespace

void Obstacle::OnCreate() {
  // Comes before Build, whose overrides already reach for the piece.
  piece = node->Get<HexaObject>();
  Build();
}

bool Obstacle::IsInPlay() const { return BlockAt(piece->Cell()) == piece; }

void Obstacle::LockWhilePlaced() {
  isFlag = true;
  Later(kPlacingLockSeconds, [this] { isFlag = false; });
}

void Obstacle::LockAfterHit(float seconds) {
  isFlag = true;
  // Clears isDeleting too, which a kind may set for the length of the lock, as the potion does.
  Later(seconds, [this] { isFlag = piece->isDeleting = false; });
}

void Obstacle::CountForGoal(ObstacleType goal, int type) const {
  GoalManager::Instance()->CollectCheck(Attribute().blockType, Attribute().colorType, goal, piece,
                                        nullptr, type);
}

void Obstacle::Score(int points) const {
  ScoreManager::Instance()->AddScore(points, piece, /*isCollect=*/true, nullptr);
}

void Obstacle::Remove() const {
  DestroyManager::Instance()->ShowDestroyEffectAndDespawnBlock(piece, /*isEffect=*/false);
}

void Obstacle::Collect(int points) const {
  piece->InitBlock();
  CountForGoal(Attribute().obstacleType);
  Remove();
  Score(points);
}

void Obstacle::ShowPicture(std::string sprite) const { piece->objImg->name = std::move(sprite); }

void Obstacle::HidePicture(bool isHidden) const { piece->objImg->SetEnabled(!isHidden); }

void Obstacle::Wobble() const {
  KillTweens(piece->IdleObj);
  // A punch cut short would leave the scale off, so each starts again from 1.
  piece->IdleObj->SetScale(1);
  // Divided by the width so that wide and narrow pieces swell by the same distance: a width of 2
  // gets a punch of 0.09.
  TweenPunchScale(*piece->IdleObj, kWobble / piece->IdleObj->size.x, kWobbleSeconds);
}

Effect& Obstacle::AddAnimation(std::string_view templateName) const {
  const Ref<Node> animation = Instantiate(templateName, *node);
  animation->position.z = kAnimationDepth;
  return *animation->Get<Effect>();
}

Effect& Obstacle::ShowHitEffect(std::string_view name, std::string_view trigger,
                                float seconds) const {
  Effect& effect = ShowEffect(CollectEffectPool(), name, EffectPlace(piece->Cell()), trigger);
  Pool::DespawnAfter(effect.node, seconds);
  return effect;
}

void StagedObstacle::SetStage(int first) {
  stage = first;
  ShowStage();
  LockWhilePlaced();
}

void StagedObstacle::SetState(bool isDuple) {
  // The lock also runs out on a broken obstacle, so the stage is what keeps it from breaking
  // twice.
  if (isFlag || stage < 0) return;
  if (!isDuple) piece->InitBlock();
  LockAfterHit(lockSeconds);
  if (--stage < 0) {
    Break();
  } else {
    ShowStage();
    Wobble();
  }
  // After Break the piece may be back in its pool, so an override must not count on its pictures
  // for the last hit.
  ShowHit();
}

std::string StagedObstacle::HitTrigger(std::string_view prefix) const {
  // The stage has already dropped: a hit that takes it from 2 to 1 gives 3, the hits that were
  // left before it.
  return fmt::format("{}{}", prefix, stage + 2);
}

void StagedObstacle::ShowStage() const { ShowPicture(fmt::format("{}{}", pictures, stage + 1)); }
