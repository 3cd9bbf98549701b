// The game from its boot scene on, against the stand-in server, with the title's questions already
// answered. Each needs a game that has not booted yet.
//
//   Game game;
//   StartAsReturningPlayer(game, {.level = 45, .coins = 500}).Tap("...");
#pragma once

#include <functional>
#include <optional>

#include "support/game.h"

struct UserInfo_Jons;

struct ReturningPlayer {
  // The next one to play. Every level before it has been won with one star.
  int level = 2;
  // What a new player has, unless given.
  std::optional<int> coins;
  // Anything else about them, such as their items.
  std::function<void(UserInfo_Jons&)> change;
  // From level 16 on they play in the Bronze league, unless the leagues are to be news to them.
  bool knowsLeagues = true;
  // Whether the sale and the targeted offers come as the days pass. Otherwise there are none for
  // six.
  bool meetsOffers = false;
  bool knowsTeams = true;  // Otherwise the lobby points them out.
};

// An adult who has accepted the privacy policy.
void AnswerTitleQuestions();
// Puts the player on the server and their id on the device, without booting.
void PrepareReturningPlayer(const ReturningPlayer& player = {});

// Presses Play. Returns when the scene of level 1 has loaded.
Game& StartAsNewPlayer(Game& game);
// Returns when the lobby has loaded, or level 1 for a player who is still on it. After a Restart,
// `game.Boot().UntilScene("Lobby")` brings the same player back.
Game& StartAsReturningPlayer(Game& game, const ReturningPlayer& player = {});
