/*
 * Supplies the pictures, buttons and sign-in steps that the friends' dialogs have in common. The
 * builders return widgets for the caller to place, while SignInFrom acts at once on the network
 * and Facebook managers.
 */
#include "features/social/social_widgets.h"

#include "analytics/facebook_manager.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "net/network_manager.h"
#include "ui/ui_portrait.h"

Widget FriendlyCrowd(Mascot mood) {
  struct Face {
    const char* sprite;
    Vec2 place;
    float size;
    float degrees;
  };
  // Places are offsets from the crowd's centre. The cat reaches furthest, 228 + 58 = 286, within
  // the half width of 300.
  constexpr Face kFaces[] = {{"avatars/frog", {-205, 75}, 104, 10},
                             {"avatars/panda", {-225, -65}, 116, -7},
                             {"avatars/chick", {205, 80}, 104, -10},
                             {"avatars/cat", {228, -60}, 116, 8}};
  const Widget crowd = Stack(Shining(Portrait(mood, 290), 360)).Size(600, 310);
  for (const auto& [sprite, place, size, degrees] : kFaces) {
    Ref<UIPortrait> portrait;
    const Widget heart = Icon("icons/heart", 46).At(Anchor::kBottomRight, {-8, 8});
    crowd.With(Avatar(size).As(portrait).With(heart).Rotated(degrees).At(Anchor::kCenter, place));
    // The As call above binds the portrait, so its sprite can be set only now.
    portrait->ShowSprite(sprite);
  }
  return crowd;
}

Widget InPlaceOfList(Mascot mood, Wording words) {
  return Column(Portrait(mood, 210), Paragraph(std::move(words))).Gap(14).Pad(20, 0);
}

Widget PermissionRequest(const Handler<>& onAllow) {
  return InPlaceOfList(Mascot::Wave, "Popup_Description_Friends_Permission")
      .With(Button("Button_Allow", Hue::Green, onAllow))
      .Named("Permission");
}

Widget SignInButton(const Handler<>& onTap) {
  return IconButton("glyphs/people", "Button_Social_Login", Hue::Blue, onTap);
}

Widget SignInReward() { return Reward("icons/coin", "+30", 64).At(Anchor::kTopRight, {-10, 4}); }

bool IsSignInRewarded() {
  // An empty fb_uid means that no Facebook account is linked yet.
  return NetworkManager::userInfo()->fb_uid.empty() && GoogleFamilyPolicyManager::IsOver13Age();
}

bool SignInFrom(std::string_view location) {
  // Checked first, so that an offline tap is neither reported nor starts a login.
  if (NetworkManager::IsOffLine()) return false;
  FacebookManager::SendAppEventFBLOGIN(location, 1);
  FacebookManager::Instance()->CallFBLogin();
  // Means that the login was started, not that it succeeded.
  return true;
}
