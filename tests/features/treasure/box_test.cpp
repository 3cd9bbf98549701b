/*
 * Wins the last level of a treasure hunt and follows its prize from the box to the player's coins,
 * while answers get lost, are refused or never come. Most tests start from a shared helper that
 * leaves the connection dialog open and nothing paid yet. From there they retry, leave or restart,
 * and then compare the coins in the game, and often those on the server, with one prize and no
 * more.
 */
#include "features/quests/treasure/treasure_reward_popup.h"
#include "features/store/lives/life_manager.h"
#include "hunt.h"
#include "platform/settings_store.h"
#include "support/payments.h"

namespace {

class TreasureBox : public Hunt {
 protected:
  // The fault is set only after the hunt has begun, so it strikes the report of the win and not
  // the start.
  void WinWithoutAnAnswer(ServerFault fault) {
    Begin(5, true);
    // A server may list more levels than the island has.
    NetworkManager::tBoxlevelInfoList().emplace_back().gid = 6;
    // Left over from an earlier hunt.
    Client().SetLocalReward(5);
    Wire().SetFault(fault);
    Win();
    game.Tap("Button_Next");
    UntilOpen(Id::POPUP_TREASURECONNECTION);
    EXPECT_EQ(Player().coin, kCoins);
  }
};

TEST_F(TreasureBox, PaysOnceHoweverOftenTheResultIsSent) {
  WinWithoutAnAnswer(ServerFault::LostReply);
  UntilServerIsIdle(game.Tap("Button_Retry").Run(1));
  UntilOpen(Id::POPUP_TREASURECONNECTION).GoOffline().Run(1).Tap("Button_Retry");
  // By now the server has had the result, but each reply was lost. The last try has to bring the
  // prize without adding it again.
  UntilOpen(Id::POPUP_TREASURECONNECTION).GoOnline().Run(1);
  Wire().SetFault(ServerFault::None);
  game.PressBack().UntilShown("Button_Claim").Run(1).Tap("Button_Claim");
  while (game.IsShown("TreasureRewardPopup/Main")) game.Step();
  EXPECT_TRUE(game.IsShown("LoadingScreen") || game.IsShown("SuccessSharePopup/Switch"))
      << "the board stands bare";
  UntilLobby();
  EXPECT_EQ(Player().coin, kCoins + kPrizeCoins);
  EXPECT_EQ(PlayerOnServer().coin, kCoins + kPrizeCoins);
}

TEST_F(TreasureBox, CanBeLeftShutWithTheLastLevelStillToPlay) {
  WinWithoutAnAnswer(ServerFault::Refusal);
  // The queue, which has to go first, is refused too.
  Queue().AddOfflineData(EnumOfflineDataType::game_start_tbox, {{"gid", 5}});
  UntilServerIsIdle(game.Tap("Button_Retry").Run(1));
  UntilOpen(Id::POPUP_TREASURECONNECTION).Tap("Button_Later");
  UntilLobby();
  Wire().SetFault(ServerFault::None);
  game.Run(1).Tap("TreasureLevel5");
  PressPlay();
  Win();
  game.Tap("Button_Next").UntilShown("Button_Claim");
  EXPECT_EQ(Player().coin, kCoins + kPrizeCoins);
}

TEST_F(TreasureBox, AddsNothingThatTheServersFiguresHoldAlready) {
  const auto renewFigures = [this] {
    // Lives on the stack while the callback points to it, so the wait for its success must end
    // before the lambda returns.
    Outcome claim;
    Client().ReqNotice(ServerCatalogue().notice.front().nid, claim.Either());
    game.Until([&claim] { return claim.successes == 1; });
  };
  const auto claimBox = [this] {
    game.Tap("Button_Next").UntilShown("Button_Claim").Run(1);
    EXPECT_EQ(Player().coin, kCoins + kPrizeCoins);
    EXPECT_EQ(PlayerOnServer().coin, kCoins + kPrizeCoins);
  };
  Begin(5, true);
  Win();
  renewFigures();
  claimBox();

  game.Restart();
  Service<SettingsStore>().DeleteAll();
  // Here the server has booked the win and the game does not know it. The figures fetched later
  // already hold the prize, so winning again may not add a second one.
  WinWithoutAnAnswer(ServerFault::LostReply);
  game.Tap("Button_Later");
  UntilLobby();
  Wire().SetFault(ServerFault::None);
  renewFigures();
  game.Run(1).Tap("TreasureLevel5");
  PressPlay();
  Win();
  claimBox();
}

TEST_F(TreasureBox, AShutOneKeepsTheHuntOpenThroughAnOfflineRestart) {
  WinWithoutAnAnswer(ServerFault::Absent);
  game.Restart().GoOffline().Boot().UntilScene("Lobby");
  ReturnToMap(game);
  EXPECT_EQ(Player().game_level_tbox, 5);
  EXPECT_TRUE(game.IsShown("Treasure"));
}

TEST_F(TreasureBox, HandsOutEveryKindOfPrizeAndBearsBadOnes) {
  Begin(5, true);
  const LifeManager& lives = *LifeManager::Instance();
  const auto open = [this](int level, std::vector<TreasureRewardInfo> prizes) {
    Globals().NowPlayTreasureLevel = level;
    // Puts the prizes in directly, with no level played and no server asked.
    Client().treasureResult = {std::move(prizes)};
    TreasureRewardPopup::Instance()->ShowPopup();
    game.UntilShown("Button_Claim").Run(1);
    std::string first = game.TextOf("TreasureRewardPopup/Prizes");
    game.Tap("Button_Claim").Run(1);
    return first;
  };
  // An amount that is no number counts as 0 and must not stop the prizes behind it.
  EXPECT_EQ(open(5, {{9, "many"}, {14, "1"}, {10, "2"}, {1, "7"}, {15, "1"}}), "x0");
  EXPECT_EQ(Player().coin, kCoins);
  EXPECT_EQ(lives.life, 6);
  EXPECT_EQ(Player().league_honor_point, 7);
  EXPECT_EQ(Player().ItemCount(ItemId::kScissors), 1);
  // 5400 seconds are an hour and a half, shown as whole hours.
  EXPECT_EQ(open(10, {{11, "5400"}, {13, "3600"}}), "1hr");
  // Time runs on while the box is open, hence the margin of 5 seconds.
  EXPECT_NEAR(lives.GetFreeLifeRemainTimeSec(), 5400, 5);
  EXPECT_NEAR(lives.GetBuffRemainTimeSec(LifeManager::Buff::Medal), 3600, 5);
}

}  // namespace
