/*
 * Lays out a settings dialog and answers the taps on it. Build creates the widgets and binds the
 * member references, which InitPopup then fills with the player's current data. A switch tap
 * arrives through the base class, which stores the value before it calls OnFlipped; the other
 * buttons go straight to their handlers here. ShowProfile is also handed to the name and picture
 * dialogs as a callback, so it must be fit to run again while the settings are open.
 */
#include "lobby/settings/option_popup_re.h"

#include "analytics/facebook_manager.h"
#include "engine/tween.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/services/customer_support_manager.h"
#include "features/services/review/store_page.h"
#include "lobby/settings/profile_name_popup.h"
#include "lobby/settings/profile_picture_popup.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "platform/device.h"
#include "ui/ui_portrait.h"
#include "ui/widgets/push_button.h"

namespace {

constexpr float kFadeSeconds = 0.5f;

}  // namespace

// Sends one event of five fields, in which only the topic's own field has a value and the others
// say NOT. The enumerator is the index, so Effects, which is 2, with OFF gives NOT, NOT, OFF, NOT,
// NOT. A new topic needs a larger array and one more argument in the event, in the same order.
void OptionPopup_Re::Report(Topic topic, std::string_view value) {
  std::array<std::string_view, 5> fields;
  fields.fill("NOT");
  fields[static_cast<std::size_t>(topic)] = value;
  std::apply(FacebookManager::SendAppEventOptionPopup, fields);
}

void OptionPopup_Re::Build() {
  const Widget ids =
      Column(Caption().As(BR_UidText), Caption().As(FB_UidText)).Gap(0).Stretch(false);
  // The social button has no caption here: FaceBookText is bound to the same widget, and
  // ShowSocialCaption writes it on opening. The confirmation tile is attached to the panel itself,
  // outside the column, so showing it does not move the rows.
  Panel("Popup_Title_Settings", Hue::Blue,
        Column(Profile(), Switches(),
               Row(IconButton("glyphs/globe", "Button_Language", Hue::Orange,
                              &OptionPopup_Re::OnLanguageButtonClick)
                       .Grow(),
                   IconButton("glyphs/people", {}, Hue::Blue, &OptionPopup_Re::FacebookButton)
                       .Named("Social")
                       .Grow()
                       .As(FBButton)
                       .As(FaceBookText)),
               Links(),
               Row(ids, Link("Button_Copy", &OptionPopup_Re::ClickCopyClipBoard).Silent(), Spring(),
                   Caption().As(VersionText))
                   .Pad(8, 0))
            .Gap(18))
      .With(Tile(Hue::Purple, Outlined({}, 32).As(ShowText))
                .MinSize(360, 90)
                .MaxWidth(620)
                .At(Anchor::kBottom, {0, -56})
                .Named("Confirmation")
                .As(confirmation));
}

Widget OptionPopup_Re::Profile() {
  const Widget picture =
      Avatar(132)
          .As(mainProfileImg)
          .OnTap(&OptionPopup_Re::ClickProfile)
          .With(RoundButton("glyphs/edit", Hue::Green, &OptionPopup_Re::ClickProfile, 54)
                    .Named("EditPicture")
                    .At(Anchor::kBottomRight, {-8, 14})
                    .As(picButtonObject));
  return Well(Row(picture, Heading().Named("PlayerName").Left().Grow().As(mainInputString),
                  RoundButton("glyphs/edit", Hue::Green, &OptionPopup_Re::ShowTextField, 72)
                      .Named("EditName")
                      .As(nameButtonObject))
                  .Gap(30)
                  .Pad(6, 0));
}

Widget OptionPopup_Re::Links() {
  // These are read while the dialog is being built, so a link's visibility is fixed from then on.
  const bool hasHelpDesk = CustomerSupportManager::IsAvailable();
  const bool hasStorePage = HasStorePage();
  const bool hasSocialPage = !Service<Configuration>().socialPageUrl.empty();
  const auto link = [](const char* key, const Handler<>& onTap, bool isOffered) {
    return SmallButton(key, Hue::Purple, onTap).Grow().Hidden(!isOffered);
  };
  const auto pageLink = [link](const char* key, const Handler<>& onTap, bool isOffered) {
    const Widget button = link(key, onTap, isOffered).Silent();
    button.GetNode().Get<PushButton>()->worksWhileAnimating = true;
    return button;
  };
  // A row goes when both its links are hidden, and the column goes when all are, so no empty gaps
  // are left. With a store page but no help desk or social page, the first row is hidden and the
  // second shows only Button_Rate.
  return Column(Row(link("Button_Support", &OptionPopup_Re::HelpMessageButton, hasHelpDesk),
                    link("Button_FAQ", &OptionPopup_Re::FAQMessageButton, hasHelpDesk))
                    .Hidden(!hasHelpDesk),
                Row(pageLink("Button_Rate", &OptionPopup_Re::RateButton, hasStorePage),
                    pageLink("Button_Like", &OptionPopup_Re::LikeButton, hasSocialPage))
                    .Hidden(!hasStorePage && !hasSocialPage))
      .Gap(12)
      .Hidden(!hasHelpDesk && !hasStorePage && !hasSocialPage);
}

