// A careless player with an unreliable phone. It taps whatever it sees, plays levels in earnest now
// and then, runs errands down the rare roads, and meanwhile loses the focus, the network, the right
// time and the process itself.
#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "engine/log.h"
#include "engine/random.h"
#include "support/game.h"

class Popup;
struct Errand;

// How often each dialog, command or deed came up.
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

  static constexpr double kLongestTurn = 90;

  // monkey.cpp
  static void Require(bool holds, std::string_view otherwise);
  static bool IsIn(std::string_view scene);
  static bool IsBoardInFront();
  void Begin();
  void Watch();
  void CountDialogs();
  void Inspect();
  void ShortenLevels();
  void Note(const std::string& deed);
  bool Chance(int percent) { return random.Int(0, 100) < percent; }

  // moods.cpp
  void FoolAround();
  void PlayInEarnest();
  void FindTheMap();
  bool IsOnMap() const;
  bool TapWayOut();

  // steering.cpp
  void RunErrand();
  void LingerAtTitle();
  void Pursue(const Errand& errand);
  bool TapAlong(const Errand& errand, Tally& taken);

  // fingers.cpp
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

  // phone.cpp
  void MakeMischief();
  void JumpClock();
  void SpoilServer();
  void MendNetwork();
  void Relaunch();
  void ComeBackAfter(double hours);

  Random random;
  bool isTraced;
  LogCapture log;
  std::deque<std::string> deeds;
  Tally tapped;
  std::vector<Ref<Popup>> openDialogs;
  double boardBusySince = 0;
  double blockerIdleSince = 0;
  int droppedFrames = 0;  // Between two that this phone manages to show.
  bool wantsFewMoves = false;
  bool wasWon = false;
};
