/*
 * Steers the game by repeating one small step: wait for a condition, and if it does not come, tap
 * a useful button or back out of a dialog. CarryOn is that loop, and the public functions differ
 * in the buttons they offer it and in what counts as having arrived. Dismiss is the way out when
 * no button helps.
 */
#include "support/wayfinder.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "lobby/levelstart/start_booster.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "support/play.h"
#include "support/sign_in.h"
#include "ui/popup.h"

using Id = POPUP_DEFINE;

void Dismiss(Game& game) {
  // A booster's lesson has no way out but to choose it.
  for (const StartBooster& booster : StartBooster::kAll) {
    const std::string slot = fmt::format("LevelInfoPopup/{}", booster.name);
    // Tap returns a value, and the cast to void lets this function tap and return in one
    // statement.
    if (game.IsShown("BoosterTutorial") && game.CanTap(slot)) return void(game.Tap(slot));
  }
  // Nor have these.
  for (const char* only :
       {"WelcomeBackPopup/Button_Claim", "WelcomeBackOver7DaysRewardPopup/Button_Claim",
        "TapToOpen", "GiftReveal/Button_Claim", "LeagueRewardPopup/Button_Claim",
        "LeagueResultPopup/Button_OK", "EventSaleCompletePopup/Button_OK",
        "NoticePopup/Button_OK"}) {
    if (game.CanTap(only)) return void(game.Tap(only));
  }
  if (Id::POPUP_STATE() == Id::POPUP_GACHA_TUTORIAL) return void(game.Tap("Gacha"));
  const Popup* dialog = Popup::Displayed();
  // The dialog's name goes in front so that its own Close is meant, not one that belongs to
  // something else on the screen. Without a tappable Close, the back key has to do.
  const std::string close = dialog ? dialog->node->name + "/Close" : "Close";
  game.CanTap(close) ? game.Tap(close) : game.PressBack();
}

namespace {

// Taps the first of these that can be tapped, or else backs out of the dialog that is in the way,
// until the condition holds.
void CarryOn(Game& game, std::initializer_list<const char*> buttons,
             const std::function<bool()>& arrived) {
  int lastDialog = 0;
  // Rounds 0 to 59 may each take one step. If the condition still does not hold after those sixty,
  // round 60 throws and names the scene and the dialog.
  for (int attempt = 0; !game.RunUntil(arrived, 1); ++attempt) {
    if (attempt == 60) {
      throw std::runtime_error(
          fmt::format("stuck in {} at dialog {}", CurrentScene().name, Id::POPUP_STATE()));
    }
    // The order of the list is the order of preference, since the first tappable button wins. The
    // two lessons below still go before it.
    const auto button = std::ranges::find_if(buttons, [&](auto path) { return game.CanTap(path); });
    if (game.IsShown("TeamTutorial") && game.CanTap("Teams")) {
      game.Tap("Teams");
    } else if (game.CanTap("TeamUnregisteredPopup/Lesson")) {
      game.Tap("TeamUnregisteredPopup/Lesson");
    } else if (button != buttons.end()) {
      game.Tap(*button);
    } else if (Id::IsDisplayed() &&
               Id::POPUP_STATE() == std::exchange(lastDialog, Id::POPUP_STATE())) {
      // A dialog is dismissed on its second sighting. With dialog 7, the first exchange returns 0
      // and stores 7, so nothing happens; the next returns 7 and matches. That gives a dialog a
      // round to finish opening or to leave by itself.
      Dismiss(game);
    }
  }
}

bool IsInLobby() { return CurrentScene().name == "Lobby"; }
bool IsPlaying(int level) {
  return CurrentScene().name == "GamePlay" && Globals().NowPlayLevel == level &&
         MoveManager::Existing() && !IsLevelOver() && !Id::IsDisplayed();
}

}  // namespace

void GoOnTo(Game& game, int level) {
  // This reference turns false once the scene is gone. Without it, retrying a level could count
  // the old scene, which has the same name and level number, as the new one.
  const Ref<Scene> before = CurrentScene();
  const std::string ball = fmt::format("Level{}", level);
  CarryOn(game,
          {"LevelClearPopup/Button_Next", "LevelFailPopup/Button_Retry",
           "LevelInfoPopup/Button_Play", ball.c_str()},
          [&] { return !before && IsPlaying(level); });
}

void ReturnToMap(Game& game) {
  CarryOn(game, {"LevelClearPopup/Button_Next"}, [] {
    return IsInLobby() && Lobby::Instance()->LobbyStartComplete && !Lobby::IsBusy() &&
           !Lobby::Instance()->isTutorialTeam && !NetworkManager::Instance()->isNetWorking &&
           !Id::IsDisplayed() && Id::IsEmpty();
  });
  UntilServerIsIdle(game);
}

Game& BackOutTo(Game& game, const char* dialog) {
  // With no buttons to offer, the loop just follows the lessons and dismisses dialogs until the
  // wanted one is on show.
  CarryOn(game, {}, [&] { return game.IsShown(fmt::format("{}/Main", dialog)); });
  return game.Run(1);
}
