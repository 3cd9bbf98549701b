/*
 * Lays out and animates the map from the stored hunt level, with isClearLevelTbox telling of a win
 * not yet shown. SetTreasureStage is the way in: it shows a finished hunt, starts ShowIntro, or
 * draws the current state, and then starts MoveNextLevel if a win is waiting. MoveNextLevel raises
 * and saves the level, lowers the flags and calls SetTreasureStage again to settle the new state.
 * Both routines block taps through isMoveTreasureLevel until they reach OfferCurrentLevel.
 */
#include "features/quests/treasure/treasurebox_manager.h"

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/progress_keeper.h"
#include "engine/pool.h"
#include "engine/tween.h"
#include "features/quests/treasure/treasure_chest.h"
#include "features/quests/treasure/treasure_map.h"
#include "features/quests/treasure/treasure_reward_info_popup.h"
#include "features/social/user_picture.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

using enum TreasureMap::BallState;
using TreasureHunt::kLevels;

// Shared by the jump in MoveNextLevel and by LoadUserPictures, so the picture does not shift when
// the stage is laid out again after the jump.
constexpr Vec2 kPictureOffset{0, 54};
constexpr float kShakeSeconds[] = {0.3334f, 1.5f};

int& HuntLevel() { return NetworkManager::userInfo()->game_level_tbox; }

}  // namespace

void TreasureboxManager::SetTreasureStage() {
  // The map is made on the first call only, and later calls lay out the same one again.
  if (!map) {
    map = Lobby::Instance()->TreasureMapObject->AddChild("Island").Add<TreasureMap>(
        Callback<int>(this, &TreasureboxManager::ClickTreasureLevelBall),
        Action(this, [this] { ClickTreasureBox(0); }));
  }
  GameGlobalData& globals = Globals();
  if (HuntLevel() > kLevels) {
    globals.isClearLevelTbox = false;
    showIdleTbox();
    ShowBalls(HuntLevel());
    map->ShowComplete();
    if (myPicture) myPicture->node->SetActive(false);
    return POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TREASUREEND);
  }

  // The server counts a win at once, so a reply may have moved the player on ahead of the step.
  if (globals.isClearLevelTbox) HuntLevel() = globals.NowPlayTreasureLevel;
  // The intro is for a hunt at its first level that has not shown it yet. A waiting win rules it
  // out, since the step to the next ball is then due.
  if (!globals.isClearLevelTbox && HuntLevel() == 1 && !LocalDataManager::GetTresureOpenAni()) {
    StartRoutine(ShowIntro());
  } else {
    showIdleTbox();
    ShowBalls(HuntLevel());
    ShowIdleEffect();
  }
  LoadUserPictures();
  if (globals.isClearLevelTbox) StartRoutine(MoveNextLevel());
}

void TreasureboxManager::ShowBalls(int current) {
  for (int level = 1; level <= kLevels; ++level) {
    // With current at 3, balls 1 and 2 are cleared, 3 is open, 4 and 5 are locked. A current of 0
    // locks them all, and kLevels + 1 clears them all.
    map->ShowBall(level, level < current ? Cleared : level == current ? Open : Locked);
  }
}

Routine TreasureboxManager::ShowIntro() {
  isMoveTreasureLevel = true;
  // Noted before the first wait, so an intro that is cut short does not start again on the next
  // layout.
  LocalDataManager::SetTresureOpenAni();
  ShowBalls(0);
  // The box runs in a routine of its own, and the wait below is a fixed time that does not follow
  // it. A change to the timings in showBoxAni has to be matched here.
  StartRoutine(showBoxAni());
  co_await Wait(3.5f);
  const Ref<Node> opening = SpawnOnBall("FX_TRSLvBallOpen", 1);
  AudioManager::PlayEffect(SoundCommon::GET_STAR);
  ShowBalls(1);
  co_await Wait(1);
  Pool::Despawn(opening);
  ShowIdleEffect();
  co_await Wait(0.7f);
  OfferCurrentLevel();
}

Routine TreasureboxManager::showBoxAni() {
  map->HideBox();
  co_await Wait(1);
  map->DropBox();
  co_await Wait(TreasureMap::kBoxFallSeconds);
  AudioManager::PlayEffect(SoundCommon::GIFT_BOX_LAND);
  ShakeTopUI(0);
  // Lasts as long as the first shake, so that the second one, which goes with the burst, does not
  // overlap it.
  co_await Wait(kShakeSeconds[0]);
  ShakeTopUI(1);
  map->chest->Burst();
  co_await Wait(0.717f);
  showIdleTbox();
}

void TreasureboxManager::showIdleTbox() {
  map->ShowBox();
  InitRewardGold();
}

void TreasureboxManager::InitRewardGold() { map->ShowPrizes(TreasureHunt::PrizesOfBox(kLevels)); }

