/*
 * Draws the threads between like neighbours and takes a whole group down once one of its buttons
 * breaks. A button draws only the threads to its right and below, so no link is drawn twice. Break
 * hands over to CheckButton, which goes from neighbour to neighbour, breaks each at once in the
 * books and lets it leave the board after a growing delay. That delay adds up in the game
 * manager's buttonDelayTime across the nested calls.
 */
#include "puzzle/obstacles/button_block.h"

#include "core/game_global_data.h"
#include "engine/draw/sprite.h"
#include "puzzle/board/board_templates.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/level/game_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kPoints = 20;
constexpr float kEffectSeconds = 0.5f;
constexpr float kRippleEffectSeconds = 0.7f;
constexpr float kThreadDepth = -0.2f;
constexpr float kTutorialLift = 1100;

constexpr float kRippleUp = 0.01f;
constexpr float kRippleOnwards = 0.02f;
constexpr float kDropAfterRipple = 0.3f;

}  // namespace

void SewnButton::Build() {
  RightLine = AddBoardSprite(*node, "RightLine", "obstacles/thread", {0.5f, 0}).node;
  DownLine = AddBoardSprite(*node, "DownLine", "obstacles/thread", {0, -0.5f}).node;
  DownLine->rotation = 90;
}

void SewnButton::SetImage() {
  RightLine->SetActive(false);
  DownLine->SetActive(false);
  InitDepth();
  SetStage(Attribute().modeIndex);
  Later(kPlacingLockSeconds, [this] { CheckLine(); });
}

void SewnButton::CheckLine() {
  if (!IsInPlay()) return;
  RightLine->SetActive(Neighbour(PositionType::Right) != nullptr);
  DownLine->SetActive(Neighbour(PositionType::Down) != nullptr);
}

SewnButton* SewnButton::Neighbour(PositionType side) const {
  const Ref<HexaObject> other = BlockAt(piece->Cell() + side);
  const bool isAlike = other && other->hexaObjectAttribute.obstacleType == Attribute().obstacleType;
  return isAlike ? other->node->Get<SewnButton>() : nullptr;
}

void SewnButton::Break() {
  ++Globals().quest_button_remove;
  Collect(kPoints);
  GameManager::Instance()->CheckButton(*this);
}

void SewnButton::ShowHit() {
  AudioManager::PlayEffect(isDestory() ? SoundCommon::BUTTON_BREAK_ALL : SoundCommon::BUTTON_BREAK);
  ShowHitEffect(effect, HitTrigger("Button"), kEffectSeconds);
}

void SewnButton::DestroyButtonBlock(float delay) {
  if (isDestory()) return;
  // Set before any waiting, so that isDestory holds from now on. The search in CheckButton relies
  // on it: without it, two touching buttons would keep finding each other without end.
  stage = -1;
  AudioManager::PlayEffect(SoundCommon::BUTTON_BREAK);
  ++Globals().quest_button_remove;
  piece->InitBlock();
  piece->isDeleting = true;
  CountForGoal(Attribute().obstacleType);
  StartRoutine(LeaveAfter(delay));
}

Routine SewnButton::LeaveAfter(float delay) {
  // Lives until the routine ends, and so spans both the wait and the removal.
  const DropManager::KeepOpen open;
  co_await Wait(delay);
  // Score and effect wait for the ripple to arrive, while the goal and the quest were already
  // counted when the button was marked.
  Score(kPoints);
  ShowHitEffect(effect, "Button1", kRippleEffectSeconds);
  Remove();
}

void SewnButton::SetTutorialDepth() {
  RightLine->position.z = DownLine->position.z = kThreadDepth + kTutorialLift;
}

void SewnButton::InitDepth() { RightLine->position.z = DownLine->position.z = kThreadDepth; }

// Depth first, so the break runs along a chain and starts afresh after each dead end.
void GameManager::CheckButton(const SewnButton& buttonBlock) {
  using enum PositionType;
  bool found = false;
  for (const PositionType side : {Top, Right, Down, Left}) {
    SewnButton* next = buttonBlock.Neighbour(side);
    if (!next || next->isDestory()) continue;
    // The delay grows once for each button searched, at its first unbroken neighbour. In a row of
    // three that breaks from the left, the second button gets 0.02 and the third 0.04, and the
    // dead end there sets it back to 0.
    if (!found) buttonDelayTime += side == Top ? kRippleUp : kRippleOnwards;
    found = true;
    next->DestroyButtonBlock(buttonDelayTime);
    CheckButton(*next);
  }
  // A button without any unbroken neighbour gets past this at once, so one that stands alone leads
  // to the drop below as well.
  if (found) return;
  buttonDelayTime = 0;
  if (!Globals().isDropStart) StartRoutine(StartDropDelay(kDropAfterRipple));
}
