/*
 * Fills the developer panel with buttons that force endings, alter the board and open dialogs
 * inside a level. Most actions that touch the board are wrapped in BetweenTurns, which runs them
 * only while the game awaits a move, so they cannot cut into a cascade. The forced endings write
 * the score, goals and state straight into the shared managers and globals, then either let the
 * game carry on from there or send the result and open the clear dialog themselves. The screenshot
 * button uploads a frame and, on success, steps to the next level.
 */
#include "features/services/developer/level_developer_panel.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "features/services/developer/screen_capture_and_send.h"
#include "features/store/item_shop_popup.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/cascade/shuffle_manager.h"
#include "puzzle/dialogs/in_game_loading_popup.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "puzzle/match/match_manager.h"

namespace {

using Id = POPUP_DEFINE;

constexpr int kGold = 3;
constexpr int kLastLevelToUpload = 750;

// All of these must hold: the level is in play, no dialog is open, the timeline is ready for
// input, and no turn, drop or item is in progress.
bool IsAwaitingMove() {
  const GameGlobalData& globals = Globals();
  return globals.INGAME_STATE == GameGlobalData::GAME_PLAY && !Id::IsDisplayed() &&
         TimelineManager::Instance()->Is(EventType::ReadyInput) && !globals.isCheckingTurn &&
         !globals.isDropStart && !globals.isUseInGameItem;
}

// Every forced ending leaves the state of play, so a second tap finds nothing to end.
template <class Change>
auto BetweenTurns(Change change) {
  return [change] {
    // A running tutorial is skipped first. The check that follows then decides whether the board
    // is ready; if it is not, the tap does nothing.
    if (Globals().isTutorial && !Id::IsDisplayed()) TutorialManager::Instance()->SkipButton();
    if (!IsAwaitingMove()) return;
    // Stopped before the change, so no hint is left pointing at blocks the change removes or
    // moves.
    HintManager::Instance()->StopHint();
    change();
  };
}

void AwardStars(int stars) {
  const GameGlobalData& globals = Globals();
  // Stars must be 1 to 3: 2 reads thresholds[1], which is star_point_2, the lowest score that this
  // table ties to two stars.
  const int thresholds[] = {globals.star_point_1, globals.star_point_2, globals.star_point_3};
  ScoreManager::Instance()->currentScore = thresholds[stars - 1];
  ScoreManager::Instance()->TrophyIndex = stars;
}

void MeetGoals() {
  GoalManager::Instance()->colCount.fill(0);
  GoalManager::Instance()->ChangeGoalText();
  // Leaving GAME_PLAY makes IsAwaitingMove false, which is what blocks a second forced ending.
  Globals().INGAME_STATE = GameGlobalData::FINALE;
}

void MClear() {
  AwardStars(kGold);
  MeetGoals();
  // Only the goals are met here. The game takes over from the finale, while ClearBtn and
  // QuestClearBtn go straight to the result.
  GameManager::Instance()->initGames();
}

void ClearBtn(int idx) {
  AwardStars(idx);
  // A reference, so setting it to 0 for one star also empties the move counter itself. Two and
  // three stars keep the moves that are left, and the same number goes to remainMoveCount and to
  // the result.
  int& moves = MoveManager::Instance()->moveCount;
  if (idx == 1) moves = 0;
  Globals().remainMoveCount = moves;
  LifeManager::Instance()->AddLife1();
  MeetGoals();
  // Runs once the score and goals are in place and before the result is sent.
  GameManager::Instance()->CheckQuest();
  GameManager::Instance()->SendResult(ResultReason::Cleared, moves);
  GameManager::OpenClearDialog();
}

void QuestClearBtn(int idx) {
  AwardStars(kGold);
  LifeManager::Instance()->AddLife1();
  MeetGoals();
  // Passes the quest's number with the result in place of calling CheckQuest, and sends
  // remainMoveCount as it stands without reading the move counter.
  GameManager::Instance()->SendResult(ResultReason::Cleared, Globals().remainMoveCount, idx);
  GameManager::OpenClearDialog();
}

void FailBtn() {
  // The state changes before the event is raised, so whatever handles GameFailEnd already finds
  // the level failed.
  Globals().INGAME_STATE = GameGlobalData::GAME_FAIL;
  TimelineManager::Instance()->SetEventType(EventType::GameFailEnd);
}

void ClickMinusMove() {
  MoveManager& moves = *MoveManager::Instance();
  moves.MoveCount();
  // No swap follows that would notice.
  if (moves.moveCount < 1) GameManager::Instance()->initGames();
}

// The state in which the next failure recommends an item.
void ClickTestItemRe() {
  GameGlobalData& globals = Globals();
  LifeManager::Instance()->life = 1;
  globals.recommed_retry_count = 3;
  // The failure is tied to the level being played, so the prepared state applies to this level and
  // not to an earlier one.
  globals.lastFailedLevel = globals.NowPlayLevel;
  globals.lastFailedCount = 4;
  NetworkManager::userInfo()->pay_count = 0;
  NetworkManager::ad_booster_available_cnt() = NetworkManager::ad_life_available_cnt() = 5;
}

}  // namespace

