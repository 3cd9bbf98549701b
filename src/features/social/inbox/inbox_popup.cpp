/*
 * Builds the inbox dialog, fills it from the server and takes messages out as they are dealt with.
 * Each opening runs Reset, and once the player may see messages, GetMessageFromServer leads to
 * LoadMessageList, which copies the shared list and draws the rows. A row calls Confirm or
 * SlideOut, and both end in Remove, which edits the shared list and loads it again. The two
 * dialogs at the end differ in what they require before fetching.
 */
#include "features/social/inbox/inbox_popup.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/services/coppa_gdpr_checker.h"
#include "features/social/inbox/message_item.h"
#include "features/social/inbox/policy_notice.h"
#include "features/social/share/ui_share_button.h"
#include "features/social/social_widgets.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "ui/dynamic_scroll_rect.h"
#include "ui/widgets/push_button.h"

namespace {

constexpr const char* kLoginLocation = "Message_Box";
constexpr float kListHeight = 570;
constexpr float ItemHeightSize = 120;
constexpr float ItemHeightSpacing = 8;
constexpr float kSlideOutTo = -1000;
// Used for both the tween and the timer in SlideOut, so that the message is removed as its row
// arrives.
constexpr float kSlideSeconds = 0.5f;

}  // namespace

void InboxPopup::Build() {
  const Widget list = Stack(RecyclingList(kListHeight).As(dynamicScrollRect),
                            InPlaceOfList(Mascot::Happy, "Popup_Description_Message_Box_Empty")
                                .Named("NoMessages")
                                .As(NoMessageText),
                            InPlaceOfList(Mascot::Wave, "Popup_Description_Message_Box_Guest")
                                .With(SignInButton(&InboxPopup::FBLoginButton).As(FBButton))
                                .As(GuestLoginObject),
                            PermissionRequest(&InboxPopup::OnPermissionOkClick).As(goPermission));
  Panel("Lobby_Button_Inbox", Hue::Blue,
        Column(PolicyNotice::Make().As(policyNotice), Well(list.Stretch()).Pad(0, 10),
               UIShareButton::Make().As(shareButtonScript))
            .Gap(16));
  shareButtonScript->SetAfterSharingAction({this, &InboxPopup::OnAfterSharingAction});
}

// A dialog may be opened again, so the rows and placeholders of the last visit are cleared first.
// InitPopup or LoadMessageList then decides which part appears.
void InboxPopup::Reset(bool isPolicyNoticeDue) {
  Lift({.coins = true, .lives = true});
  policyNotice->InitGDPR(isPolicyNoticeDue);
  dynamicScrollRect->RemoveAllListObjects();
  for (const Ref<Node>& part : {NoMessageText, GuestLoginObject, goPermission})
    part->SetActive(false);
}

void InboxPopup::GetMessageFromServer() {
  goPermission->SetActive(false);
  // Set before the request so that Then ties the answer to this wait; OnClosed ends it. As
  // GetMessageList also reports after a failure, the rows then show the messages already known.
  fetching = ServerWait::BehindDialogs();
  NetworkManager::Instance()->GetMessageList(
      fetching.Then(Action(this, &InboxPopup::LoadMessageList)));
}

void InboxPopup::LoadMessageList() {
  if (!IsOpen()) return;
  messages = NetworkManager::messageList();
  NoMessageText->SetActive(messages.empty());
  dynamicScrollRect->ShowRows<MessageItem>(
      {.maxListCount = static_cast<int>(messages.size()),
       .itemSize = ItemHeightSize,
       .itemSpacing = ItemHeightSpacing,
       .listStartEventOffset = ItemHeightSize},
      {this, [this](MessageItem& row, int index) { row.SetItem(messages.at(index)); }});
}

// Only the local list is emptied; nothing is sent to the server.
void InboxPopup::ClearAllMessageObjects() {
  NetworkManager::messageList().clear();
  LoadMessageList();
}

void InboxPopup::Confirm(int mid) {
  // Only success has an action here. If the server can't confirm, the message stays in the list
  // and its row does not slide.
  NetworkManager::Instance()->GetLifeByMessageForNetwork(mid, {this, [=, this] { SlideOut(mid); }});
}

// Rows are matched by id because they are recycled. A message without a row at the moment is not
// animated, but the timer still removes it.
void InboxPopup::SlideOut(int mid) {
  for (const Ref<Node>& row : dynamicScrollRect->Rows()) {
    if (row->Get<MessageItem>()->Id() == mid)
      TweenAnchorPosX(*row, kSlideOutTo, kSlideSeconds).SetEase(Ease::InQuad).InRealTime();
  }
  // Real time, like the tween, so that the row leaves even when the time scale is 0.
  AfterRealTime(this, kSlideSeconds, [=, this] { Remove(mid); });
}

// Goes by id because the shared list may have been replaced during the slide; an id that is gone
// erases nothing. With messages 7 and 8, Remove(7) redraws one row, and Remove(8) then empties the
// list and closes the dialog.
void InboxPopup::Remove(int mid) {
  std::erase_if(NetworkManager::messageList(),
                [mid](const MessageInfo_Json& message) { return message.mid == mid; });
  LoadMessageList();
  if (NetworkManager::messageList().empty()) Close();
}

void InboxPopup::FBLoginButton() {
  if (!SignInFrom(kLoginLocation)) StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION);
}

void InboxPopup::OnPermissionOkClick() {
  const auto answered = [this](bool isGranted) {
    // The login may be answered after the dialog has closed, hence the second test.
    if (isGranted && IsOpen()) GetMessageFromServer();
  };
  FacebookManager::Instance()->FBLogInWithFriendsPermissions("MessagePopup", {this, answered});
}

void MessagePopup::InitPopup() {
  Reset(!Lobby::IsAcceptedGDPR());
  FacebookManager::HardwareShareAppEvent("0-4. Message Box Popup Opened_Aleady loged in");
  Globals().isShowMesaage = true;
  GetMessageFromServer();
}

void MessagePopup::OnAfterSharingAction(ShareResult result) {
  if (UIShareButton::AsksDialogToClose(result)) Close();
}

// The order of the checks matters: a guest is asked to sign in, a player without the friends
// permission is asked for that, and only the rest fetch messages. The first two leave
// isShowMesaage untouched.
void InGameMessagePopup::InitPopup() {
  Reset(!CoppaGDPRChecker::CheckAcceptPP_Local());
  const FacebookManager& social = *FacebookManager::Instance();
  if (!social.isFBLogin) {
    GuestLoginObject->SetActive(true);
    // The button stays visible to younger players but can't be pressed.
    FBButton->SetInteractable(GoogleFamilyPolicyManager::IsOver13Age());
    FacebookManager::SendAppEventFBLOGIN(kLoginLocation, 0);
  } else if (!social.Permission_User_Friends) {
    goPermission->SetActive(true);
  } else {
    Globals().isShowMesaage = true;
    GetMessageFromServer();
  }
}
