/*
 * Runs a level's lesson step by step, from choosing the steps to cleaning up after the last. The
 * firstCheck methods mark a lesson as running before the board is ready, and the CheckInGame
 * methods, called when the board waits for the player, load the list and show the step whose order
 * is currentOrderId. That number moves on as soon as a step is shown, so during a step it names
 * the next one. Every way out goes through EndStep, which puts the board and item bar back and
 * ends the lesson when no step follows.
 */
#include "puzzle/level/tutorial_manager.h"

#include <algorithm>
#include <utility>

#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/strings.h"
#include "net/network_manager.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/input_manager.h"
#include "puzzle/level/item_lessons.h"
#include "puzzle/level/tutorial_overlay.h"
#include "puzzle/level/tutorial_play_popup.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

using Steps = std::vector<TutorialInfo_Json>;

constexpr int kInsideALevel = 0;
constexpr int kSubBoardGidFactor = 100000;

// By the page's number, from 1.
constexpr std::string_view kPageSteps[] = {"play_jack", "play_tile", "play_topspin"};

// Returns copies in the order of the server's list, and an empty list while there is no game data.
// Callers find a step by its order field, so the sequence does not matter.
template <class Test>
Steps StepsWhere(Test fitsGid) {
  Steps steps;
  if (!GameDataManager::GameData()) return steps;
  for (const TutorialInfo_Json& step : NetworkManager::tutorialList()) {
    if (step.location == kInsideALevel && fitsGid(step.gid)) steps.push_back(step);
  }
  return steps;
}

Steps StepsOf(int level) {
  return StepsWhere([=](int gid) { return gid == level; });
}

// The gid holds the level above the last five digits and the board in the last one: 1200003 is
// level 12, board 3, as 1200003 / 100000 = 12 and 1200003 % 10 = 3. The digits between are
// ignored, and a board index above 9 could never match.
Steps StepsOf(int level, int subIdx) {
  return StepsWhere(
      [=](int gid) { return gid / kSubBoardGidFactor == level && gid % 10 == subIdx; });
}

void MarkTutorialRunning() {
  Globals().isTutorial = true;
  // While this is false, AwaitGoalsForLesson makes turns wait for the goals to catch up.
  Globals().isTutorialFinished = false;
}

// An item is taught only on the player's own current level. Having no record of the item is fine,
// but a record with a count of 0 rules the lesson out.
bool CanTeachItem(const TutorialInfo_Json& step) {
  if (step.gid != GamePlay::PlayerLevel()) return false;
  const MyItem_Json* owned = NetworkManager::userInfo()->FindItem(step.item_index);
  return !owned || owned->item_cnt > 0;
}

std::string FunnelPrefix() {
  return InitialLaunchFunnelManager::StepPrefix(Globals().NowPlayLevel);
}

void FacebookAppEvent(const TutorialInfo_Json& finished) {
  constexpr const char* kEndings[] = {" : First Tutorial Finished", " : Second Tutorial Finished",
                                      " : Third Tutorial Finished", " : Fourth Tutorial Finished"};
  if (!FacebookManager::Instance()->isFirstAppEvent) return;
  // Orders start at 1, so order 2 takes kEndings[1]; a fifth step sends nothing.
  if (finished.order < 1 || finished.order > std::ssize(kEndings)) return;
  InitialLaunchFunnelManager::SendAppEvent(fmt::format(
      "{}-2. Tutorial : Level {}{}", FunnelPrefix(), finished.gid, kEndings[finished.order - 1]));
}

}  // namespace

void TutorialManager::OnCreate() {
  overlay = CurrentScene().interface.AddChild("Tutorial").Add<TutorialOverlay>();
  overlay->onNext = {this, &TutorialManager::CLoseNextStep};
  overlay->onSkip = {this, &TutorialManager::SkipButton};
}

void TutorialManager::firstCheckTutorial(int level) {
  if (!StepsOf(level).empty()) MarkTutorialRunning();
}

void TutorialManager::firstCheckTutorialSubLevel(int level, int subIdx) {
  if (StepsOf(level, subIdx).empty()) return;
  MarkTutorialRunning();
  // Each extra board numbers its steps from 1 again. Without steps the number is left as it was.
  currentOrderId = 1;
}

