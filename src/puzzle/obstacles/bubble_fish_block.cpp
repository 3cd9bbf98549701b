/*
 * Takes a fish from resting to ready, through its shot and finally to sleep, showing either a
 * still picture or one of two animations. SetState makes it ready, ShootBubble puts it back to
 * rest and asks the game manager for a bubble, and SetSleep ends its time as an obstacle. The fish
 * share the game manager's count of promised bubbles, through which each knows what the others
 * have already taken on.
 */
#include "puzzle/obstacles/bubble_fish_block.h"

#include "engine/draw/sprite.h"
#include "engine/effect.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"

namespace {

constexpr float kLockSeconds = 0.5f;
constexpr float kShotSeconds = 1.5f;

}  // namespace

void BubbleFish_Block::Build() {
  ShootObject = AddAnimation("BubbleFishShoot");
  SleepObject = AddAnimation("BubbleFishSleep");
}

void BubbleFish_Block::SetImage(int directionIndex) {
  const bool isMirrored = directionIndex != 1;
  piece->objImg->flipX = isMirrored;
  for (const Ref<Effect>& look : {ShootObject, SleepObject}) {
    look->node->scale.x = isMirrored ? -1 : 1;
    look->node->SetActive(false);
  }
  HidePicture(false);
  InitBubbleFishBlock();
  LockWhilePlaced();
}

void BubbleFish_Block::InitBubbleFishBlock() {
  isReadyToShot = false;
  ShowPicture("obstacles/fish_rest");
}

void BubbleFish_Block::SetState() {
  // The order of the two tests matters: a fish that is already ready never reaches PromiseBubble,
  // so a second hit does not promise a second bubble.
  if (!isReadyToShot && !PromiseBubble()) return;
  if (isFlag) return;
  piece->InitBlock();
  LockAfterHit(kLockSeconds);
  isReadyToShot = true;
  ShowPicture("obstacles/fish_ready");
  Wobble();
}

// False when the goal needs no more bubbles than are on the board or promised already.
bool BubbleFish_Block::PromiseBubble() const {
  const GoalManager& goals = *GoalManager::Instance();
  if (!goals.hasBubbleCollect) return true;
  GameManager& game = *GameManager::Instance();
  // With a goal of 10, 7 bubbles on the board and 2 promised, this fish makes it 3. The next one
  // then finds 7 + 3 >= 10, gets none and leaves a note that the fish should sleep.
  if (GameManager::GetBubbleCount() + game.makeBubbleCount >= goals.bubbleCollectCount) {
    game.needToBubbleFishSleep = true;
    return false;
  }
  ++game.makeBubbleCount;
  return true;
}

void BubbleFish_Block::ShootBubble() {
  InitBubbleFishBlock();
  GameManager::Instance()->ChangeBubble(1, piece);
}

void BubbleFish_Block::ShootAnimation() { StartRoutine(ShootAni()); }

Routine BubbleFish_Block::ShootAni() {
  HidePicture();
  ShootObject->node->SetActive(true);
  ShootObject->Play("BubbleFishLaunch");
  co_await Wait(kShotSeconds);
  ShootObject->node->SetActive(false);
  // SetSleep may have come during the wait. The still picture then has to stay hidden, or it would
  // show together with the sleeping animation.
  HidePicture(SleepObject->node->IsActiveSelf());
  // A quick player is in the next turn by now, whose promised bubbles have not been blown yet.
  GameManager& game = *GameManager::Instance();
  if (game.needToBubbleFishSleep) game.CheckBubbleFishSleep();
}

void BubbleFish_Block::SetSleep() {
  HidePicture();
  ShootObject->node->SetActive(false);
  SleepObject->node->SetActive(true);
  SleepObject->Play("BubbleFishSleep");
  Attribute().isObstacle = false;
}
