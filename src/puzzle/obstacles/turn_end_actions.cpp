// What obstacles do by themselves between the player's moves. The referee's lists hold the pieces
// of all the level's boards, but only those on the board in play act.
#include <algorithm>

#include "core/game_global_data.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/strings.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/obstacles/bubble_fish_block.h"
#include "puzzle/obstacles/button_block.h"
#include "puzzle/obstacles/jandi_block.h"
#include "puzzle/obstacles/magic_potion.h"
#include "puzzle/obstacles/pierot_block.h"
#include "puzzle/obstacles/pocket_block.h"

namespace {

constexpr float kJackIdleSeconds = 4.2f;

struct Hop {
  PositionType first;
  PositionType onwards;  // Nibs does not always carry straight on.
};

// The second step is taken from the first cell, not from the start: the far cell to the right is
// one step Right and then one RightTop.
constexpr Hop kHops[] = {{PositionType::Top, PositionType::Top},
                         {PositionType::Right, PositionType::RightTop},
                         {PositionType::Down, PositionType::RightDown},
                         {PositionType::Left, PositionType::Down}};

// A copy, so the list may change while its obstacles act.
template <class Kind, class List>
std::vector<Kind*> InPlay(const List& pieces) {
  std::vector<Kind*> found;
  for (const Ref<HexaObject>& piece : pieces) {
    // Empty entries and pieces without this kind of obstacle are passed over. The pointers found
    // are not owned, so they are for use at once and not for keeping.
    Kind* obstacle = piece ? piece->node->template Get<Kind>() : nullptr;
    if (obstacle && obstacle->IsInPlay()) found.push_back(obstacle);
  }
  return found;
}

Jandi_Block* GrassAt(DataPos cell) {
  const Ref<HexaObject> piece = BlockAt(cell);
  return piece ? piece->node->Get<Jandi_Block>() : nullptr;
}

bool AreBubblesEnough() {
  return GameManager::GetBubbleCount() >= GoalManager::Instance()->bubbleCollectCount;
}

}  // namespace

void GameManager::StartObstacleIdles() {
  for (auto* grass : InPlay<Jandi_Block>(BunnyObjects)) grass->SetIdleAi();
  for (auto* potion : InPlay<MagicPotion>(MagicPotionObject)) potion->SetIdle();
  // Buttons have no list of their own here, so they are picked out of all the blocks.
  for (auto* button : InPlay<SewnButton>(GlobalDataManager::Instance()->BlockDataList)) {
    button->CheckLine();
  }
}

Routine GameManager::StartDropDelay(float delay) {
  // Were the turn given back meanwhile, the pieces would fall in the middle of the next swap.
  AddDeletedSpecialBock();
  co_await Wait(delay);
  // No wait lies between giving the turn back and starting the drop, so nothing can slip in
  // between the two.
  RemoveDeletedSpecialBlock();
  Globals().isDropStart = true;
}

bool GameManager::CheckBubbleFish() {
  // A fish that found nothing to shoot at would never hand the turn back, so it does not count.
  const std::size_t holds = checkAfterDropList.size();
  for (auto* fish : InPlay<BubbleFish_Block>(BubbleFishObject)) {
    // ChangeBubble can put fish to sleep and take them out of BubbleFishObject while this loop
    // walks its copy, so each fish is looked up again before it shoots.
    if (fish->isReadyToShot && Contains(BubbleFishObject, fish->piece)) fish->ShootBubble();
  }
  // A shot shows as a longer list: 2 holds before and 3 after mean that a fish fired. Equal
  // lengths mean that none did.
  bool hasFired = checkAfterDropList.size() > holds;
  for (auto* potion : InPlay<MagicPotion>(MagicPotionObject)) {
    if (!potion->isReadyToShot) continue;
    // Unlike a fish, a potion counts as soon as it is ready.
    hasFired = true;
    potion->ChangeBlock();
  }
  makeBubbleCount = 0;
  return hasFired;
}

// Turns up to `idx` random pieces into bubbles. Each pick leaves the candidates, so no piece is
// hit twice, and 3 shots at 2 candidates make 2 bubbles. `startBlock` must hold a fish, as its
// component is used without a check.
void GameManager::ChangeBubble(int idx, Ref<HexaObject> startBlock) {
  Pieces candidates = GetChanageBubbleAbleBlocks();
  for (int shot = 0; shot < idx && !candidates.empty(); ++shot) {
    // This is tested before each shot, so the rest are dropped once the goal's number is on the
    // board. Levels without a bubble goal have no such limit.
    if (GoalManager::Instance()->hasBubbleCollect && AreBubblesEnough()) {
      return SleepBubbleFishBlock();
    }
    const Ref<HexaObject> target = RandomPick(candidates);
    std::erase(candidates, target);
    target->ChangeBubble(startBlock);
    startBlock->node->Get<BubbleFish_Block>()->ShootAnimation();
  }
}

GameManager::Pieces GameManager::GetChanageBubbleAbleBlocks() {
  return PiecesWhere([](const HexaObjectAttribute& piece) {
    // A bubble is itself a layer, so pieces already in one are not picked again.
    return !piece.HasLayer() && (piece.blockType == BlockType::Normal || piece.isSpecialBlock);
  });
}

int GameManager::GetBubbleCount() {
  return static_cast<int>(PiecesWhere([](const HexaObjectAttribute& piece) {
                            return piece.obstacleLayerType == ObstacleLayerType::Bubble;
                          }).size());
}