void OptionPopup_Re::InitPopup() {
  // The base goes first: it sets the switches, the version and the captions. ShowProfile then
  // fills in what only this dialog shows.
  SettingsDialog::InitPopup();
  ShowProfile();
  confirmation->SetActive(false);
  FBButton->SetInteractable(GoogleFamilyPolicyManager::IsOver13Age());
  // Opening is marked by the same word in all five fields, which sets it apart from a tap, where
  // four of them say NOT.
  FacebookManager::SendAppEventOptionPopup("Open", "Open", "Open", "Open", "Open");
}

void OptionPopup_Re::ShowProfile() {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  // A linked account takes its name and picture from the social network, so the pencils are shown
  // only to guests and the FB id only to linked players.
  const bool isLinked = !player.fb_uid.empty();
  mainProfileImg->ShowPlayer(player.fb_uid, player.user_pic);
  mainInputString->text = ProfileNamePopup::ShownName();
  FB_UidText->text = isLinked ? "FB UID : " + player.fb_uid : "";
  FB_UidText->node->SetActive(isLinked);
  nameButtonObject->SetActive(!isLinked);
  picButtonObject->SetActive(!isLinked);
}

void OptionPopup_Re::OnFlipped(const Setting& setting, bool on) {
  StartRoutine(ShowTextAnimation(on ? setting.saidWhenOn : setting.saidWhenOff));
  Report(setting.topic, on ? "ON" : "OFF");
}

// Fades a message in and out again in 0.5 s each, one second altogether with no pause between.
// Tweens and waits both run in real time, so they stay in step whatever the game's clock does. The
// key is a view whose characters are not copied; the callers pass literals or strings from the
// static settings table.
Routine OptionPopup_Re::ShowTextAnimation(std::string_view key) {
  isTween = true;
  ShowText->text = Tr(key);
  // Made transparent before it is activated, or the tile would flash at its former alpha.
  confirmation->alpha = 0;
  confirmation->SetActive(true);
  TweenFade(*confirmation, 1, kFadeSeconds).SetEase(Ease::OutCubic).InRealTime();
  co_await WaitRealTime(kFadeSeconds);
  TweenFade(*confirmation, 0, kFadeSeconds).SetEase(Ease::InCubic).InRealTime();
  co_await WaitRealTime(kFadeSeconds);
  confirmation->SetActive(false);
  isTween = false;
}

void OptionPopup_Re::FacebookButton() {
  // Read before the switch, which may change it. The report tells what was asked for, not whether
  // the login went through, and nothing is sent when offline.
  const bool wasSignedIn = FacebookManager::Instance()->isFBLogin;
  if (SwitchSocialLogin())
    Report(Topic::Social, wasSignedIn ? "FACEBOOK_LOGOUT" : "FACEBOOK_LOGIN");
}

void OptionPopup_Re::HelpMessageButton() {
  if (RequireConnection()) CustomerSupportManager::ShowSupportRequest();
  Report(Topic::Menu, "CS");
}

void OptionPopup_Re::FAQMessageButton() {
  if (RequireConnection()) CustomerSupportManager::ShowHelpCenter();
  // Shares the value CS with the support button, so the two cannot be told apart in the reports.
  Report(Topic::Menu, "CS");
}

void OptionPopup_Re::RateButton() {
  OpenStorePage();
  Report(Topic::Menu, "RATE");
}

void OptionPopup_Re::LikeButton() {
  // The address cannot be empty when this is reached by its button, since Links hides the button
  // in that case.
  Service<Device>().OpenURL(Service<Configuration>().socialPageUrl);
  Report(Topic::Menu, "LIKE");
}

void OptionPopup_Re::ClickCopyClipBoard() {
  StartRoutine(ShowTextAnimation("Slide_Description_Copy_Bruid"));
  // Copies the caption as it is shown, with the "BR UID : " before the id.
  Service<Device>().SetClipboard(BR_UidText->text);
  Report(Topic::Menu, "COPY");
}

void OptionPopup_Re::OnLanguageButtonClick() {
  ShowLanguages();
  Report(Topic::Menu, "LANGUAGE");
}

void OptionPopup_Re::ClickProfile() {
  // Hiding the pencil is not enough, because the portrait itself calls this too and stays on show
  // for linked players.
  if (FacebookManager::Instance()->isFBLogin || !NetworkManager::userInfo()->fb_uid.empty()) return;
  ProfilePicturePopup::Instance()->ShowPopup({this, &OptionPopup_Re::ShowProfile});
  Report(Topic::Menu, "PROFILE");
}

void OptionPopup_Re::ShowTextField() {
  ProfileNamePopup::Instance()->ShowPopup({this, &OptionPopup_Re::ShowProfile});
}
