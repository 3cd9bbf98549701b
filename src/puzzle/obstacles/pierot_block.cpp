/*
 * Lets a jack out of his box for every hit that counts and sends him to the goal panel. SetState
 * hides the box behind the springing jack and counts the goal; Release follows 0.617 seconds
 * later, gives the points and starts the FlightToGoal. Nothing here removes the box, so it can be
 * hit again.
 */
#include "puzzle/obstacles/pierot_block.h"

#include "core/game_global_data.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/obstacles/effects/obstacle_effects.h"
#include "puzzle/obstacles/flight_to_goal.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kPoints = 50;
constexpr float kPeepSeconds = 1;

Node& ShowJack(std::string_view name, DataPos cell, std::string_view trigger = {}) {
  const Vec3 place = ObjectUtils::GetPosCollectFX(cell.x, cell.y);
  return *ShowEffect(SpecialEffectPool(), name, place, trigger).node;
}

}  // namespace

void PierotBlock::Build() {
  piece->BlockFXObject = AddAnimation("JackPeep").node;
  piece->BlockFXObject->SetActive(false);
}

void PierotBlock::SetState() {
  if (isFlag) return;
  LockAfterHit();
  AudioManager::PlayEffect(SoundCommon::JACK_INTHE_BOX);
  ++Globals().quest_jack_remove;
  Pool::DespawnAfter(ShowJack("FX_JackInTheBox", piece->Cell(), "JackInTheBoxA"), kJackSprings);
  // The lock of 0.2 seconds is shorter than the spring, so a second jack may start before the
  // first is off.
  ++jacksOut;
  HidePicture();
  piece->BlockFXObject->SetActive(false);
  CountForGoal(ObstacleType::JackInTheBox);
  // The board is noted at the hit, as another may be in play by the time the jack flies or lands.
  After(this, kJackSprings, [this, board = FlightToGoal::BoardInPlay()] { Release(board); });
}

void PierotBlock::Release(int board) {
  isFlag = false;
  // With hits at 0 and 0.3 seconds, the first Release leaves jacksOut at 1 and the picture hidden;
  // the second brings it to 0 and shows the box.
  HidePicture(--jacksOut > 0);
  // A hit during a peep finds IdleObj switched off by ShowIDleAni.
  piece->IdleObj->SetActive(true);
  Wobble();
  Score(kPoints);
  // Without an icon to fly to, the points stand but no jack flies.
  if (!Globals().PierrotDestinationPosition) return;
  const FlightToGoal flight{.icon = Globals().PierrotDestinationPosition,
                            .endScale = 0.7f,
                            .endsBelow = 1,
                            .rise = {{0, 0}, {0.25f, 0.08f}, {1, 1}},
                            .countDown = &GoalManager::ChangeGoalTextForJack,
                            .board = board};
  flight.Start(ShowJack("FX_JackInTheBoxB", piece->Cell()));
}

void PierotBlock::ShowIDleAni() {
  piece->IdleObj->SetActive(false);
  piece->BlockFXObject->SetActive(true);
  piece->BlockFXObject->Get<Effect>()->Play("JackInTheBoxIdle");
  AudioManager::PlayEffect(SoundCommon::JACK_IDLE);
  After(this, kPeepSeconds, [this] {
    piece->BlockFXObject->SetActive(false);
    piece->IdleObj->SetActive(true);
    GameManager::Instance()->resetJackIdle();
  });
}
