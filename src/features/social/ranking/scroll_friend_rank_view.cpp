/*
 * Builds the strip below a level's dialog: a title, a sideways row of ranking cards and one
 * button. AddTo hangs the strip and its tray on the dialog. SetLevel then clears old cards, fits
 * the texts and the button to the sign-in state and requests the list, and onGetFriendListComplete
 * turns the answer into cards through AddRow. OnClose clears the completion event of the shared
 * ranking manager. Taps that need another popup go through MakeWayFor, which ListFBButton uses
 * too.
 */
#include "features/social/ranking/scroll_friend_rank_view.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/social/app_requests.h"
#include "features/social/ranking/list_items_friend_rank.h"
#include "net/network_manager.h"
#include "ui/popup.h"
#include "ui/popup_tween.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/scroll_view.h"

namespace {

using Id = POPUP_DEFINE;

// The part of the tray meant to be seen. Its content needs 12 of padding, 30 of title, 4 of gap
// and 156 of cards, 202 in all.
constexpr float kTrayHeight = 206;
// The tray runs on below the screen, so that it has no lower edge.
constexpr float kSkirt = 60;
// How far above the bottom of a short screen the opening animation leaves the strip.
constexpr float kRestOnShortScreen = 69;

// Read anew at each use, so a login is noticed at the next SetLevel or tap.
bool IsSignedIn() { return FacebookManager::Instance()->isFBLogin; }

// Reports nothing when another popup is current. The 0 stands for the button being shown;
// SignInFrom sends 1 for a tap.
void ReportSignInShown() {
  constexpr std::pair<int, const char*> kLocations[] = {{Id::POPUP_LEVELINFO, "Game_Start"},
                                                        {Id::POPUP_LEVELFAIL, "Game_Fail"},
                                                        {Id::POPUP_LEVELCLEAR, "Game_Success"}};
  for (const auto& [id, location] : kLocations) {
    if (Id::POPUP_STATE() == id) FacebookManager::SendAppEventFBLOGIN(location, 0);
  }
}

// The level's dialog comes back afterwards. In a level its own Close would leave the scene.
void MakeWayFor(int otherPopupID, const Node& button) {
  Popup* dialog = button.GetInParents<Popup>();
  // A tap during the dialog's opening or closing animation is dropped, so that it can't start a
  // second change of popups.
  if (!dialog || dialog->isTween) return;
  if (!NetworkManager::IsLobbyScene()) return dialog->StepAsideFor(otherPopupID);
  // The order matters: the popup added last is meant to appear first, with the level's dialog
  // waiting behind it.
  Id::Add(Id::POPUP_LEVELINFO);
  Id::Add(otherPopupID);
  dialog->Close();
}

}  // namespace

ScrollFriendRankView& ScrollFriendRankView::AddTo(Popup& dialog, float lift) {
  dialog.Main->position.y += lift;
  Node& strip = dialog.Switch->AddChild("Friends");
  strip.anchor = Anchor::kBottom;
  dialog.node->Get<PopupTween>()->FriendList = strip;
  auto& view = strip.Add<ScrollFriendRankView>();
  // The tray is set only after the component exists. An OnEnable that runs earlier finds it null,
  // hence the check there.
  view.tray = view.Tray().Inside(Anchor::kBottom).AddTo(strip);
  return view;
}

Widget ScrollFriendRankView::Tray() {
  const Widget face = Column(Icon({}, 64).As(buttonIcon), Outlined({}, 22).Lines(2).As(fbString));
  const Widget button = Tile(Hue::Blue, face.Gap(2))
                            .Pad(8, 8, 8, 16)
                            .Size(116, 146)
                            .Named("FriendsButton")
                            .OnTap(&ScrollFriendRankView::OnPressLevelInfoButton)
                            .As(FBButton);
  // FBButton is bound by the As call above, so this has to come after it. The tile itself serves
  // as the button's background.
  FBButton->background = button.GetNode().Get<Sprite>();
  const Widget cards =
      SideScroll(156, Row().Gap(6).Stretch(false).Align(Anchor::kTopLeft).As(rows));
  return Column(Outlined({}, 22).Height(30).As(caption),
                Row(cards.Grow().As(scroll).With(Spinner().At(Anchor::kCenter).As(IconLoading)),
                    button)
                    .Align(Anchor::kTop)
                    .Gap(10))
      .Gap(4)
      .Align(Anchor::kTop)
      .On("social/tray")
      .Pad(18, 12, 18, 0)
      .Size(kShortScreen.x, kTrayHeight + kSkirt);
}

void ScrollFriendRankView::OnEnable() {
  // On a short screen the strip rests 69 too high, so the tray goes down by 60 + 69 = 129. That
  // leaves it 60 below the edge, as on a long screen, with 206 showing.
  if (tray) tray->position.y = -kSkirt - (Globals().isLongResolution ? 0 : kRestOnShortScreen);
}

