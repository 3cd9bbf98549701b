// How a level ends: the result that goes to the server, and the dialog that follows.
#include <fmt/format.h>

#include "analytics/app_event_manager.h"
#include "analytics/event_params.h"
#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/records/user_records.h"
#include "features/quests/quest_continue_popup.h"
#include "features/quests/treasure/level_treasure_clear_popup.h"
#include "features/quests/treasure/level_treasure_fail_popup.h"
#include "features/services/notifications/ask_push_popup.h"
#include "features/services/notifications/ios_push_manager.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "net/network_types.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/cascade/shuffle_manager.h"
#include "puzzle/dialogs/comtinue_popup.h"
#include "puzzle/dialogs/in_game_loading_popup.h"
#include "puzzle/dialogs/level_clear_popup.h"
#include "puzzle/dialogs/level_fail_popup.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kGoldGrade = 3;
// ClearSkipFinaleLevels sends its funnel event for levels 1 to 3 and stays silent from 4 on.
constexpr int kLastLevelInFunnel = 3;

int BestGrade() { return GameDataManager::Instance()->GetStarPoint(Globals().NowPlayLevel); }

void RefreshRanking() {
  const Ref<ScoreManager> score = ScoreManager::Instance();
  NetworkManager::Instance()->RefreshRankData(Globals().NowPlayLevel, score->currentScore,
                                              score->TrophyIndex);
}

void GoOnToNextLevel() {
  // Comes before the popup, so that NowPlayLevel already names the next level when loading begins.
  GameManager::LevelUp();
  InGameLoadingPopup::Instance()->ShowPopup(true, false, false);
}

}  // namespace

void GameManager::ReportOutOfMoves(const char* event) {
  const GameGlobalData& globals = Globals();
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  const Ref<GoalManager> goals = GoalManager::Instance();
  // A treasure level is named as such even if the challenge flag is set too, because it is tested
  // first.
  const char* playType = globals.isTreauseLevel ? "Treasure Level"
                         : globals.isChallenge  ? "Crystal Level"
                                                : "Normal";
  EventParams params{{"PLAYER_LEVEL", player.game_level},
                     {"LEVEL", globals.NowPlayLevel},
                     {"CURRENT_COINS", player.coin},
                     {"CURRENT_LIVES", player.life},
                     {"LEVEL_PLAY_TYPE", playType},
                     {"MOVE_HANDLE", globals.gameLevelMoveHandle},
                     {"LEVEL_OBJECTIVE_LEFT", goals->GetLeftObjectCount(globals.GAME_MODE)},
                     {"LEVEL_OBJECTIVE_LEFT_PROGRESS",
                      goals->GetProgressRatioPercentile(globals.GAME_MODE, globals.collectList)}};
  if (globals.isTreauseLevel) params.Set("TREASURE_LEVEL", globals.NowPlayTreasureLevel);
  params.Set("LEVEL_TYPE", std::string(GamePlay::LevelType()));
  AppEventManager::LogFirebaseEvent(event, params);
}

// Success follows from the reason alone, so the two cannot contradict each other. The meaning of
// moves is up to the caller: a win passes the moves that remained, the other endings pass the move
// manager's count.
LevelResult GameManager::ResultOf(ResultReason reason, int moves) const {
  return {.isSuccess = reason == ResultReason::Cleared,
          .score = ScoreManager::Instance()->currentScore,
          .level = GamePlay::LevelNumber(),
          .moves = moves,
          .addMove = addMoveCnt,
          .itemsUsed = itemCnt,
          .resultReason = reason};
}

void GameManager::SendResult(ResultReason reason, int moves, int isQuestTest) {
  // From here on OnQuit has nothing to make up for, so closing the game later does not book the
  // win a second time.
  isWinUnreported = false;
  // Treasure levels have their own request, which takes a flag for quitting in place of
  // isQuestTest.
  if (Globals().isTreauseLevel) {
    NetworkManager::Instance()->GameResulttBox(ResultOf(reason, moves),
                                               reason == ResultReason::Quit);
  } else {
    NetworkManager::Instance()->GameResult(ResultOf(reason, moves), isQuestTest);
  }
}

