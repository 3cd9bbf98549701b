// The celebration of a won level, one step at each rest of the board: the banner, the cannon that
// turns the moves left into rockets, and the firing of every special until none is left.
#include <algorithm>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/animator.h"
#include "engine/clock.h"
#include "engine/pool.h"
#include "engine/tween.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/dialogs/level_clear_text.h"
#include "puzzle/dialogs/slide_manager.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "ui/audio_manager.h"
#include "ui/popup_layer.h"
#include "ui/sound_common.h"

namespace {

constexpr float kLookAtGoalsEvery = 0.5f;
constexpr float kBannerAway = 1000;
// The first levels are watched to their end.
constexpr int kLastLevelWithoutSkip = 3;

constexpr int kPointsPerMove = 3000;
constexpr float kSlowestShot = 0.45f;
constexpr float kShotQuickens = 0.09f;
constexpr float kFastestShot = 0.1f;
// Counted from the launch, so it must cover flight and burst together: at most 0.36 for the first
// shot and 0.3 for "Burst", which makes 0.66.
constexpr float kShotLives = 0.7f;

int CountTiles(bool (*test)(const TileObject&)) {
  const auto& tiles = GlobalDataManager::Instance()->TileDataList;
  return static_cast<int>(std::ranges::count_if(
      tiles, [test](const Ref<TileObject>& tile) { return tile && test(*tile); }));
}

GameManager::Pieces Specials() {
  return GameManager::PiecesWhere(
      [](const HexaObjectAttribute& piece) { return piece.isSpecialBlock; });
}

// Uses up one move and hands its 3000 points to the score. The rocket may be null, when there was
// no piece left to turn into one; the move pays all the same.
void CashInMove(const Ref<HexaObject>& rocket) {
  MoveManager::Instance()->MoveCount();
  ScoreManager::Instance()->AddScore(kPointsPerMove, rocket, true, nullptr);
}

}  // namespace

bool GameManager::CheckIsText() const { return GoalManager::Instance()->AreLabelsEmpty(); }

// The win waits until the goal labels are empty and no drop is running. Both are looked at every
// half second, so the celebration can start that much late.
Routine GameManager::SuccessProcessRoutine() {
  while (!CheckIsText() || Globals().isDropStart) co_await Wait(kLookAtGoalsEvery);
  SuccessProcess();
}

// Takes one step per call and relies on being called again at the next rest: further boards first,
// then the banner, the finale, the specials and at last GameSuccessEnd. The flags tested below are
// the only memory of how far it has come, so the order of the branches is the order of the show.
void GameManager::SuccessProcess() {
  GameGlobalData& globals = Globals();
  if (globals.isOnSkip) return;
  const Ref<GamePlay> scene = GamePlay::Instance();
  // The index is passed before it is raised. A level with 2 further boards calls MoveLevel(0) and
  // MoveLevel(1) on its first two wins, and the third win goes on to the banner.
  if (showedSubLevelCount < scene->subLevelCount) {
    globals.INGAME_STATE = GameGlobalData::GAME_PLAY;
    StartRoutine(MoveLevel(showedSubLevelCount++));
    return;
  }

  scene->ObstacleTutorialButtonObject->SetActive(false);
  globals.recommed_retry_count = 0;
  if (!isShowSuceesSlide) {
    MoveManager::Instance()->StopWarningPulse();
    // Set before the routine starts, since the routine runs over many frames and a second call in
    // that time must not start another banner.
    isShowSuceesSlide = true;
    finaleTime = LocalNow();
    StartRoutine(ShowLevelClearText());
    ReportGoalRateNearTheEnd(1);
  } else if (!globals.isFinale) {
    ShowFinale();
  } else if (isGetSpecialBlock()) {
    isSuccessPending = false;
  } else {
    globals.isFinale = false;
    TimelineManager::Instance()->SetEventType(EventType::GameSuccessEnd);
  }
}

// The banner takes 1 second to arrive and stands until 1.6, then leaves on the other side. Both
// blockers stay active throughout, so they have to be switched off on the way out, before any of
// the exits below.
Routine GameManager::ShowLevelClearText() {
  const Ref<Node> boardBlocker = DestroyManager::Instance()->BlockBlocker;
  Node& banner = *levelClearObject->node;
  co_await Wait(0.6f);

  AudioManager::PlayEffect(SoundCommon::LEVEL_CLEAR);
  boardBlocker->SetActive(true);
  clearBlocker->SetActive(true);
  levelClearObject->SetSuperClear(MoveManager::Instance()->moveCount == 0);
  levelClearObject->SetActive(true);
  banner.position = {0, kBannerAway};
  banner.SetScale(0.01f);
  TweenLocalMoveY(banner, 0, 1).SetEase(Ease::OutQuart);
  TweenScale(banner, 1, 0.9f);
  co_await Wait(1.6f);

  TweenLocalMoveY(banner, -kBannerAway, 0.3f).SetEase(Ease::OutQuart);
  PopupLayer::FadeOut(*clearBlocker);
  co_await Wait(0.8f);

  levelClearObject->SetActive(false);
  clearBlocker->SetActive(false);
  boardBlocker->SetActive(false);
  if (IsShortcutOn("skip_finale_level")) co_return FinishWithoutFinale();
  if (GamePlay::PlayerLevel() > kLastLevelWithoutSkip) UIManager::Instance()->ShowSkipButton();
  // This step is over, so the flag is cleared before the turn is asked to end, which brings the
  // next call of SuccessProcess.
  isSuccessPending = false;
  initGames();
}

