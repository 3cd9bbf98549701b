// The covers that take hits in place of a piece: clay, pack boxes and bubbles.

#include <fmt/core.h>

#include <array>

#include "core/game_global_data.h"
#include "engine/draw/sprite.h"
#include "engine/tween.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/match/match_manager.h"
#include "puzzle/obstacles/cushion_block.h"
#include "puzzle/obstacles/pocket_block.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

// By hits left, from one.
constexpr std::array tickImage{"pieces/clay_1", "pieces/clay_2", "pieces/clay_3", "pieces/clay_4"};
// One picture for each hit a box can take. A box with more layers than pictures would make the
// lookup in ShowCover throw.
constexpr std::array packImage{"pieces/pack_1", "pieces/pack_2", "pieces/pack_3", "pieces/pack_4",
                               "pieces/pack_5"};
constexpr char bubbleImage[] = "pieces/bubble";

constexpr int kClayScore = 100;
constexpr int kPackScore = 200;
constexpr int kBearScore = 300;
constexpr int kBubbleScore = 50;

// How long a box or bubble shrugs off further hits, so that one blast doesn't strip several layers
// at once. It is shorter than the effects, so the next hit may come while the last one still
// plays.
constexpr float kLockSeconds = 0.5f;
constexpr float kClaySeconds = 0.767f;
constexpr float kRopeRaise = 0.035f;
constexpr float kPackSeconds = 0.667f;
constexpr float kBearSeconds = 0.75f;
constexpr float kBubbleSeconds = 0.8f;
constexpr float kWobble = 0.22f;
constexpr float kWobbleSeconds = 0.4f;

constexpr float kFishInhales = 0.2f;
constexpr float kFishMouth = 0.751f;
constexpr float kBubbleSwells = 0.16f;
constexpr float kShortestFlight = 0.3f;
constexpr float kFlightSecondsPerCell = 0.125f;
constexpr float kBubbleForms = 0.5f;

void SetMovable(HexaObjectAttribute& piece, bool isMovable) {
  piece.isDropAble = isMovable;
  piece.isSwapAble = isMovable;
}

// One that came loose would leave the rest of its four cells behind.
bool IsPartOfLargeObstacle(const HexaObjectAttribute& piece) {
  using enum ObstacleType;
  // A pumpkin is tested by its mode index too: with index 0 it doesn't count as part of a large
  // obstacle and may be set loose.
  const ObstacleType kind = piece.obstacleType;
  return kind == Yarn || kind == YarnNear || kind == PumpkinNear ||
         (kind == Pumpkin && piece.modeIndex != 0);
}

// A fish and a potion come loose with their box, so levels put none on them.
bool StaysUnboxed(const HexaObject& piece) {
  // Fixed obstacles don't start to move when their box breaks.
  const ObstacleType kind = piece.hexaObjectAttribute.obstacleType;
  return piece.isFixed && kind != ObstacleType::BubbleFish && kind != ObstacleType::MagicPotion;
}

void QueueForMatching(DataPos cell) {
  MatchManager::Instance()->AddChangedPosition(cell.x, cell.y);
}

}  // namespace

// Brings the drawing in line with the layer value, so it has to run after each change of that
// value. Clay with 3 hits left reads index 2, which is clay_3. Without a peelable layer the child
// is merely hidden and keeps its last picture.
void HexaObject::ShowCover() {
  const ObstacleLayerType layer = hexaObjectAttribute.obstacleLayerType;
  LayerObject->SetActive(IsPeelable(layer));
  if (IsClay(layer)) LayerImg->name = tickImage.at(HitsLeft(layer) - 1);
  if (IsPack(layer)) LayerImg->name = packImage.at(HitsLeft(layer) - 1);
  if (layer == ObstacleLayerType::Bubble) LayerImg->name = bubbleImage;
}

// Shields a box or bubble for half a second without a hit. Clay doesn't look at this flag.
void HexaObject::StopDeleteLayer() {
  isFlag = true;
  Later(kLockSeconds, &HexaObject::Unlock);
}

void HexaObject::Unlock() { isFlag = false; }

// Entry point for a hit on a covered piece. Clay takes every hit, while boxes and bubbles ignore
// those that arrive during the lock.
void HexaObject::SetLayerDelete() {
  const ObstacleLayerType layer = hexaObjectAttribute.obstacleLayerType;
  if (!IsPeelable(layer)) return;
  // The piece stays, and may be somewhere else by the time it really goes.
  willBeDeleteTile = nullptr;
  if (IsClay(layer)) {
    HitClay();
  } else if (!isFlag) {
    IsPack(layer) ? HitPack() : HitBubble();
  }
}

