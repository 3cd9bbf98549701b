/*
 * Builds two snapping wheels from lists of slots, in which a value of 0 stands for no choice.
 * Build makes the rows once, and InitPopup turns both wheels back to their blanks at each showing.
 * When a wheel stops, it selects the row it rests on, and UpdateButtonState enables the button
 * only if both values are set. OnClickOK then saves the date and runs the handler given to
 * ShowPopup.
 */
#include "features/services/consent/coppa_popup2.h"

#include "analytics/facebook_manager.h"
#include "engine/clock.h"
#include "features/services/coppa_gdpr_checker.h"
#include "ui/infinite_scroll.h"
#include "ui/scroll_snaper.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/scroll_view.h"

namespace {

constexpr Vec2 kRowSize{240, 72};
constexpr int kRowsShown = 5;
// Empty rows at both ends let the first and the last year reach the middle.
constexpr int kPaddingRows = kRowsShown / 2;
constexpr const char* kBlank = "----";

enum AgePopupState { kOpened, kConfirmed };

}  // namespace

std::vector<CoppaPopup2::Slot> CoppaPopup2::MonthSlots() {
  // The blank takes row 0, so each month's row equals its number, and the wheel has 13 rows.
  std::vector<Slot> slots{{Verbatim(kBlank)}};
  for (int month = 1; month <= 12; ++month) {
    slots.push_back({fmt::format("Popup_Description_Month_Abbreviation_{:02}", month), month});
  }
  return slots;
}

std::vector<CoppaPopup2::Slot> CoppaPopup2::YearSlots() {
  // A clock set to a year before YEAR_SPLIT would otherwise end the loop too early and leave the
  // list without its blank.
  const int YEAR_MAX = std::max(LocalNow().year, YEAR_SPLIT);
  std::vector<Slot> slots(kPaddingRows);
  for (int year = YEAR_MIN; year <= YEAR_MAX; ++year) {
    if (year == YEAR_SPLIT) slots.push_back({Verbatim(kBlank)});
    slots.push_back({Verbatim(std::to_string(year)), year});
  }
  slots.resize(slots.size() + kPaddingRows);
  return slots;
}

Widget CoppaPopup2::Wheel::Build(std::vector<Slot> rows) {
  slots = std::move(rows);
  const Widget window = Widget("Wheel").Size(kRowSize.x, kRowSize.y * kRowsShown);
  scroll = window.GetNode().Add<ScrollView>();
  scroll->content->size = {kRowSize.x, kRowSize.y * static_cast<float>(slots.size())};
  snaper = window.GetNode().Add<ScrollSnaper>(kRowSize.y);
  // The middle of the window: five rows of 72 make 360, so a row comes to rest at a depth of 180.
  snaper->restDepth = kRowSize.y * kRowsShown / 2;
  snaper->OnBeginDrag = {snaper, [this] { Highlight(false); }};
  for (const Slot& slot : slots) {
    Node& row = scroll->content->AddChild("Row");
    row.anchor = Anchor::kTop;
    // The label is not added yet, so the count is this row's index: row 0 is centred at -36 and
    // row 1 at -108.
    row.position.y = -kRowSize.y * (static_cast<float>(labels.size()) + 0.5f);
    Label(slot.words).Size(kRowSize.x, kRowSize.y).As(labels.emplace_back()).AddTo(row);
    // Highlight works on the selected row, so the selection follows each new label to give it the
    // plain style. The last row stays selected until RestOn.
    selected = static_cast<int>(labels.size()) - 1;
    Highlight(false);
  }
  return window;
}

void CoppaPopup2::Wheel::RestOn(int row) {
  scroll->SetOffset(snaper->indexToPosition(row));
  Select(row);
}

void CoppaPopup2::Wheel::Select(int row) {
  const int count = static_cast<int>(slots.size());
  // The old row has to be dimmed before the selection moves, as Highlight knows no other row.
  Highlight(false);
  // The month wheel goes round, so its row may lie outside the list. With 13 rows, -1 becomes 12,
  // which is December, and 13 becomes 0, the blank.
  selected = (row % count + count) % count;
  Highlight(true);
}

void CoppaPopup2::Wheel::Highlight(bool on) const {
  labels[selected]->style.color = on ? kInk : kSoftInk;
  labels[selected]->style.size = on ? 42 : 32;
}

void CoppaPopup2::ShowPopup(Action onAccept) {
  FacebookManager::SendAppEventCoppa(kOpened);
  OnAcceptHandler = std::move(onAccept);
  Ask();
}

void CoppaPopup2::Build() {
  const Widget band = Card(Hue::Yellow, Space(0)).Size(540, kRowSize.y + 10);
  const Widget wheels =
      Row(months.Build(MonthSlots()).Named("Months"), years.Build(YearSlots()).Named("Years"));
  Question("Popup_Title_Birthday", Hue::Purple,
           Column(Paragraph("Popup_Description_Birthday"),
                  Well(Stack(band.At(Anchor::kCenter, {0, -3}), wheels)),
                  Button("Button_OK", Hue::Green, &CoppaPopup2::OnClickOK).As(okButton)));

  // The scroll view and the snaper exist only after Wheel::Build, so this part has to follow the
  // building of the panel.
  months.scroll->node->Add<InfiniteScroll>(kRowSize.y);
  years.snaper->useClamp = true;
  // Keeps the empty rows from being chosen: row 2 is the year 1900, and the upper limit is the row
  // of the last year.
  years.snaper->clampMin = kPaddingRows;
  years.snaper->clampMax = static_cast<int>(years.slots.size()) - 1 - kPaddingRows;
  for (Wheel* wheel : {&months, &years}) {
    wheel->snaper->OnStoped = {this, [this, wheel](int row) {
                                 wheel->Select(row);
                                 UpdateButtonState();
                               }};
  }
}

void CoppaPopup2::InitPopup() {
  months.RestOn(0);
  // The blank's row: 1972 - 1900 + 2 = 74, just after 1971 in row 73.
  years.RestOn(YEAR_SPLIT - YEAR_MIN + kPaddingRows);
  UpdateButtonState();
}

void CoppaPopup2::UpdateButtonState() {
  okButton->SetInteractable(months.Value() != 0 && years.Value() != 0);
}

void CoppaPopup2::OnClickOK() {
  // A second tap gets false here, so the date is saved and the handler run once for each showing.
  if (!Dismiss()) return;
  // Saved ahead of the handler, so that whatever runs next finds the date in place.
  CoppaGDPRChecker::Instance()->SaveCoppaYearMonth(years.Value(), months.Value());
  OnAcceptHandler();
  FacebookManager::SendAppEventCoppa(kConfirmed);
}
