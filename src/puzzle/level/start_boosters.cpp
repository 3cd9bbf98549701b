// What the player brings into a level. Extra moves are given at once; each special flies to a plain
// piece and takes its place, or waits for a later rest of the board.
#include <algorithm>
#include <utility>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "core/records/user_records.h"
#include "engine/log.h"
#include "engine/pool.h"
#include "engine/random.h"
#include "engine/timer.h"
#include "features/events/one_clear/fx_one_try_booster.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/store/lives/life_manager.h"
#include "lobby/meta_contents_manager.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/cascade/special_ani_control.h"
#include "puzzle/level/booster_type.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/timeline_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kIconSpeed = 10;
constexpr float kBetweenIcons = 0.1f;
constexpr float kRocketAppears = 0.5f;
// The level that teaches the UFO, which is free there.
constexpr int kUfoLesson = 37;

// The best comes first.
constexpr BoosterType kFlyingOrder[] = {BoosterType::UF0, BoosterType::TURTLE, BoosterType::TNT,
                                        BoosterType::ROCKET, BoosterType::BOOMERANG};
// Indexed by the earned id, counted from 0: id 2 is a rocket. The order must match those ids and
// has nothing to do with `BoosterType`'s own.
constexpr BoosterType kByEarnedId[] = {BoosterType::MOVE3, BoosterType::BOOMERANG,
                                       BoosterType::ROCKET, BoosterType::TNT, BoosterType::MOVE1};

// Ties a booster to the two ways of getting it: a flag in `GameGlobalData`, reached through a
// member pointer, and an ad reward. `spentAs` is the name under which its use is reported.
struct StartItem {
  BoosterType type;
  bool GameGlobalData::* isChosen;
  AdRewardType reward;
  const char* spentAs;
};
constexpr StartItem kStartItems[] = {
    {BoosterType::TNT, &GameGlobalData::useTNT, AdRewardType::TNT, "Start Tnt"},
    {BoosterType::ROCKET, &GameGlobalData::useRocket, AdRewardType::ROCKET, "Start Rocket"},
    {BoosterType::BOOMERANG, &GameGlobalData::useBoomerang, AdRewardType::BOOMERANG,
     "Start Boomerang"},
};

// Plays the creation effect over the cell of the new special. The picture is set for every kind
// but the UFO, and the effect goes back to the pool after `seconds`.
void ShowCreation(const HexaObject& special, const char* effect, const char* trigger,
                  float seconds) {
  const HexaObjectAttribute& made = special.hexaObjectAttribute;
  SpecialAniControl& control =
      SpecialAniControl::Show(effect, ObjectUtils::GetPosFX(made.x, made.y));
  if (made.blockType != BlockType::UFO) control.SetImage(made.blockType, made.colorType);
  control.SetAnimation(trigger);
  Pool::DespawnAfter(control.node, seconds);
}

void ChangeWildBlock(const Ref<HexaObject>& piece) {
  ShowCreation(*ObjectUtils::ChangeBlock(piece, BlockType::UFO, true), "FX_Block_W",
               "BlockWildCreation3", 0.75f);
}

void ChangeTNTBlock(const Ref<HexaObject>& piece) {
  AudioManager::PlayEffect(SoundCommon::START_BOOSTER);
  ShowCreation(*ObjectUtils::ChangeBlock(piece, BlockType::TNT, true), "FX_BlockTNT",
               "BlockTNTCreation2", 0.75f);
  AudioManager::PlayEffect(SoundCommon::TNT_ACTION);
}

void ChangeBoomerangBlock(const Ref<HexaObject>& piece) {
  AudioManager::PlayEffect(SoundCommon::START_BOOSTER);
  ShowCreation(*ObjectUtils::ChangeBlock(piece, BlockType::Boomerang, true), "FX_Block2x2",
               "Block2x2Creation2", 0.5f);
}

void ChangeRocketBlock(const Ref<HexaObject>& piece) {
  AudioManager::PlayEffect(SoundCommon::START_BOOSTER);
  const bool isVertical = RandomInt(0, 2) == 0;
  const Spawned<HexaObject> rocket = ObjectUtils::ChangeBlock(
      piece, isVertical ? BlockType::VerticalRocket : BlockType::HorizontalRocket, false);
  ShowCreation(*rocket, "FX_BlockRocket",
               isVertical ? "BlockRocketCreationH_2" : "BlockRocketCreationV_2", 1);
  rocket->SetActive(false);
  // The rocket stays hidden for half a second while its creation effect plays. It may have gone
  // back to the pool by then, so `IsOut` is asked before it is shown.
  After(GameManager::Instance(), kRocketAppears, [rocket] {
    if (rocket.IsOut()) rocket->SetActive(true);
  });
}

// No swap, fall or item has a hand on the pieces.
bool IsBoardStill() {
  const Ref<TimelineManager> timeline = TimelineManager::Instance();
  return (timeline->Is(EventType::ReadyInput) || timeline->Is(EventType::ReadyToStart)) &&
         !Globals().isDropStart && !Globals().isUseInGameItem;
}

}  // namespace

