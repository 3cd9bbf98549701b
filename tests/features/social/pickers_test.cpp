/*
 * Exercises the dialogs in which friends are ticked to be asked, invited or sent a life. The usual
 * path is to open a picker, change the ticks, tap Send and answer the request sheet; the
 * recipients are then read from the recorded command. Ticks belong to friends and not to rows,
 * which matters because a long list has rows for only part of them. Other tests cut the connection
 * or the permission and check that the player can always get out again.
 */
#include "among_friends.h"
#include "features/social/pickers/picker_popups.h"
#include "ui/dynamic_scroll_rect.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/toggle_button.h"

namespace {

class Pickers : public AmongFriends {
 protected:
  // Arriving in the constructor is possible because the base fixture, with its game, is complete
  // by then.
  Pickers() { Arrive(); }

  bool AreAllTicked() { return game.Get("SelectAll").Get<ToggleButton>()->IsOn(); }
  bool CanSend() { return game.Get("Send").Get<PushButton>()->IsInteractable(); }
  DynamicScrollRect& List() { return *game.Get("List").Get<DynamicScrollRect>(); }
  std::string FirstRow() { return List().GetFirstListItem()->name; }

  void AskAmongACrowd() {
    Open(Id::POPUP_ASKLIFE, "AskLifePopup");
    FB_Friends crowd;
    // The shared name leaves only the ids "0" to "74" to tell the friends apart, so the recipients
    // show whether the order of the reply was kept.
    for (int i = 0; i < 75; ++i) crowd.data.push_back({.name = "Ann", .id = std::to_string(i)});
    AskLifePopup::Instance()->LoadInviteFriensList(crowd);
    game.Step(2);
  }
};

TEST_F(Pickers, AskingFromTheLifeShopBringsOneLifeFromEachFriendADay) {
  game.Tap("LifeUI");
  // Friends are asked twice on the same day, with 252 seconds after each request for the answers.
  // If both requests were answered, the eight friends would send 16 messages, well above the 9
  // allowed below.
  for (const double hoursLater : {0.07, 0.07}) {
    UntilOpen("LifeShopPopup").Tap("Button_AskFriends");
    UntilOpen("AskLifePopup").Tap("Send");
    AnswerSheet("Button_Send");
    game.SkipHours(hoursLater);
  }
  UntilOpen("LifeShopPopup").Tap("Button_Inbox");
  UntilOpen("MessagePopup");
  const auto& messages = NetworkManager::messageList();
  for (int i = 0; i < 8; ++i) EXPECT_GE(MessagesFrom(ComputerFriend(i)), 1);
  // One more may have come unprompted.
  EXPECT_LE(messages.size(), 9);
}

TEST_F(Pickers, TheFirstFiftyOfTheReplyAreAskedAndTheOthersStay) {
  AskAmongACrowd();
  game.Tap("Send");
  AnswerSheet("Button_Send");
  const auto first = SentTo("message_send");
  ASSERT_EQ(first.size(), 50);
  // Ids start at 0, so the fiftieth friend is "49". The remaining 25 can still be ask with a
  // second Send.
  EXPECT_EQ(first.back(), "49");
  game.Tap("Send");
  AnswerSheet("Button_Cancel");
  // The cancelled sheet adds no second command to the one already sent.
  EXPECT_EQ(Wire().Sent("message_send").size(), 1);
  ExpectScreenIsFree();
}

TEST_F(Pickers, SendAndSelectAllFollowFriendsWhoHaveNoRow) {
  AskAmongACrowd();
  // One tap removes the tick of the first friend. The two taps on the far row cancel out, so
  // SelectAll must stay off because of a friend who is scrolled out of view.
  game.Tap(FirstRow());
  List().JumpToIndex(40);
  const std::string far = List().GetListItem(41)->name;
  game.Step(2).Tap(far).Tap(far);
  EXPECT_FALSE(AreAllTicked());

  // The first tap ticks everybody and the second clears them, which leaves nobody to send to.
  game.Tap("SelectAll").Tap("SelectAll");
  EXPECT_FALSE(CanSend());
  // Now only the far friend is ticked. Back at the start, a row is ticked and cleared again, and
  // Send must stay usable for the friend out of view.
  game.Tap(far);
  List().JumpToStart();
  game.Step(2).Tap(FirstRow()).Tap(FirstRow());
  EXPECT_TRUE(CanSend());
  game.Tap("Send");
  AnswerSheet("Button_Send");
  EXPECT_EQ("Friend" + SentTo("message_send").at(0), far);
}

TEST_F(Pickers, InvitedPlayersBecomeFriends) {
  // Four players can be invited and start out ticked, so this tap takes one of them out and three
  // are invited. The life then goes to 8 + 3 = 11 friends, and one row is left to invite.
  Open(Id::POPUP_INVITE, "InvitePopup").Tap("Friend" + ComputerFriend(8).fb_uid).Tap("Send");
  AnswerSheet("Button_Send");
  ExpectScreenIsFree();
  Open(Id::POPUP_SENDLIFE, "SendLifePopup").Tap("Send");
  AnswerSheet("Button_Send");
  EXPECT_EQ(SentTo("message_send").size(), 11);
  EXPECT_EQ(Wire().Sent("message_send").back()["params"]["message_form"], 1);
  ExpectScreenIsFree();
  Open(Id::POPUP_INVITE, "InvitePopup");
  EXPECT_EQ(List().Rows().size(), 1);
}

TEST_F(Pickers, NoFailureLeavesThePlayerStuck) {
  for (const ServerFault fault :
       {ServerFault::Timeout, ServerFault::HtmlPage, ServerFault::Refusal}) {
    Wire().SetFault(fault);
    // The list cannot be filled under these faults, so Send has nobody to reach and Back has to be
    // enough to leave.
    Open(Id::POPUP_SENDLIFE, "SendLifePopup").UntilShown("Nobody").Tap("Send").PressBack();
    ExpectScreenIsFree();
  }
  Wire().SetFault(ServerFault::None);
  Open(Id::POPUP_SENDLIFE, "SendLifePopup").GoOffline().Tap("Send");
  ExpectScreenIsFree();
  game.GoOnline();
  // Unlike the life dialog above, this picker answers a Send made offline with the connection
  // notice, which has to be closed as well.
  Open(Id::POPUP_ASKLIFE, "AskLifePopup").GoOffline().Tap("Send");
  UntilOpen("ConnetionPopup").PressBack();
  ExpectScreenIsFree();
  EXPECT_TRUE(Wire().Sent("message_send").empty());
}

TEST_F(Pickers, GrantingThePermissionFillsTheSameDialog) {
  FacebookManager::Instance()->Permission_User_Friends = false;
  EXPECT_FALSE(Open(Id::POPUP_INVITE, "InvitePopup").IsShown("Send"));
  // The dialog is not opened again; the four rows have to appear in the one that asked for the
  // permission.
  game.Tap("Button_Allow").Run(1);
  EXPECT_EQ(List().Rows().size(), 4);
  EXPECT_EQ(Reported("FB_Add_Friends_Initiated_M", "InviteButton_Lobby"), 1);
}

TEST_F(Pickers, TheDevelopersRequestReachesWhomTheSheetPicks) {
  FacebookManager::Instance()->RequestHeartAppRequest();
  const std::string box = ComputerFriend(0).fb_uid + "/Toggle";
  // The request is made without a picker, so the recipient is chosen in the sheet itself. The
  // friend's answer shows that the choice arrived.
  game.Run(0.5).Get("RequestSheet/" + box).Get<ToggleButton>()->Tap();
  AnswerSheet("Button_Send").SkipHours(0.07);
  EXPECT_EQ(MessagesFrom(ComputerFriend(0)), 1);
}

}  // namespace
