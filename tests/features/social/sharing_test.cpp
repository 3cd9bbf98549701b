/*
 * Checks when the game offers sharing, where each dialog leads afterwards and how often the reward
 * is paid. ArriveAt restores the level from which sharing is offered, and Share taps a dialog's
 * button and answers the system sheet. The counters behind the offer are also driven directly,
 * without playing levels. Level 30 lies just below the threshold that these tests rely on, and 31
 * just above it.
 */
#include "among_friends.h"
#include "lobby/lobby.h"
#include "lobby/meta_contents_manager.h"
#include "support/server_world.h"

namespace {

class Sharing : public AmongFriends {
 protected:
  // The quiet lobby puts sharing off.
  void ArriveAt(int level) {
    ArriveAsGuest(level);
    // Has to follow the arrival, which would otherwise overwrite it, and takes the value from the
    // server's own options.
    Globals().share_function_popup_level =
        ServerWorld().Option("share_function_popup_level").value();
  }
  static HWShareConditionManager& Triggers() {
    return MetaContentsManager::Instance()->hwShareManager;
  }
  Game& Share(const char* answer) {
    return game.Tap("Button_Share").Run(0.2).Tap(std::string("ShareSheet/") + answer).Run(1);
  }
};

TEST_F(Sharing, AWinOnTheLastMoveIsOfferedOnTheWayToTheLobby) {
  ArriveAt(31);
  PlayLevel(kWins);
  UntilOpen("LevelClearPopup").Tap("Button_Next");
  UntilOpen("SuccessSharePopup");
  EXPECT_EQ(Reported("HARDWARE_SHARE_M", "0-9. Move Zero Success Popup Opened"), 1);
  Share("Button_Cancel");
  // A cancelled sheet leaves the offer open, so the same button can be used again. Only the
  // completed share leads on to the lobby.
  EXPECT_EQ(Id::POPUP_STATE(), Id::POPUP_SUCCESS_SHARE);
  game.Tap("Button_Share").Run(0.2).Tap("ShareSheet/Button_OK").UntilScene("Lobby");
  EXPECT_EQ(Reported("HARDWARE_SHARE_M", "4. Share Completed"), 1);
}

TEST_F(Sharing, RunsCountOnlyBeyondTheFirstLevelsAndATargetOfZeroOffersNone) {
  ArriveAt(30);
  Triggers().ChangeSuccessConditionCount(2);
  const auto winTwice = [] {
    // The target is 2, so two counted wins make a multiple. At level 30 they are not counted; at
    // 31 they are.
    for (int i = 0; i < 2; ++i) Triggers().IncreaseNormalSuccessCount();
    return Triggers().NormalSuccess.IsMultipleOf();
  };
  Triggers().SetNoMoreMoveClear(true);
  EXPECT_FALSE(winTwice());
  EXPECT_FALSE(Triggers().IsNoMoreMoveClear());
  Player().game_level = 31;
  EXPECT_TRUE(winTwice());
  // A target of zero has to answer no, even right after a run that met the earlier target.
  Triggers().ChangeSuccessConditionCount(0);
  EXPECT_FALSE(winTwice());
}

TEST_F(Sharing, TheIntroductionShowsOnceAndOtherDialogsReturnAfterAShare) {
  ArriveAt(31);
  Lobby::Instance()->CheckSharePopup();
  UntilOpen("ShareIntroPopup");
  Share("Button_OK");
  // The second check must open nothing, since the introduction has already been seen.
  Lobby::Instance()->CheckSharePopup();
  ExpectScreenIsFree();

  Open(Id::POPUP_INVITEFRIENDS, "InviteFriendsPopup");
  Share("Button_OK");
  UntilOpen("InviteFriendsPopup").GoOffline().Tap("Button_Share");
  UntilOpen("ConnetionPopup").PressBack();
  ExpectScreenIsFree();
  // Share was tapped three times, but the tap made offline leads to the connection notice and is
  // not reported.
  EXPECT_EQ(Reported("HARDWARE_SHARE_M", "1. Share Button Click"), 2);
}

TEST_F(Sharing, TheRewardIsPaidOnceAndStaysAfterARefusal) {
  ArriveAsGuest();
  const int coins = Player().coin;
  Wire().SetFault(ServerFault::Refusal);
  Open(Id::POPUP_SHAREREWARD, "ShareRewardPopup").Tap("Button_Claim");
  ExpectScreenIsFree();
  Wire().SetFault(ServerFault::None);
  Open(Id::POPUP_SHAREREWARD, "ShareRewardPopup").Tap("Button_Claim").Run(0.5);
  // A second tap on the same dialog must not pay again. The coins rise by 30 once, and the two
  // recorded claims are the refused one and the granted one.
  game.Tap("Button_Claim").Run(2);
  ExpectScreenIsFree();
  EXPECT_EQ(Player().coin, coins + 30);
  EXPECT_EQ(Wire().Sent("set_claim_hwshare").size(), 2);
}

}  // namespace