// The queue must be filled before `CheckingBoostItems` hands it out.
void GameManager::OnReadyToStartComplet() {
  InitBooster();
  CheckingBoostItems();
  TimelineManager::Instance()->SetEventType(EventType::ReadyToStart);
}

bool GameManager::IsBoosterQueued() const {
  return std::ranges::any_of(waitingBoosters, [](int units) { return units > 0; });
}

// Moves aren't in `kFlyingOrder`, so a queue that holds nothing but moves gives `MAX`, although
// `IsBoosterQueued` says true. `CheckingBoostItems` therefore hands out the moves before `DoSpawn`
// starts.
BoosterType GameManager::GetTopBoosteType() const {
  for (const BoosterType type : kFlyingOrder) {
    if (waitingBoosters.at(static_cast<int>(type)) > 0) return type;
  }
  return BoosterType::MAX;
}

void GameManager::InitBooster() {
  constexpr const char* kNames[] = {"BOOMERANG", "ROCKET", "TNT",  "TURTLE",
                                    "UF0",       "MOVE3",  "MOVE1"};
  // Clears what was left over before the three sources add to the counts.
  waitingBoosters = {};
  InitStartItems();
  InitOneClearBooster();
  InitAdBooster();
  // `kNames` is read by slot, so its order has to follow the values of `BoosterType`.
  for (int slot = 0; slot < kBoosterTypeCount; ++slot)
    LogInfo("{} : {}", kNames[slot], waitingBoosters[slot]);
}

// Turns what was chosen or won before the level into counts. The flags and the ad reward are
// cleared as they are read, so they count for one level start.
void GameManager::InitStartItems() {
  GameGlobalData& globals = Globals();
  if (LifeManager::Instance()->isOneMoveBuff) {
    ++Waiting(BoosterType::MOVE1);
    FacebookManager::SendAppEventItemSpend("Start Plus1");
    ++globals.startItemUseCount;
  }
  if (std::exchange(globals.useUFO, false)) AddBoosterUfo();
  for (const StartItem& item : kStartItems) {
    if (std::exchange(globals.*item.isChosen, false)) AddBooster(item.type, item.spentAs);
    // Separate from the flag above, so a player who chose a rocket and also won one from an ad
    // gets two.
    if (globals.adRewardBooster == item.reward) {
      globals.adRewardBooster = AdRewardType::NONE;
      AddBooster(item.type, item.spentAs);
    }
  }
}

// Each UFO is queued and counted as a start item and for the quest. A free one from the buff is
// reported under its own name and stops there. In the lesson level the use is reported too, but it
// enters neither the item history nor `startBoosterCount`.
void GameManager::AddBoosterUfo() {
  GameGlobalData& globals = Globals();
  LocalDataManager::UpdateStartItemUseHistory(globals.NowPlayLevel, false, true, false);
  ++globals.quest_ufo_use;
  ++globals.startItemUseCount;
  ++Waiting(BoosterType::UF0);
  if (LifeManager::Instance()->isUFOBuff)
    return FacebookManager::SendAppEventItemSpend("Free Start Ufo");
  FacebookManager::SendAppEventBoosterUSED("Booster - UFO", ItemId::kUfo);
  if (GamePlay::PlayerLevel() == kUfoLesson) return;
  globals.AddItemUseHistory(GameGlobalData::ITEM_USE_HISTORY_TYPE::UFO);
  ++globals.startBoosterCount;
}

void GameManager::AddBooster(BoosterType type, std::string_view spentAs) {
  GameGlobalData& globals = Globals();
  // Treasure levels keep a record of their own, so the entry of an ordinary level with the same
  // number isn't touched.
  auto& wonAfterFailing =
      globals.isTreauseLevel ? globals.dicFailedBoosterID_Treasure : globals.dicFailedBoosterID;
  wonAfterFailing[GamePlay::LevelNumber()] = 0;
  ++Waiting(type);
  FacebookManager::SendAppEventItemSpend(spentAs);
  ++globals.startItemUseCount;
}

// Adds the rewards of the event's current step. Nothing is given in a treasure level, when the
// event or level doesn't qualify, or below step 1. A step without an entry is logged and gives
// nothing.
void GameManager::InitOneClearBooster() {
  const OneClearBoosterInfo& event = *Globals().oneClearInfo;
  const int step = event.step.Get();
  if (!event.IsAvailable() || !event.IsVaildLevel() || Globals().isTreauseLevel || step < 1) return;
  const auto reward = std::ranges::find(event.rewardInfo, step, &OneClearBoosterRewardInfo::step);
  if (reward == event.rewardInfo.end()) {
    return LogError("[ERROR] OneClareBooster Can't find reward booster info - Step {}", step);
  }
  // The ids and the counts are parallel lists, so the shorter one sets the limit.
  for (std::size_t i = 0; i < std::min(reward->listID.size(), reward->listCount.size()); ++i) {
    const int id = reward->listID[i];
    // These ids count from 1, so id 3 goes to slot 2. Others are skipped, and a negative count
    // adds nothing.
    if (id >= 1 && id <= kBoosterTypeCount)
      waitingBoosters[id - 1] += std::max(reward->listCount[i], 0);
  }
}

