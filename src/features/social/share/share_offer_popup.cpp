/*
 * Gives two dialogs a common body with a sign-in button and a share button. BuildOffer lays it
 * out, and ShowOffer reports each opening and refreshes the sign-in button. The derived dialogs
 * supply words and picture and decide what follows a share: one closes on every result, the other
 * on selected ones.
 */
#include "features/social/share/share_offer_popup.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/social/share/native_share_manager.h"
#include "features/social/share/ui_share_button.h"
#include "features/social/social_widgets.h"
#include "ui/widgets/push_button.h"

void ShareOfferPopup::BuildOffer(Wording title, Widget picture, Wording description) {
  constexpr float kButtonWidth = 420;
  Panel(std::move(title), Hue::Blue,
        Column(picture, Paragraph(std::move(description)),
               Column(SignInButton(&ShareOfferPopup::LoginButton).Width(kButtonWidth).As(FBButton),
                      UIShareButton::Make().Width(kButtonWidth).As(shareButtonScript))
                   .Gap(14)));
  // Has to follow Panel, whose layout binds shareButtonScript.
  shareButtonScript->SetAfterSharingAction({this, &ShareOfferPopup::OnAfterSharingAction});
}

void ShareOfferPopup::ShowOffer(std::string_view funnelStep) {
  FacebookManager::HardwareShareAppEvent(funnelStep);
  FBButton->node->SetActive(!FacebookManager::Instance()->isFBLogin);
  FBButton->SetInteractable(GoogleFamilyPolicyManager::IsOver13Age());
}

void ShareOfferPopup::LoginButton() {
  // SignInFrom returns false only when offline. The connection notice is then added, provided that
  // CloseThen accepts the closing.
  if (!SignInFrom(Globals().FBLoginAppEventString) && CloseThen({}))
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
}

void ShareIntroPopup::Build() {
  BuildOffer("Popup_Title_Share_Function_Introduce", Image(NativeShareManager::kPostcard),
             "Popup_Description_Share_Function_Introduce");
}

void InviteFriendsPopup::Build() {
  BuildOffer("Popup_Title_Invite_Friends", FriendlyCrowd(Mascot::Wave),
             "Popup_Description_Invite_Friends_Guest");
}

void InviteFriendsPopup::OnAfterSharingAction(ShareResult result) {
  // After a result such as Fail the dialog stays open, so the player can try again.
  if (UIShareButton::AsksDialogToClose(result)) Close();
}
