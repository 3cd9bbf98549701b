/*
 * Runs a dialog that lists friends and sends one request to those who are ticked. Opening it
 * either fetches the friends or shows a permission request in their place. The reply fills two
 * lists, the people in shuffled order and their ticks in the order of the reply, which are matched
 * by id. Rows are recycled, so the ticks live in the second list, and ShowSelection has to follow
 * a change to it to keep the controls in step. Sending copies the ticked ids into
 * invitableFriendsUID, which Send and DropRecipients then work from.
 */
#include "features/social/pickers/friend_picker.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_utils.h"
#include "features/social/social_widgets.h"
#include "net/network_manager.h"
#include "ui/dynamic_scroll_rect.h"
#include "ui/widgets/pulse.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/toggle_button.h"

namespace {

using Selection = std::pair<std::string, bool>;

constexpr std::size_t kMostRecipients = 50;
constexpr float kListHeight = 520;
constexpr float ItemHeightSize = 106;
constexpr float ItemHeightSpacing = 8;

bool IsWaitingForNetwork() { return NetworkManager::Instance()->isNetWorking; }

}  // namespace

void FriendPicker::BuildPicker(const Purpose& newPurpose) {
  // Stored first, because IsInviting reads it for the text just below. Fetching, filling the rows
  // and sending read it later as well.
  purpose = newPurpose;
  const char* nobodyText =
      IsInviting() ? "Popup_Description_Nobody_To_Invite" : "Popup_Description_No_Friends";
  const Widget list = Stack(RecyclingList(kListHeight).As(dynamicScrollRect),
                            InPlaceOfList(Mascot::Surprised, nobodyText).Named("Nobody").As(nobody),
                            PermissionRequest(&FriendPicker::OnClickPermissionOK).As(goPermisson));
  const Widget send = Button(purpose.button, Hue::Green, &FriendPicker::OnPressButtonInvite);
  Panel(purpose.title, purpose.hue,
        Column(
            Row(Icon(purpose.icon, 96), Paragraph(purpose.description).Lines(3).Left().Grow()),
            Well(list.Stretch()).Pad(0, 10),
            Row(CheckBox(&FriendPicker::OnToggleSelectAll).Named("SelectAll").As(toggleCheckAll),
                Label("Common_SelectAll").Lines(2).Left().Grow(),
                Stack(send.Named("Send").Width(290).As(buttonInvite)).Having<Pulse>().As(ButtonAni))
                .As(controls))
            .Gap(16));
}

void FriendPicker::InitPopup() {
  nobody->SetActive(false);
  // Emptied before the fetch, so that friends from an earlier opening are not shown while the
  // reply is on its way.
  Clear();
  FetchIfPermitted();
}

void FriendPicker::OnFrame() {
  // A fetch that fails says nothing, except by ending the wait.
  if (IsOpen() && !isTween) {
    // Hidden controls mean that the permission is missing, which must not be mistaken for having
    // no friends.
    nobody->SetActive(invitableFriends.empty() && controls->IsActiveSelf() &&
                      !IsWaitingForNetwork());
  }
}

void FriendPicker::OnClosed() {
  // The dialog may close in the middle of a fetch, so the wait is ended here as well.
  // LoadInviteFriensList ignores a reply that comes after that.
  AppRequests::WaitForFriends().End();
  Clear();
}

void FriendPicker::Clear() {
  dynamicScrollRect->RemoveAllListObjects();
  invitableFriends.clear();
  toggleInvitableFriends.clear();
  ShowSelection();
}

void FriendPicker::FetchIfPermitted() {
  FacebookManager& social = *FacebookManager::Instance();
  controls->SetActive(social.Permission_User_Friends);
  goPermisson->SetActive(!social.Permission_User_Friends);
  if (!social.Permission_User_Friends) return;
  const Callback<const FB_Friends&> load(this, &FriendPicker::LoadInviteFriensList);
  IsInviting() ? social.CallAPI_invitable_friends(load) : social.CallAPI_game_friends(load);
}

void FriendPicker::OnClickPermissionOK() {
  const auto answered = [this](bool isGranted) {
    // The player may have closed the picker before the answer came, and then there is nothing to
    // fill.
    if (isGranted && IsOpen()) FetchIfPermitted();
  };
  FacebookManager::Instance()->FBLogInWithFriendsPermissions(
      NetworkManager::IsLobbyScene() ? purpose.labelInLobby : purpose.labelInGame,
      {this, answered});
}

