// The seams of a turn: what follows when the board comes to rest, and the answers to game events.
#include <algorithm>
#include <utility>

#include "core/game_global_data.h"
#include "engine/timer.h"
#include "net/network_manager.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/cascade/shuffle_manager.h"
#include "puzzle/cascade/swap_able_manager.h"
#include "puzzle/dialogs/quit_popup.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "puzzle/match/match_manager.h"
#include "ui/popup_define.h"

namespace {

// From here down the server is told how close the player is to the goals.
constexpr int kGoalRateMoves = 10;
// From here down the item bar offers its help.
constexpr int kItemHintMoves = 5;
// Short enough that the wait is hardly seen, and each look goes through the whole of initGames
// again.
constexpr float kLookAtGoalsEvery = 0.1f;

int MovesLeft() { return MoveManager::Instance()->moveCount; }
void Raise(EventType event) { TimelineManager::Instance()->SetEventType(event); }

}  // namespace

// Decides what follows when the board is at rest. The questions are asked in order and the first
// that applies takes over, so the player gets the next turn only when none does. Goals come before
// moves, so a level won with the last move is a win and not a failure.
void GameManager::initGames() {
  const GameGlobalData& globals = Globals();
  // These returns schedule nothing: whoever clears the condition has to see to it that initGames
  // is called again.
  if (specialBlockCount > 0 || isSuccessPending || isGivenUp) return;
  if (globals.isOnSkip || globals.isDropStart || globals.isAllObastacleEnd) return;

  DestroyManager::Instance()->UseColorList.clear();
  if (StartOpeningDrop()) return;
  if (GoalManager::Instance()->isMissionSuccess()) return OnGoalsMet();
  // StartOpeningDrop sets the same flag, so a board that opens with a drop does not pass through
  // here.
  if (!isFirstCheck) return StartFirstTurn();
  if (AwaitGoalsForLesson() || AwaitPointsOfJacks()) return;
  // Fish and potions ask again when they are done.
  if (CheckBubbleFish()) return;
  // Asked before the search for a possible swap, so a board is not shuffled for a player without
  // moves.
  if (MovesLeft() < 1) return OnOutOfMoves();
  if (!SwapAbleManager::Instance()->CheckRemoveAble())
    return ShuffleManager::Instance()->InitShuffle();
  StartNextTurn();
}

// The request is used up even if the board has no gap to fill, so it is answered once until
// SetUpSubLevel sets it again. When the drop does start, isDropStart makes initGames return until
// it is cleared.
bool GameManager::StartOpeningDrop() {
  const bool isAsked = std::exchange(GlobalDataManager::Instance()->isStartDropBlock, false);
  if (!isAsked || !isDropBlock()) return false;
  Globals().isDropStart = true;
  Globals().INGAME_STATE = GameGlobalData::GAME_PLAY;
  isFirstCheck = true;
  return true;
}

// The words of the next step would hide the goals from what still flies to them.
bool GameManager::AwaitGoalsForLesson() {
  if (Globals().isTutorialFinished || GoalManager::Instance()->IsUpToDate()) return false;
  // Asks from the top and not from this point, so goals met in the meantime are noticed as a win.
  After(this, kLookAtGoalsEvery, &GameManager::initGames);
  return true;
}

// They may complete the first star, which is all that the level then lacks.
bool GameManager::AwaitPointsOfJacks() {
  // While objects are still to be collected the turn goes on, as the points alone could not finish
  // the level.
  if (GoalManager::Instance()->GetLeftObjectCount_net() > 0 || !IsJackSpringing()) return false;
  After(this, kLookAtGoalsEvery, &GameManager::initGames);
  return true;
}

// Looks for matches before the player may move. ReadyInput is not raised here, so it takes another
// call of initGames to open the board.
void GameManager::StartFirstTurn() {
  Globals().INGAME_STATE = GameGlobalData::GAME_PLAY;
  isFirstCheck = true;
  MatchManager::Instance()->AllMatchCheck();
  if (GoalManager::Instance()->hasJackCollect) WiggleJacks();
}

void GameManager::StartNextTurn() {
  Raise(EventType::ReadyInput);
  SetBringDownCount();
  CheckingBoostItems();
  // The flag spares the bunnies one move and is cleared by being read, so they move again at the
  // next turn.
  if (!std::exchange(Globals().isCheckItemTurn, false)) CheckBunnyMove();
  DestroyManager::Instance()->ResetDeleteList();
}

void GameManager::OnGoalsMet() {
  SleepBubbleFishBlock();
  Globals().INGAME_STATE = GameGlobalData::FINALE;
  // True only once the last board is showing. With two extra boards it is false at counts 0 and 1
  // and true at 2; a level without any has 0 on both sides and is true at once.
  isWinUnreported = showedSubLevelCount == GamePlay::Instance()->subLevelCount;
  // Counts moves already earned but not yet added: 4 left and 2 to come make 6.
  if (!isShowSuceesSlide)
    Globals().remainMoveCount = MovesLeft() + MoveManager::Instance()->movesToCome;
  HintManager::Instance()->StopHint();
  SettingFinaleDropMode();
  // Set before the routine starts, so that any further call of initGames returns and the win is
  // not handled twice. MoveLevel clears it for the next board.
  isSuccessPending = true;
  StartRoutine(SuccessProcessRoutine());
  if (POPUP_DEFINE::GetNowPopupState() == POPUP_DEFINE::POPUP_QUIT) QuitPopup::Instance()->Close();
}

