#include "sitting.h"

#include <stdexcept>

#include "engine/scene.h"
#include "support/play.h"
#include "support/sign_in.h"

namespace {

constexpr double kGlance = 0.6;
// Long enough for a dialog to have finished its show.
constexpr double kFirstLook = 2.4;
// Without a move on a board or a tap on the map.
constexpr double kLongestDetour = 240;
constexpr int kMostDrags = 30;

bool IsBoardInFront() {
  if (CurrentScene().name != "GamePlay" || IsLevelOver()) return false;
  const std::string dialog = FrontDialog();
  return dialog.empty() || dialog.starts_with("Tutorial");
}

}  // namespace

void Sitting::Play() {
  game.Boot();
  MakeHeadway();
  while (game.clock.Seconds() - lastHeadway < kLongestDetour) {
    Look();
    if (IsBoardInFront()) {
      PlayBoard();
    } else if (!IsMapFree()) {
      Answer();
    } else if (looksAtScreen > 2 && !ActOnMap()) {
      return UntilServerIsIdle(game);
    }
  }
  throw std::runtime_error("there is no way on from " + screen);
}

// Returns when the same screen has been in front for a moment.
void Sitting::Look() {
  for (bool isSteady = false; !isSteady; ++looksAtScreen) {
    const std::string before = diary.Screen();
    game.Run(diary.HasSeen(before) ? kGlance : kFirstLook);
    if (scene.Get() != &CurrentScene()) {
      scene = CurrentScene();
      diary.TakeOver();
      if (scene->name == "Lobby") diary.ReturnToMap();
    }
    const std::string now = diary.Screen();
    if (std::exchange(screen, now) != now) looksAtScreen = 0;
    isSteady = now == before;
  }
  diary.See(screen);
}

bool Sitting::Tap(const std::string& path) {
  if (!game.CanTap(path)) return false;
  diary.Note("taps " + path);
  game.Tap(path);
  looksAtScreen = 0;
  return true;
}

bool Sitting::TapOnceToday(const std::string& path) {
  return !tappedToday.contains(path) && Tap(path) && tappedToday.insert(path).second;
}

bool Sitting::ScrollTo(const std::string& path, const char* list) {
  const Rect view = game.Get(list).ScreenRect();
  const float reach = (view.max.y - view.min.y) / 5;
  for (int drag = 0; drag < kMostDrags && !game.CanTap(path); ++drag) {
    // A row that is far from the view does not exist yet; those are looked for further down.
    const Node* widget = game.Find(path);
    const bool isAbove = widget && widget->ScreenRect().Center().y > view.Center().y - reach;
    game.Drag(view.Center(), view.Center() + Vec2{0, isAbove ? -reach : reach}, 40).Run(1);
  }
  return game.CanTap(path);
}

void Sitting::MakeHeadway() { lastHeadway = game.clock.Seconds(); }
