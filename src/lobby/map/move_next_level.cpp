// What the map shows when the player comes back from a level. Every step has its own time, counted
// from the start; none waits for another.
#include <algorithm>
#include <array>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "engine/pool.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/social/user_picture.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "lobby/lobby.h"
#include "lobby/map/level_ball.h"
#include "lobby/map/map_layout.h"
#include "lobby/map/stage.h"
#include "lobby/map/stage_manager.h"
#include "lobby/map/stage_rect_occlusion.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "puzzle/level/hard_level_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kMedalsAt = 0.5f;
// One time for each star of the clear, used from the front. It needs as many entries as
// kStarChimes, whose size limits StarsOfClear.
constexpr std::array kMedalsLandAt{1.567f, 1.8f, 2.283f};
constexpr std::array kStarChimes{SoundCommon::LOBBY_GET_STAR_1, SoundCommon::LOBBY_GET_STAR_2,
                                 SoundCommon::LOBBY_GET_STAR_3};
constexpr float kStarsAt = 1.167f;
constexpr float kWalkAt = 1.5f;
constexpr float kWalkAfterPiggyAt = 3;
// From the start of the walk.
constexpr float kOpenAfter = 0.5f;
// Also the moment of RedrawAfterMove, which replaces the walking picture with a new one at the
// place where the walk ends.
constexpr float kWalkSeconds = 1;
// Must stay longer than kWalkSeconds, because FinishMove relies on the redraw having dropped the
// clear flag.
constexpr float kFinishAfter = 1.4f;
constexpr float kHatSeconds = 1.5f;

constexpr float kHopHeight = 46;
constexpr int kHops = 2;

// Medals sound as grand as the clear that earned them, whatever the league pays for a star.
int StarsOfClear() {
  // A crystal grade of 4 counts as 3, and a missing grade as 1, so the result less one is a valid
  // index into kStarChimes.
  const int grade = GameDataManager::Instance()->GetStarPoint(Globals().NowPlayLevel);
  return std::clamp<int>(grade, 1, kStarChimes.size());
}

bool WearsHat() {
  return Globals().oneClearInfo->IsAvailable() && Globals().oneClearInfo->step.Get() > 0;
}

// The gift-card challenge has a dialog of its own to show first.
bool IsChallengeWaiting() {
  const GameGlobalData& globals = Globals();
  LogInfo("MoveNextLevel : showInfo {}    Reward {}", globals.isAlreadyShowAwsChallengeInfo,
          globals.NeedToRewardPopup);
  // Needs time left on the challenge, and then either a reward to hand out or an introduction not
  // yet seen.
  return globals.awsChallengeInfo->remain_time.Get() > 0 &&
         (globals.NeedToRewardPopup || !globals.isAlreadyShowAwsChallengeInfo);
}

}  // namespace

// Also used by OnStart when there is no move to play. The points are only tested here;
// CollectMedals takes them half a second later.
void StageManager::CollectOnlyStarFX() {
  if (Globals().teddyLeagueClearPoint <= 0) return;
  After(this, kMedalsAt, &StageManager::CollectMedals);
  for (int i = 0; i < StarsOfClear(); ++i) {
    After(this, kMedalsLandAt[i], [] { AudioManager::PlayEffect(SoundCommon::GET_STAR); });
  }
}

void StageManager::CollectMedals() {
  // Taking the points and leaving 0 keeps the same medals from being shown again on the next
  // visit.
  Lobby::Instance()->ShowMedalsArriving(std::exchange(Globals().teddyLeagueClearPoint, 0));
  AudioManager::PlayEffect(kStarChimes[StarsOfClear() - 1]);
}

// Queues the whole sequence up front. The cleared level is captured by value, because LevelOnMap
// gives another answer once RedrawAfterMove has dropped the clear flag.
void StageManager::MoveNextLevel() {
  const int cleared = LevelOnMap();
  // Slot 14 is the last of a page: after level 15 the map scrolls to the next stage, and the
  // picture stays hidden until the redraw places it there.
  const bool moveToNextStage = SlotOf(cleared) == kLevelsPerStage - 1;
  // Read now, since CollectMedals zeroes the points before LandStars runs.
  const bool hasMedals = Globals().teddyLeagueClearPoint > 0;
  const PiggyBankManager& bank = *MetaContentsManager::Instance()->piggyBank;
  const float walkAt = bank.IsAvailable() && bank.coinEarnedLocal ? kWalkAfterPiggyAt : kWalkAt;

  // While isMovingOn is set, Release does nothing, so other callers cannot end the move early.
  isPicMove = moveNextLevelFlag = isMovingOn = true;
  SetStageScrollEnable(false);
  Lobby::Instance()->waitUpdatePopups = true;
  if (const Ref<LevelBall> ball = FindLevelball(cleared)) ball->SetActiveLevelBallImage(false);
  if (myPicture) myPicture->node->SetActive(false);
  Lobby::Instance()->CheckLeagueAfterClear();

  CollectOnlyStarFX();
  // Stars fly onto the ball only if no medals are on their way to the league; otherwise they
  // appear at once.
  After(this, kStarsAt, [=, this] { LandStars(cleared, !hasMedals); });
  if (walkAt > kWalkAt) After(this, kWalkAt, [] { Lobby::Instance()->ShowCoinToPiggyBank(); });
  if (moveToNextStage) {
    // UserCurrentStage is read when this fires, and still holds the old stage, as OpenLevel
    // changes it later.
    After(this, kMedalsAt, [this] { ScrollToStage(UserCurrentStage + 1); });
  } else {
    After(this, kWalkAt, [this] {
      if (myPicture) myPicture->node->SetActive(true);
    });
    After(this, walkAt, [=, this] { WalkTo(cleared + 1); });
  }
  After(this, walkAt + kOpenAfter, [=, this] { OpenLevel(cleared + 1); });
  After(this, walkAt + kWalkSeconds, &StageManager::RedrawAfterMove);

  // WearsHat is tested first, so without a hat the step-up flag is left as it was. With one, the
  // flag is used up here and the change plays once.
  const bool hasNewHat =
      WearsHat() && std::exchange(Globals().oneClearInfo->stepUp.showLobbyProfileStepUp, false);
  if (hasNewHat) After(this, walkAt + kFinishAfter, &StageManager::PutOnNewHat);
  // An ordinary move ends at 1.5 + 1.4 = 2.9 seconds; with piggy bank and new hat it is 3 + 1.4 +
  // 1.5 = 5.9.
  After(this, walkAt + kFinishAfter + (hasNewHat ? kHatSeconds : 0), &StageManager::FinishMove);
}

