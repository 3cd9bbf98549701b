// The gift-card challenge and the costumes, which nothing in the game starts.
#include "event_game.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "lobby/lobby.h"
#include "standins/server/commands/events/events.h"
#include "support/server_world.h"

namespace {

constexpr const char* kClaim = "set_ev_amazon_reward";

// The server opens the challenge for 3600 seconds with a stock of 2. The lobby is then started on
// it by hand and the client asks for its data, since the first check shows that a normal start
// brings up neither feature.
class GiftCards : public EventGame {
 protected:
  GiftCards() {
    Start({.level = 80});
    UntilScreenIsFree();
    EXPECT_FALSE(game.IsShown("Challenge") || game.IsShown("Costumes"));
    OpenGiftCardChallenge(ServerWorld(), 3600, 2);
    Lobby::Instance()->AwsChallengeOnStart();
    Client().ReqAmazonChallengeInfo();
    Client().ReqAmazonProductRemainInfo();
    UntilDialog(Id::POPUP_AWS_CHALLENGE_INFO).Tap("Button_OK").Run(0.5);
  }

  // Waits for the server to finish, so that the tests see the outcome of the claim and not a
  // request on its way.
  void Check() {
    Lobby::Instance()->CheckAWSChallenge();
    UntilServerIsIdle(game);
  }
};

TEST_F(GiftCards, AGoalThatIsReachedEarnsItsCardOnceUntilTheTimeIsUp) {
  Check();
  UntilDialog(Id::POPUP_AWS_CHALLENGE_REWARD).Tap("EarnReward").Run(0.5);
  EXPECT_THAT(game.device->openedAddresses, testing::ElementsAre(testing::EndsWith("level50")));
  // The goal is already claimed, so this check must send no second request.
  Check();
  EXPECT_EQ(Wire().Sent(kClaim).size(), 1u);

  game.Tap("Challenge").Run(1);
  EXPECT_EQ(game.TextOf("level50/Bar"), "50/50");
  // A player at level 80 has completed 79.
  EXPECT_EQ(game.TextOf("level150/Bar"), "79/150");
  game.Tap("level150/Challenge_Go");
  UntilDialog(Id::POPUP_LEVELINFO);
  // One hour is the full 3600 seconds of the challenge.
  game.SkipHours(1).Run(2);
  EXPECT_FALSE(game.IsShown("Challenge"));
}

TEST_F(GiftCards, OnlyARefusalEndsAGoalAndNoFailureHoldsTheMap) {
  // The order matters: an absent server leaves the stock at 2 and the goal open for another claim,
  // while the refusal sets it to 0 for good.
  for (const auto [fault, stock] : {std::pair{ServerFault::Absent, 2}, {ServerFault::Refusal, 0}}) {
    Wire().SetFault(fault, kClaim);
    Check();
    EXPECT_EQ(Globals().awsChallengeReamin->level30_remain.Get(), stock);
    EXPECT_FALSE(Globals().NeedToRewardPopup);
  }
  EXPECT_EQ(game.Tap("Challenge").Run(1).TextOf("level50/Bar"), "Challenge ended");
}

TEST_F(GiftCards, ALinkThatIsNoWebAddressIsNotTaken) {
  // Replaces the server's own handler, so the claim succeeds but its answer carries a file
  // address.
  ServerWorld().commands.handlers[kClaim] = [](Call& call) {
    call.answer["reward_notification_url"] = "file:///etc/passwd";
  };
  Check();
  game.Run(1);
  EXPECT_FALSE(Id::IsDisplayed());
}

TEST(Costumes, OneIsWornAtATimeAndComesFirst) {
  Game game;
  CostumeInfo costumes{
      .specCostume = {{.iid = 30}, {.iid = 31, .require_card = 5}, {.iid = 32}, {.iid = 33}},
      .myCostumeList = {{31, 2}, {33, 1}, {30, 1}}};
  EXPECT_EQ(CostumeInfo::GetCurrentCostumeIID(), 30);
  // Putting on 30 twice is allowed; 32 is missing from the player's list and is refused.
  for (const int iid : {33, 30, 30}) EXPECT_TRUE(costumes.WearingInfoUpdate(iid));
  EXPECT_FALSE(costumes.WearingInfoUpdate(32));
  // The worn 30 leads, and 32, which the player does not have, comes last.
  EXPECT_THAT(costumes.SortCardID(), testing::ElementsAre(30, 33, 31, 32));
  costumes.WearingInfoUpdate(31);
  EXPECT_EQ(CostumeInfo::GetCurrentCostumeIID(), 31);
  // Putting on 31 must have taken off 30.
  EXPECT_EQ(std::ranges::count(costumes.myCostumeList, 1, &MyCostuemInfo::is_wear), 1);
}

}  // namespace
