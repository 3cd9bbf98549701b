/*
 * Covers the screen and then moves on to the next scene. ShowPopup lets one request through, runs
 * an advertisement first if one is due, and hands over to implShowPopup, which opens the curtain
 * without animation. From there a restart reports the level start and loads the play scene from
 * the callback, while leaving waits briefly and loads the lobby. Both paths clear the queue of
 * pending dialogs, so that none carries over.
 */
#include "puzzle/dialogs/in_game_loading_popup.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "analytics/app_event_manager.h"
#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/ads/ad_manager.h"
#include "features/store/goods_earn_manager.h"
#include "net/network_manager.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/level/booster_payment.h"
#include "ui/loading_screen.h"
#include "ui/popup_layer.h"

namespace {

constexpr int kAfterClearPlacement = 8;
constexpr char kAdScene[] = "continue_success";
constexpr float kSecondsToLobby = 0.2f;
constexpr float kPreviewSeconds = 4;

bool IsInterstitialDue() {
  // A direct request skips the placement rules and asks only whether an advertisement is ready.
  // The request is used up even if none is.
  if (std::exchange(Globals().isShowInterStitial, false)) {
    return AdManager::Instance()->IsInterstitialReady();
  }
  if (!Globals().isAfterClearLevel) return false;
  const auto& placements = NetworkManager::adList();
  const auto rule = std::ranges::find(placements, kAfterClearPlacement, &ADList_Json::aid);
  // The zero test must come before the remainder, which would otherwise divide by zero. With a
  // play_count of 3, a playCountForAd of 6 passes and 7 does not.
  return rule != placements.end() && NetworkManager::userInfo()->game_level >= rule->unlock_level &&
         rule->play_count != 0 && Globals().playCountForAd % rule->play_count == 0 &&
         AdManager::Instance()->IsInterstitialReady();
}

void ShowInterstitial(Action then) {
  using enum GameConstant::ADActionType;
  constexpr auto kType = GameConstant::ADType::I_CONTINUE_SUCCESS;
  const Ref<NetworkManager> client = NetworkManager::Instance();
  // Cleared before the advertisement runs, so the same clear does not lead to a second one.
  Globals().isAfterClearLevel = false;
  client->Statistics_WatchingAD(kType, IMPRESSION, Globals().NowPlayLevel);
  AppEventManager::LogAdTrackerEvent("br_ad_interstitial_requested", {{"br_scene", kAdScene}});
  client->SendOurServerCount(fmt::format("AD_INTERSTITIAL_0_REQUEST - {0}", kAdScene), "0");
  client->Statistics_WatchingAD(kType, START, Globals().NowPlayLevel);
  LogInfo("[QF_AD] Show Interstitial I_CONTINUE_SUCCESS");
  // The exit now depends on `then`: ShowPopup ignores further calls, so the curtain opens only
  // when this action is run.
  AdManager::Instance()->ShowInterstitial(kAdScene, std::move(then));
}

void DropWhatIsPending() {
  GoodsEarnManager::Instance()->CancelEarnEffect();
  POPUP_DEFINE::Clear();
}

// Takes down the blocker that ShowPopup raised and switches off the item modes, so that no
// half-used item stays selected.
void ReleaseScreen() {
  PopupLayer::ShowBlocker(false);
  GlobalDataManager& board = *GlobalDataManager::Instance();
  board.isDartButton = board.isSapButton = board.isPunchGunButton = board.isNetButton = false;
  Globals().isUseInGameItem = false;
}

}  // namespace

void InGameLoadingPopup::Build() { screen = LoadingScreen::AddTo(*Switch); }

void InGameLoadingPopup::ShowPopup(bool isRestart, bool isTreasure, bool isChampLeague) {
  // Sets the latch and tests it in one step. Testdd alone releases it again.
  if (std::exchange(isLeaving, true)) return;
  POPUP_DEFINE::POPUP_STATE() = popupID;
  // Goes up before the advertisement check, so the level takes no taps while the advertisement is
  // being fetched or shown.
  PopupLayer::ShowBlocker(true);
  if (!IsInterstitialDue()) return implShowPopup(isRestart, isTreasure, isChampLeague);
  ShowInterstitial({this, [=, this] {
                      NetworkManager::Instance()->WatchingInterstitialPlay();
                      implShowPopup(isRestart, isTreasure, isChampLeague);
                    }});
}

void InGameLoadingPopup::implShowPopup(bool isRestart, bool isTreasure, bool isChampLeague) {
  // loadIDx counts from 1 and ShowPreview from 0, so picture 1 is requested as 0.
  isTest ? screen->ShowPreview(loadIDx - 1) : screen->ShowPictureFor(isTreasure, isChampLeague);
  Open({.animated = false});
  // A restart takes precedence over the preview, even with isTest set.
  if (isRestart) return StartLevel(isTreasure);
  StartRoutine(isTest ? Testdd() : GoToLobby());
}

void InGameLoadingPopup::StartLevel(bool isTreasure) {
  // Taken once, ahead of the branch, so that both kinds of level send the same list.
  const std::vector<int> boosters = TakeStartBoosters();
  const Action started(this, [] { StartCallback(); });
  const Ref<NetworkManager> client = NetworkManager::Instance();
  if (isTreasure) {
    client->SendGameStarttBox(Globals().NowPlayTreasureLevel, boosters, started);
  } else {
    client->SendGameStart(Globals().NowPlayLevel, boosters, started);
  }
}

void InGameLoadingPopup::StartCallback() {
  POPUP_DEFINE::Clear();
  LoadScene("GamePlay");
}

Routine InGameLoadingPopup::GoToLobby() {
  DropWhatIsPending();
  co_await Wait(kSecondsToLobby);
  ReleaseScreen();
  LoadScene("Lobby");
}

// The one path that closes the curtain again. The flags are reset last; with isLeaving still set,
// the next ShowPopup would return without doing anything.
Routine InGameLoadingPopup::Testdd() {
  DropWhatIsPending();
  co_await Wait(kPreviewSeconds);
  CloseThen({}, {.animated = false});
  ReleaseScreen();
  isTest = isLeaving = false;
}