// Ends the wind-up begun by MoveNextLevel. The page drew this ball as the current one with no
// stars, so any stars earned count as new and can fly in.
void StageManager::LandStars(int level, bool animated) {
  const Ref<LevelBall> ball = FindLevelball(level);
  if (!ball) return;
  ball->SetActiveLevelBallImage(true);
  ball->SetActiveHardLevelBottom(HardLevelManager::Instance()->IsHardLevel(level));
  ball->SetLevelBallImage(LevelBallType::BASIC, GameDataManager::Instance()->GetStarPoint(level),
                          animated);
  TweenPunchScale(*ball->node, 0.3f, 0.4f);
}

void StageManager::WalkTo(int level) {
  if (!myPicture || !FindLevelball(level)) return;
  stageRectOcclusion->Follow(level);
  // Uses the same place and offset as LoadUserPictures, so the picture does not jump when the
  // redraw replaces it.
  TweenLocalJump(*myPicture->node, BallPosition(level) + kPictureOffset, kHopHeight, kHops,
                 kWalkSeconds)
      .SetEase(Ease::InOutSine);
}

void StageManager::OpenLevel(int level) {
  // Comes before the early return, so progress is stored even when the next ball is not on a
  // loaded page or lies past the last level.
  RaiseGameLevel(level);
  UserCurrentStage = GameUtils::LevelToStage(level);
  const Ref<LevelBall> ball = FindLevelball(level);
  if (!ball || level > Globals().GameMaxLevel) return;
  ball->SetLevelBallImage(LevelBallType::CURRENT, 0);
  TweenPunchScale(*ball->node, 0.35f, 0.45f);
  levelOpenFX = Pool::Named(kPool).Spawn("FX_LevelBallOpen", *ball->node);
}

void StageManager::RedrawAfterMove() {
  // Must precede the refresh: with the flag down, LevelOnMap follows the level raised by
  // OpenLevel, and the pages draw the next ball as current, with halo and picture.
  Globals().isClearLevel = Globals().isLastStageLevelClear = false;
  for (const Ref<Node>& page : stageScroll->Rows()) page->Get<Stage>()->Refresh();
  Pool::Despawn(std::exchange(levelOpenFX, {}));
}

// Swaps the still hat for its effect. FinishMove follows kHatSeconds later and swaps back to the
// still image.
void StageManager::PutOnNewHat() {
  if (!myPicture) return;
  myPicture->SetActiveHitImagePivot(false);
  myPicture->SetActiveHitFXPivot(true);
  myPicture->SetActiveHatFX(Globals().oneClearInfo->step.Get());
}

void StageManager::FinishMove() {
  if (myPicture && WearsHat()) {
    myPicture->SetActiveHitImagePivot(true);
    myPicture->SetActiveHatImage(Globals().oneClearInfo->step.Get());
    myPicture->SetActiveHitFXPivot(false);
  }
  // Lowered before Release, which would otherwise return without giving scrolling back.
  isMovingOn = false;
  Release();
  Lobby::Instance()->waitUpdatePopups = false;
  // Scrolling and popup updates are already free again; what is left out is the start of the next
  // level and the popup sequence.
  if (IsChallengeWaiting()) return;

  const int level = LevelOnMap();
  // Offered once, on a level above the configured one; the stored 1 rules it out from then on.
  const bool offersLogin =
      level > Globals().firstSessionLoginLevel && LocalDataManager::GetFirstSessionLogin() == 0;
  if (offersLogin) LocalDataManager::SetFirstSessionLogin(1);
  Lobby::Instance()->GameStart(level, offersLogin, true);
  OnMoveToLevelBallFinished();
  Lobby::Instance()->StartLevelEndPopupSequence();
}
