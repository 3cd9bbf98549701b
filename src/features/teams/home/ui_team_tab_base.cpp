/*
 * Puts a bar of switches above a stack of pages that start hidden; turning a switch on, by a tap
 * or Choose(), shows its page.
 */
#include "features/teams/home/ui_team_tab_base.h"

#include "ui/widgets/toggle_button.h"

Widget UITeamTabBase::Frame(std::initializer_list<Entry> entries) {
  const Widget bar = RadioGroup(Row().Gap(8));
  const Widget pages = Stack().Height(kPageHeight).Stretch();
  for (const auto& [tab, title] : entries) {
    bar.With(Tab(title, {}).As(tab.toggle));
    // As() has to fill the toggle before a listener can be added to it. BuildPage() runs here too,
    // so a tab's own widgets do not exist before Frame().
    tab.toggle->onValueChanged.Add(&tab, &UITeamTabBase::CheckTabState);
    tab.BuildPage().Height(kPageHeight).As(tab.ActiveObject).Hidden().AddTo(*tab.node);
    tab.node->SetParent(pages.GetNode());
  }
  return Column(bar, pages).Gap(16);
}

void UITeamTabBase::Choose() { toggle->SetIsOn(true); }
