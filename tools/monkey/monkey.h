// A careless player with an unreliable phone. It taps whatever it sees, plays levels in earnest now
// and then, and meanwhile loses the focus, the network, the right time and the process itself.
#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "engine/log.h"
#include "engine/random.h"
#include "support/game.h"

// How often each scene, dialog or deed came up.
using Tally = std::map<std::string, int>;

class Monkey {
 public:
  // The seed also picks the saved game that it starts from.
  Monkey(std::uint64_t seed, bool isTraced);

  // Throws at the first thing that must never happen.
  void Play(double gameSeconds);
  // Its last deeds and the game's state, for whoever has to find out why.
  std::string Describe() const;

  Game game;
  Tally reached;
  double secondsPlayed = 0;

 private:
  struct Target {
    std::string name;  // "QuitPopup/Close"
    Vec2 position;

    std::string Key() const;
  };

  void Begin();
  void Watch();
  void Inspect();
  void ShortenLevels();
  void Note(const std::string& deed);
  bool Chance(int percent) { return random.Int(0, 100) < percent; }

  void FoolAround();
  void PlayInEarnest();
  void FindTheMap();
  void MakeMischief();

  std::vector<Target> Targets() const;
  void Tap(const Target& target);
  void TapSomething();
  bool TapOneOf(std::initializer_list<std::string_view> endings);
  void PressBack();
  void DragSomewhere();
  void TypeSomething();
  bool TakeTurn();
  void Pause(float longest);
  Vec2 Anywhere();

  void JumpClock();
  void SpoilServer();
  void Relaunch();

  Random random;
  bool isTraced;
  LogCapture log;
  std::deque<std::string> deeds;
  Tally tapped;
  std::string lastPlace;
  double boardBusySince = 0;
  double blockerIdleSince = 0;
  int droppedFrames = 0;  // Between two that this phone manages to show.
  bool wantsFewMoves = false;
  bool wasWon = false;
};
