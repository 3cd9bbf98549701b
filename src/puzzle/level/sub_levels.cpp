// Levels of several boards. All are built at the start and stand in a row, which slides to the left
// each time one is cleared.
#include "core/game_global_data.h"
#include "core/records/level_record.h"
#include "engine/tween.h"
#include "puzzle/board/data_parsing_manager.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kPreviewStarts = 0.5f;
constexpr float kPreviewSettles = 0.2f;
constexpr float kSlideStarts = 0.3f;
constexpr float kSlideSeconds = 1.5f;
constexpr float kSlideSettles = 0.2f;

}  // namespace

const SubGameInfo_Json& GamePlay::SubLevel(int idx) const { return subLevels.at(idx); }

// Hands each record's blocks and tiles to the create manager under the record's own order. The
// count grows by one per record and is not reset here, so a second call would count the same
// boards twice.
void GamePlay::CheckForSubLevel() {
  const Ref<CreateManager> factory = CreateManager::Instance();
  for (const SubGameInfo_Json& record : subLevels) {
    factory->SetSubBlocks(DataParsingManager::ConvertTextToBlockDataObjectList(record.block_data),
                          record.order);
    factory->SetBackgroundTilesSub(
        DataParsingManager::ConvertTextToTileDataObjectList(record.tile_data), record.order);
    ++subLevelCount;
  }
}

// Shows the player the whole level, from its last board back to its first.
Routine GamePlay::MoveToFirstSubLevel() {
  const Ref<GameManager> game = GameManager::Instance();
  // One second for each extra board, so a longer row takes longer to pass. With three of them the
  // row jumps to board 3 at once, rests 0.5 s, slides for 3 s, and StartSlide follows 3.2 s after
  // the slide began.
  const auto seconds = static_cast<float>(subLevelCount);
  game->SlideToBoard(subLevelCount, 0);
  co_await Wait(kPreviewStarts);
  AudioManager::PlayEffect(SoundCommon::MAP_MOVE);
  game->SlideToBoard(0, seconds);
  co_await Wait(seconds + kPreviewSettles);
  StartSlide();
}

// Puts the given board at x = 0 and the others at multiples of the spacing around it. The main
// board has place 0 and slot n has place n + 1, so for board 2 the main board goes to -2 spacings,
// slot 0 to -1 and slot 1 to 0. Every slot is moved, used or not, so each one needs its holders.
void GameManager::SlideToBoard(int board, float seconds, const Curve& ease) {
  const auto slide = [&](const Ref<Node>& holder, int place) {
    TweenLocalMoveX(*holder, kBoardSpacing * static_cast<float>(place - board), seconds)
        .SetEase(ease);
  };
  slide(BlocksObject, 0);
  slide(TilesObject, 0);
  for (int slot = 0; slot < kMaxSubLevels; ++slot) {
    slide(SubBlocks[slot], slot + 1);
    slide(SubTiles[slot], slot + 1);
  }
}

// Takes the zero-based index of an extra board, whose place in the row and number for the tutorial
// are idx + 1. The tutorial is asked first, so that its flags already stand when ReadyToStart
// makes the game check the board.
Routine GameManager::MoveLevel(int idx) {
  if (!Globals().isTreauseLevel) {
    TutorialManager::Instance()->firstCheckTutorialSubLevel(Globals().NowPlayLevel, idx + 1);
  }
  TimelineManager::Instance()->SetEventType(EventType::GameStart);
  co_await Wait(kSlideStarts);
  SlideToBoard(idx + 1, kSlideSeconds, anim);
  // Swaps the board's data while the slide is running, well before ReadyToStart lets initGames
  // read it.
  SetUpSubLevel(idx);
  co_await Wait(kSlideSeconds + kSlideSettles);
  // Must come before the event, since initGames returns at once while a success is pending.
  isSuccessPending = false;
  TimelineManager::Instance()->SetEventType(EventType::ReadyToStart);
}

void GameManager::SetUpSubLevel(int idx) {
  const SubGameInfo_Json& record = GamePlay::Instance()->SubLevel(idx);
  const Ref<GlobalDataManager> board = GlobalDataManager::Instance();
  const Ref<CreateManager> factory = CreateManager::Instance();
  board->BlockDataList = factory->subBlockDataList.at(idx);
  board->TileDataList = factory->subTileDataList.at(idx);
  // StartOpeningDrop uses this up at the first check of the board.
  board->isStartDropBlock = record.is_drop;
  Globals().GAME_MODE = record.game_mode;
  QueueExtraPieces(record.block_data_add);
  JackBlockList = PiecesWhere([](const HexaObjectAttribute& piece) {
    return piece.obstacleType == ObstacleType::JackInTheBox;
  });
  ForgetBoardColors();
  factory->ResetMakeBlockPosition();
  factory->ReMakeDropPosition(
      DataParsingManager::ConvertTextToTileDataObjectList(record.tile_data));
  Globals().collectList = DataParsingManager::ConvertCollectObjectString(record.collect_data);
  GoalManager::Instance()->Init(Globals().collectList);
  SettingMode();
  SettingDropRate(record.drop_rate);
  SettingDoNotMatch();
  SetBringDownMode();
  GamePlay::Instance()->CheckBringDownTrigger();
  HintManager::Instance()->isShowFirstFastHintLevel = false;
}