bool TutorialManager::CheckInGameTutotrial(int level) {
  return !Globals().isChallenge && Continue(StepsOf(level));
}

bool TutorialManager::CheckInGameTutotrialSubLevel(int level, int subIdx) {
  return Continue(StepsOf(level, subIdx));
}

// True means that a step is on the screen, which tells the caller to leave the lesson open.
bool TutorialManager::Continue(Steps steps) {
  // The step after an item's use comes up while pieces still fall, and has yet to be read.
  if (isStepShown) {
    // Pieces may have fallen since the step came up, so the old ones are put back before those now
    // in the cells are lifted.
    LowerCells();
    LiftCells();
    return true;
  }
  isBoomerang = false;
  nowTutorialList = std::move(steps);
  return ShowTutorial(currentOrderId);
}

bool TutorialManager::ShowTutorial(int orderId) {
  const auto found = std::ranges::find(nowTutorialList, orderId, &TutorialInfo_Json::order);
  // Nothing here clears isSkip, so after a skip no further step of this manager is shown.
  if (isSkip || found == nowTutorialList.end()) return false;
  // A copy in the member, to which step refers, so it outlives a later change of the list and can
  // still be reported when the step closes.
  const TutorialInfo_Json& step = currentTutorial = *found;
  // One item that cannot be taught ends the whole lesson, not just this step.
  if (step.item_index > 0 && !CanTeachItem(step)) {
    SkipButton();
    return false;
  }

  HintManager::Instance()->ResetHintList();
  MarkTutorialRunning();
  isStepShown = true;
  coordiPos = ParseBlockPosition(step.coordination);
  movePos = ParseBlockPosition(step.move_position);
  const std::vector<DataPos> boomerangTarget = ParseBlockPosition(step.boomerang_coord);
  isBoomerang = !boomerangTarget.empty();
  if (isBoomerang) bmData = boomerangTarget.front();
  // Any other value keeps the setting of the step before.
  if (step.is_action == 0 || step.is_action == 1) isSwapAction = step.is_action == 1;

  const auto* page = std::ranges::find(kPageSteps, step.coordination);
  if (page == std::end(kPageSteps)) {
    ShowPanel(step);
  } else {
    // Pages count from 1: "play_tile" stands at index 1 and gives 2.
    TutorialPlayPopup::Instance()->tutoIDX = static_cast<int>(page - kPageSteps) + 1;
    TutorialPlayPopup::Instance()->ShowPopup();
  }
  AudioManager::PlayEffect(SoundCommon::TUTORIAL);
  // EndStep relies on this having moved on to tell whether another step follows.
  ++currentOrderId;
  return true;
}

void TutorialManager::ShowPanel(const TutorialInfo_Json& step) {
  overlay->Show();
  overlay->SetSpeaker(step.character_index);
  if (step.text_key.find('^') == std::string::npos) overlay->Say(step.text_key);
  overlay->SetPlace(step.text_location);
  overlay->OfferNext(!isSwapAction);
  LiftCells();

  if (step.coordination == "move") {
    overlay->Lift(*MoveManager::Instance()->display);
    overlay->PointUpAt(*MoveManager::Instance()->display);
  } else if (step.coordination == "goal") {
    // From below, the arrow would point at the score.
    Node& card = *GamePlay::Instance()->TopUIObject->Find("GoalCard");
    overlay->Lift(card);
    overlay->PointRightAt(*card.Find("GoalRow"));
  }
  // One cell to move means a tap. Otherwise the arrow goes to the starting cell, if given, and a
  // swap is shown between the first two cells.
  if (step.arrow_index > 0 && movePos.size() == 1) {
    overlay->ShowTap(movePos[0]);
  } else if (step.arrow_index > 0) {
    const std::vector<DataPos> startPos = ParseBlockPosition(step.start_block_point);
    if (!startPos.empty()) overlay->PointAtCell(startPos.front(), step.arrow_index);
    if (movePos.size() >= 2) overlay->ShowSwap(movePos[0], movePos[1]);
  }
  TeachItem(step);
  UIManager::Instance()->InitFreeCheck();
}

