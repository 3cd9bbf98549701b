// The moves that are left: using them, granting more, and showing them.
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "engine/draw/sprite.h"
#include "engine/draw/text.h"
#include "engine/scene.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/cascade/shuffle_manager.h"
#include "puzzle/cascade/swap_able_manager.h"
#include "puzzle/dialogs/tween_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/timeline_manager.h"
#include "ui/audio_manager.h"
#include "ui/locale_manager.h"
#include "ui/sound_common.h"
#include "ui/theme.h"

namespace {

constexpr int kFewMoves = 5;
constexpr int kExtraMovesItem = 1;
constexpr float kPulseSeconds = 0.2f;
constexpr float kSecondsPerGrantedMove = 0.35f;
constexpr float kGrantEffectLingers = 0.7f;
constexpr Vec2 kDisplaySize{170, 180};

// The line gets 1.4 times the letter size as its height, so 86 gives 120.4, and 24 less than the
// plate's width, so 146. The text stays empty until the caller fills it.
Text& AddLettering(Node& plate, float y, float size, Hue hue) {
  Node& line = plate.AddChild();
  line.position.y = y;
  line.size = {kDisplaySize.x - 24, size * 1.4f};
  return line.Add<Text>("", OutlinedStyle(size, DarkOf(hue)));
}

// Answers the number on it.
Text& AddPlate(Node& display, Hue hue) {
  Node& plate = display.AddChild("Plate");
  plate.size = kDisplaySize;
  plate.Add<Sprite>(InHue("ui/tile", hue));
  AddLettering(plate, 52, 28, hue).text = Tr("Ingame_Moves");
  return AddLettering(plate, -12, 86, hue);
}

bool IsPlaying() { return Globals().INGAME_STATE == GameGlobalData::GAME_PLAY; }

// The moves ran out before anyone asked whether the board still had one.
void ResumePlay() {
  // Either input opens at once or the shuffle starts; in the second case no ReadyInput is raised
  // here.
  Globals().INGAME_STATE = GameGlobalData::GAME_PLAY;
  if (SwapAbleManager::Instance()->CheckRemoveAble()) {
    TimelineManager::Instance()->SetEventType(EventType::ReadyInput);
  } else {
    ShuffleManager::Instance()->InitShuffle();
  }
}

}  // namespace

void MoveManager::OnCreate() {
  display = CurrentScene().interface.AddChild("Moves");
  display->size = kDisplaySize;
  display->anchor = Anchor::kTopLeft;
  display->position = {110, -120};
  MoveCountText = AddPlate(*display, Hue::Purple);
  MoveCountText_5Left = AddPlate(*display, Hue::Red);
  // Each text sits on a line of its own under the plate, so the parent of that line is the whole
  // plate, which is what gets shown, hidden and scaled. Both plates lie in the same place, and
  // only one is active at a time.
  MoveObj = MoveCountText->node->Parent();
  MoveObj_5LEft = MoveCountText_5Left->node->Parent();
  MoveObj_5LEft->SetActive(false);
}

void MoveManager::InitMoveCount() {
  ShowNumber(moveCount);
  MoveObj->SetActive(true);
  MoveObj_5LEft->SetActive(false);
}

// The count stops at 0, while NUMBER_OF_MOVES_USED rises with each call. The number is written
// even when the game is not in play; the warning and the bounce are not.
void MoveManager::MoveCount() {
  --moveCount;
  ++Globals().NUMBER_OF_MOVES_USED;
  if (moveCount < 1) {
    moveCount = 0;
    StopWarningPulse();
  }
  if (IsPlaying()) {
    // Equality is enough: the red plate comes up on the step from 6 to 5 and stays for the moves
    // below that.
    if (moveCount == kFewMoves) ShowWarning();
    TweenScale(*MoveObj, 1.15f, kPulseSeconds).OnComplete(this, [this] {
      TweenScale(*MoveObj, 1, kPulseSeconds);
    });
  }
  ShowNumber(moveCount);
}

void MoveManager::AddMoveCount(int count) {
  StartRoutine(AddMoveShow(count));
  TimelineManager::Instance()->SetEventType(EventType::ReadyInput);
}

void MoveManager::Add3MoveCount() {
  StartRoutine(AddMoveShow(3));
  ResumePlay();
}

void MoveManager::Add3MoveADCount() { ContinueWith(3); }
void MoveManager::Add5MoveCount() { ContinueWith(5); }

// Reports the spend, restarts the level's music and sets isAddMoveFlag before the same grant and
// restart of play that Add3MoveCount does.
void MoveManager::ContinueWith(int moves) {
  FacebookManager::SendAppEventItemSpend(
      Globals().NowPlayLevel,
      Globals().isChallenge ? "CRYSTAL_TROPHY_CHALLENGE" : "GOLD_TROPHY_CHALLENGE",
      kExtraMovesItem);
  AudioManager::PlayBGM(GamePlay::LevelMusic(), true);
  isAddMoveFlag = true;
  StartRoutine(AddMoveShow(moves));
  ResumePlay();
}

Routine MoveManager::AddMoveShow(int count) {
  std::vector<Ref<Node>> effects;
  movesToCome += count;
  for (int i = 0; i < count; ++i) {
    // Both counters change together, so their sum already tells the full grant: 2 moves plus 3
    // granted go 3+2, 4+1, 5+0.
    --movesToCome;
    ShowNumber(++moveCount);
    effects.emplace_back(BoardInterfacePool().Spawn("FX_ItemPlusMove", *display));
    co_await Wait(kSecondsPerGrantedMove);
  }
  if (moveCount <= kFewMoves) ShowWarning();
  co_await Wait(kGrantEffectLingers);
  for (const Ref<Node>& effect : effects) Pool::Despawn(effect);
}

// Only the display changes; moveCount keeps its value. With 8 moves left, cnt 1 shows 8 and cnt 8
// shows 1.
void MoveManager::ShowFinaleMoveCount(int cnt) { ShowNumber(moveCount - cnt + 1); }

void MoveManager::StopWarningPulse() {
  tr1.Kill();
  MoveObj_5LEft->SetScale(1);
}

void MoveManager::ShowNumber(int number) {
  // Both plates get the number, so switching between them shows no stale one.
  MoveCountText->text = MoveCountText_5Left->text = std::to_string(number);
}

void MoveManager::ShowWarning() {
  MoveObj->SetActive(false);
  MoveObj_5LEft->SetActive(true);
  // tr1 holds a single loop. Overwriting it without a kill would leave the old loop running with
  // nothing to stop it by, and the new one might start from a scale other than 1.
  StopWarningPulse();
  tr1 = TweenManager::MoveTextLoop(*MoveObj_5LEft, kPulseSeconds);
}
