/*
 * Takes the gacha dialog through its stages by tapping as a player would, from a lobby at level
 * 45. OpenMachines and OpenTutorial bring the dialog up, and DrawFree and DrawPaid go on from
 * there. Several pictures share an opener and differ only in the settling time.
 */
#include "features/events/gacha/gacha_popup.h"
#include "gallery.h"
#include "net/network_manager.h"
#include "support/quiet_lobby.h"
#include "ui/popup_define.h"

namespace {

void OpenMachines(Game& game) {
  OpenQuietLobby(game, 45);
  Show<GachaPopup>(game);
  game.Run(0.8);
}

// The tutorial has to be in the popup list before the button is tapped, so the dialog is opened
// from the lobby here and not with Show.
void OpenTutorial(Game& game) {
  OpenQuietLobby(game, 45);
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_GACHA_TUTORIAL);
  game.Run(0.5).Tap("Gacha").Run(0.8);
}

// Expects the dialog to be open with nothing covering the free draw.
void DrawFree(Game& game) {
  game.Tap("FreeDraw").UntilShown("Capsule1").Run(0.5).Tap("Capsule1").Run(1.5);
}

void DrawPaid(Game& game) {
  OpenMachines(game);
  game.Tap("Paid").UntilShown("Result");
}

const GalleryRoom kRoom{
    {"GachaPopup", OpenMachines},
    {"GachaPopup-sale",
     [](Game& game) {
       OpenMachines(game);
       DrawFree(game);
       game.Tap("GachaPopup/Close");
     }},
    {"GachaPopup-tutorial", OpenTutorial},
    {"GachaPopup-tutorial-end",
     [](Game& game) {
       OpenTutorial(game);
       DrawFree(game.Tap("Info/Button_OK").Run(0.2));
     }},
    {"GachaPopup-tumbling", DrawPaid, 1},
    {"GachaPopup-rolling", DrawPaid, 2.9},
    {"GachaPopup-capsules",
     [](Game& game) {
       OpenMachines(game);
       // Puts three prizes in place without a draw, and has the page built again from them.
       // Capsule 2 stays closed, and capsule 3 is caught while opening.
       NetworkManager::Instance()->myGachaRewardList = {{1, 4, 1}, {2, 12, 7200}, {3, 23, 900}};
       GachaPopup::Instance()->InitFreePremiumGachaPage();
       game.UntilShown("Capsule1").Run(0.5).Tap("Capsule1").Run(1.5).Tap("Capsule3");
     },
     0.4},
    {"GachaPopup-result",
     [](Game& game) {
       DrawPaid(game);
       game.UntilShown("Capsule1").Run(0.5).Tap("Capsule1").Tap("Capsule2").Tap("Capsule3");
     },
     2},
    {"GachaInfoPopup",
     [](Game& game) {
       OpenMachines(game);
       game.Tap("CoinMachine/Prizes");
     }},
};

}  // namespace
