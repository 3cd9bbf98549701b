/*
 * Fills the settings dialog and carries out its extra controls. InitPopup brings texts, buttons
 * and the drop-down up to date at each opening, and subscribes to changes of locale. That
 * subscription outlasts the closing, so OnLangChange checks whether the dialog is open before it
 * touches the texts. The drop-down's index is also the index into LanguagePopup::kLanguages, and
 * the two must keep the same order.
 */
#include "lobby/settings/option_popup.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "engine/strings.h"
#include "features/services/customer_support_manager.h"
#include "features/services/developer/debug_console.h"
#include "features/social/share/ui_share_button.h"
#include "features/social/social_widgets.h"
#include "lobby/lobby.h"
#include "lobby/settings/language_popup.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "ui/widgets/drop_down.h"

namespace {

constexpr int kTapsToOpen = 5;

// Only the state of the hints varies. The opening sends KEEP-ON or KEEP-OFF, a flip of the switch
// sends ON or OFF, so the two can be told apart.
void ReportHints(std::string_view state) {
  FacebookManager::SendAppEventOptionPopup(state, "Open", "Open", "Open", "Open");
}

}  // namespace

void OptionPopup::Build() {
  std::vector<std::string> names;
  for (const auto& language : LanguagePopup::kLanguages) names.emplace_back(language.ownName);
  const Widget social = IconButton("glyphs/people", {}, Hue::Blue, [this] { SwitchSocialLogin(); })
                            .Named("Social")
                            .As(FaceBookText)
                            .With(SignInReward().As(presentObj));
  Panel("Popup_Title_Settings", Hue::Blue,
        Column(Switches(),
               Row(Choice(names, &OptionPopup::LanguageDrop).Grow().As(languageDrop),
                   SquareButton(
                       "glyphs/globe", Hue::Orange, [this] { ShowLanguages(); }, 84)
                       .Named("Button_Language")),
               Row(social.Grow(), UIShareButton::Make().Grow().As(shareButtonScript)), Links(),
               Row(Column(Caption().As(BR_UidText), Caption().As(FB_UidText)).Gap(0).Stretch(false),
                   Spring(),
                   RoundButton("glyphs/gear", Hue::Grey, &OptionPopup::ClickTestTouch, 56)
                       .Named("TestButton")
                       .As(TestButton),
                   Caption().As(VersionText))
                   .Pad(8, 0))
            .Gap(18));
  // Must follow the building of the panel, which is what fills shareButtonScript.
  shareButtonScript->SetAfterSharingAction({this, &OptionPopup::OnAfterSharingAction});
}

// The credits have a button, but no page.
Widget OptionPopup::Links() {
  // Without a help desk both of its links are hidden, while the credits stay.
  const bool hasHelpDesk = CustomerSupportManager::IsAvailable();
  const auto link = [](const char* key, const Handler<>& onTap) {
    return SmallButton(key, Hue::Purple, onTap).Grow();
  };
  return Row(link("Button_Support", &OptionPopup::HelpMessageButton).Hidden(!hasHelpDesk),
             link("Button_FAQ", &OptionPopup::FAQMessageButton).Hidden(!hasHelpDesk),
             link("Button_Credits", [] {}))
      .Gap(10);
}

void OptionPopup::InitPopup() {
  SettingsDialog::InitPopup();
  InitTestButton();
  const bool isSignedIn = FacebookManager::Instance()->isFBLogin;
  // The present is a lure for signing in, so it goes once the player has done so or when no reward
  // is on offer.
  presentObj->SetActive(!isSignedIn && IsSignInRewarded());
  FB_UidText->text = isSignedIn ? "FB UID : " + NetworkManager::userInfo()->fb_uid : "";
  FB_UidText->node->SetActive(isSignedIn);
  ReportHints(Globals().isHint ? "KEEP-ON" : "KEEP-OFF");
  UpdateLocaleText();
  // Dropped first because closing does not unsubscribe; otherwise each reopening could add one
  // more handler.
  LocaleManager::Instance()->UnsubscribeLocaleChange(this);
  LocaleManager::Instance()->SubscribeLocaleChange({this, &OptionPopup::OnLangChange});
}

void OptionPopup::OnClosed() {
  // A wait for a language must not stay on screen after the dialog that started it has gone.
  loading.End();
  SettingsDialog::OnClosed();
}

void OptionPopup::OnFlipped(const Setting& setting, bool on) {
  if (setting.topic == Topic::Hints) ReportHints(on ? "ON" : "OFF");
}

void OptionPopup::OnAfterSharingAction(ShareResult result) {
  LogInfo("[SHARE] The result is {}", static_cast<int>(result));
  // The button decides which results end the dialog; with the others it stays open.
  if (UIShareButton::AsksDialogToClose(result)) Close();
}

void OptionPopup::HelpMessageButton() {
  if (RequireConnection()) CustomerSupportManager::ShowSupportRequest();
}

void OptionPopup::FAQMessageButton() {
  if (RequireConnection()) CustomerSupportManager::ShowHelpCenter();
}

void OptionPopup::LanguageDrop(int index) {
  // The checked access throws on an index outside the table instead of reading past it.
  const LOCALE_CODE code = LanguagePopup::kLanguages.at(index).code;
  // The wait begins before the change is asked for, so that OnLangChange finds it there to end
  // even if the answer comes at once.
  loading = ServerWait::Full();
  LocaleManager::Instance()->ChangeLocale(code, false);
  FacebookManager::SendAppEventClickOptionLanguage(code);
}

// Whether by the drop-down or by the list.
void OptionPopup::OnLangChange() {
  loading.End();
  // A closed dialog can skip this, since InitPopup updates the texts at the next opening.
  if (IsOpen()) UpdateLocaleText();
}

void OptionPopup::UpdateLocaleText() {
  ShowSocialCaption();
  const auto& languages = LanguagePopup::kLanguages;
  const auto current = std::ranges::find(languages, LocaleManager::Instance()->LocaleCode(),
                                         &LanguagePopup::Language::code);
  // Sets the choice quietly, since a notice would call LanguageDrop and ask for the same change
  // again. French, for example, is index 3.
  languageDrop->SetValueWithoutNotify(static_cast<int>(current - languages.begin()));
}

bool OptionPopup::isAmbermothMember(std::string_view id) {
  // Entries are trimmed, so a list such as "12, 34" matches the id 34. The whole id must match,
  // and an empty list matches nobody.
  return std::ranges::any_of(SplitNonEmpty(Service<Configuration>().developerIds, ','),
                             [id](const std::string& listed) { return Trim(listed) == id; });
}

void OptionPopup::InitTestButton() {
  TestButton->SetActive(isAmbermothMember(NetworkManager::userInfo()->br_uid));
  // Taps do not carry over from one opening to the next: three now and two after reopening do not
  // make five.
  testTouchCount = 0;
}

void OptionPopup::ClickTestTouch() {
  // Taps one to four only count. The fifth flips the panel and starts the count again, so five
  // more taps close it.
  if (++testTouchCount < kTapsToOpen) return;
  testTouchCount = 0;
  Node& panel = *Lobby::Instance()->cheatPanel;
  const bool opens = !panel.IsActiveSelf();
  if (opens) DebugConsole::Instance();
  panel.SetActive(opens);
  // The flag follows the panel, and closing the panel clears it.
  Globals().isRealServerCheat = opens;
}
