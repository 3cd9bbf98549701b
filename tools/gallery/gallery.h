// The gallery opens every screen and dialog with sample data and saves its picture. Each area of
// the game lists its exhibits in a file of its own in this folder:
//
//   const GalleryRoom kRoom{{"QuitPopup", [](Game&) { QuitPopup::Instance()->ShowPopup(); }}};
//
// An exhibit starts in a new game that holds the first-run data, in an empty scene with a backdrop.
// It may sign in (which also loads the levels), load another scene, tap and wait as a test does.
#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "support/game.h"

struct Exhibit {
  std::string name;
  void (*open)(Game& game);
  double settleSeconds = 1;  // From the end of `open` to the picture.
};

// For a dialog that needs nothing prepared.
template <class Dialog>
void Show(Game& /*game*/) {
  Dialog::Instance()->ShowPopup();
}

class GalleryRoom {
 public:
  GalleryRoom(std::initializer_list<Exhibit> exhibits);

  // Those of every room.
  static std::vector<Exhibit> AllExhibits();
};
