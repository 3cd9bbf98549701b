// Signing in, and the friends that it brings to the map and to the level's dialogs.
#include "among_friends.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/social/ranking/scroll_friend_rank_view.h"
#include "lobby/levelstart/level_info_popup.h"
#include "lobby/settings/profile_name_popup.h"
#include "puzzle/dialogs/level_fail_popup.h"

namespace {

class Strip : public AmongFriends {
 protected:
  // Reads the strip from rank 1 upward and stops at the first missing rank, so an empty strip
  // gives an empty list.
  std::vector<std::string> Names() {
    std::vector<std::string> names;
    for (int rank = 1; game.IsShown(fmt::format("Friends/Rank{}", rank)); ++rank)
      names.push_back(game.TextOf(fmt::format("Friends/Rank{}/Name", rank)));
    return names;
  }
};

TEST_F(Strip, AGuestGoesFromItsButtonToFriendsAndKeepsNameAndPicture) {
  ArriveAsGuest();
  ChangePlayer([](UserInfo_Jons& player) { player.user_name = "Ada"; });
  OpenLevelStart(game, kLevel).Run(1);
  // A guest has no friends to show, so five computer rivals fill the strip.
  EXPECT_THAT(Names(), testing::UnorderedElementsAre("Elka", "Marlo", "Wilmet", "Tibbs", "Corvin"));
  EXPECT_EQ(game.TextOf("Friends"), "Best scores, with computer rivals");
  EXPECT_EQ(Reported("FB_LOGIN_INDUCEMENT_FUNNEL_M", "Game_Start"), 1);
  game.Tap("FriendsButton");
  UntilOpen("InviteFriendsPopup").Tap("Button_Social_Login");
  EXPECT_TRUE(game.IsShown("LoadingBlocker"));
  game.Tap("SignInSheet/Button_OK");
  UntilOpen("FBLoginSuccessPopup").Tap("Button_OK").Run(2);

  // The name chosen as a guest survives the sign-in.
  EXPECT_EQ(ProfileNamePopup::ShownName(), "Ada");
  EXPECT_TRUE(Client().userPictureDictionary.at(Player().fb_uid));
  EXPECT_EQ(NetworkManager::friendsList().size(), 9);
  EXPECT_TRUE(game.IsShown("FriendPicture"));
  // The start dialog may or may not have come back by itself after the login, so it is opened only
  // if nothing is displayed.
  if (!Id::IsDisplayed()) OpenLevelStart(game, kLevel);
  // friendsList holds nine entries, the player's own among them. The strip shows the eight
  // computer friends in place of the rivals.
  EXPECT_THAT(Names(),
              testing::AllOf(testing::SizeIs(8), testing::Each(testing::EndsWith("(bot)"))));
}

TEST_F(Strip, TheLoginOfferLeadsToTheLevelOrStaysAfterACancel) {
  ArriveAsGuest();
  // This text labels the reports of the login offer, and the last expectation counts by it.
  Globals().FBLoginAppEventString = "After_First";
  Social().loginOutcome = LocalSocialNetwork::LoginOutcome::Cancelled;
  Open(Id::POPUP_FACEBOOKLOGIN, "FBLoginPopup").Tap("Button_Social_Login").Run(1);
  // The offer is still open after the cancelled login, so the button is tapped again without
  // reopening the dialog.
  Social().loginOutcome = LocalSocialNetwork::LoginOutcome::Success;
  SignInAs(game.Tap("Button_Social_Login"), "Ada");
  UntilOpen("FBLoginSuccessPopup").Tap("Button_OK");
  UntilOpen("LevelInfoPopup");
  EXPECT_EQ(Reported("FB_LOGIN_INDUCEMENT_FUNNEL_M", "After_First"), 3);
}

TEST_F(Strip, OnlyTheFirstLoginIsPromisedCoins) {
  for (const bool isFirst : {true, false}) {
    ArriveAsGuest();
    Open(Id::POPUP_FACEBOOKLOGIN, "FBLoginPopup");
    EXPECT_EQ(game.IsShown("FBLoginPopup/Social_Benefit_Coins"), isFirst);
    game.PressBack();
    Open(Id::POPUP_LIFESHOP, "LifeShopPopup");
    EXPECT_EQ(game.IsShown("Button_AskFriends/Reward"), isFirst);
    // In the first round the reward was showing a moment ago, so its disappearance comes from the
    // age alone, and without reopening the shop.
    GoogleFamilyPolicyManager::SaveAge(12);
    EXPECT_FALSE(game.Step().IsShown("Button_AskFriends/Reward")) << "a child may not sign in";
    // Linking the account on the server and restarting turns the second round into a player who
    // has signed in before, for whom neither dialog may promise coins.
    LinkSocialAccountOnServer();
    game.Restart();
  }
}

TEST_F(Strip, SignedInItInvitesWithoutClosingTheDialog) {
  Arrive();
  OpenLevelStart(game, kLevel).Run(1).Tap("FriendsButton");
  AnswerSheet("Button_Send");
  EXPECT_EQ(SentTo("message_invite").size(), 4);
  // The four invitations go out through the sheet while the start dialog stays in place.
  EXPECT_EQ(Id::POPUP_STATE(), Id::POPUP_LEVELINFO);
  game.GoOffline().Tap("FriendsButton");
  // Offline, the notice takes the place of the start dialog, which has to return once the notice
  // is closed.
  UntilOpen("ConnetionPopup").PressBack();
  UntilOpen("LevelInfoPopup");
}

TEST_F(Strip, TheClearDialogComesBackWithoutASecondCredit) {
  ArriveAsGuest();
  PlayLevel(kWins);
  UntilOpen("LevelClearPopup");
  // The whole player is kept as text, so a second credit of any kind would show when the dialog
  // returns. The single game_end shows that the win was not reported twice either.
  const std::string credited = ToJsonText(Player());
  EXPECT_THAT(Names(), testing::Contains("You"));
  game.Tap("FriendsButton");
  UntilOpen("InviteFriendsPopup").PressBack();
  UntilOpen("LevelClearPopup");
  EXPECT_EQ(ToJsonText(Player()), credited);
  EXPECT_THAT(Names(), testing::Contains("You"));
  EXPECT_EQ(Wire().Sent("game_end").size(), 1);
}

TEST_F(Strip, TheFailDialogComesBackAndCountsAFirstFailureOnceMore) {
  ArriveAsGuest();
  PlayLevel(kGoesOn);
  Open(Id::POPUP_LEVELFAIL, "LevelFailPopup");
  for (int visit = 0; visit < 2; ++visit) {
    // The count is 1 at the first showing and 2 after the first return. The second return leaves
    // it at 2.
    EXPECT_EQ(Globals().lastFailedCount, visit + 1);
    game.Tap("FriendsButton");
    UntilOpen("InviteFriendsPopup").PressBack();
    UntilOpen("LevelFailPopup");
  }
  EXPECT_EQ(Names().size(), 5);
  EXPECT_EQ(Globals().lastFailedCount, 2);
}

TEST_F(Strip, AnAnswerAfterTheDialogHasClosedBuildsNothing) {
  Arrive();
  Wire().latencySeconds = 3;
  // The dialog closes before the answer, which takes 3 seconds, and the 4 seconds let it arrive.
  // The popup's node still exists, so rows built too late would be found in it.
  OpenLevelStart(game, kLevel).PressBack().Run(4);
  EXPECT_EQ(LevelInfoPopup::Instance()->node->Find("Rank1"), nullptr);
}

TEST_F(Strip, FriendsWhoCouldNotBeFetchedAreThereAtTheNextOpening) {
  Arrive();
  const auto friendsAtOpening = [this] {
    OpenLevelStart(game, kLevel).Run(3);
    // Counts computer friends only, so the player's own row cannot hide a failed fetch.
    const auto count = std::ranges::count_if(
        Names(), [](const std::string& name) { return name.ends_with("(bot)"); });
    game.PressBack().Run(1);
    return count;
  };
  // Only the ranking fails here. The empty result must not be kept as if the player had no
  // friends, because the next opening has to find them.
  Wire().SetFault(ServerFault::Status500, "game_level_rank");
  EXPECT_EQ(friendsAtOpening(), 0);
  WinLevel(kLevel);
  Wire().SetFault(ServerFault::None);
  EXPECT_GT(friendsAtOpening(), 0);
}

TEST_F(Strip, ALateLoginFillsTheStripThatIsOpen) {
  Arrive();
  Wire().latencySeconds = 2;
  OpenLevelStart(game, kLevel);
  // The dialog is open before the login data is requested, and the shorter latency lets that data
  // come in while the strip is showing.
  Wire().latencySeconds = 0.1;
  Client().proxy.SetGameInitDataAfterSendAuth();
  game.Run(3);
  EXPECT_THAT(Names(), testing::Contains(testing::EndsWith("(bot)")));
}

TEST_F(Strip, TheListButtonLeadsToThePickerInBothScenes) {
  Arrive();
  const auto inviteFrom = [this](Popup& dialog) {
    // The button is built by the test and placed in the given dialog, so the same steps can run in
    // the lobby and in a level.
    ListFBButton::Make().Named("ListButton").At(Anchor::kCenter).AddTo(*dialog.Main);
    game.Step(2).Tap("ListButton");
    UntilOpen("InvitePopup").PressBack();
    // Closing the picker has to bring back the very dialog from which it was opened.
    UntilOpen(dialog.node->name);
  };
  OpenLevelStart(game, kLevel);
  inviteFrom(*LevelInfoPopup::Instance());
  game.PressBack().Run(1);
  PlayLevel(kGoesOn);
  Open(Id::POPUP_LEVELFAIL, "LevelFailPopup");
  inviteFrom(*LevelFailPopup::Instance());
}

}  // namespace
