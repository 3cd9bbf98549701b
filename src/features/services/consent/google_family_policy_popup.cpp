/*
 * Collects the player's age and hands it to the callback given to ShowPopup. Typing and the keypad
 * both end in ageInput, whose change event swaps the hint for the OK button once there is text. OK
 * and the field's submit share OnClickAccept, which parses the text, closes the dialog and then
 * reports the age. Build has to run before the other methods, because it fills the references they
 * use.
 */
#include "features/services/consent/google_family_policy_popup.h"

#include "core/game_constant.h"
#include "engine/strings.h"
#include "ui/widgets/text_field.h"

namespace {

constexpr int kAgeDigits = 2;
// Low on the screen, since this is the first thing a player sees and the logo should show.
constexpr Vec2 kBelowTheLogo{0, -190};

}  // namespace

void GoogleFamilyPolicyPopup::ShowPopup(Callback<int> onAge) {
  onCloseCallBack = std::move(onAge);
  Ask();
}

void GoogleFamilyPolicyPopup::Build() {
  // The title behind has nothing to press yet, so it need not be dimmed.
  isModal = false;
  // The erase button empties the whole entry instead of removing the last digit.
  const Widget entry =
      Row(NumberField("Age_Placeholder", kAgeDigits).Named("Age").Width(170).As(ageInput),
          RoundButton("glyphs/left", Hue::Orange, [this] { Enter(""); }, 72).Named("Erase"));
  const Widget accept = Button("Button_OK", Hue::Green, &GoogleFamilyPolicyPopup::OnClickAccept);
  // The hint and the OK button are stacked in one place, and OnAgeInputUpdate keeps exactly one of
  // them active.
  Question(
      "Popup_Title_Age", Hue::Blue,
      Column(
          Row(Portrait(Mascot::Wave, 200), Column(Heading("Popup_Description_Age"), entry).Grow()),
          Keypad(), Stack(Caption("Age_Hint").As(hint), accept.As(goAcceptButton)).Height(112),
          Row(PageLink("Button_PrivacyPolicy", GameConstant::urlMakerPolicy()),
              PageLink("Button_TermsOfService", GameConstant::urlMakerTerms()))
              .Hidden(GameConstant::urlMakerPolicy().empty())))
      .At(Anchor::kCenter, kBelowTheLogo);
  ageInput->onValueChanged.Add(this, &GoogleFamilyPolicyPopup::OnAgeInputUpdate);
  ageInput->onSubmit.Add(this, &GoogleFamilyPolicyPopup::OnClickAccept);
}

Widget GoogleFamilyPolicyPopup::Keypad() {
  const Widget keys = Grid(5).Gap(12);
  // Each handler holds its own copy of the digit and reads the field when tapped, so 1 followed by
  // the 4 key enters 14.
  for (const std::string digit : {"1", "2", "3", "4", "5", "6", "7", "8", "9", "0"}) {
    keys.With(Tile(Hue::Blue, Lettering(Verbatim(digit), OutlinedStyle(44, DarkOf(Hue::Blue))))
                  .Size(100, 92)
                  .Named("Key" + digit)
                  .OnTap([this, digit] { Enter(ageInput->GetText() + digit); }));
  }
  return Well(keys);
}

void GoogleFamilyPolicyPopup::InitPopup() {
  Enter("");
  // Called directly so that OK and the hint start out right even if setting the text raised no
  // change event.
  OnAgeInputUpdate("");
}

void GoogleFamilyPolicyPopup::Enter(const std::string& age) {
  ageInput->SetText(age);
  ageInput->Focus();
}

void GoogleFamilyPolicyPopup::OnAgeInputUpdate(const std::string& age) {
  goAcceptButton->SetActive(!age.empty());
  hint->SetActive(age.empty());
}

void GoogleFamilyPolicyPopup::OnClickAccept() {
  const auto age = ParseInt(ageInput->GetText());
  // An entry that is not a number leaves the dialog open. The age is reported only when Dismiss
  // returns true, so a submit it turns down reports nothing.
  if (age && Dismiss()) {
    onCloseCallBack(*age);
  } else {
    ageInput->Focus();
  }
}
