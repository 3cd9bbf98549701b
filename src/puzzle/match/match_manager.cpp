/*
 * Carries a turn from the end of a swap or fall to the hand-over of the matched pieces. Timeline
 * events start either a short wait or a pair of specials. After the wait the cells in
 * changedPositionList are tested, which fills matchList and gathers the specials that were earned.
 * The pieces are then claimed and passed to DestroyManager. The tests share the queue and the
 * list, so each test clears the list when it starts and the queue when it ends. A swap without a
 * match is reverted, and a fall without one may end the turn.
 */
#include "puzzle/match/match_manager.h"

#include <utility>

#include "core/game_global_data.h"
#include "core/publish_setting.h"
#include "engine/log.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/match/pair_effects.h"
#include "puzzle/match/splash.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kPauseAfterSwap = 0.01f;
constexpr float kPauseAfterDrop = 0.1f;

void Claim(const BlockList& blocks) {
  for (const Ref<HexaObject>& block : blocks) block->GotoDelete();
}

}  // namespace

void MatchManager::OnCreate() {
  DefinePairEffects();
  TimelineManager::Instance()->Listen({this, &MatchManager::OnGameEvent});
}

// Plain swaps and falls are tested after a pause, in a routine, while the two kinds of special
// swap are played at once. MatchMiss_End closes the sequence that MatchMiss starts, and makes
// input ready again.
void MatchManager::OnGameEvent(EventType event) {
  switch (event) {
    case EventType::Swap_End:
      StartRoutine(CheckMatchSwapForDelay());
      break;
    case EventType::RainBow_SwapEnd:
      CheckRainBowMatch();
      break;
    case EventType::Special_SwapEnd:
      CheckSpecial();
      break;
    case EventType::Sap_End:
      StartRoutine(CheckMatchForDelay());
      break;
    case EventType::MatchMiss_End:
      TimelineManager::Instance()->SetEventType(EventType::ReadyInput);
      break;
    default:
      break;
  }
}

void MatchManager::AddChangedPosition(int x, int y) { changedPositionList.push_back({x, y}); }

void MatchManager::ResetChangedPosition() { changedPositionList.clear(); }

Routine MatchManager::CheckMatchSwapForDelay() {
  co_await Wait(kPauseAfterSwap);
  CheckMatchBySwap();
}

Routine MatchManager::CheckMatchForDelay() {
  // Two falls that end 0.05 s apart raise this to 2. The first to wake lowers it to 1 and leaves;
  // the second reaches 0 and tests the cells that both have queued.
  ++pendingTests;
  co_await Wait(kPauseAfterDrop);
  // Of two falls that end close together only the later counts. The earlier one's test would give
  // the turn back to the player, and the later one's would then run in the middle of a swap.
  if (--pendingTests > 0) co_return;
  // If specials drop in and no TNTs are waiting, no test runs here, and the queued cells stay for
  // a later one.
  const bool specialsDropIn = DestroyManager::Instance()->CheckSpecialAni();
  if (isTntNow) {
    DestroyManager::Instance()->ResetDeleteList();
    MatchTntAfterDrop();
  } else if (!specialsDropIn) {
    CheckMatchByDrop();
  }
}

// Matches the best pattern through the cell, and answers the special that it earns.
MatchManager::Slot MatchManager::FindSpecial(DataPos cell) {
  // A detector leaves a filled slot alone, so the order of the calls is the order of precedence: a
  // cell that completes both a five in line and a square earns the special of the five.
  Slot special;
  CheckMatch_5LineMatch_re(matchList, cell, special);
  CheckMatchXType(matchList, cell, special);
  CheckMatch_4LineMatch(matchList, cell, special);
  CheckMatchTwoByTwo(matchList, cell, special);
  if (!special) return std::nullopt;

  SpreadSplashOver(special->sourceBlocks);
  // Under a bubble the special is withheld, but the pieces of its pattern are in matchList by now
  // and stay there.
  const bool isInBubble =
      BlockAt(cell)->hexaObjectAttribute.obstacleLayerType == ObstacleLayerType::Bubble;
  return isInBubble ? std::nullopt : special;
}

void MatchManager::MatchLines(DataPos cell) {
  SpreadSplashOver(CheckMatchLine_HorizonTal(matchList, cell));
  SpreadSplashOver(CheckMatchLine_Vertical(matchList, cell));
}

