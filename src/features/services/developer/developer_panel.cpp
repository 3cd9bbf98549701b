/*
 * Provides the folding panel into which derived classes put their pages. The first OnEnable calls
 * Build, which asks the derived class for CheatPage and PopupTestPage and keeps both, so later
 * openings only switch nodes on and off. Section turns a list of controls into buttons that fold
 * the panel and then run their action. Leaving for a level goes through RestoreSpeed first, so
 * that the new scene does not start with a stopped clock.
 */
#include "features/services/developer/developer_panel.h"

#include "core/game_global_data.h"
#include "engine/input/input.h"
#include "engine/input/touchable.h"
#include "engine/scene.h"
#include "engine/strings.h"
#include "lobby/levelstart/loading_popup.h"
#include "ui/widgets/text_field.h"

namespace {

// Just above the bottom bar of either scene.
constexpr Vec2 kTabPlace{6, 166};
constexpr Vec2 kListPlace{0, 236};
constexpr float kListWidth = 730;
constexpr float kButtonHeight = 62;
constexpr int kColumns = 4;
// Limits the field's length only. GoLevel still checks the range, since four digits allow numbers
// past the last level.
constexpr int kMostDigits = 4;

Widget PanelButton(const char* label, Hue hue, const Handler<>& onTap) {
  return SmallButton(Verbatim(label), hue, onTap).FontSize(22).Height(kButtonHeight).MinSize(96, 0);
}

// A level that lost the focus has stopped the clock, and its pause dialog will not start it again.
void RestoreSpeed() { SetTimeScale(Globals().timeScaleSpeed); }

}  // namespace

void DeveloperPanel::OnCreate() {
  node->fillsParent = true;
  // One above the layer on which PopupBrindlesGDPR places itself, so that dialog cannot cover the
  // panel.
  node->sortingOrder = Layer::kAbovePopups + 1;
}

void DeveloperPanel::OnEnable() {
  // Built here and not in OnCreate, so a panel that is never enabled costs no widgets. Each
  // enabling starts with the list folded.
  if (!CheatListObj) Build();
  CheatListObj->SetActive(false);
}

void DeveloperPanel::Build() {
  const Widget header =
      Row(NumberField(Verbatim("Number"), kMostDigits).Named("Number").Grow().As(field),
          PanelButton("Go to level", Hue::Green, [this] { GoLevel(field->GetText()); }),
          PanelButton("Cheats", Hue::Purple, [this] { ShowPopupTest(false); }),
          PanelButton("Dialogs", Hue::Purple, [this] { ShowPopupTest(true); }),
          PanelButton("Off", Hue::Red, &DeveloperPanel::CloseAll))
          .Gap(6);
  // The dialogs page starts hidden and the cheats page shown, the state ShowPopupTest maintains.
  // Touchable is on the card itself, so IsTouched can also recognise a touch that lands between
  // the buttons.
  Card(Column(CheatPage().Gap(8).As(cheatPage), PopupTestPage().Gap(8).As(popupTestObj).Hidden(),
              Divider(), header)
           .Gap(10))
      .Named("CheatList")
      .Having<Touchable>()
      .Width(kListWidth)
      .Inside(Anchor::kBottom, kListPlace)
      .As(CheatListObj)
      .AddTo(*node);
  PanelButton("DEV", Hue::Purple, &DeveloperPanel::ShowCheatList)
      .Inside(Anchor::kBottomLeft, kTabPlace)
      .AddTo(*node);
}

Widget DeveloperPanel::Section(const char* title, Hue hue, const Controls& controls,
                               bool staysOpen) {
  const Widget grid = Grid(kColumns).Gap(6);
  for (const Control& control : controls) {
    if (!control.isOffered) continue;
    // The action is copied into the handler, because the list of controls is gone by the time the
    // button is tapped. Folding comes first, so an action that loads a scene has nothing left to
    // run after it.
    grid.With(PanelButton(control.label, hue, [this, staysOpen, action = control.action] {
                CheatListObj->SetActive(staysOpen);
                action();
              }).Stretch());
  }
  return Column(Row(Caption(Verbatim(title))).Left(), grid).Gap(2);
}

void DeveloperPanel::ShowCheatList() { CheatListObj->SetActive(!CheatListObj->IsActiveSelf()); }

void DeveloperPanel::ShowPopupTest(bool isShown) {
  popupTestObj->SetActive(isShown);
  cheatPage->SetActive(!isShown);
}

void DeveloperPanel::CloseAll() {
  node->SetActive(false);
  // DebugConsole reads isRealServerCheat every frame, so this hides the log as well.
  Globals().isCheat = Globals().isRealServerCheat = false;
}

std::optional<int> DeveloperPanel::Number() const { return ParseInt(field->GetText()); }

std::function<void()> DeveloperPanel::Queueing(int popupID) {
  return [popupID] { POPUP_DEFINE::Add(popupID); };
}

bool DeveloperPanel::IsTouched() {
  const Ref<Touchable> touched = Input::Get().Touched();
  // A touch on a button finds the panel through the button's parents, so the buttons need no mark
  // of their own.
  return touched && touched->node->GetInParents<DeveloperPanel>();
}

void DeveloperPanel::GoLevel(const std::string& typed) {
  const std::optional<int> level = ParseInt(typed);
  if (!level) return;
  LogInfo("[DEV] Go to level {}", *level);
  GameGlobalData& globals = Globals();
  // Accepts 1 up to and including GameMaxLevel. Anything else is logged and then dropped before
  // any global changes.
  if (*level < 1 || *level > globals.GameMaxLevel) return;
  globals.NowPlayLevel = *level;
  // The number refers to a level of the map, so the flags for the other kinds of level must not
  // carry over.
  globals.isTreauseLevel = globals.isChallenge = false;
  RestoreSpeed();
  LoadingPopup::SendStart(false);
}

void DeveloperPanel::LoadPlayScene() {
  // Emptied before loading, so dialogs queued in the old scene do not open in the new one.
  POPUP_DEFINE::Clear();
  RestoreSpeed();
  LoadScene("GamePlay");
}
