/*
 * Holds a team's editable details in one view that swaps between the form and an emblem picker.
 * Fill loads the starting values; typing runs through two change handlers that trim the text, set
 * the check marks and fire onChanged, on which the owner can ask IsComplete. Complaint words the
 * refusal, and Fields packs the values for the request. With a fixed name inputName stays null and
 * txtName holds the name; otherwise it is the other way round.
 */
#include "features/teams/forms/team_form.h"

#include <nlohmann/json.hpp>

#include "core/game_global_data.h"
#include "features/teams/forms/text_units.h"
#include "features/teams/team_records.h"
#include "features/teams/ui_team_emblem_icon.h"
#include "ui/widgets/text_field.h"

namespace {

using namespace TeamStaticVariables;

constexpr int kLevelStep = 50;
constexpr float kHeight = 820;

bool IsValidateSize(std::string_view text, int longest) {
  // Both ends are allowed. Lengths are in text units, so a single emoji already counts as 2.
  return CountTextUnits(text) >= kShortestText && CountTextUnits(text) <= longest;
}

Widget Entry(Wording title, Widget field, Ref<Node>& check) {
  // The mark is also the stored verdict: IsComplete reads whether it is active, so hiding it for
  // looks alone would block the submit button.
  const Widget mark = Icon("icons/check", 40).Named("Valid").As(check).Hidden();
  return Column(Row(Label(std::move(title)), mark).Left().Gap(8).Height(42), field).Gap(4);
}

}  // namespace

Widget TeamForm::Make(Name name, Widget submit) {
  const Widget both = Stack().Height(kHeight).Stretch();
  // The component has to exist first, since the two builders are its methods and fill its
  // references.
  auto& view = both.GetNode().Add<TeamForm>();
  return both.With(view.BuildForm(name, submit).As(view.form),
                   view.BuildPicker().As(view.emblemPopup).Hidden());
}

Widget TeamForm::BuildForm(Name name, Widget submit) {
  const Widget emblem =
      Stack(UITeamEmblemIcon::Make(190).As(emblemIcon).OnTap(&TeamForm::ClickEmblemSearch),
            RoundButton("glyphs/edit", Hue::Orange, &TeamForm::ClickEmblemSearch, 76)
                .Named("ChooseEmblem")
                .At(Anchor::kBottomRight, {0, 34}));
  const Widget levels =
      Row(Paragraph("Team_LeastLevel").Lines(2).Left().Grow(),
          RoundButton("glyphs/left", Hue::Blue, &TeamForm::ClickLevelDown, 72).Named("LevelDown"),
          Heading().Width(96).Named("LeastLevel").As(txtLevel),
          RoundButton("glyphs/right", Hue::Blue, &TeamForm::ClickLevelUp, 72).Named("LevelUp"));
  const Widget column = Column(
      Shining(emblem, 270),
      name == Name::Asked
          ? Entry("Team_Name", Field("Team_Name_Hint", 0).As(inputName), checkValids[0])
          : Heading().FontSize(46).As(txtName),
      Entry("Team_Description", Field("Team_Description_Hint", 0, 3).As(inputDesc), checkValids[1]),
      Well(levels).Pad(20, 16), submit);
  // Null when the name is fixed. The references are set while the column is built, so the handlers
  // can only be attached after it.
  if (inputName) inputName->onValueChanged.Add(this, &TeamForm::OnTeamNameChanged);
  inputDesc->onValueChanged.Add(this, &TeamForm::OnTeamDescChanged);
  return column.Gap(22);
}

Widget TeamForm::BuildPicker() {
  return Column(Heading("Team_ChooseEmblem"),
                Well(Scroll(650, Grid(5).Gap(12).Pad(0, 8).As(emblemGrid))).Pad(4, 10),
                SmallButton("Button_Cancel", Hue::Blue, &TeamForm::ClickCloseEmblem))
      .Gap(16)
      .Named("EmblemPicker");
}

