/*
 * Shows the connection dialog alone, and again with the network blocker switched on after it.
 */
#include "gallery.h"
#include "net/connetion_popup.h"
#include "net/network_blocker.h"

namespace {

void ShowBlockerOverDialog(Game& game) {
  Show<ConnetionPopup>(game);
  NetworkBlocker::Instance()->Show(true);
}

const GalleryRoom kRoom{
    {"ConnetionPopup", Show<ConnetionPopup>},
    {"NetworkBlocker", ShowBlockerOverDialog},
};

}  // namespace
