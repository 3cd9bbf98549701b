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

void Sitting::MakeHeadway() { lastHeadway = game.clock.Seconds(); }