void MatchManager::EndTest() {
  // Cleared on a miss too, or the next test would go over these cells again. matchList is kept,
  // because both callers still read it.
  ResetChangedPosition();
  allMatched = false;
  if (PublishSetting::Instance()->IsLog) LogInfo("matchList Count = {}", matchList.size());
}

void MatchManager::CheckMatchBySwap() {
  matchList.clear();
  std::vector<Data_SpecialMatch> specials;
  Ref<HexaObject> bringDown;
  for (const DataPos cell : changedPositionList) {
    const Ref<HexaObject> block = BlockAt(cell);
    // A cell whose piece was matched through an earlier cell is skipped, so that one pattern
    // doesn't earn two specials.
    if (!block || Contains(matchList, block)) continue;
    if (block->hexaObjectAttribute.obstacleType == ObstacleType::BringDown_1) bringDown = block;
    if (Slot special = FindSpecial(cell)) specials.push_back(std::move(*special));
    MatchLines(cell);
  }
  EndTest();
  // Leaving here costs no move and collects no bring-down object, since both come after.
  if (matchList.empty()) return MatchMiss();

  CheckBringDown(bringDown);
  HintManager::Instance()->ResetHintList();
  MoveManager::Instance()->MoveCount();
  Claim(matchList);
  DestroyManager::Instance()->DestroyBlocks_All_Swap(matchList, specials, /*isAround=*/true);
}

void MatchManager::CheckMatchByDrop() {
  matchList.clear();
  std::vector<Data_SpecialMatch> specials;
  for (const DataPos cell : changedPositionList) {
    Slot special = FindSpecial(cell);
    // Lines are added when the cell earns no special, or a boomerang. For the other kinds, the
    // pattern that made the special is all that this cell takes.
    if (!special || special->specialMatchType == BlockType::Boomerang) MatchLines(cell);
    if (special) specials.push_back(std::move(*special));
  }
  // Unlike the swap test, this one also tests cells that are matched already, so several cells of
  // one pattern can each report a special. This settles those that share a piece.
  CompareSpecialBlock(specials);
  EndTest();

  if (!matchList.empty()) {
    HintManager::Instance()->ResetHintList();
    Claim(matchList);
    // The exchange empties matchList before the call runs, so whatever the call sets off finds no
    // old matches there.
    DestroyManager::Instance()->DestroyBlocks_All_Drop(std::exchange(matchList, {}), specials,
                                                       /*isAround=*/true, /*isNotDrop=*/false);
  } else if (!Globals().isDropStart) {
    // Nothing matched and no further fall is flagged, so the turn can end.
    GameManager::Instance()->initGames();
  }
}

void MatchManager::MatchMiss() {
  AudioManager::PlayEffect(SoundCommon::MISS_MATCH);
  TimelineManager::Instance()->SetEventType(EventType::MatchMiss_Start);
  MoveManager::Instance()->RevertSwapBlock();
}

// Accepts null, which is what a swap without such an object passes. Raising isDropStart asks for a
// fall once the object has left its cell.
void MatchManager::CheckBringDown(Ref<HexaObject> bringBlock) {
  if (!bringBlock || !bringBlock->HasReachedExit()) return;
  ScoreManager::Instance()->AddScore(kBringDownScore, bringBlock, true, nullptr);
  DestroyManager::Instance()->DeleteImmediately1(bringBlock);
  Globals().isDropStart = true;
}

void MatchManager::AllMatchCheck() {
  for (const Ref<HexaObject>& block : CreateManager::BlocksByColumn()) {
    // These join whatever is queued already. A cell that is queued twice is tested twice, which
    // does no harm: pieces enter matchList once, and CompareSpecialBlock drops specials that
    // overlap.
    if (block->hexaObjectAttribute.isRemoveAble) changedPositionList.push_back(block->Cell());
  }
  CheckMatchByDrop();
}

void MatchManager::AllBlockRemve() {
  HintManager::Instance()->ResetHintList();
  // One snapshot serves both steps, so the pieces claimed are exactly those handed over to be
  // destroyed.
  const BlockList everything = CreateManager::BlocksByColumn();
  Claim(everything);
  DestroyManager::Instance()->DestroyBlocks_All_Drop(everything, {}, /*isAround=*/false,
                                                     /*isNotDrop=*/false);
}
