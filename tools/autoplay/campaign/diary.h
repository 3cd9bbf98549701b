// What a player meets on the road: the screens, the rewards, the dialogs that nobody asked for, and
// whatever goes wrong. It only watches, so a road is the same with pictures as without.
#pragma once

#include <deque>
#include <optional>
#include <set>
#include <string>

#include "holdings.h"
#include "road.h"

class Game;

// The name of the frontmost dialog; empty when there is none.
std::string FrontDialog();

class Diary {
 public:
  Diary(Game& game, const Road& road) : game(game), road(road) {}

  // A name for what is in front: a scene, a map, a dialog, or one of a dialog's pages.
  std::string Screen() const;
  bool HasSeen(const std::string& screen) const { return seen.contains(screen); }
  void See(const std::string& screen);

  // Between these two, whatever opens on the map has come unasked.
  void ReturnToMap();
  void TakeOver();

  // Each frame. What the player gains while a feature's dialog is in front is that feature's doing.
  void WatchRewards();
  void NotePaid(Feature feature);
  bool HasPaid(Feature feature) const { return arrival.paid[static_cast<std::size_t>(feature)]; }

  void Note(const std::string& line);
  void Complain(const std::string& error);
  void GiveUp(const std::string& reason);

  Arrival arrival;

 private:
  std::filesystem::path Photograph(const std::string& name) const;
  void KeepTrouble(const std::string& trouble);

  Game& game;
  const Road& road;
  std::set<std::string> seen;
  std::deque<std::string> lastLines;
  std::optional<std::vector<std::string>> unasked;
  std::optional<Holdings> held;
  int giftSeconds = 0;
};
