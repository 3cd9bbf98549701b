/*
 * Starts a game as a new or a returning player. For a returning one, the server's records and the
 * device's flags are written first and the game boots afterwards, so that its first login already
 * finds a player who matches the device.
 */
#include "support/start.h"

#include "core/local_data_manager.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/services/coppa_gdpr_checker.h"
#include "platform/settings_store.h"
#include "standins/server/offers.h"
#include "support/league_seasons.h"
#include "support/offers.h"
#include "support/server_world.h"

namespace {

// As the stand-in server stores them.
struct Bests {
  std::vector<int> grades;
  std::vector<int> scores;
  RECORD_FIELDS(grades, scores)
};

}  // namespace

void AnswerTitleQuestions() {
  GoogleFamilyPolicyManager::SaveAge(30);
  Service<SettingsStore>().SetInt(CoppaGDPRChecker::SavePPKey, 1);
}

void PrepareReturningPlayer(const ReturningPlayer& wanted) {
  const std::string id = "123456789";
  World& world = ServerWorld();
  UserInfo_Jons player = world.StartAfresh(id);
  // Level 4 means three levels won: three stars, three grades of 1 and three scores of 1000. Level
  // 1 leaves the lists empty.
  const int won = wanted.level - 1;
  player.game_level = wanted.level;
  player.star_point = won;
  player.coin = wanted.coins.value_or(player.coin);
  // Runs after the level, stars and coins are set, so it can override them. The bests below still
  // follow wanted.level.
  if (wanted.change) wanted.change(player);
  world.SavePlayer(player);
  // The parentheses matter: std::vector(3, 1) holds three ones, while braces would make the two
  // elements 3 and 1.
  world.Save(id, "bests", Bests{std::vector(won, 1), std::vector(won, 1000)});
  if (!wanted.meetsOffers) {
    // Moves the next offer as far ahead as the longest wait allows, so that no sale turns up in a
    // test that did not ask for one.
    world.Save(id, OfferRota::kRecord, OfferRota{.nextAt = world.Now() + OfferRota::kLongestWait});
  }

  if (wanted.level > world.Option("piggy_start_level")) MeetPiggyBank();
  AnswerTitleQuestions();
  LocalDataManager::SetBRUID(id);
  LocalDataManager::SetFirstTitleShow(1);
  LocalDataManager::SetFirstPlayData();
  if (wanted.knowsTeams) LocalDataManager::SetTeamTutorialDone();
  LocalDataManager::SetAppEventFirstLaunchFunnel();
  if (wanted.knowsLeagues) SettleIntoLeague();
  // The quests that the server is about to deal are no news to them.
  for (const char* qid : {"q1", "q2", "q3"}) LocalDataManager::SetQuestShow(qid);
}

Game& StartAsNewPlayer(Game& game) {
  AnswerTitleQuestions();
  return game.Boot().UntilShown("Login/Button_Play").Tap("Button_Play").UntilScene("GamePlay");
}

Game& StartAsReturningPlayer(Game& game, const ReturningPlayer& player) {
  PrepareReturningPlayer(player);
  return game.Boot().UntilScene(player.level == 1 ? "GamePlay" : "Lobby");
}