// Takes off one layer, so callers that need the stage being broken must read it beforehand.
void HexaObject::PeelCover() {
  hexaObjectAttribute.obstacleLayerType = Peeled(hexaObjectAttribute.obstacleLayerType);
  ShowCover();
  // A second hit can land during the first one's wobble. Without the stop and the reset, the new
  // punch would start from a half-swollen size.
  KillTweens(LayerObject);
  LayerObject->SetScale(1);
  TweenPunchScale(*LayerObject, kWobble, kWobbleSeconds);
}

// The effect stands at the cell and not on the piece, so it plays out where the hit happened even
// if the piece falls or goes.
void HexaObject::ShowCoverEffect(Pool& pool, std::string_view name, std::string_view trigger,
                                 float seconds, float raise) {
  const Vec3 place = EffectPlace(Cell()) + Vec3{0, raise};
  Pool::DespawnAfter(ShowEffect(pool, name, place, trigger).node, seconds);
}

void HexaObject::Score(int points) {
  ScoreManager::Instance()->AddScore(points, this, true, nullptr);
}

void HexaObject::EndCoverHit() {
  isFlag = false;
  isDeleting = false;
  node->position.z = 0;
}

void HexaObject::HitClay() {
  // Read before PeelCover lowers it: 1 here means this hit takes the last layer, and the same
  // number picks the effect clip.
  const int stage = HitsLeft(hexaObjectAttribute.obstacleLayerType);
  node->position.z = 0;
  PeelCover();
  // The flags are set before the cell is queued, so that the piece is already free when its cell
  // is looked at for matches.
  if (stage == 1) FreeFromClay();
  QueueForMatching(Cell());
  Score(kClayScore);
  ShowCoverEffect(CollectEffectPool(), "FX_Rope", fmt::format("Rope{}", stage), kClaySeconds,
                  kRopeRaise);
  AudioManager::PlayEffect(SoundCommon::DESTROY_TICK);
  Later(kClaySeconds, &HexaObject::InitBlock);
}

void HexaObject::FreeFromClay() {
  HexaObjectAttribute& piece = hexaObjectAttribute;
  // A waiting pocket ball and a part of a large obstacle stay in place even without clay.
  SetMovable(piece, !IsWaitingPocketBall() && !IsPartOfLargeObstacle(piece));
  piece.isObstacle = false;
  if (piece.blockType == BlockType::Normal) piece.isShuffleAble = true;
  if (IsWaitingPocketBall()) piece.isRemoveAble = false;
  isDeleting = false;
  ++Globals().quest_tick_remove;
}

// Each hit scores and plays its clip, but only the last one frees the content. A box with 3 hits
// left shows pack_2 afterwards and plays Slime3.
void HexaObject::HitPack() {
  const int stage = HitsLeft(hexaObjectAttribute.obstacleLayerType);
  AudioManager::PlayEffect(SoundCommon::SLIME_DELETE);
  // Locks the box at once; EndCoverHit opens it again half a second later.
  isFlag = true;
  PeelCover();
  if (stage == 1) {
    FreeFromPack();
    QueueForMatching(Cell());
  }
  Score(kPackScore);
  ShowCoverEffect(SpecialEffectPool(), "FX_Slime", fmt::format("Slime{}", stage), kPackSeconds);
  Later(kLockSeconds, &HexaObject::EndCoverHit);
}

// The order of the branches matters. Fixed pieces are caught before the pumpkin branch, so only a
// pumpkin that isn't fixed is made movable. The quest count rises for every broken box, whatever
// was inside.
void HexaObject::FreeFromPack() {
  HexaObjectAttribute& piece = hexaObjectAttribute;
  const ObstacleType kind = piece.obstacleType;
  ++Globals().quest_pack_remove;

  if (kind == ObstacleType::TeddyBear) {
    FreeTeddyBear();
  } else if (StaysUnboxed(*this)) {
    // The hit that broke the box is not the obstacle's.
    if (!IsPartOfLargeObstacle(piece)) node->Get<Obstacle>()->LockWhilePlaced();
  } else if (kind == ObstacleType::Shield) {
    // Gains movement only; its removable flag is left as it was, unlike that of an ordinary piece.
    SetMovable(piece, true);
    node->Get<Cushion_Block>()->SetCushion();
  } else if (kind == ObstacleType::BringDown_1 || kind == ObstacleType::Pumpkin) {
    SetMovable(piece, true);
  } else if (kind == ObstacleType::PocketBall) {
    // A waiting ball keeps all its flags and stays where it is.
    if (IsWaitingPocketBall()) return;
    SetMovable(piece, true);
    piece.isRemoveAble = true;
    if (const Ref<Node> idle = node->Get<Pocket_Block>()->IdleEffect) idle->SetActive(true);
  } else {
    SetMovable(piece, true);
    piece.isRemoveAble = true;
    piece.isObstacle = false;
    if (piece.blockType != BlockType::Normal) return;
    piece.isShuffleAble = true;
    // An ordinary piece can be hit or matched straight away, without waiting for the lock to run
    // out. Special pieces have returned above and wait.
    isFlag = false;
  }
}

