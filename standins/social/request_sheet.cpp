/*
 * Builds a dialog that either lists the recipients a request names or lets the player tick them,
 * and answers with the resulting ids. Show lays out both lists empty, and AddPeople fills the one
 * in use as friend lists arrive, looking up names for known ids or adding a tick box for each
 * person. The boxes report to Choose, which keeps the recipients and the send button in step.
 * StandInSheet handles closing and gives a yes or no, which Show turns into ids.
 */
#include "standins/social/request_sheet.h"

#include <algorithm>

#include "engine/record.h"
#include "engine/run.h"
#include "engine/strings.h"
#include "standins/stand_in_sheet.h"
#include "ui/theme.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/toggle_button.h"

namespace {

constexpr float kListHeight = 350;
// With 24 recipients the names are laid out in full; from 25 on they go into a scrolling area.
constexpr std::size_t kNamesInSight = 24;
constexpr int kMostLines = 60;
constexpr std::string_view kUnbrokenSpace = "\u00a0";  // Keeps a name on one line.

struct Person {
  std::string id;
  std::string name;
  RECORD_FIELDS(id, name)
};

struct People {
  std::vector<Person> data;
  RECORD_FIELDS(data)
};

}  // namespace

RequestSheet& RequestSheet::Show(const SocialRequest& request,
                                 Callback<const std::vector<std::string>&> onAnswer) {
  const Widget content = Column().Having<RequestSheet>();
  RequestSheet& sheet = *content.GetNode().Get<RequestSheet>();
  sheet.recipients = request.recipients;
  // Decided once, because Choose changes the recipients later and an empty list would no longer
  // tell the two modes apart.
  sheet.isPicking = request.recipients.empty();
  const Widget named =
      Paragraph().Lines(kMostLines).FontSize(26).Tint(DarkOf(Hue::Blue)).As(sheet.names);
  content.With(Heading(Verbatim(request.title)), Divider(), Paragraph(Verbatim(request.message)),
               (sheet.recipients.size() > kNamesInSight ? Scroll(kListHeight, named) : named)
                   .Hidden(sheet.isPicking),
               Scroll(kListHeight, Column().Gap(6).As(sheet.choices)).Hidden(!sheet.isPicking),
               Caption("StandInSocial_Notice"),
               Row(Button("Button_Cancel", Hue::Grey, &StandInSheet::Cancel),
                   Button("Button_Send", Hue::Blue, &StandInSheet::Agree).As(sheet.sendButton)));
  sheet.sendButton->SetInteractable(!sheet.isPicking);

  const auto answered = [shown = Ref<RequestSheet>(sheet), onAnswer](bool agreed) {
    onAnswer(agreed ? shown->recipients : std::vector<std::string>());
  };
  StandInSheet::Show("RequestSheet", content, {WholeRun(), answered});
  return sheet;
}

void RequestSheet::AddPeople(const SocialResult& list, bool arePlaying) {
  // A list that cannot be parsed counts as one with nobody in it.
  for (const auto& [id, name] : ParseRecord<People>(list.rawResult).value_or(People{}).data) {
    if (isPicking) {
      AddChoice(id, name, arePlaying);
    } else if (std::ranges::count(recipients, id) > 0) {
      // "Ann Lee" and "Bo" become "Ann Lee, Bo", where a line can break after the comma but not
      // inside a name.
      names->text += (names->text.empty() ? "" : ", ") + ReplaceAll(name, " ", kUnbrokenSpace);
    }
  }
}

// The game only ever leaves the choice to the sheet for an invitation, so newcomers start ticked.
void RequestSheet::AddChoice(const std::string& id, const std::string& name, bool isPlaying) {
  Ref<ToggleButton> box;
  Row(CheckBox([this, id](bool on) { Choose(id, on); }).As(box),
      Label(Verbatim(name)).Left().Grow(),
      Caption("StandInSocial_Playing").Lines(1).Hidden(!isPlaying))
      .Named(id)
      .AddTo(*choices);
  box->SetIsOn(!isPlaying);
}

void RequestSheet::Choose(const std::string& id, bool isChosen) {
  // Erasing first keeps an id from being listed twice when a box reports the same state again.
  std::erase(recipients, id);
  if (isChosen) recipients.push_back(id);
  sendButton->SetInteractable(!recipients.empty());
}