void GameManager::SleepBubbleFishBlock() {
  for (auto* fish : InPlay<BubbleFish_Block>(BubbleFishObject)) {
    fish->SetSleep();
    // Only fish on the board in play leave the list. Those of later boards stay in it.
    std::erase(BubbleFishObject, fish->piece);
  }
  // The next board's fish start afresh.
  needToBubbleFishSleep = false;
  makeBubbleCount = 0;
}

void GameManager::CheckBubbleFishSleep() {
  if (AreBubblesEnough()) SleepBubbleFishBlock();
}

// Picks a random normal piece of another colour and claims it for the caller. The answer is null
// when no piece fits or `color` is not a real one.
Ref<HexaObject> GameManager::GetChangeAbleBlock(ColorType color) {
  Pieces candidates = PiecesWhere([](const HexaObjectAttribute& piece) {
    return piece.blockType == BlockType::Normal && !IsPack(piece.obstacleLayerType);
  });
  std::erase_if(candidates, [color](const Ref<HexaObject>& piece) {
    return piece->isDeleting || piece->hexaObjectAttribute.colorType == color;
  });
  if (candidates.empty() || !IsRealColor(color)) return nullptr;
  const Ref<HexaObject> target = RandomPick(candidates);
  // The mark keeps a later call from picking the same piece, since marked pieces are filtered out
  // above.
  target->isDeleting = true;
  return target;
}

void GameManager::CheckBunnyMove() {
  for (auto* grass : InPlay<Jandi_Block>(BunnyObjects)) {
    // A bunny that can move but is not ready is made ready and sits this call out, to go at the
    // next. The order matters: one that cannot move keeps its flag as it was.
    if (!grass->isAbleMoveBunny() || !std::exchange(grass->isAbleToReady, true)) continue;
    const Ref<HexaObject> target = FindBunnyRoute(grass->piece);
    // The turn is held only once there is somewhere to go, so a bunny with no way out does not
    // block it.
    if (!target) continue;
    HoldTurn();
    grass->ShowBunnyOutAnimation();
    target->node->Get<Jandi_Block>()->ShowBunnyInAnimation();
  }
}

// He makes for the thickest grass within reach.
Ref<HexaObject> GameManager::FindBunnyRoute(Ref<HexaObject> block) const {
  std::vector<Jandi_Block*> near;
  std::vector<Jandi_Block*> far;
  for (const auto [first, onwards] : kHops) {
    Jandi_Block* next = GrassAt(block->Cell() + first);
    if (!next) continue;
    if (!next->isBunny) near.push_back(next);
    // Grass with another bunny on it can be jumped over, but a gap without grass cannot, because
    // the loop has already moved on.
    Jandi_Block* beyond = GrassAt(block->Cell() + first + onwards);
    if (beyond && !beyond->isBunny) far.push_back(beyond);
  }
  // With no free grass next to him he stays, even if some lies two steps away.
  if (near.empty()) return nullptr;

  // The chance is a percentage for the short hop: at 70 he goes near about seven times in ten.
  // With nothing far he always goes near.
  auto& choices = far.empty() || RandomInt(0, 100) < bunnyOneMoveProba ? near : far;
  const int thickest = std::ranges::max(choices, {}, &Jandi_Block::stage)->stage;
  // Equals share the chance: stages 3, 3 and 1 leave the two of 3 for the random pick.
  std::erase_if(choices, [thickest](const Jandi_Block* grass) { return grass->stage < thickest; });
  return RandomPick(choices)->piece;
}

// Reads text such as "1:70_2:30" and uses just the entry for one step, here 70. If that entry has
// no number, a warning is logged and the earlier chance stays.
void GameManager::ParseBunnyMoveAblity() {
  for (const auto& chance : SplitNonEmpty(Globals().bunny_move_probability, '_')) {
    const auto fields = Split(chance, ':');
    if (fields.front() != "1") continue;
    const std::optional<int> percent = fields.size() > 1 ? ParseInt(fields[1]) : std::nullopt;
    if (!percent) LogWarning("[PLAY] Option bunny_move_probability has no number in {}", chance);
    bunnyOneMoveProba = percent.value_or(bunnyOneMoveProba);
  }
}

void GameManager::SetPoketIndex() {
  // Going from 1 to 2 wakes every ball in play that is numbered 2. If there is none, the count has
  // still moved on.
  ++poketIndex;
  for (auto* ball : InPlay<Pocket_Block>(PocketList)) {
    if (ball->piece->hexaObjectAttribute.modeIndex != poketIndex) continue;
    // SetActive reads the flag to choose between the two states, so it must be set first.
    ball->isActive = true;
    ball->SetActive();
  }
}

void GameManager::WiggleJacks() {
  for (auto* jack : InPlay<PierotBlock>(JackBlockList)) jack->ShowIDleAni();
}

bool GameManager::IsJackSpringing() const {
  return std::ranges::any_of(InPlay<PierotBlock>(JackBlockList), &PierotBlock::IsSpringing);
}

void GameManager::ShowJackIdle() {
  // The clock runs only while all these conditions hold, and a pause in them does not set it back.
  // After 4.2 seconds one random jack peeps out, and no other follows until resetJackIdle.
  if (!isShow || !GoalManager::Instance()->hasJackCollect) return;
  if (Globals().INGAME_STATE != GameGlobalData::GAME_PLAY || !HintManager::IsPlayerIdle()) return;
  HINT_TIME += DeltaTime();
  if (HINT_TIME <= kJackIdleSeconds) return;
  isShow = false;
  const auto jacks = InPlay<PierotBlock>(JackBlockList);
  if (!jacks.empty()) RandomPick(jacks)->ShowIDleAni();
}

void GameManager::resetJackIdle() {
  isShow = true;
  HINT_TIME = 0;
}