// The bear goes with its last layer and isn't set free. HitPack still scores the box afterwards,
// so 300 for the bear comes on top of 200 for the box.
void HexaObject::FreeTeddyBear() {
  const Vec3 place = ObjectUtils::GetPosCollectFX(Cell().x, Cell().y);
  Pool::DespawnAfter(ShowEffect(CollectEffectPool(), "FX_Slimebear01", place).node, kBearSeconds);
  DestroyManager::Instance()->DeleteImmediately(this);
  ++Globals().quest_bear_remove;
  Score(kBearScore);
}

void HexaObject::HitBubble() {
  AudioManager::PlayEffect(SoundCommon::BUBBLE_POP);
  SetBubbleDrop(false);
  PeelCover();
  Score(kBubbleScore);
  QueueForMatching(Cell());
  // Reported as an obstacle with no block or colour, so that the pop counts toward bubble goals
  // and not toward the piece inside, which stays.
  GoalManager::Instance()->CollectCheck(BlockType::None, ColorType::None, ObstacleType::Bubble,
                                        this, nullptr, 0);
  ShowCoverEffect(CollectEffectPool(), "FX_Bubble", "BubblePop", kBubbleSeconds);
  ++Globals().quest_bubble_remove;
  Later(kLockSeconds, &HexaObject::EndCoverHit);
  Later(kBubbleSeconds, &HexaObject::InitBlock);
}

// The layer value changes at once, so the rules treat the piece as covered while the bubble is
// still on its way. The picture follows only when ShowBubbleFX calls ShowCover. The turn held here
// is released there, and the two must stay paired.
void HexaObject::ChangeBubble(Ref<HexaObject> startBlock) {
  hexaObjectAttribute.obstacleLayerType = ObstacleLayerType::Bubble;
  GameManager::Instance()->HoldTurn();
  // On the referee, so that the turn goes on whatever becomes of this piece.
  GameManager::Instance()->StartRoutine(
      BubbleMoveAnimation(startBlock->Cell(), startBlock->hexaObjectAttribute.modeIndex == 1));
  AudioManager::PlayEffect(SoundCommon::BUBBLE_FISH_GENERATE);
}

Routine HexaObject::BubbleMoveAnimation(DataPos fishCell, bool facesLeft) {
  co_await Wait(kFishInhales);
  const Vec3 fish = EffectPlace(fishCell);
  // Taken after the fish has inhaled, so the bubble heads for the cell the piece is in at that
  // moment.
  const Vec3 target = EffectPlace(Cell());
  Node& bubble = *ShowEffect(CollectEffectPool(), "FX_Bubble",
                             fish + Vec3{facesLeft ? -kFishMouth : kFishMouth, 0})
                      .node;
  bubble.SetScale(0.5f);
  TweenScale(bubble, 1, kBubbleSwells);

  // Longer ways take longer, but even a neighbour gets a visible flight: at a distance of 4 it
  // lasts 0.3 + 4 * 0.125 = 0.8 seconds.
  const float flight = kShortestFlight + Distance(fish, target) * kFlightSecondsPerCell;
  // The two axes run for the same time with different easing, which bends the path into an arc.
  TweenLocalMoveX(bubble, target.x, flight).SetEase(Ease::InSine);
  TweenLocalMoveY(bubble, target.y, flight).SetEase(GoalManager::Instance()->anim1);
  co_await Wait(flight);
  // The flying bubble goes back to the pool before the forming one appears, so the two are never
  // seen together.
  Pool::Despawn(bubble);
  co_await ShowBubbleFX();
}

Routine HexaObject::ShowBubbleFX() {
  ShowCoverEffect(CollectEffectPool(), "FX_Bubble", "BubbleForm", kBubbleForms);
  AudioManager::PlayEffect(SoundCommon::BUBBLE_FISH_POP);
  co_await Wait(kBubbleForms);
  // The lasting picture replaces the forming effect once that has run its half second. Only then
  // does the turn go on, so no move can begin under a bubble that isn't drawn yet.
  ShowCover();
  GameManager::Instance()->ReleaseTurn();
  if (GoalManager::Instance()->hasBubbleCollect) GameManager::Instance()->CheckBubbleFishSleep();
}
