#include "errands.h"

#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/random.h"
#include "features/leagues/league_tiers.h"
#include "features/store/lives/life_manager.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "standins/server/commands/events/events.h"
#include "standins/server/stand_in_http_client.h"
#include "standins/store/stand_in_store.h"
#include "support/friends.h"
#include "support/league_seasons.h"
#include "support/offers.h"
#include "support/payments.h"
#include "support/quests.h"
#include "support/server_world.h"
#include "support/sign_in.h"
#include "support/teams.h"

namespace {

// Stands where another errand has 5 * 24 hours: next to no wait, yet not the 0 of errands that
// have none.
constexpr double kAtOnce = 0.01;

std::string Me() { return LocalDataManager::GetBRUID(); }

void GiveCoins(Random& random) {
  // The amount is drawn once, when the lambda is made, and is added to what the player has.
  ChangePlayer([coins = random.Int(0, 400)](UserInfo_Jons& player) { player.coin += coins; });
}

// Coins come first, so that a refill may be within the player's means. The lives are counted
// before the loop, since each removal changes the number; with none left, nothing happens.
void SpendLives(Random& random) {
  GiveCoins(random);
  LifeManager& lives = *LifeManager::Instance();
  for (int left = lives.life; left > 0; --left) lives.RemoveOneLife();
}

void FillInbox(Random& random) {
  // An empty stock of lives leaves room for those that the inbox is about to offer.
  SpendLives(random);
  // Each item comes from a different friend, and every third is a request. With 4, friends 3, 1
  // and 0 send a life and friend 2 asks for one.
  for (int left = random.Int(1, 9); left > 0; --left) {
    (left % 3 == 0 ? PostRequest : PostLife)(ComputerFriend(left - 1));
  }
}

void SpoilStore(Random& random) {
  auto& failure = dynamic_cast<StandInStore&>(Service<AppStore>()).purchaseFailure;
  // The setting outlasts an errand, so it is cleared first; otherwise one declined payment would
  // spoil the purchases of later errands too.
  failure.reset();
  if (random.Int(0, 2) == 0) failure = PurchaseFailureReason::PaymentDeclined;
}

// The stand-in holds neither such a sale nor the challenge by itself, but another server may.
void BeginCoinSale(Random& random) {
  ServerCatalogue().coinSaleInfo = {.cont_imgsrc = ServerWorld().PictureAddress("offers/coin_sale"),
                                    .content_value = "50",
                                    .remain_time = random.Int(5, 600)};
  Globals().showNewCoinShop = random.Int(0, 2);
  // The sale has to be in the server's catalogue before this, so that the check has something to
  // find.
  NetworkManager::Instance()->CheckSaleData();
}

void BeginChallenge(Random& random) {
  OpenGiftCardChallenge(ServerWorld(), random.Int(10, 3600), 1);
  // The lobby started before there was a challenge, so its opening steps are repeated here, once
  // the server has one to tell of.
  Lobby::Instance()->AwsChallengeOnStart();
  NetworkManager::Instance()->ReqAmazonChallengeInfo();
  NetworkManager::Instance()->ReqAmazonProductRemainInfo();
  Lobby::Instance()->CheckAWSChallenge();
}

void LeaveTeam(Random& random) {
  // Founding a team costs coins, so the player gets some before looking for a new one.
  GiveCoins(random);
  AskServer(Me(), "set_team_leave");
}

void JoinTeam(Random&) { AskServer(Me(), "set_team_join", {{"team_id", TeamNamed("Acorn Club")}}); }

void LeadTeam(Random& random) {
  LeaveTeam(random);
  // A drawn name, such as Den 417, lets the errand be run again with little risk of meeting a team
  // from an earlier run, which TeamNamed might find instead.
  const std::string name = "Den " + std::to_string(random.Int(0, 1000));
  AskServer(Me(), "set_team_create", TeamFields(name));
  // A second member gives the leader somebody to remove.
  AskServer(AddPerson("Ada"), "set_team_join", {{"team_id", TeamNamed(name)}});
}

void FinishQuests(Random& random) {
  // Makes the ids differ from one run to the next, so that quests claimed before do not stand for
  // the new ones. A mark of 77 gives a77, b77 and c77.
  const std::string mark = std::to_string(random.Next());
  // Two quests are finished, at 9 of 9, and the third stands anywhere. The strings behind c_str
  // last until the end of this statement, so the calls have to stay inside it.
  GiveQuests({MedalQuest(("a" + mark).c_str(), 2, 9, 9), MedalQuest(("b" + mark).c_str(), 3, 9, 9),
              MedalQuest(("c" + mark).c_str(), 4, random.Int(0, 10), 9)},
             random.Int(0, 3));
}

void EarnMedals(Random& random) {
  // The product makes 0 common: whenever the first draw is 0 the player has none, whatever the
  // second one is.
  JoinLeagueOnServer(Tier::kBronze + random.Int(0, 3), random.Int(0, 2) * random.Int(0, 2000));
}

// Five wins in a row take too long and are too rare.
void AdvanceInHunt(Random& random, int moves) {
  ChangePlayer([level = random.Int(2, 6)](UserInfo_Jons& player) {
    // Progress is raised but not lowered: a player at 4 stays there when 2 is drawn and moves up
    // when 5 is.
    if (player.game_level_tbox < level) player.game_level_tbox = level;
  });
  // The caller decides the outcome: 60 moves make winning likely, 2 make it hard.
  for (tBoxGameInfo_Json& level : NetworkManager::tBoxlevelInfoList()) level.moves = moves;
}

void HuntWithoutAnswers(Random& random) {
  AdvanceInHunt(random, 60);
  // The fault is tied to game_end_tbox, so a level can still be started and played, and it is the
  // report of its end that fails. A draw of 0 gives the error status, any other a lost reply.
  const auto fault = random.Int(0, 2) ? ServerFault::LostReply : ServerFault::Status500;
  Service<StandInHttpClient>().SetFault(fault, "game_end_tbox");
}

// Changes the levels in the client's own list. The errands below pass 50 to win and as little as 1
// to lose.
void SetMoves(int moves) {
  for (GameInfo_Json& level : NetworkManager::levelInfoList()) level.moves = moves;
}

// A path that starts with a slash names a control alone, one such as PiggyBankPopup/Buy ties it to
// a dialog, and one that ends in a slash names just the dialog. An errand with nullptr needs no
// preparation, and values left off at the end keep the defaults of Errand.
const Errand kErrands[] = {
    // Lives and shops
    {"buy lives", {"/Button_RefillLives", "/LifeUI"}, 2, SpendLives, 0, 10},
    {"play without lives",
     {"/Button_Play", "/Level", "/Button_OK", "/Button_Watch", "LifeShopPopup/Close"},
     2,
     SpendLives,
     0,
     30},
    {"run out of lives again",
     {"LifeShopPopup/Close", "/Button_GetGame", "/Button_Play", "/Level"},
     50,
     [](Random& random) {
       SpendLives(random);
       // Marks the free life for running out the first time as already given, so that the player
       // meets the shop for lives instead.
       NetworkManager::Instance()->SetEarnFreeLifeForFirstZeroLife();
     },
     0,
     15},
    {"watch videos",
     {"/Button_Continue", "/Button_Watch", "/FreeCoins", "/Common_Free", "/Button_OK", "/LifeUI",
      "/CoinUI"},
     2,
     SpendLives},
    {"buy coins",
     {"/Button_Buy", "/Buy", "/Shop_Button_More", "/FreeCoins", "/Common_Free", "/Button_Watch",
      "/Button_Continue", "/CoinUI"},
     2,
     SpoilStore},
    {"see a sale of coins",
     {"/Button_ToTheShop", "/Button_Buy", "/Buy", "/CoinUI"},
     2,
     BeginCoinSale,
     0,
     20},
    {"take an offer",
     {"/Button_Buy", "/Claim", "/Buy", "/Button_OK", "/Capsule", "/Sale"},
     18,
     [](Random& random) {
       // Any draw but 0 gives the sale; 0 picks among all offers, the sale included, so the sale
       // comes up most.
       BeginOffer(random.Int(0, 2) ? Offer::Sale : static_cast<Offer>(random.Int(0, kOfferCount)));
     },
     kAtOnce,
     60},
    {"break the piggy bank",
     {"/Button_Buy", "PiggyBankPopup/Buy", "/Piggy"},
     17,
     [](Random& random) { FillPiggyBank(random.Int(100, 200)); },
     kAtOnce,
     25},
    {"change the settings",
     {"/Edit", "/Picture", "/NameField", "/Button_Save", "/Button_OK", "OptionPopup_Re/",
      "/Settings"}},

    // Levels
    {"lose a level",
     {"/Button_Play", "/Level", "/VideoBooster", "/Button_Watch", "/Button_Continue",
      "ComtinuePopup/", "/FriendsButton", "/Button_Retry", "/Button_AskFriends", "/Button_Inbox"},
     2,
     [](Random& random) { SetMoves(random.Int(1, 4)); },
     0,
     100},
    {"lose again and again",
     {"ComtinuePopup/Close", "/Button_Retry", "/Button_Play", "/Level"},
     41,
     [](Random&) { SetMoves(1); },
     0,
     120},
    {"win levels",
     {"/Button_Play", "/Button_Next", "/TutorialNext", "/Button_Claim", "/Button_Share", "/Level"},
     2,
     [](Random&) { SetMoves(50); },
     0,
     240},

    // Friends
    {"sign in",
     {"/Button_Social_Login", "/Button_Send", "/Send", "/Button_OK", "/FriendsButton", "/Level"}},
    {"ask for lives",
     {"/Button_Social_Login", "/Button_Send", "/Send", "/Button_AskFriends", "/LifeUI"},
     2,
     SpendLives},
    {"empty the inbox",
     {"/Button_Send", "/Button_Cancel", "/Accept", "/Dismiss", "/Inbox"},
     2,
     FillInbox,
     kAtOnce},
    {"read the rankings", {"/Ranking_", "/SendLife", "/Card", "/Button_Social_Login", "/Ranking"}},

    // Teams
    {"look at the teams", {"/Teams"}, 2, nullptr, 0, 5},
    {"join a team",
     {"/Team_Button_Join", "/Lesson", "/Team1", "/Team2", "/Team7", "/Team8", "/Teams"},
     20,
     LeaveTeam},
    {"found a team",
     {"/Team_Tab_Create", "/Team_Name_Hint", "/Team_Description_Hint", "/Create", "/Lesson",
      "/Teams"},
     20,
     LeaveTeam},
    {"chat",
     {"/Team_Button_AskLife", "/Team_Button_Help", "/Team_Button_Write", "/Send", "/ToInbox",
      "/Teams"},
     20,
     JoinTeam},
    {"change teams",
     {"/Team_Button_Change", "/Team_Button_Join", "/Team_Tab_Search", "/Team_Name_Hint", "/Find",
      "/Team1", "/Team2", "/Team3", "/Teams"},
     20,
     JoinTeam},
    {"lead a team",
     {"/Team_Button_Remove", "/Team_Tab_Members", "/Member", "/Team_Button_Edit", "/Info",
      "/Button_Save", "/Team_Button_Leave", "/Teams"},
     20,
     LeadTeam},

    // Leagues and quests
    {"read the league's table", {"League", "/League"}, 16},
    {"end a season",
     {"/Button_Claim", "LeagueResultPopup/", "/League_Button_Join", "/League"},
     16,
     EarnMedals,
     49},
    {"claim quests",
     {"/Claim", "QeustMoreRewardPopup/", "/Button_Continue", "/Cancel", "/VideoForQuest",
      "/Quests"},
     16,
     FinishQuests},
    {"follow the first quest", {"/Bunny", "/Go", "/Quests"}, 7, nullptr, 0, 15},

    // The hunt
    {"hunt to the box",
     {"/Button_Claim", "/Button_Retry", "/Button_Next", "/Button_Play", "/TutorialNext",
      "/Button_OK", "/TreasureLevel", "/Treasure"},
     46,
     [](Random& random) { AdvanceInHunt(random, 60); },
     0,
     300},
    {"hunt without answers",
     {"/Button_Next", "/Button_Play", "/TutorialNext", "TreasureConnectionPopup/", "/TreasureLevel",
      "/Treasure"},
     46,
     HuntWithoutAnswers,
     0,
     240},
    {"lose the hunt",
     {"TreasureContinuePopup/", "/Button_Retry", "/Button_Play", "/TutorialNext", "/Chest",
      "/TreasureLevel", "/Treasure"},
     46,
     [](Random& random) { AdvanceInHunt(random, 2); },
     0,
     90},

    // Events
    {"draw capsules",
     {"/Capsule", "/FreeDraw", "/Paid", "/Common_Free", "GachaPopup/", "/Gacha"},
     41,
     GiveCoins,
     0,
     60},
    {"look at the events",
     {"/Mission", "/OneClear", "/Notice", "/MoreGames", "/Stages", "/Left", "/Right"}},
    {"stay away for days", {"/Button_Claim"}, 2, nullptr, 5 * 24, 20},
    {"stay away for a week",
     {"/Button_Claim", "/TapToOpen", "/Button_Continue"},
     2,
     nullptr,
     8 * 24},
    {"take up the challenge", {"/EarnReward", "/Challenge"}, 46, BeginChallenge},
};

}  // namespace

// The view points into a constant table that lasts as long as the program, so callers may keep it.
std::span<const Errand> Errands() { return kErrands; }