void GameManager::GiveUp(bool isLeaving) {
  // Only the first call counts; exchange tests and sets the flag in one step, so a repeated tap
  // sends no second result.
  if (std::exchange(isGivenUp, true)) return;
  Globals().INGAME_STATE = GameGlobalData::GAME_FAIL;
  Globals().QuitIdx = isLeaving ? GameGlobalData::QUIT : GameGlobalData::RESTART;
  const int moves = MoveManager::Instance()->moveCount;
  if (isLeaving || !Globals().isTreauseLevel) return SendResult(ResultReason::Quit, moves);
  // Restarting a treasure level is reported with the reason Quit but with the flag false.
  // SendResult would derive true from that reason, as it does when the player leaves, so it is
  // bypassed here.
  NetworkManager::Instance()->GameResulttBox(ResultOf(ResultReason::Quit, moves), false);
}

void GameManager::OnGameSuccessEnd() {
  // The skip button has booked the win already.
  if (Globals().isOnSkip) return;
  if (!Globals().isTreauseLevel) Globals().isChallenge ? CountCrystalTrophy() : CountGoldTrophy();
  // The routine waits half a second before it shows a dialog, so the life is given back and the
  // result sent by the time the dialog opens.
  StartRoutine(ShowClearPopup());
  LifeManager::Instance()->AddLife1();
  SendResult(ResultReason::Cleared, Globals().remainMoveCount);
}

// Books a win without opening a dialog, for endings that leave no time for one. It reads the
// current score, which therefore has to be final before the call.
void GameManager::CheckSkipClear() {
  LifeManager::Instance()->AddLife1();
  if (Globals().isChallenge) CountCrystalTrophy();
  CheckQuest();
  if (!Globals().isTreauseLevel) CountGoldTrophy();
  SendResult(ResultReason::Cleared, Globals().remainMoveCount);
}

// Who closes the game during the celebration has won all the same.
void GameManager::OnQuit() {
  // Set only while a win is waiting for its report; SendResult clears it.
  if (!isWinUnreported) return;
  // The score has to be worked out first, because both the gold trophy and the result sent by
  // CheckSkipClear use it.
  UIManager::CalculateSkipScore();
  CheckSkipClear();
}

void GameManager::CountCrystalTrophy() {
  // A stored grade of 3 or less still lets the trophy count. A higher grade means that it was
  // earned before, so a replay adds nothing.
  if (BestGrade() <= kGoldGrade) ++Globals().quest_cristal_trophy;
}

void GameManager::CountGoldTrophy() {
  // Prevents counting the same gold twice. A replay with a best grade of 2 counts once the score
  // reaches star_point_3; a replay with grade 3 does not, however high the score.
  const bool isNew = Globals().NowPlayLevel == GamePlay::PlayerLevel() || BestGrade() < kGoldGrade;
  if (isNew && ScoreManager::Instance()->currentScore >= Globals().star_point_3)
    ++Globals().quest_gold_trophy;
}

void GameManager::ReTryTBoxResult() {
  isOffTreasure = true;
  SendResult(ResultReason::Cleared, Globals().remainMoveCount);
}

// The option holds the last level that takes the shortcut: with 10, level 10 has it and level 11
// does not. A missing option counts as 0 and turns it off. Treasure levels and replays are
// excluded, and the next level must exist, since the shortcut leads straight into it.
bool GameManager::IsShortcutOn(std::string_view option) {
  const int level = GamePlay::PlayerLevel();
  if (Globals().isTreauseLevel || level != Globals().NowPlayLevel) return false;
  return GameDataManager::FindLevel(level + 1) &&
         GameDataManager::GameData()->GameOptionInt(option).value_or(0) >= level;
}