void TeamForm::Fill(const std::string& name, const std::string& description, int emblem,
                    int leastLevel) {
  if (inputName) {
    inputName->SetText(name);
  } else {
    txtName->text = name;
  }
  inputDesc->SetText(description);
  ChooseEmblem(emblem);
  SetLevel(leastLevel);
  // Fired once more at the end, when the emblem and level are in place too, so the owner's buttons
  // match the new contents even if no text changed.
  onChanged();
}

const std::string& TeamForm::TeamName() const {
  return inputName ? inputName->GetText() : txtName->text;
}

bool TeamForm::IsComplete() const {
  // A fixed name has no check mark, so only the description is tested then.
  return (!inputName || checkValids[0]->IsActiveSelf()) && checkValids[1]->IsActiveSelf();
}

const char* TeamForm::Complaint() const {
  // The first broken rule wins: a name that is too short is reported before a missing description.
  const int length = CountTextUnits(TeamName());
  if (length < kShortestText) return "Popup_Description_Team_Noteam_Create_Error_Nametooshort";
  if (length > kLongestName) return "Popup_Description_Team_Noteam_Create_Error_Nametoolong";
  if (inputDesc->GetText().empty()) return "Popup_Description_Team_Noteam_Create_Error_Nointroduce";
  return nullptr;
}

Json TeamForm::Fields() const {
  // The emblem is sent as text but the level as a number. The team's id is not included; whoever
  // edits a team adds it.
  return {{"team_name", TeamName()},
          {"team_describe", inputDesc->GetText()},
          {"team_emblem", std::to_string(selectedEmblemId)},
          {"team_level_min", level}};
}

void TeamForm::OnTeamNameChanged(const std::string& text) {
  // Writes the trimmed text back without notifying, or the handler would set itself off again. The
  // check below reads the field, so it judges what was kept and not what was typed.
  inputName->SetTextWithoutNotify(GetLimitString(kLongestName, text));
  checkValids[0]->SetActive(IsValidateSize(inputName->GetText(), kLongestName));
  onChanged();
}

void TeamForm::OnTeamDescChanged(const std::string& text) {
  inputDesc->SetTextWithoutNotify(GetLimitString(kLongestDescription, text));
  checkValids[1]->SetActive(IsValidateSize(inputDesc->GetText(), kLongestDescription));
  onChanged();
}

void TeamForm::ClickEmblemSearch() {
  SetPopupEmblems();
  form->SetActive(false);
  emblemPopup->SetActive(true);
}

void TeamForm::ClickCloseEmblem() {
  emblemPopup->SetActive(false);
  form->SetActive(true);
}

void TeamForm::SetPopupEmblems() {
  // Starts from the number already made: the first opening builds emblems 0 to kEmblemCount - 1,
  // and later ones build nothing.
  for (int number = static_cast<int>(emblems.size()); number < kEmblemCount; ++number) {
    UITeamEmblemIcon::Make(100)
        .As(emblems.emplace_back())
        .Named(fmt::format("Emblem{}", number))
        .OnTap([this, number] { ChooseEmblem(number); })
        .AddTo(*emblemGrid);
    emblems.back()->setIcon(number, true, selectedEmblemId);
  }
}

void TeamForm::ChooseEmblem(int number) {
  // Choosing ends the picking. Fill comes through here as well, so a picker left open gives way to
  // the form when new values are loaded.
  ClickCloseEmblem();
  emblemIcon->setIcon(number);
  selectedEmblemId = emblemIcon->Id();
  // Does nothing before the picker has been opened; emblems made later get the selection in
  // SetPopupEmblems.
  for (const auto& emblem : emblems) emblem->setCheckMark(selectedEmblemId);
}

void TeamForm::ClickLevelDown() {
  // Never goes below 0: 50 becomes 0, while a loaded 30 stays 30.
  if (level >= kLevelStep) SetLevel(level - kLevelStep);
}

void TeamForm::ClickLevelUp() {
  // Steps only if the whole step fits. With a maximum of 120, 50 becomes 100 and then stays there.
  if (level <= Globals().GameMaxLevel - kLevelStep) SetLevel(level + kLevelStep);
}

void TeamForm::SetLevel(int newLevel) {
  level = newLevel;
  txtLevel->text = std::to_string(level);
}
