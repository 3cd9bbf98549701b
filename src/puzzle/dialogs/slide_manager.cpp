/*
 * Times the slides around a level: the start dialog before play, the hush before the finale, and
 * the short wait before the fail dialog. At the start, showslideGameStart opens the dialog, and a
 * timer or the skip button leads to ClosingSlider, then SetReadyToPlay. After a loss, a timer or a
 * tap leads to ShowFailDialog. The stored routines slideWait and failWait let the player's tap
 * cancel the timer.
 */
#include "puzzle/dialogs/slide_manager.h"

#include <utility>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/input/touchable.h"
#include "engine/scene.h"
#include "engine/timer.h"
#include "lobby/meta_contents_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/dialogs/in_game_start_booster_ad.h"
#include "puzzle/dialogs/in_game_start_popup.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/score_manager.h"
#include "ui/audio_manager.h"
#include "ui/popup_layer.h"
#include "ui/sound_common.h"

namespace {

constexpr float kIntroDelay = 0.3f;
constexpr float kIntroSettles = 0.5f;
constexpr float kHold = 1.5f;
constexpr float kHoldWithOffer = 5;
constexpr float kUntilPlay = 0.8f;
constexpr float kHushSeconds = 0.1f;

void BlockBoard(bool isBlocked) { DestroyManager::Instance()->BlockBlocker->SetActive(isBlocked); }

}  // namespace

void SlideManager::OnCreate() {
  FailSkipObject = CurrentScene().interface.AddChild("FailSkip");
  FailSkipObject->SetActive(false);
  // The skip area covers the whole parent and lies above the dialogs, so a tap anywhere on it
  // counts.
  FailSkipObject->fillsParent = true;
  FailSkipObject->sortingOrder = Layer::kAbovePopups;
  FailSkipObject->Add<Touchable>().onClick = {this, &SlideManager::SkipFailAnimation};
}

Routine SlideManager::Timer(float sec, Action OnFinish) {
  co_await Wait(sec);
  OnFinish();
}

void SlideManager::ShowSlide_GameStart() { StartRoutine(showslideGameStart()); }

Routine SlideManager::showslideGameStart() {
  co_await Wait(kIntroDelay);
  ShowSliderPopup();
  co_await Wait(kIntroSettles);
  // Set only after the dialog has settled, so a skip during the first half second after it opens
  // has no effect.
  isSlideOpen = true;
  // An offer gets 5 seconds instead of 1.5, to leave time to read and answer it.
  const float hold = OfferBooster() ? kHoldWithOffer : kHold;
  slideWait = StartRoutine(Timer(hold, {this, &SlideManager::ClosingSlider}));
}

void SlideManager::ShowSliderPopup() {
  AudioManager::PlayEffect(SoundCommon::INGAME_START_POPUP);
  InGameStartPopup::Instance()->ShowPopup();
}

void SlideManager::CloseSliderPopup() {
  AudioManager::PlayEffect(SoundCommon::POPUP_CLOSE);
  InGameStartPopup::Instance()->Close();
}

bool SlideManager::OfferBooster() {
  InGameBoosterAdManager& offers = MetaContentsManager::Instance()->ingameAdBoosterManager;
  // Counted before the availability check, so plays without an offer count too.
  offers.CountPlay();
  if (!offers.IsBoosterAvailable(Globals().NowPlayLevel)) return false;
  Node& pivot = *InGameStartPopup::Instance()->pivotBoosterAD;
  boosterUI = pivot.AddChild("InGameStartBooster").Add<InGameStartBoosterAD>();
  boosterUI->Initialize();
  InGameStartPopup::Instance()->HostOffer();
  return true;
}

void SlideManager::WithdrawBooster() {
  // Most starts may come without an offer, and then there is nothing to take down.
  if (!boosterUI) return;
  boosterUI->Terminate();
  // Clearing the reference makes a second call harmless.
  std::exchange(boosterUI, nullptr)->node->SetActive(false);
}

void SlideManager::OnClickSkipBooster() {
  // The timer is stopped first, so that it does not fire after the player has skipped.
  StopSlideWating();
  ClosingSlider();
}

void SlideManager::StopSlideWating() { slideWait.Stop(); }

void SlideManager::ClosingSlider() {
  // Only the first caller gets past this. Without it a skip and the timer together could schedule
  // SetReadyToPlay twice.
  if (!std::exchange(isSlideOpen, false)) return;
  CloseSliderPopup();
  WithdrawBooster();
  StartRoutine(Timer(kUntilPlay, {this, &SlideManager::SetReadyToPlay}));
}

void SlideManager::SetReadyToPlay() {
  const Action begin(GameManager::Instance(), &GameManager::OnReadyToStartComplet);
  // A challenge plays its own effect first and is handed the start of play to run; the level music
  // is not started here.
  if (Globals().isChallenge) return ScoreManager::Instance()->ShowChallengeFX(begin);
  AudioManager::PlayBGM(GamePlay::LevelMusic());
  begin();
}

void SlideManager::ShowFinaleEffect() {
  AudioManager::StopAll();
  // The board stays blocked for the 0.1 seconds of silence, so no move slips in before the finale.
  BlockBoard(true);
  After(this, kHushSeconds, [] {
    AudioManager::PlayBGM(GamePlay::LevelMusic(), true);
    // Set before ShowFinaleReal, so that the finale starts with the flag already up.
    Globals().isFinale = true;
    BlockBoard(false);
    GameManager::Instance()->ShowFinaleReal();
  });
}

void SlideManager::ShowFailEffect() {
  BlockBoard(true);
  // Until the dialog of the lost level takes it over.
  PopupLayer::ShowBlocker(true);
  AudioManager::StopAll();
  FacebookManager::SendAppEventFailSkip("Show Fail Animation");
  // Shown before the wait begins, so a tap can cut it short from the start.
  FailSkipObject->SetActive(true);
  failWait = StartRoutine(startFailAnimation());
}

Routine SlideManager::startFailAnimation() {
  co_await Wait(kHushSeconds);
  ShowFailDialog();
}

void SlideManager::SkipFailAnimation() {
  FacebookManager::SendAppEventFailSkip("Click Skip Animation");
  // Without this the wait would run out as well and open the fail dialog a second time.
  failWait.Stop();
  ShowFailDialog();
}

// Both the timer and the tap end here. The board block is lifted, but the popup blocker stays up
// for the dialog to take over.
void SlideManager::ShowFailDialog() {
  FailSkipObject->SetActive(false);
  BlockBoard(false);
  GameManager::OpenFailDialog();
}
