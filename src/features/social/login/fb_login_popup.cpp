/*
 * Lays out two dialogs, an invitation to sign in and a welcome for after it, and prepares each one
 * when it opens. A tap on the sign-in button reaches LoginButton, which tries to start the sign-in
 * and otherwise closes the dialog and queues the connection popup. The welcome changes no login
 * state, but asks for fresh league data.
 */
#include "features/social/login/fb_login_popup.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/social/social_widgets.h"
#include "net/network_manager.h"
#include "ui/widgets/push_button.h"

namespace {

Widget Benefits() {
  const auto benefit = [](const char* icon, const char* words) {
    return Row(Icon(icon, 64), Label(words).Lines(2).Left().Grow()).Named(words);
  };
  return Well(Column(benefit("icons/heart", "Social_Benefit_Lives"),
                     benefit("icons/trophy_gold", "Social_Benefit_Scores"),
                     benefit("icons/friends", "Social_Benefit_Map"),
                     benefit("icons/coin", "Social_Benefit_Coins").Hidden(!IsSignInRewarded()))
                  .Gap(10));
}

}  // namespace

void FBLoginPopup::Build() {
  Panel("Popup_Title_FBLogin", Hue::Blue,
        Column(FriendlyCrowd(Mascot::Wave), Benefits(),
               SignInButton(&FBLoginPopup::LoginButton).Width(400).As(FBButton)));
}

void FBLoginPopup::InitPopup() {
  // FBButton is bound while Build lays out the panel, so Build has to run before this. When
  // IsOver13Age is false the button stays visible but cannot be pressed.
  FBButton->SetInteractable(GoogleFamilyPolicyManager::IsOver13Age());
  FacebookManager::SendAppEventFBLOGIN(Globals().FBLoginAppEventString, 0);
}

void FBLoginPopup::LoginButton() {
  if (SignInFrom(Globals().FBLoginAppEventString)) {
    // FacebookManager::LoginCallback lowers this flag again when a login fails or is cancelled.
    Globals().isNeedShowGameLevel = true;
  } else if (CloseThen({})) {
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
  }
}

void FBLoginSuccessPopup::Build() {
  Panel("Popup_Title_FBLogin_Success", Hue::Green,
        Column(FriendlyCrowd(Mascot::Cheer), Paragraph("Popup_Description_FBLogin_Success"),
               Button("Button_OK", Hue::Green, &FBLoginSuccessPopup::Close)));
}

// The account may be another player's, with another league.
void FBLoginSuccessPopup::InitPopup() {
  NetworkManager& network = *NetworkManager::Instance();
  // Without includeLeague there is no league to renew. Otherwise the time of the last fetch goes
  // back to zero, so that the former account's league does not pass for a recent one.
  if (!network.includeLeague) return;
  network.renewalRankData = true;
  network.getLeagueDataLastTime = 0;
}