void GameManager::LevelUp() {
  // Raises the level in play and copies it to the player, so 7 becomes 8 in both. Call it only
  // when the player's newest level is in play; after a replay it would set the player back.
  NetworkManager::userInfo()->game_level = ++Globals().NowPlayLevel;
  // The map has nothing left to move on from.
  Globals().isClearLevel = false;
  GameDataManager::Instance()->SaveTextFileFromJsonData();
}

void GameManager::FinishWithoutFinale() {
  // Result and ranking both read NowPlayLevel, so they must go out before ClearSkipFinaleLevels
  // raises it.
  SendResult(ResultReason::Cleared, Globals().remainMoveCount);
  RefreshRanking();
  if (!IosPushManager::CheckEarlyLevelClearPushAsking(Globals().NowPlayLevel)) {
    return ClearSkipFinaleLevels();
  }
  AskPushPopup::Instance()->popupType = AskPushPopup::Type::LEVEL_CLEAR;
  // The level change is handed over as a callback, so the player answers the question before the
  // next level loads.
  AskPushPopup::Instance()->ShowPopup({this, &GameManager::ClearSkipFinaleLevels});
}

// The life spent on this level carries over to the next.
void GameManager::ClearSkipFinaleLevels() {
  const int level = Globals().NowPlayLevel;
  if (level <= kLastLevelInFunnel) {
    InitialLaunchFunnelManager::SendAppEvent(fmt::format(
        "{}-3. Level {} : Cleared", InitialLaunchFunnelManager::StepPrefix(level), level));
  }
  GoOnToNextLevel();
}

Routine GameManager::ShowClearPopup() {
  UIManager::Instance()->HideSkipButton();
  // Settled before the wait, so that a player level raised in the meantime cannot switch the
  // shortcut off.
  const bool isShortcut = IsShortcutOn("skip_success_popup_level");
  co_await Wait(0.5f);
  if (isShortcut) {
    const int level = Globals().NowPlayLevel;
    FacebookManager::SendAppEventInitialLaunchFunnel(fmt::format(
        "{}-2. Level {} Cleared", InitialLaunchFunnelManager::StepPrefix(level), level));
    RefreshRanking();
    // Takes back the life that OnGameSuccessEnd returned, because the next level starts at once
    // and costs one.
    LifeManager::Instance()->RemoveOneLife();
    co_return GoOnToNextLevel();
  }
  AudioManager::StopAll();
  AudioManager::PlayBGM(SoundCommon::INGAME_CLEAR_POPUP);
  OpenClearDialog();
}

void GameManager::OpenClearDialog() {
  if (Globals().isTreauseLevel) return LevelTreasureClearPopup::Instance()->ShowPopup();
  LevelClearPopup::Instance()->ShowPopup();
}

void GameManager::OpenFailDialog() {
  AudioManager::PlayBGM(SoundCommon::INGAME_FAIL_POPUP);
  if (Globals().isTreauseLevel) return LevelTreasureFailPopup::Instance()->ShowPopup();
  LevelFailPopup::Instance()->ShowPopup();
}

void GameManager::GameSuccessClose() { GamePlay::Instance()->Quit(); }

Routine GameManager::ShowContinuePopup() {
  AudioManager::StopAll();
  co_await Wait(0.7f);
  while (QuestContinuePopup::HoldsUpUsualOffer()) co_await NextFrame();
  // Much can happen during the waits above. A player who gave up meanwhile must not be offered
  // more moves, and the event below is then not reported either.
  if (isGivenUp || !GamePlay::IsLevelDecided()) co_return;
  AudioManager::PlayEffect(SoundCommon::INGAME_OUTFOMOVE);
  ReportOutOfMoves("OutOfMoves");
  ComtinuePopup::Instance()->ShowPopup();
}

Routine GameManager::ShowNoMoreMatch() {
  // The banner is awaited in full, so that the fail dialog does not cover it.
  co_await ShuffleManager::Instance()->ShowBanner();
  AudioManager::StopAll();
  OpenFailDialog();
  SendResult(ResultReason::NoMoreMatches, MoveManager::Instance()->moveCount);
}
