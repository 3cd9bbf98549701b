/*
 * Puts a loading screen over the lobby without animation and then takes one of three courses: it
 * switches the two maps, previews a picture for a few seconds, or sends the start of a level to
 * the server. The first two end in Close. The third ends in the callback, which empties the popup
 * queue and loads the play scene. SendStart is static, so a level can also be started without this
 * popup being open.
 */
#include "lobby/levelstart/loading_popup.h"

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "engine/timer.h"
#include "features/social/user_picture.h"
#include "lobby/levelstart/level_info_popup.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "puzzle/level/booster_payment.h"
#include "ui/loading_screen.h"

namespace {

constexpr float kBeforeSwitchSeconds = 0.5f;
constexpr float kAfterSwitchSeconds = 1;
constexpr float kPreviewSeconds = 5;

// When no info dialog exists, nothing counts as taught and the empty braces give a default
// FreeBoosters.
FreeBoosters TaughtBoosters() {
  const Ref<LevelInfoPopup> dialog = LevelInfoPopup::Existing();
  if (!dialog) return {};
  return {dialog->IsMoveTutorial(), dialog->IsUFOTutorial(), dialog->IsTurtleTutorial()};
}

}  // namespace

void LoadingPopup::Build() { screen = LoadingScreen::AddTo(*Switch); }

void LoadingPopup::ShowPopup(bool isTreasure, bool isTreasureMap) {
  if (IsOpen()) return;
  Open({.animated = false});
  if (isTreasureMap) {
    screen->ShowMapSwitch();
    StartRoutine(SwitchMaps());
  } else if (std::exchange(isTest, false)) {
    // The exchange in the condition has already cleared isTest, so the next showing is an ordinary
    // one. A map switch is tested first and leaves the flag set.
    screen->ShowPreview(testnum);
    After(this, kPreviewSeconds, &LoadingPopup::Close);
  } else {
    screen->ShowPictureFor(isTreasure);
    SendStart(isTreasure);
  }
}

void LoadingPopup::SendStart(bool isTreasure) {
  const Ref<NetworkManager> server = NetworkManager::Instance();
  // Tied to the current scene, since this static method has no popup of its own to tie it to.
  const Action onStart(&CurrentScene(), CallBack);
  if (isTreasure) {
    server->SendGameStarttBox(Globals().NowPlayTreasureLevel, TakeStartBoosters(), onStart);
  } else {
    server->SendGameStart(Globals().NowPlayLevel, TakeStartBoosters(TaughtBoosters()), onStart);
  }
}

void LoadingPopup::CallBack() {
  POPUP_DEFINE::Clear();
  LoadScene("GamePlay");
}

Routine LoadingPopup::SwitchMaps() {
  co_await Wait(kBeforeSwitchSeconds);
  if (const Ref<Lobby> lobby = Lobby::Existing()) {
    // The treasure map's own node tells which map is up, so each run flips to the other one.
    const bool toTreasure = !lobby->TreasureMapObject->IsActiveSelf();
    lobby->ActiveTreasureMap(toTreasure);
    const Ref<StageManager> map = StageManager::Existing();
    if (!toTreasure && map && map->myPicture) {
      // Starts the picture's animation again.
      map->myPicture->node->SetActive(false);
      map->myPicture->node->SetActive(true);
    }
  }
  co_await Wait(kAfterSwitchSeconds);
  Close();
}

void LoadingPopup::Close() { CloseThen({}, {.animated = false, .blocker = Blocker::Hide}); }