void GameManager::InitAdBooster() {
  if (std::exchange(Globals().isAd3MoveStart, false)) ++Waiting(BoosterType::MOVE3);
  InGameBoosterAdManager& offer = MetaContentsManager::Instance()->ingameAdBoosterManager;
  const int id = offer.EarnedBoosterID;
  if (id == -1) return;
  // Cleared before the range check, so an id without a booster is used up as well instead of
  // coming back at the next start.
  offer.ClearBooster();
  if (id >= 0 && id < std::ssize(kByEarnedId)) ++Waiting(kByEarnedId[id]);
}

// Gives out the moves first, so that just the flying boosters are left when `DoSpawn` begins.
// While `nowSpawning` is set no second run starts, and the one under way rereads the queue on
// every round.
void GameManager::CheckingBoostItems() {
  GiveMoves(BoosterType::MOVE3, 3);
  GiveMoves(BoosterType::MOVE1, 1);
  if (IsBoosterQueued() && !nowSpawning) StartRoutine(DoSpawn());
}

void GameManager::GiveMoves(BoosterType type, int movesEach) {
  // Empties the slot while reading it, so a repeated call gives nothing more. Two waiting `MOVE3`
  // make 6 moves.
  const int moves = movesEach * std::exchange(Waiting(type), 0);
  if (moves < 1) return;
  MoveManager::Instance()->AddMoveCount(moves);
  givenMoveCount += moves;
}

// Sends the queued boosters out one after another, 0.1 seconds apart, to plain pieces in random
// order. An icon's flight isn't awaited; `LandBooster` finishes the job when it arrives.
Routine GameManager::DoSpawn() {
  nowSpawning = true;
  const Pieces plain = GetSortedNormal();
  std::vector<Spawned<HexaObject>> candidates(plain.begin(), plain.end());
  GameUtils::Shuffle(candidates);
  while (IsBoosterQueued()) {
    Globals().isCheckingTurn = true;
    const BoosterType type = GetTopBoosteType();
    if (!fx)
      fx = GameEffectPool()
               .Spawn(GameUtils::EFFECT_ONE_TRY_IN_GAME, *fxPivot)
               .Get<FxOneTryBooster>();
    fx->SetIcon(type);
    // Time passes between icons, and a piece may have gone back to the pool since the list was
    // made.
    std::erase_if(candidates, [](const Spawned<HexaObject>& piece) { return !piece.IsOut(); });
    // Leaves before the count is lowered, so the booster stays queued for a later
    // `CheckingBoostItems`. Its icon stays in `fx` and is used again then.
    if (!Globals().isTutorialFinished || candidates.empty()) break;

    const Spawned<HexaObject> target = candidates.back();
    // Taken off the list, so two icons of one run don't head for the same piece.
    candidates.pop_back();
    --Waiting(type);
    // Keeps the icon's own depth and takes just x and y from the target. The type and the target
    // are captured by value, as the loop has moved on by the time the icon lands.
    fx->MoveToPosition(target->node->WorldPosition().WithZ(fx->node->WorldPosition().z), kIconSpeed,
                       {this, [this, type, target] { LandBooster(type, target); }});
    // Lets go of the icon in flight, so that the next round spawns a fresh one.
    fx = nullptr;
    co_await Wait(kBetweenIcons);
  }
  co_await Wait(kBetweenIcons);
  // An obstacle may have begun to hold the turn in the meantime.
  Globals().isCheckingTurn = !checkAfterDropList.empty();
  nowSpawning = false;
}

Routine GameManager::SendAgain() {
  // Waits for the current run as well as for the board, because `CheckingBoostItems` starts
  // nothing while `nowSpawning` is set and the booster would stay in the queue.
  co_await WaitUntil([this] { return IsBoardStill() && !nowSpawning; });
  CheckingBoostItems();
}

// The player is free to move while an icon is on its way, so its target may be gone or busy.
void GameManager::LandBooster(BoosterType type, const Spawned<HexaObject>& target) {
  if (type == BoosterType::TURTLE) return;
  const Ref<HexaObject> piece = target.ToRef();
  // The piece must still be among the plain ones. This is asked before `isDeleting` is read, so a
  // target that has dropped out of the list isn't looked into.
  if (!IsBoardStill() || !Contains(GetSortedNormal(), piece) || piece->isDeleting) {
    // Gives back the unit that `DoSpawn` took off. The booster then flies again, to a newly drawn
    // piece, once the board is at rest.
    ++Waiting(type);
    StartRoutine(SendAgain());
    return;
  }
  // The hints are reset before the piece is replaced, as they may refer to it.
  HintManager::Instance()->ResetHintList();
  if (type == BoosterType::UF0) ChangeWildBlock(piece);
  if (type == BoosterType::TNT) ChangeTNTBlock(piece);
  if (type == BoosterType::ROCKET) ChangeRocketBlock(piece);
  if (type == BoosterType::BOOMERANG) ChangeBoomerangBlock(piece);
}