void GameManager::OnOutOfMoves() {
  NetworkManager::Instance()->SendGoalRate(100, 0);
  // More moves are not offered for a board on which none could be made.
  if (!ShuffleManager::Instance()->isShuffle()) return Raise(EventType::Shuffle_Fail);
  // A failure that was already heard is not raised again. One still unheard is, because another
  // event raised in the same frame may have replaced it before OnGameEvent saw it.
  if (Globals().INGAME_STATE == GameGlobalData::GAME_FAIL && !isFailEndUnheard) return;
  Globals().INGAME_STATE = GameGlobalData::GAME_FAIL;
  isFailEndUnheard = true;
  Raise(EventType::GameFailEnd);
}

// A gap is a cell that has a tile but no piece; cells without a tile do not count.
bool GameManager::isDropBlock() const {
  return std::ranges::any_of(kCellsByRow,
                             [](DataPos cell) { return TileAt(cell) && !BlockAt(cell); });
}

void GameManager::SetBringDownCount() {
  if (Globals().GAME_MODE != GameGlobalData::GAME_BRINGDOWN) return;
  const BlockList boats = PiecesWhere([](const HexaObjectAttribute& piece) {
    return piece.obstacleType == ObstacleType::BringDown_1;
  });
  bringdownObjectCount = static_cast<int>(boats.size());
}

void GameManager::RemoveDeletedSpecialBlock() {
  // Stops at zero, so a surplus call cannot leave a negative count that would hide a later special
  // block from the check in initGames.
  specialBlockCount = std::max(specialBlockCount - 1, 0);
}

// Acts on the event that is current now. Events not listed need no answer from here, and after
// giving up none is answered.
void GameManager::OnGameEvent() {
  if (isGivenUp) return;
  switch (TimelineManager::Instance()->currentEventTypeRxProp.Get()) {
    case EventType::GameSuccessEnd:
      OnGameSuccessEnd();
      break;
    case EventType::GameFailEnd:
      // From here on OnOutOfMoves holds back further raises while the state stays at failure.
      isFailEndUnheard = false;
      StartRoutine(ShowContinuePopup());
      break;
    case EventType::ReadyToStart:
      initGames();
      if (Globals().isTreauseLevel) GamePlay::Instance()->CheckObstacleTutorialButton();
      break;
    case EventType::ReadyInput:
      OnReadyInput();
      break;
    case EventType::Swap_Start:
      if (UIManager::Instance()->isShowAni) UIManager::Instance()->StopPunchGunAnimation();
      break;
    case EventType::Shuffle_Fail:
      Globals().INGAME_STATE = GameGlobalData::GAME_FAIL;
      StartRoutine(ShowNoMoreMatch());
      break;
    case EventType::Shuffle_End:
      initGames();
      break;
    default:
      break;
  }
}

// With map tool data loaded, the report, the tutorial and the item help are left out, but the hint
// check still runs.
void GameManager::OnReadyInput() {
  ComboCount = 0;
  if (Globals().mapToolData.empty()) {
    if (!Globals().isTreauseLevel) {
      // The flag is read and cleared only on levels without extra boards, as the first test cuts
      // the second short. After moves were added, it holds back one report.
      if (GamePlay::Instance()->subLevelCount < 1 &&
          !std::exchange(MoveManager::Instance()->isAddMoveFlag, false)) {
        ReportGoalRateNearTheEnd(0);
      }
      AdvanceTutorial();
    }
    SuggestItems();
  }
  const Ref<HintManager> hints = HintManager::Instance();
  if (hints->isFirstSpecialXSpecail) hints->CheckSpecialXSpecial();
}

void GameManager::ReportGoalRateNearTheEnd(int result) {
  if (MovesLeft() <= kGoalRateMoves) NetworkManager::Instance()->SendGoalRate(100, result);
}

void GameManager::AdvanceTutorial() {
  // The game may have been paused in this very frame, and a lesson would cover the way back.
  if (POPUP_DEFINE::IsDisplayed()) {
    // Tries again with no delay for as long as a popup is up, then goes on with the step.
    After(this, 0, &GameManager::AdvanceTutorial);
    return;
  }
  const Ref<TutorialManager> tutorial = TutorialManager::Instance();
  const int level = Globals().NowPlayLevel;
  const bool isShown = showedSubLevelCount == 0
                           ? tutorial->CheckInGameTutotrial(level)
                           : tutorial->CheckInGameTutotrialSubLevel(level, showedSubLevelCount);
  // A shown step keeps the lesson open. Otherwise there is nothing left to teach, so the lesson
  // ends and the boost items held by it get their check.
  if (isShown) return;
  Globals().isTutorial = false;
  EndLesson();
  CheckingBoostItems();
}

void GameManager::EndLesson() {
  // SendAgain starts only when the flag turns from false to true, so the several callers cannot
  // start it twice for one lesson.
  if (!std::exchange(Globals().isTutorialFinished, true)) StartRoutine(SendAgain());
}

void GameManager::SuggestItems() {
  // The offer falls due once, since isShowPunchAni then stays set; later rests repeat it through
  // isShowAni.
  const bool isDue = !isShowPunchAni && MovesLeft() <= kItemHintMoves &&
                     GamePlay::PlayerLevel() >= Globals().Ingame_Item_inducement_level;
  if (isDue) isShowPunchAni = true;
  // Each swap stops the animation, so it is started again at each rest.
  if (isDue || UIManager::Instance()->isShowAni) UIManager::Instance()->ShowPunchGunAnimation();
}