void ScrollFriendRankView::SetLevel(int level) {
  RemoveItemList();
  caption->text = Tr("FriendRank_Title");
  fbString->text = Tr(IsSignedIn() ? "Popup_Button_Invite_Friends" : "Popup_Button_FBLogin");
  buttonIcon->name = IsSignedIn() ? "glyphs/invite" : "glyphs/people";
  // Only a signed-in player can lose the button through this setting; a guest keeps it as the way
  // to sign in.
  FBButton->node->SetActive(!IsSignedIn() || Globals().invite_button_enable != 0);
  // A child still sees the button but can't press it.
  FBButton->SetInteractable(GoogleFamilyPolicyManager::IsOver13Age());
  if (!IsSignedIn()) ReportSignInShown();
  IconLoading->SetActive(true);
  // The spinner turned on above runs until the callback hides it.
  if (const auto ranking = GameDataManager::LevelRnakingManager(); ranking && level >= 1)
    ranking->SetFriendList(level, {this, &ScrollFriendRankView::onGetFriendListComplete});
}

void ScrollFriendRankView::OnClose() {
  if (const auto ranking = GameDataManager::LevelRnakingManager()) ranking->ClearOnCompleteEvent();
}

void ScrollFriendRankView::RemoveItemList() {
  for (const auto& row : rows->Children()) {
    // Hidden first, so that an old card is out of sight even if its destruction takes effect
    // later.
    row->SetActive(false);
    row->Destroy();
  }
}

void ScrollFriendRankView::onGetFriendListComplete(const std::vector<GameRank_Json>& listItem) {
  IconLoading->SetActive(false);
  int rank = 0;
  // The place is just the position in the list, starting at 1, so the entries must arrive sorted.
  // Equal scores still get different places.
  for (const GameRank_Json& entry : listItem) AddRow(++rank, entry);
  // A single invented rival is enough to change the title. An empty list keeps the one from
  // SetLevel.
  if (std::ranges::any_of(listItem, ListItemsFriendRank::IsInvented, &GameRank_Json::fb_uid))
    caption->text = Tr("FriendRank_Title_Invented");
  scroll->JumpToStart();
}

void ScrollFriendRankView::AddRow(int rank, const GameRank_Json& entry) {
  // Dereferenced without a check, so the player's own info must be loaded before a list arrives.
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  const UserInfo_Jons* record = NetworkManager::GetUserInfoByFBUid(entry.fb_uid);
  // The player's own record may be missing from an old list of friends.
  if (!record && entry.br_uid == player.br_uid && !entry.fb_uid.empty()) record = &player;
  // Ownership goes by br_uid, since fb_uid is empty for a guest.
  const bool isOwnRecord = record && record->br_uid == player.br_uid;

  auto& row = *ListItemsFriendRank::Make().AddTo(*rows).Get<ListItemsFriendRank>();
  const auto show = [&](const std::string& id, const std::string& name, bool isUser) {
    row.SetItem(rank, id, name, entry.nBestScore, entry.star_point, isUser);
  };
  // The cases are tried in order. An invented rival has no record to look up, so its id doubles as
  // its name.
  if (ListItemsFriendRank::IsInvented(entry.fb_uid)) {
    show(entry.fb_uid, entry.fb_uid, false);
  } else if (entry.fb_uid.empty() && (!record || (isOwnRecord && !IsSignedIn()))) {
    // Reached with an empty fb_uid when there is no record, or when the record is the player's own
    // and nobody is signed in.
    show(ListItemsFriendRank::kGuestId, ListItemsFriendRank::kGuestName, true);
  } else {
    show(entry.fb_uid, record ? record->fname : Tr("FriendRank_Unknown"), isOwnRecord);
  }
}

void ScrollFriendRankView::OnPressLevelInfoButton() {
  // Being offline is tested first, because both signing in and inviting need the network.
  if (NetworkManager::IsOffLine()) return MakeWayFor(Id::POPUP_CONNECTION, *node);
  if (!IsSignedIn()) return MakeWayFor(Id::POPUP_INVITEFRIENDS, *node);
  AppRequests::kInvite.SendTo({});
}

Widget ListFBButton::Make() {
  return IconButton("glyphs/invite", "Popup_Button_Invite_Friends", Hue::Blue,
                    &ListFBButton::OnPressLevelInfoButton)
      .Having<ListFBButton>();
}

// Unlike the strip's button, this one opens the invitation popup when signed in and starts the
// login directly for a guest.
void ListFBButton::OnPressLevelInfoButton() {
  if (NetworkManager::IsOffLine()) return MakeWayFor(Id::POPUP_CONNECTION, *node);
  if (IsSignedIn()) return MakeWayFor(Id::POPUP_INVITE, *node);
  FacebookManager::Instance()->CallFBLogin();
}