void TreasureboxManager::ShakeTopUI(int idx) {
  TweenShake(*Lobby::Instance()->TreasureMapObject, {10, 10}, kShakeSeconds[idx], 10);
}

Routine TreasureboxManager::MoveNextLevel() {
  // Both numbers are taken before the first wait, because HuntLevel() changes halfway through the
  // routine. After a win on level 2, cleared stays 2 and next stays 3 to the end.
  const int cleared = HuntLevel(), next = cleared + 1;
  isMoveTreasureLevel = true;
  co_await Wait(0.5f);
  const Ref<Node> clearing = SpawnOnBall("FX_TRSLvballClear", cleared);
  AudioManager::PlayEffect(SoundCommon::GET_COIN_UI);
  map->ShowBall(cleared, Cleared);
  co_await Wait(1);
  AudioManager::PlayEffect(SoundCommon::Icon_Move);
  TweenLocalJump(*myPicture->node, map->Ball(next).position + kPictureOffset, 36, 3, 1);
  co_await Wait(0.5f);
  HuntLevel() = next;
  // The raised level is saved before the noted win is forgotten, so that the win is not dropped
  // while the save still holds the old level.
  GameDataManager::Instance()->SaveTextFileFromJsonData();
  ProgressKeeper::ForgetNotedWin();
  ShowBalls(next);
  const Ref<Node> opening = SpawnOnBall("FX_TRSLvBallOpen", next);
  co_await Wait(0.5f);
  // The flags have to be down before SetTreasureStage runs. Otherwise it would set the level back
  // to NowPlayTreasureLevel and start this routine once more.
  Globals().isClearLevelTbox = Globals().isLastStageLevelTboxClear = false;
  Pool::Despawn(clearing);
  SetTreasureStage();
  co_await Wait(0.5f);
  Pool::Despawn(opening);
  co_await Wait(0.2f);
  OfferCurrentLevel();
}

void TreasureboxManager::OfferCurrentLevel() {
  // The taps are released even when there is no level to offer, so this has to stay ahead of the
  // return.
  isMoveTreasureLevel = false;
  if (!FindLevelball(HuntLevel())) return;
  Globals().NowPlayTreasureLevel = HuntLevel();
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TREASURELEVELINFO);
}

Node* TreasureboxManager::FindLevelball(int level) const {
  return level >= 1 && level <= kLevels ? &map->Ball(level) : nullptr;
}

Ref<Node> TreasureboxManager::SpawnOnBall(const char* effect, int level) const {
  Node* ball = FindLevelball(level);
  return ball ? &Pool::Named(StageManager::kPool).Spawn(effect, *ball) : nullptr;
}

void TreasureboxManager::ShowIdleEffect() {
  // The field is emptied as the old effect goes back, so repeated layouts do not pile effects up.
  // While a win is waiting no new one is made, and the layout at the end of MoveNextLevel brings
  // it back.
  Pool::Despawn(std::exchange(idleFX, {}));
  if (!Globals().isClearLevelTbox) idleFX = SpawnOnBall("FX_TRSLvBallIdle", HuntLevel());
  if (idleFX) idleFX->SetAsFirstSibling();
}

// The picture is kept: returned to the pool, it would turn up on the level map with its chest.
void TreasureboxManager::LoadUserPictures() {
  const Node* ball = FindLevelball(HuntLevel());
  if (!myPicture) myPicture = SpawnUserPicture();
  myPicture->node->SetActive(ball != nullptr);
  if (ball) myPicture->node->position = ball->position + kPictureOffset;
  myPicture->profileId = NetworkManager::userInfo()->user_pic;
  myPicture->SetUserImage();
}

Ref<UserPicture> TreasureboxManager::SpawnUserPicture() const {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  const Ref<UserPicture> picture =
      StageManager::Instance()->SpawnUserPicture(player.fb_uid, player.user_pic, *map->node);
  picture->TreasureIcon->SetActive(true);
  picture->SetActiveHitImagePivot(false);
  picture->SetActiveHitFXPivot(false);
  return picture;
}

void TreasureboxManager::ClickTreasureLevelBall(int idx) {
  // Only the ball of the current level answers; cleared and locked ones ignore the tap.
  if (isMoveTreasureLevel || idx != HuntLevel()) return;
  AudioManager::PlayEffect(SoundCommon::BUTTON_CLICK);
  Globals().NowPlayLevel = 0;
  // Popups queued earlier are dropped first, so that the level's popup does not wait behind them.
  POPUP_DEFINE::Clear();
  OfferCurrentLevel();
}

void TreasureboxManager::ClickTreasureBox(int idx) {
  if (isMoveTreasureLevel) return;
  AudioManager::PlayEffect(SoundCommon::BUTTON_CLICK);
  // Set before the popup is queued, because its InitPopup reads the index to choose the box.
  TreasureRewardInfoPopup::Instance()->showIndex = idx;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TREASUREREWARDINFO);
}
