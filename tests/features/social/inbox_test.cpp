/*
 * Follows messages from the server into the inbox, in the lobby and inside a level, and checks
 * what accepting them pays. A test usually arrives, posts a message, opens the dialog and taps a
 * button in the row named after the message id. It then compares the lives, the commands on the
 * wire and the messages left on the server. Posting comes before opening, because the list shows
 * what was fetched. Faults and latency set on the wire show that a gift is neither lost nor paid
 * twice.
 */
#include "among_friends.h"
#include "features/services/coppa_gdpr_checker.h"
#include "features/social/inbox/message_item.h"
#include "platform/configuration.h"
#include "platform/settings_store.h"
#include "ui/dynamic_scroll_rect.h"

namespace {

using testing::ElementsAre;

class Inbox : public AmongFriends {
 protected:
  Game& OpenInbox() {
    game.Tap("Inbox");
    return UntilOpen("MessagePopup");
  }
  // Closing and opening again brings back what the server still holds, which tells a message that
  // was used up from one that was only hidden.
  Game& Reopen() {
    game.Tap("MessagePopup/Close").Run(0.5);
    return OpenInbox();
  }
  // A team mate's life has no social id, so accepting it opens no sheet.
  static UserInfo_Jons TeamMate() { return ComputerFriend(20); }
  DynamicScrollRect& List() { return *game.Get("MessagePopup/List").Get<DynamicScrollRect>(); }
};

TEST_F(Inbox, AGiftAddsOneLifeIsReturnedAndTheLastOneClosesTheInbox) {
  Arrive();
  // Three lives leave room for the gift, so accepting it gives four.
  KeepLives(3);
  const int mid = PostLife(ComputerFriend(0));
  OpenInbox();
  EXPECT_EQ(Reported("HARDWARE_SHARE_M", "0-4. Message Box Popup Opened_Aleady loged in"), 1);
  EXPECT_EQ(game.TextOf(Message(mid)), "Pip (bot)");
  game.Tap(Message(mid, "Accept"));
  AnswerSheet("Button_Send");
  EXPECT_EQ(Lives(), 4);
  EXPECT_THAT(SentTo("message_send"), ElementsAre(ComputerFriend(0).fb_uid));
  ExpectScreenIsFree();
  // 0.07 hours are 252 seconds. After them nothing from this friend is left: the gift is used up
  // and the returned life has brought no new message.
  game.SkipHours(0.07);
  EXPECT_EQ(MessagesFrom(ComputerFriend(0)), 0);
}

TEST_F(Inbox, WithFullOrUnlimitedLivesTheNoticeShowsAndTheGiftWaits) {
  Arrive();
  const int mid = PostLife(ComputerFriend(0));
  OpenInbox();
  // The first round meets full lives. Its last two lines prepare the second, in which there is
  // room for a life but the unlimited time blocks the gift all the same.
  for (int round = 0; round < 2; ++round) {
    game.Tap(Message(mid, "Accept"));
    UntilOpen("LifeFullPopup").Tap("Button_OK");
    EXPECT_TRUE(UntilOpen("MessagePopup").IsShown(Message(mid)));
    KeepLives(2);
    LifeManager::Instance()->GrantUnlimitedLives(600);
  }
  EXPECT_TRUE(Wire().Sent("message_receipt").empty());
}

TEST_F(Inbox, AGiftWhoseReceiptFailedPaysOnlyOnceEvenAfterARestart) {
  ArriveAsGuest();
  KeepLives(1);
  const int mid = PostLife(TeamMate());
  // Only the receipt is refused, so the life is paid, from 1 to 2, while the message stays on the
  // server. Accepting it again must not pay a second time.
  Wire().SetFault(ServerFault::Refusal, "message_receipt");
  OpenInbox().Tap(Message(mid, "Accept")).Run(1);
  Reopen().Tap(Message(mid, "Accept")).Run(1);
  EXPECT_TRUE(game.IsShown(Message(mid)));
  EXPECT_EQ(Lives(), 2);

  // The note that this gift was paid has to outlive the crash. The message can then be accepted
  // and removed while the lives stay at 2.
  game.Crash();
  ArriveAsGuest();
  OpenInbox().Tap(Message(mid, "Accept")).Run(1);
  EXPECT_EQ(Lives(), 2);
  EXPECT_EQ(MessagesFrom(TeamMate()), 0);
}

TEST_F(Inbox, ALateReceiptRemovesTheMessageThatWasPressed) {
  ArriveAsGuest();
  KeepLives(1);
  const int first = PostLife(TeamMate());
  // With the first one this makes 25 messages, more than the 20 rows allowed below, so rows have
  // to be reused while scrolling. The checks count on consecutive ids, from first to first + 24.
  for (int i = 1; i < 25; ++i) PostLife(TeamMate());
  OpenInbox();
  EXPECT_LE(List().Rows().size(), 20);
  // The receipt is still under way when the list jumps to its end, where the pressed row may
  // already show another message. Removal therefore has to go by the message id: 24 remain and the
  // list starts at first + 1.
  Wire().latencySeconds = 2;
  game.Tap(Message(first, "Accept"));
  List().JumpToEnd();
  EXPECT_TRUE(game.Step(2).IsShown(Message(first + 24)));
  game.Run(3);
  ASSERT_EQ(NetworkManager::messageList().size(), 24);
  EXPECT_EQ(NetworkManager::messageList().front().mid, first + 1);
}

TEST_F(Inbox, AMessageOfAnotherKindCannotBeAcceptedInARowThatShowedAGift) {
  ArriveAsGuest();
  KeepLives(1);
  const int mid = PostLife(TeamMate());
  MessageItem& row = *OpenInbox().Get(Message(mid)).Get<MessageItem>();
  // The same row is refilled directly and its press handler called directly, because a hidden
  // Accept button cannot be tapped. The life count would rise if the row still acted on the gift
  // it showed before.
  for (const auto& [type, form] : {std::pair{2, 1}, {3, 1}, {1, 7}}) {
    row.SetItem({.mid = mid, .message_type = type, .message_form = form});
    row.OnPressMessageButton();
    EXPECT_FALSE(game.IsShown(Message(mid, "Accept")));
  }
  EXPECT_EQ(Lives(), 1);
}

TEST_F(Inbox, ACancelledAnswerUsesUpTheRequestButADismissedOneReturns) {
  Arrive();
  const int answered = PostRequest(ComputerFriend(0));
  const int dismissed = PostRequest(ComputerFriend(1));
  // A third message keeps the inbox open once the other two rows are gone, as it closes when the
  // last one leaves.
  PostLife(TeamMate());
  // Back closes the request sheet without an answer. Nothing is sent, yet the request does not
  // return after reopening, while the dismissed one does.
  OpenInbox().Tap(Message(answered, "Accept")).Run(0.2).PressBack().Run(1);
  game.Tap(Message(dismissed, "Dismiss")).Run(1);
  EXPECT_FALSE(game.IsShown(Message(dismissed)));
  EXPECT_TRUE(Wire().Sent("message_send").empty());
  Reopen();
  EXPECT_FALSE(game.IsShown(Message(answered)));
  EXPECT_TRUE(game.IsShown(Message(dismissed)));
}

TEST_F(Inbox, OfflineOrRefusedItKeepsItsListAndPaysNothing) {
  Arrive();
  KeepLives(1);
  const int mid = PostLife(ComputerFriend(0));
  OpenInbox();
  // With no command named, the refusal also meets the fetch on reopening, so the row that is
  // tapped next comes from the list fetched earlier.
  Wire().SetFault(ServerFault::Refusal);
  Reopen().GoOffline().Tap(Message(mid, "Accept"));
  UntilOpen("ConnetionPopup").PressBack();
  UntilOpen("MessagePopup").UntilShown(Message(mid));
  EXPECT_EQ(Lives(), 1);
  // No request may be left marked as running, although the accept was tapped offline.
  EXPECT_FALSE(Client().isNetWorking);
}

TEST_F(Inbox, ClosedBeforeTheServerHasAnsweredItLeavesTheLobbyFree) {
  Arrive();
  Wire().SetFault(ServerFault::Timeout, "message_get");
  game.Tap("Inbox").Run(1);
  EXPECT_TRUE(Client().isNetWorking);
  game.Tap("MessagePopup/Close").Run(0.5);
  ExpectScreenIsFree();
  // The fetch is still open on the wire, so the lobby became free without waiting for it to time
  // out.
  EXPECT_FALSE(Wire().IsIdle());
}

TEST_F(Inbox, TheLobbyPollsEveryTwoMinutesUntilItIsOffline) {
  Arrive();
  Globals().NowPlayLevel = kLevel;
  game.Load("Lobby").Run(1);
  PostLife(ComputerFriend(0));
  // With the second after loading this makes 116 seconds, just short of the poll at 120. Six more
  // pass it.
  game.Run(115);
  EXPECT_TRUE(NetworkManager::messageList().empty());
  game.Run(6);
  EXPECT_EQ(NetworkManager::messageList().size(), 1);
  // 150 seconds offline are sure to contain a poll. The 130 seconds after the return are longer
  // than one interval, so an empty record shows that polling has stopped and not merely been
  // delayed.
  game.GoOffline().Run(150).GoOnline();
  Wire().recorded.clear();
  game.Run(130);
  EXPECT_TRUE(Wire().Sent("message_get").empty());
}

TEST_F(Inbox, InALevelTheLifeShopReturnsAfterTheInboxAndThePicker) {
  Arrive();
  KeepLives(1);
  const int mid = PostLife(TeamMate());
  PlayLevel(kGoesOn);
  // The shop is opened once; the two later waits for it rely on the inbox and the picker bringing
  // it back. The team mate's gift raises the lives from 1 to 2, and the request goes to eight
  // friends.
  Open(Id::POPUP_LIFESHOP, "LifeShopPopup").Tap("Button_Inbox");
  UntilOpen("InGameMessagePopup").Tap(Message(mid, "Accept"));
  UntilOpen("LifeShopPopup").Tap("Button_AskFriends");
  UntilOpen("InGameAskLifePopup").Tap("Send");
  AnswerSheet("Button_Send");
  UntilOpen("LifeShopPopup");
  EXPECT_EQ(Lives(), 2);
  EXPECT_EQ(SentTo("message_send").size(), 8);
}

TEST_F(Inbox, InALevelItWantsALoginAndThePermissionBeforeItFetches) {
  Social().declinesPermissions = true;
  ArriveAsGuest();
  PlayLevel(kGoesOn);
  SignInAs(Open(Id::POPUP_MESSAGE, "InGameMessagePopup").Tap("Button_Social_Login"), "Ada");
  // Signing in from a level leads back to the lobby, so the level has to be entered again for the
  // second half.
  game.UntilScene("Lobby");
  EXPECT_TRUE(FacebookManager::Instance()->isFBLogin);
  UntilOpen("FBLoginSuccessPopup").Tap("Button_OK").Run(1);

  PlayLevel(kGoesOn);
  Wire().recorded.clear();
  // The player is signed in by now but has declined the permission. The first tap is declined
  // again and must fetch nothing; the second is granted and finds an empty inbox.
  Open(Id::POPUP_MESSAGE, "InGameMessagePopup").Tap("Button_Allow").Run(1);
  EXPECT_TRUE(Wire().Sent("message_get").empty());
  Social().declinesPermissions = false;
  EXPECT_TRUE(game.Tap("Button_Allow").Run(1).IsShown("NoMessages"));
  EXPECT_EQ(Reported("FB_Add_Friends_Accepted_M", "MessagePopup"), 1);
}

TEST_F(Inbox, ReadingThePolicyNewsOfflineIsAConsentThatReachesTheServerLater) {
  ArriveAsGuest();
  // Removes the stored consent, so that the policy news is due again.
  Service<SettingsStore>().DeleteKey(CoppaGDPRChecker::SavePPKey);
  PlayLevel(kGoesOn);
  // Without a policy host there is nothing to read, so the button is missing. It appears at the
  // next opening, after the host has been set.
  EXPECT_FALSE(Open(Id::POPUP_MESSAGE, "InGameMessagePopup").IsShown("Button_ReadMore"));
  Service<Configuration>().policyHost = "https://policy.invalid";
  game.PressBack().Run(0.5);
  Open(Id::POPUP_MESSAGE, "InGameMessagePopup").GoOffline().Tap("Button_ReadMore").Step(2);
  // The consent is given offline and kept locally. The 61 seconds online leave time for it to be
  // sent, and it must arrive exactly once.
  game.Tap("Button_PrivacyPolicy").Tap("PolicyNotice/Button_OK").GoOnline().Run(61);
  EXPECT_TRUE(CoppaGDPRChecker::CheckAcceptPP_Local());
  EXPECT_EQ(game.device->openedAddresses.size(), 1);
  EXPECT_EQ(Wire().Sent("set_gdpr").size(), 1);
  EXPECT_EQ(Reported("GDPR_CONFIRMED_M", "Privacy Policy Update Popup URL Closed"), 1);
}

}  // namespace
