/*
 * Lists the rewards as a table, each row with a player to start from, a way to make the reward
 * due, and the taps that collect it. The helpers above the table act on the running game and its
 * server: those that earn are called once during preparation, and those that tell whether a reward
 * is due are asked again at each look. Rows that end after the step count have no entrances and
 * count as never due, so their dialogs must come up by themselves.
 */
#include "rewards.h"

#include <algorithm>

#include "core/local_data_manager.h"
#include "features/leagues/league_tiers.h"
#include "features/quests/quest.h"
#include "features/store/lives/life_manager.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "support/friends.h"
#include "support/league_seasons.h"
#include "support/offers.h"
#include "support/quests.h"
#include "support/sign_in.h"
#include "support/teams.h"

namespace {

// In hours, the unit of hoursAway. The season's 2 * kDay + 1 is 49 hours.
constexpr int kDay = 24;
// Used both to fill the bank and to tell that it has not been paid out yet, so the two have to
// agree.
constexpr int kBankCoins = 120;

// The first button that can be tapped is taken, so a completed sale and an open payment sheet are
// dealt with before another slot is bought.
const std::vector<const char*> kSaleButtons{"EventSaleCompletePopup/Button_OK",
                                            "PaymentSheet/Button_Buy", "Slot1/Buy", "Slot2/Buy",
                                            "Slot3/Buy"};

// Both quests are finished and the count stands two claims short of the gift, so claiming the two
// makes the gift due as well.
void FinishQuests() {
  GiveQuests({MedalQuest("a", 2, 9, 9), MedalQuest("b", 3, 9, 9)}, kClaimsForGift - 2);
}

// The gift counts as due on its own, even when no finished quest is left in the list.
bool IsQuestFinished() {
  return NetworkManager::questExtraInfo().extraGoalProcess >= kClaimsForGift ||
         std::ranges::any_of(NetworkManager::questInfoList(), [](const QuestInfo_Json& quest) {
           return quest.process_value >= quest.q_goal_num;
         });
}

void BeginSale() { BeginOffer(Offer::Sale); }

// Stays true after the event has ended for as long as its reward is still owed.
bool IsSaleDue() {
  return EventSaleManager::Instance()->IsEventOn() || EventSaleManager::Instance()->NeedToReward();
}

void FillBank() {
  MeetPiggyBank();
  FillPiggyBank(kBankCoins);
}

// Starts the mission on the server first and raises the level by ten afterwards, so that the
// levels count as progress made since the start.
void ReachAllGifts() {
  AskServer(LocalDataManager::GetBRUID(), "get_dulcie_happiness");
  AskServer(LocalDataManager::GetBRUID(), "set_dulcie_happiness_start");
  ChangePlayer([](UserInfo_Jons& player) { player.game_level += 10; });
}

// Spends four lives against three gifts. A player with five is left with one, and accepting all
// three gifts brings them to four, where the row's test for being due turns false.
void ReceiveLives() {
  for (int gift = 0; gift < 3; ++gift) {
    PostLife(ComputerFriend(gift));
    LifeManager::Instance()->RemoveOneLife();
  }
  LifeManager::Instance()->RemoveOneLife();
}

// Goes all the way to zero, because the free lives are due only to a player who has none.
void SpendLives() {
  while (LifeManager::Instance()->life > 0) LifeManager::Instance()->RemoveOneLife();
}

// Values stand in the order of Reward's fields. The name is the key under which results are
// gathered, so each must differ. The command is matched as part of a request's text, so a short
// one such as buy_ covers several commands. The two sale rows differ only in name and command,
// which moves the counted steps and the lost reply from the purchase to the draw. The hunt starts
// at level 4 and is due through level 5, so it takes two wins.
const Reward kRewards[] = {
    {"quests",
     {.level = 18},
     FinishQuests,
     0,
     {"QuestGift/Claim", "Slot1/Claim", "Slot2/Claim", "QeustMoreRewardPopup/Close"},
     "_claim",
     7,
     {"Quests"},
     IsQuestFinished},
    {"doubled quest",
     {.level = 18},
     [] { GiveQuests({MedalQuest("a", 2, 9, 9)}); },
     0,
     {"AdCard/Button_Continue", "QeustMoreRewardPopup/Button_WatchVideo", "Slot1/Claim"},
     "quest_claim",
     5,
     {"Quests"},
     IsQuestFinished},
    {"capsules",
     {.level = 60, .coins = 75},
     [] {},
     0,
     {"Info/Button_OK", "LastTutorial/Button_OK", "FreeDraw"},
     "set_gacha",
     11,
     {"Paid", "Gacha"},
     [] { return NetworkManager::userInfo()->coin > 0; }},
    {"mission",
     {.level = 28},
     ReachAllGifts,
     0,
     {"GiftReveal/Button_Claim"},
     "set_dulcie_happiness_reward",
     6},
    {"hunt",
     {.level = 60},
     [] { ChangePlayer([](UserInfo_Jons& player) { player.game_level_tbox = 4; }); },
     0,
     {"TreasureRewardPopup/Button_Claim", "LevelTreasureClearPopup/Button_Next", "TutorialNext",
      "TreasureConnectionPopup/Button_Later", "TreasureEndPopup/Button_OK"},
     "game_end_tbox",
     9,
     {"TreasureBoxLevelInfoPopup/Button_Play", "Treasure"},
     [] { return NetworkManager::userInfo()->game_level_tbox <= 5; }},
    {"season",
     {.level = 18},
     [] { JoinLeagueOnServer(Tier::kBronze, 5000); },
     2 * kDay + 1,
     {"LeagueRewardPopup/Button_Claim", "LeagueResultPopup/Button_OK", "League_Button_Join"},
     "league_check_reward",
     3},
    {"days away",
     {.level = 10},
     [] {},
     5 * kDay,
     {"WelcomeBackPopup/Button_Claim"},
     "set_ev_welcomeback_reward",
     2},
    {"week away",
     {.level = 10},
     [] {},
     8 * kDay,
     {"GiftReveal/Button_Claim", "TapToOpen"},
     "set_claim_dormant",
     3},
    {"gifts of lives",
     {.level = 10},
     ReceiveLives,
     0,
     {"MessagePopup/Accept"},
     "message_receipt",
     6,
     {"Inbox"},
     [] { return LifeManager::Instance()->life < 4; }},
    {"first free lives",
     {.level = 10},
     SpendLives,
     0,
     {"FreeLifePopup/Button_OK"},
     "set_life_once",
     3,
     {"LevelInfoPopup/Button_Play", "Level10"},
     [] {
       // Both halves are needed: the lives must be gone, and the one-time gift must not have been
       // received yet.
       return LifeManager::Instance()->life == 0 &&
              !NetworkManager::Instance()->IsEarnFreeLifeForFirstZeroLife();
     }},
    {"coin bonus",
     {.level = 18},
     [] { BeginOffer(Offer::CoinBonus); },
     0,
     {"OptimoveTargetingPopup/Claim"},
     "set_ev_optimove_bonus",
     2},
    {"life bonus",
     {.level = 18},
     [] { BeginOffer(Offer::LifeBonus); },
     0,
     {"OptimoveTargetingPopup/Claim"},
     "set_ev_optimove_bonus",
     2},
    {"sale packages", {.level = 18}, BeginSale, 0, kSaleButtons, "buy_", 9, {"Sale"}, IsSaleDue},
    {"sale draw", {.level = 18}, BeginSale, 0, kSaleButtons, "set_gacha", 9, {"Sale"}, IsSaleDue},
    {"piggy bank",
     {.level = 18},
     FillBank,
     0,
     {"PaymentSheet/Button_Buy", "PiggyBankPopup/Buy"},
     "buy_package",
     4,
     {"Piggy"},
     [] { return MetaContentsManager::Instance()->piggyBank->SavedCoin() == kBankCoins; }},
    {"notices",
     {.level = 18},
     [] {},
     0,
     {"NoticePopup/Button_OK", "Notice"},
     "set_notice_reward",
     3},
};

}  // namespace

// The table lives as long as the program, so callers may keep references to its rows.
std::span<const Reward> Rewards() { return kRewards; }
