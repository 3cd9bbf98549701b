// One run of the program, from its start until the player has had enough. They look at the screen,
// do the one thing that it calls for, and look again; so they need not know what comes when. They
// take every gift, spend coins and items with care, and never pay money or watch a video.
#pragma once

#include <set>
#include <string>

#include "diary.h"
#include "support/game.h"

class Sitting {
 public:
  Sitting(Game& game, Diary& diary, int lastLevel, int plays)
      : game(game), diary(diary), lastLevel(lastLevel), playsLeft(plays) {}

  // Ends on the map with nothing left to show. Throws when there is no way on.
  void Play();

 private:
  // ---- Looking and tapping: sitting.cpp ----

  void Look();
  bool Tap(const std::string& path);
  bool TapOnceToday(const std::string& path);
  // Drags across `list` until the widget can be tapped. Answers whether it came to that.
  bool ScrollTo(const std::string& path, const char* list);
  void MakeHeadway();

  // ---- On the map: errands.cpp ----

  bool IsMapFree() const;
  bool WantsToHunt() const;
  bool WantsToPlay() const;
  // The lobby's button that the player means to tap before playing on; null when there is none.
  const char* NextErrand() const;
  // False when there is nothing more to do today.
  bool ActOnMap();

  // ---- In dialogs: answers.cpp ----

  void Answer();
  bool TakeWhatIsOffered();
  bool AnswerTitle();
  bool AcceptLife();
  bool JoinTeam();

  // ---- In a level: levels.cpp ----

  bool StartLevel();
  void PlayBoard();
  bool WantsToWalkOut() const;
  void UseItem();
  bool AnswerLevelEnd();

  Game& game;
  Diary& diary;
  const int lastLevel;
  int playsLeft;
  // In a row, on the map's newest level.
  int losses = 0;
  int continuesBought = 0;
  std::set<std::string> tappedToday;
  std::string screen;
  int looksAtScreen = 0;
  Ref<Scene> scene;
  Ref<Scene> playedScene;
  Ref<Scene> lostScene;
  double lastHeadway = 0;
};
