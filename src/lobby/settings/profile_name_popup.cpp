/*
 * Lets a guest type a new name, checks it, sends it to the server and shows what came of it. A
 * name passes two checks: a local one for emptiness and length, which saves a request, and the
 * server's verdict. Each ComplaintAbout turns one of them into a text key, and ShowError displays
 * it for a short time. The player's stored name changes only after both have passed.
 */
#include "lobby/settings/profile_name_popup.h"

#include <algorithm>

#include "engine/strings.h"
#include "engine/timer.h"
#include "net/network_manager.h"
#include "ui/widgets/text_field.h"

namespace {

constexpr std::size_t kLongestName = 11;
// More than kLongestName, so a name that is too long can still be typed and then gets its
// complaint on saving.
constexpr int kFieldLimit = 20;
constexpr float kErrorSeconds = 2;

// The limit counts UTF-16 units, of which a four-byte character has two.
std::size_t NameLength(std::string_view name) {
  // In UTF-8 only the first byte of a four-byte character is 0xf0 or above, so each such character
  // adds one. Ten letters and an emoji are 11 characters but count as 12, which is too long. The
  // byte is taken as unsigned, since a signed char would never reach 0xf0.
  return CharacterCount(name) +
         std::ranges::count_if(name, [](unsigned char byte) { return byte >= 0xf0; });
}

}  // namespace

std::string ProfileNamePopup::ShownName() {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  if (!player.fb_uid.empty()) return player.fname;
  // A guest with the id 123 and no chosen name is shown as Bear123.
  return player.user_name.empty() ? "Bear" + player.br_uid : player.user_name;
}

const char* ProfileNamePopup::ComplaintAbout(std::string_view name) {
  if (name.empty()) return "Slide_Description_Profile_Warn_1";
  return NameLength(name) > kLongestName ? "Slide_Description_Profile_Warn_2" : nullptr;
}

// Any code other than kAccepted and kRefusedWord falls to the general complaint, so a new code
// needs its own case to be told apart.
const char* ProfileNamePopup::ComplaintAbout(const UserChangeName& verdict) {
  if (verdict.code == UserChangeName::kAccepted) return nullptr;
  return verdict.code == UserChangeName::kRefusedWord ? "Slide_Description_Profile_Warn_3"
                                                      : "Slide_Description_Profile_Warn_4";
}

void ProfileNamePopup::Build() {
  Panel(
      "Popup_Title_Profile_Name", Hue::Green,
      Column(
          Row(Portrait(Mascot::Wave, 190),
              Bubble(Column(Caption("Popup_Description_Profile_Name"), Heading().As(subInputString))
                         .Gap(0),
                     Anchor::kLeft)
                  .Grow()),
          Field("Popup_Description_Profile_Placeholder", kFieldLimit)
              .Named("NameField")
              .As(inputNameField),
          Button("Button_Save", Hue::Green, &ProfileNamePopup::ChangeUserName)))
      .With(Tile(Hue::Red, Outlined({}, 30).Lines(2).As(errorText))
                .MinSize(360, 90)
                .MaxWidth(620)
                .At(Anchor::kBottom, {0, -64})
                .Named("NameError")
                .As(ErrorObject));
  // Submitting from the field does the same as the save button.
  inputNameField->onSubmit.Add(this, &ProfileNamePopup::ChangeUserName);
}

void ProfileNamePopup::InitPopup() {
  subInputString->text = ShownName();
  inputNameField->SetText({});
  CloseErrorObject();
}

void ProfileNamePopup::OnOpened() { inputNameField->Focus(); }

void ProfileNamePopup::Close() { ErrorObject->IsActive() ? CloseErrorObject() : Popup::Close(); }

void ProfileNamePopup::ChangeUserName() {
  const std::string& name = inputNameField->GetText();
  if (const char* complaint = ComplaintAbout(name)) return ShowError(complaint);
  NetworkManager::Instance()->ChangeUserProfileName(name,
                                                    {this, &ProfileNamePopup::SuccessChangeName},
                                                    {this, &ProfileNamePopup::FailChangeName});
}

// The request succeeding does not mean that the name was accepted, so the verdict is looked at
// first. The name stored is the one the server sends back, not the text in the field.
void ProfileNamePopup::SuccessChangeName(const UserChangeName& verdict) {
  if (const char* complaint = ComplaintAbout(verdict)) return ShowError(complaint);
  NetworkManager::userInfo()->user_name = verdict.input_word;
  subInputString->text = ShownName();
  // Calls the base directly, because this class's own Close would only take away a complaint if
  // one were still showing.
  Popup::Close();
}

void ProfileNamePopup::FailChangeName() { ShowError("Slide_Description_Profile_Warn_5"); }

void ProfileNamePopup::ShowError(std::string_view key) {
  errorText->text = Tr(key);
  ErrorObject->SetActive(true);
  // Without this, the timer of an earlier complaint would hide the new one too soon: after errors
  // at 0 s and 1.5 s, the second would go at 2 s instead of 3.5 s.
  errorTimer.Cancel();
  errorTimer = AfterRealTime(this, kErrorSeconds, &ProfileNamePopup::CloseErrorObject);
}

void ProfileNamePopup::CloseErrorObject() { ErrorObject->SetActive(false); }