Widget LevelDeveloperPanel::CheatPage() {
  const auto stars = [](int idx) { return BetweenTurns([idx] { ClearBtn(idx); }); };
  const auto quest = [](int idx) { return BetweenTurns([idx] { QuestClearBtn(idx); }); };
  // Read once, while the page is built. Section leaves out the quest buttons and the screenshot on
  // a level that is not on the map.
  const bool isOnMap = !Globals().isTreauseLevel;
  const Controls endings{{"Meet goals", BetweenTurns(MClear)},
                         {"1 star", stars(1)},
                         {"2 stars", stars(2)},
                         {"3 stars", stars(3)},
                         {"Out of moves", BetweenTurns(FailBtn)},
                         {"Quest 1", quest(1), isOnMap},
                         {"Quest 2", quest(2), isOnMap},
                         {"Quest 3", quest(3), isOnMap}};
  // Recommend is not wrapped in BetweenTurns, since it only sets counters and leaves the board
  // alone.
  const Controls board{
      {"Move -1", BetweenTurns(ClickMinusMove)},
      {"Shuffle", BetweenTurns([] { ShuffleManager::Instance()->InitShuffle(); })},
      {"Remove all", BetweenTurns([] { MatchManager::Instance()->AllBlockRemve(); })},
      {"Recommend", ClickTestItemRe}};
  // Reload works at any moment, even in the middle of a turn, whereas Leave waits for the player's
  // move. Screenshot also needs an upload endpoint.
  const Controls scene{
      {"Reload", LoadPlayScene},
      {"Leave", BetweenTurns([] { GamePlay::Instance()->Quit(); })},
      {"Screenshot", [this] { testgg(); }, isOnMap && !ScreenCaptureAndSend::Endpoint().empty()}};
  return Column(Section("End the level", Hue::Green, endings), Section("Board", Hue::Blue, board),
                Section("Scene", Hue::Red, scene));
}

Widget LevelDeveloperPanel::PopupTestPage() {
  const auto ClickTestItemShop = [this](int idx) {
    return [this, idx] {
      // The item is set before the shop is queued, so it is in place when the shop opens. The copy
      // in selectItemId is what the bundle buttons buy from later: after Dart, Buy bundle 2 calls
      // ItemBuy with 4 and 2.
      ItemShopPopup::Instance()->CurrentItem = selectItemId = idx;
      Id::Add(Id::POPUP_INGAMEITEMSHOP);
    };
  };
  const auto bundle = [this](int idx) { return [this, idx] { BuyItem(idx); }; };
  const Controls items{{"Punch gun", ClickTestItemShop(2)}, {"Shovel", ClickTestItemShop(3)},
                       {"Dart", ClickTestItemShop(4)},      {"Net gun", ClickTestItemShop(5)},
                       {"Buy bundle 1", bundle(1)},         {"Buy bundle 2", bundle(2)},
                       {"Buy bundle 3", bundle(3)}};
  const Controls others{
      {"Loading", BetweenTurns([this] { ClickTestLoading(); })},
      {"No connection", Queueing(Id::POPUP_CONNECTION)},
      {"Send lives", [] { FacebookManager::Instance()->SendHeartAppRequest(); }},
      {"Ask for lives", [] { FacebookManager::Instance()->RequestHeartAppRequest(); }}};
  return Column(Section("Item shops, and bundles of the last one opened", Hue::Green, items),
                Section("Others", Hue::Blue, others));
}

void LevelDeveloperPanel::BuyItem(int idx) {
  NetworkManager::Instance()->ItemBuy(selectItemId, idx, "normal", {}, {});
}

void LevelDeveloperPanel::ClickTestLoading() {
  InGameLoadingPopup& loading = *InGameLoadingPopup::Instance();
  loading.isTest = true;
  // An empty field falls back to 1. Both values are set before ShowPopup, so they are in place
  // when the dialog opens.
  loading.loadIDx = Number().value_or(1);
  loading.ShowPopup(false, false, false);
}

void LevelDeveloperPanel::testgg() {
  // The old value is tested while the new one is set, so further taps are ignored until OnUploaded
  // clears the flag.
  if (std::exchange(isUploading, true)) return;
  // Made transparent to stay out of the picture. The routine runs on GamePlay rather than on this
  // node, and OnUploaded brings the panel back.
  node->alpha = 0;
  GamePlay::Instance()->StartRoutine(ScreenCaptureAndSend::RecordFrame(
      ScreenCaptureAndSend::Endpoint(), Globals().NowPlayLevel, false,
      ScreenCaptureAndSend::kAppName, {this, &LevelDeveloperPanel::OnUploaded}));
}

void LevelDeveloperPanel::OnUploaded(bool isUploaded) {
  // The flag and the panel are restored on failure too, so the same level can be tried again.
  isUploading = false;
  node->alpha = 1;
  ScreenCaptureAndSend::RemindOfRetries();
  int& level = Globals().NowPlayLevel;
  // With a GameMaxLevel of 900, a success on 749 moves on to 750 and one on 750 stays there. With
  // 600, it stops at 600.
  if (!isUploaded || level >= std::min(kLastLevelToUpload, Globals().GameMaxLevel)) return;
  // level refers to the global, so the reloaded play scene starts on the new number.
  ++level;
  LoadPlayScene();
}
