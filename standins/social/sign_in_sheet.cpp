/*
 * Asks for a name on a StandInSheet and answers with it trimmed, or with an empty string after a
 * no. Every change of the field runs CheckName, which enables the button only while something is
 * left after trimming. Submitting from the field skips the button, so Submit makes the same test
 * itself.
 */
#include "standins/social/sign_in_sheet.h"

#include "engine/run.h"
#include "engine/strings.h"
#include "standins/stand_in_sheet.h"
#include "ui/theme.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/text_field.h"

namespace {

// As for a guest's.
constexpr int kLongestName = 11;

}  // namespace

void SignInSheet::Show(std::string_view suggestedName, Callback<const std::string&> onAnswer) {
  const Widget content = Column().Having<SignInSheet>();
  SignInSheet& sheet = *content.GetNode().Get<SignInSheet>();
  content.With(Heading("StandInSocial_Title"), Divider(), Paragraph("StandInSocial_AskName"),
               Field("StandInSocial_Name", kLongestName).Named("NameField").As(sheet.field),
               Caption("StandInSocial_Account"),
               Row(Button("Button_Cancel", Hue::Grey, &StandInSheet::Cancel),
                   Button("Button_OK", Hue::Blue, &StandInSheet::Agree).As(sheet.signInButton)));
  const auto answered = [shown = Ref<SignInSheet>(sheet), onAnswer](bool agreed) {
    onAnswer(agreed ? shown->Name() : std::string());
  };
  StandInSheet::Show("SignInSheet", content, {WholeRun(), answered});

  sheet.field->onValueChanged.Add(&sheet, &SignInSheet::CheckName);
  sheet.field->onSubmit.Add(&sheet, &SignInSheet::Submit);
  sheet.field->SetText(suggestedName);
  sheet.field->Focus();
  // Sets the button for the suggested name too, whether or not SetText reports a change.
  sheet.CheckName();
}

std::string SignInSheet::Name() const { return std::string(Trim(field->GetText())); }

void SignInSheet::CheckName() { signInButton->SetInteractable(!Name().empty()); }

void SignInSheet::Submit() {
  // This component sits on the content, and the StandInSheet on a node above it.
  if (!Name().empty()) node->GetInParents<StandInSheet>()->Agree();
}
