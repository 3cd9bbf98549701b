/*
 * Builds the player on the server first, feature by feature, then boots the game and clears the
 * dialogs that greet them. The player must be prepared before the commands, which run under their
 * id.
 */
#include "support/veteran.h"

#include "core/local_data_manager.h"
#include "core/records/user_records.h"
#include "support/friends.h"
#include "support/offers.h"
#include "support/sign_in.h"
#include "support/start.h"
#include "support/teams.h"
#include "support/wayfinder.h"

Game& StartAsVeteran(Game& game) {
  constexpr int kHoursUntilHatsAreOn = 3 * 24;
  // The clock moves before the sale begins and the lives are posted, so these three days do not
  // count against them.
  game.SkipHours(kHoursUntilHatsAreOn);
  PrepareReturningPlayer({.level = kVeteranLevel, .coins = 1000});
  const std::string id = LocalDataManager::GetBRUID();
  AskServer(id, "set_team_join", {{"team_id", TeamNamed("Acorn Club")}});
  AskServer(id, "get_dulcie_happiness");
  AskServer(id, "set_dulcie_happiness_start");
  AskServer(id, "set_gacha", {{"flag", 0}});
  BeginOffer(Offer::Sale);
  FillPiggyBank(150);
  PostLife(ComputerFriend(0));
  PostRequest(ComputerFriend(1));
  SignInToSocialNetwork(game);
  UntilServerIsIdle(game.Boot().UntilScene("Lobby").Run(2));
  ReturnToMap(game);
  return game;
}