void GameManager::ShowFinale() { SlideManager::Instance()->ShowFinaleEffect(); }

void GameManager::ShowFinaleReal() { StartRoutine(FinaleRoutine()); }

Routine GameManager::FinaleRoutine() {
  DestroyManager::Instance()->BlockBlocker->SetActive(true);
  Pieces targets = GetSortedNormal();
  GameUtils::Shuffle(targets);
  // Taken once, because every shot that lands uses up a move and so changes moveCount while the
  // loop runs.
  const int shots = MoveManager::Instance()->moveCount;

  animatorCannon->SetTrigger("MoveIn");
  co_await WaitUntil([this] { return animatorCannon->IsState("IDLE_SHOOT"); });
  float delayShot = kSlowestShot;
  for (int shot = 0; shot < shots; ++shot) {
    AudioManager::PlayEffect(SoundCommon::FINALE_MOVE_COUNT);
    if (Globals().isOnSkip) break;
    // Shortened before use, so the delays are 0.36, 0.27, 0.18 and then 0.1 for every later shot;
    // 0.45 itself is not reached.
    delayShot = std::max(delayShot - kShotQuickens, kFastestShot);
    // The shuffled pieces are each aimed at once at most. With 12 moves and 9 pieces, the last 3
    // moves are cashed in without a shot.
    if (shot < std::ssize(targets)) {
      ShootRocketAt(targets[shot], delayShot);
    } else {
      CashInMove(nullptr);
    }
    // Each pause is longer than the flight, so a rocket is due before the next one leaves. The
    // exact comparison holds because std::max returns kFastestShot itself once the limit is
    // reached.
    co_await Wait(delayShot == kFastestShot ? 0.125f : delayShot + 0.1f);
  }
  // ShootRocketAt slows the animator to match the flight. Without this, leaving after a single
  // shot would run at 0.1 / 0.36, about 0.28 of the normal speed.
  animatorCannon->speed = 1;
  animatorCannon->SetTrigger("MoveOut");
  co_await WaitUntil([this] { return animatorCannon->IsState("IDLE"); });
  isSuccessPending = false;
  initGames();
}

void GameManager::ShootRocketAt(Ref<HexaObject> target, float delayShot) {
  Node& shot = CollectEffectPool().Spawn("FX_ClrearBonus", *EffectObject1);
  shot.SetWorldPosition(cannonPivot->WorldPosition());
  // "Shoot" lasts 0.1 at normal speed, so this stretches the recoil to the length of the flight.
  animatorCannon->speed = kFastestShot / delayShot;
  animatorCannon->SetTrigger("Shoot");
  const DataPos cell = target->Cell();
  TweenLocalMove(shot, ObjectUtils::GetPosFX(cell.x, cell.y), delayShot)
      .OnComplete(this, [&shot, target] {
        shot.Get<Animator>()->Play("Burst");
        // The flight goes to the cell held at launch, but the piece may have moved or gone by the
        // time it lands. It becomes a rocket only if the board still has it at its present cell.
        const bool isThere = BlockAt(target->Cell()) == target;
        CashInMove(isThere ? ObjectUtils::ChangeBlock(target, BlockType::HorizontalRocket, true)
                           : nullptr);
      });
  Pool::DespawnAfter(shot, kShotLives);
}

// Does more than ask: if there are specials, it fires them all and answers true, so a call that
// only wants to know should use GetSpecialCount.
bool GameManager::isGetSpecialBlock() {
  const Pieces specials = Specials();
  if (specials.empty()) return false;
  HintManager::Instance()->ResetHintList();
  DestroyManager::Instance()->DestroyBlocks_All_Drop(specials, {}, false, false);
  return true;
}

GameManager::Pieces GameManager::GetSortedNormal() const {
  return PiecesWhere([](const HexaObjectAttribute& piece) {
    return piece.isRemoveAble && piece.IsBare(BlockType::Normal);
  });
}

// Cells that are not splash tiles yet, without the skipped ones. With 60 cells in use and 12 of
// them splash tiles, the answer is 48.
int GameManager::GetSplashRemainCount() const {
  return GetTileCount() -
         CountTiles([](const TileObject& tile) { return tile.Is(TileType::Splash_Tile); });
}

int GameManager::GetTileCount() const {
  return CountTiles([](const TileObject& tile) { return !tile.Is(TileType::Skip_Tile); });
}

int GameManager::GetSpecialCount() const { return static_cast<int>(Specials().size()); }