void TutorialManager::TeachItem(const TutorialInfo_Json& step) {
  const int taught = step.item_index;
  if (std::ranges::count(kItemLessons, taught, &ItemLesson::itemID) == 0) return;
  FacebookManager::SendAppEventInitialLaunchFunnel(
      fmt::format("{}-1. Tutorial: Level {}-1 Start", FunnelPrefix(), Globals().NowPlayLevel));
  itemTutorialLevel = step.gid;
  itemTutoIndex = taught;
  // Sets the flag of the taught item and clears those of the others, except that a punch gun
  // lesson leaves the scissors flag as it is.
  for (const auto& [itemID, flag] : kItemLessons) {
    if (taught != ItemId::kPunchGun || itemID != ItemId::kScissors)
      Globals().*flag = itemID == taught;
  }

  UIManager& bar = *UIManager::Instance();
  bar.SetDepth(taught);
  if (const Ref<Node> button = bar.ButtonOf(taught)) {
    overlay->PointDownAt(*button);
  } else {
    // With no button to press, nothing else could end the step.
    overlay->OfferNext(true);
  }
}

// Lifted pieces are remembered themselves, as they can move to other cells, while tiles are found
// again by cell. So coordiPos must not change until LowerCells has run.
void TutorialManager::LiftCells() {
  for (const DataPos cell : coordiPos) {
    if (const Ref<HexaObject> piece = BlockAt(cell)) {
      piece->SetTutorialBlock();
      liftedPieces.emplace_back(piece);
    }
    if (currentTutorial.tile_mode == 1 && TileAt(cell)) TileAt(cell)->SetTutorialTile();
  }
}

void TutorialManager::LowerCells() {
  // Empties the list as it goes, so a second call puts no piece back twice. Pieces no longer out
  // on the board are passed over.
  for (const Spawned<HexaObject>& piece : std::exchange(liftedPieces, {})) {
    if (piece.IsOut()) piece->SetTutorialBlockInit();
  }
  for (const DataPos cell : coordiPos) {
    if (TileAt(cell)) TileAt(cell)->initTutorialTile();
  }
}

void TutorialManager::EndStep() {
  LowerCells();
  UIManager::Instance()->InitDepth();
  overlay->Hide();
  isStepShown = Globals().isTutorial = false;
  UIManager::Instance()->InitFreeCheck();
  // With steps 1 and 2, currentOrderId is 2 during the first, which is found, and 3 during the
  // second, which is not, so the lesson ends there. A skip counts as the last step at any point.
  const bool isLast =
      isSkip || std::ranges::count(nowTutorialList, currentOrderId, &TutorialInfo_Json::order) == 0;
  if (isLast) GameManager::Instance()->EndLesson();
}

void TutorialManager::CLoseNextStep() {
  // Sent first, because showing the next step overwrites currentTutorial.
  FacebookAppEvent(currentTutorial);
  EndStep();
  ShowTutorial(currentOrderId);
}

// Unlike CLoseNextStep it does not show the next step, which waits until the board is ready again.
// Calls without a visible overlay are ignored.
void TutorialManager::CloseTutorial() {
  if (!overlay->IsShown()) return;
  FacebookAppEvent(currentTutorial);
  EndStep();
}

void TutorialManager::SkipButton() {
  // Must be set before EndStep, which then treats the step as the last.
  isSkip = true;
  isBoomerang = false;
  EndStep();
  // A lesson arms its item without the overlay, so nothing would show that it is still armed.
  if (Globals().isUseInGameItem) InputManager::Instance()->CancelItem();
}

// TeachItem's values are not cleared afterwards; comparing the level keeps an earlier level's
// lesson from counting.
bool TutorialManager::IsTaught(int itemID) const {
  return itemTutorialLevel == Globals().NowPlayLevel && itemTutoIndex == itemID;
}

// Reads cells such as "3_4^5_6" as (3, 4) and (5, 6). Whatever does not fit is dropped without an
// error, so "goal", with one part, and "play_jack", whose parts are not numbers, give an empty
// list and can share the field with cells.
std::vector<DataPos> TutorialManager::ParseBlockPosition(std::string_view text) {
  std::vector<DataPos> cells;
  for (const auto& cell : SplitNonEmpty(text, '^')) {
    const auto numbers = SplitNonEmpty(cell, '_');
    if (numbers.size() != 2) continue;
    const std::optional<int> x = ParseInt(numbers[0]);
    const std::optional<int> y = ParseInt(numbers[1]);
    if (x && y) cells.push_back({*x, *y});
  }
  return cells;
}
