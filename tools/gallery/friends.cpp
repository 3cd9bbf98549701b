/*
 * Shows the social dialogs to a guest or to a player with friends, which decides what most of them
 * contain. AsGuest and AmongFriends are the usual starting points: both end in a quiet lobby at
 * level 20, and the longer openers build on them by filling the inbox, taking a permission away or
 * tapping on to the next sheet. The sharing dialogs for remarkable results skip all that and open
 * in the empty scene. Sign-in has to come before the lobby, and changes to what it sets up have to
 * come after it.
 */
#include "support/friends.h"

#include <nlohmann/json.hpp>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "features/services/coppa_gdpr_checker.h"
#include "features/social/inbox/inbox_popup.h"
#include "features/social/login/fb_login_popup.h"
#include "features/social/pickers/picker_popups.h"
#include "features/social/share/share_offer_popup.h"
#include "features/social/share/share_reward_popup.h"
#include "features/social/share/success_share_popup.h"
#include "gallery.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "platform/settings_store.h"
#include "standins/social/request_sheet.h"
#include "support/quiet_lobby.h"
#include "support/start.h"
#include "ui/locale_manager.h"

namespace {

using ShareType = SuccessSharePopup::ShareType;

// A guest has to answer the title's questions before the lobby can open; the openers with friends
// sign in at this point instead.
template <class Dialog>
void AsGuest(Game& game) {
  AnswerTitleQuestions();
  OpenQuietLobby(game, 20);
  Show<Dialog>(game);
}

void AmongFriends(Game& game) {
  SignInToSocialNetwork(game);
  OpenQuietLobby(game, 20);
}

template <class Dialog>
void SignedIn(Game& game) {
  AmongFriends(game);
  Show<Dialog>(game);
}

// Stops with the name typed but not confirmed, so that the sheet is still open for the picture.
void SigningIn(Game& game) {
  AsGuest<FBLoginPopup>(game);
  game.Run(1).Tap("Button_Social_Login").UntilShown("SignInSheet").Step().Type("Robin");
}

// Mixes both kinds of message: friends 1 and 4 send requests (1 % 3 and 4 % 3 are 1), while 0, 2,
// 3, 5 and 6 send lives.
void FillInbox(Game& game) {
  AmongFriends(game);
  for (int i = 0; i < 7; ++i)
    i % 3 == 1 ? PostRequest(ComputerFriend(i)) : PostLife(ComputerFriend(i));
}

void FullInbox(Game& game) {
  FillInbox(game);
  Show<MessagePopup>(game);
}

void PolicyNews(Game& game) {
  FillInbox(game);
  // Names under .invalid are reserved and never resolve, so no real policy page can be reached.
  // The host is set and the saved key deleted before the dialog opens, since it is to open on that
  // state.
  Service<Configuration>().policyHost = "https://policy.invalid";
  Service<SettingsStore>().DeleteKey(CoppaGDPRChecker::SavePPKey);
  Show<InGameMessagePopup>(game);
}

void PolicyInformation(Game& game) {
  PolicyNews(game);
  game.Run(1).Tap("Button_ReadMore");
}

// The permission is withdrawn after AmongFriends, because signing in first could otherwise grant
// it again.
void WithoutPermission(Game& game) {
  AmongFriends(game);
  FacebookManager::Instance()->Permission_User_Friends = false;
  Show<AskLifePopup>(game);
}

void Asking(Game& game) {
  SignedIn<AskLifePopup>(game);
  game.Run(1).Tap("AskLifePopup/Send");
}

// Opens the request sheet directly, without the dialog that normally leads to it, to get far more
// recipients than the other exhibits have.
void AskingACrowd(Game& game) {
  AmongFriends(game);
  SocialRequest request{.title = Tr("Popup_Title_Message_Box_Life_Reques_Api_Script"),
                        .message = Tr("Popup_Description_Message_Box_Life_Reques_Api_Script")};
  Json people = Json::array();
  for (int i = 0; i < 50; ++i) {
    request.recipients.push_back(std::to_string(i));
    // The id just added to the request is used again here, so that each recipient has a matching
    // name. The two pairs become one JSON object in the array.
    people.push_back({{"id", request.recipients.back()}, {"name", ComputerFriend(i).name}});
  }
  RequestSheet::Show(request, {}).AddPeople({.rawResult = DumpJson({{"data", people}})}, true);
}

// OpenQuietLobby returns the game, so the lobby is up before the level start opens on top of it.
void Strip(Game& game) {
  SignInToSocialNetwork(game);
  OpenLevelStart(OpenQuietLobby(game, 20), 4);
}

void Inviting(Game& game) {
  Strip(game);
  game.Run(1).Tap("FriendsButton");
}

// A template, because an exhibit holds a plain function pointer and cannot carry the type along as
// a captured value.
template <ShareType kType>
void Remarkable(Game& /*game*/) {
  SuccessSharePopup::Instance()->ShowPopup(kType, 10, {});
}

void Sharing(Game& game) {
  Remarkable<ShareType::NO_MORE_MOVE>(game);
  game.Run(1).Tap("Button_Share");
}

// MessagePopup-Empty has no messages because AsGuest, unlike FillInbox, posts none.
const GalleryRoom kRoom{
    {"FBLoginPopup", AsGuest<FBLoginPopup>},
    {"SignInSheet", SigningIn},
    {"FBLoginSuccessPopup", SignedIn<FBLoginSuccessPopup>},
    {"FriendsOnMap", AmongFriends},
    {"FriendsStrip", Strip},
    {"MessagePopup", FullInbox},
    {"MessagePopup-Empty", AsGuest<MessagePopup>},
    {"InGameMessagePopup-Guest", AsGuest<InGameMessagePopup>},
    {"InGameMessagePopup-Policy", PolicyNews},
    {"InGameMessagePopup-PolicyRead", PolicyInformation},
    {"AskLifePopup", SignedIn<AskLifePopup>, 2},
    {"AskLifePopup-Permission", WithoutPermission},
    {"SendLifePopup", SignedIn<SendLifePopup>, 2},
    {"InvitePopup", SignedIn<InvitePopup>, 2},
    {"InviteFriendsPopup", AsGuest<InviteFriendsPopup>},
    {"RequestSheet", Asking},
    {"RequestSheet-Crowd", AskingACrowd},
    {"RequestSheet-Picking", Inviting},
    {"ShareIntroPopup", AsGuest<ShareIntroPopup>},
    {"ShareRewardPopup", AsGuest<ShareRewardPopup>},
    {"SuccessSharePopup-Streak", Remarkable<ShareType::CONTINUOUS_SUCCESS>},
    {"SuccessSharePopup-Comeback", Remarkable<ShareType::CONTINUOUS_FAIL>},
    {"SuccessSharePopup-LastMove", Remarkable<ShareType::NO_MORE_MOVE>},
    {"ShareSheet", Sharing},
    {"AskMovePopup", Show<AskMovePopup>},
    {"SendMovePopup", Show<SendMovePopup>},
};

}  // namespace