void FriendPicker::LoadInviteFriensList(const FB_Friends& friendsList) {
  if (!IsOpen()) return;
  Clear();
  for (const FB_Friends_Data& person : friendsList.data) {
    // A repeated id would give two rows that share one tick, since ticks are looked up by id.
    if (std::ranges::count(invitableFriends, person.id, &FB_Friends_Data::id) > 0) continue;
    invitableFriends.push_back(person);
    toggleInvitableFriends.emplace_back(person.id, true);
  }
  // Only the people are shuffled. The ticks keep the order of the reply, which is harmless because
  // nothing matches the two lists by position.
  GameUtils::Shuffle(invitableFriends);
  ShowRows();
}

void FriendPicker::ShowRows() {
  const auto fill = [this](InviteListItem& row, int index) {
    const FB_Friends_Data& person = invitableFriends.at(index);
    // The result is used without a check for the end. That holds because LoadInviteFriensList adds
    // to both lists together and DropRecipients erases from both, so keep them paired.
    const auto selection = std::ranges::find(toggleInvitableFriends, person.id, &Selection::first);
    row.SetItem(person, {this, &FriendPicker::OnToggleChanged}, selection->second, purpose.rows);
  };
  dynamicScrollRect->ShowRows<InviteListItem>(
      {.maxListCount = static_cast<int>(invitableFriends.size()),
       .itemSize = ItemHeightSize,
       .itemSpacing = ItemHeightSpacing,
       .listStartEventOffset = ItemHeightSize},
      {this, fill});
  ShowSelection();
}

// From the whole selection, since most friends of a long list have no row at the moment.
void FriendPicker::ShowSelection() {
  // With two of three friends ticked, the send button works and the select-all box is off. With an
  // empty list any_of is false and all_of is true, so the button is disabled and the box is on.
  const bool isAnyTicked = std::ranges::any_of(toggleInvitableFriends, &Selection::second);
  toggleCheckAll->SetIsOnWithoutNotify(
      std::ranges::all_of(toggleInvitableFriends, &Selection::second));
  buttonInvite->SetInteractable(isAnyTicked);
  ButtonAni->SetEnabled(isAnyTicked);
}

void FriendPicker::OnToggleChanged(const std::string& userID, bool toggle) {
  const auto selection = std::ranges::find(toggleInvitableFriends, userID, &Selection::first);
  if (selection != toggleInvitableFriends.end()) selection->second = toggle;
  ShowSelection();
}

void FriendPicker::OnToggleSelectAll(bool toggle) {
  // During a tween or a wait the tap changes no ticks, and ShowSelection below sets the box back
  // to what the selection says.
  if (!isTween && !IsWaitingForNetwork()) {
    for (Selection& selection : toggleInvitableFriends) selection.second = toggle;
    // Just the existing rows need updating; the others read their tick when they are filled.
    // Setting them without notifying avoids a call of OnToggleChanged for each row.
    for (const Ref<Node>& row : dynamicScrollRect->Rows())
      row->GetInChildren<ToggleButton>()->SetIsOnWithoutNotify(toggle);
  }
  ShowSelection();
}

void FriendPicker::OnPressButtonInvite() {
  // MaySend comes last because an override may act as well as answer: AskLifePicker closes the
  // dialog when there is no connection.
  if (isTween || IsWaitingForNetwork() || !MaySend()) return;
  invitableFriendsUID.clear();
  for (const auto& [id, isTicked] : toggleInvitableFriends) {
    // Goes through the ticks in the order of the reply. Of 70 ticked friends the first 50 are
    // taken, and the other 20 keep their ticks.
    if (isTicked && invitableFriendsUID.size() < kMostRecipients) invitableFriendsUID.push_back(id);
  }
  if (!invitableFriendsUID.empty()) Send();
}

void FriendPicker::Send() {
  purpose.request.SendTo(invitableFriendsUID, {this, &FriendPicker::CallBackAppRequest});
}

// The tick goes along with the person, which keeps the two lists paired for ShowRows. After a
// request to 50 of 70 friends, 20 rows remain for another round; after 50 of 50 the dialog closes.
void FriendPicker::DropRecipients() {
  for (const std::string& id : invitableFriendsUID) {
    std::erase_if(invitableFriends, [&](const FB_Friends_Data& person) { return person.id == id; });
    std::erase_if(toggleInvitableFriends,
                  [&](const Selection& entry) { return entry.first == id; });
  }
  ShowRows();
  if (invitableFriends.empty()) Close();
}
