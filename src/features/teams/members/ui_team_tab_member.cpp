/*
 * Shows the team's header above a recycling list of members. Reset() drops the old rows and sets
 * needsRows; OnFrame() fills the list once the page is shown. isBanTabActive is shared with the
 * rows, which read and set it when tapped.
 */
#include "features/teams/members/ui_team_tab_member.h"

#include "features/teams/members/ui_team_member_list_item.h"
#include "features/teams/team_data_storage.h"
#include "features/teams/team_summary.h"
#include "ui/dynamic_scroll_rect.h"

Widget UITeamTabMember::BuildPage() {
  const Widget page = Column(TeamSummary::Header().As(header),
                             Well(RecyclingList(750).As(dynamicScrollRect)).Pad(4, 10));
  // A scrolled row can be refilled for another member, which hides its button but leaves
  // isBanTabActive set. Closing at the start of a drag keeps the two in step.
  dynamicScrollRect->onDragBegin.Add(this, &UITeamTabMember::HideAllBanFrame);
  return page.Gap(12);
}

void UITeamTabMember::Reset() {
  header->Show(Teams().myTeamInfo.team_info);
  dynamicScrollRect->RemoveAllListObjects();
  isBanTabActive = false;
  needsRows = true;
}

// The rows wait for the page to show: a hidden list has no width, and the home opens sooner.
void UITeamTabMember::OnFrame() {
  if (IsPageShown() && std::exchange(needsRows, false)) {
    // Fill() takes the vector by value, so later changes to member_info show after another
    // Reset().
    UITeamMemberListItem::Fill(*dynamicScrollRect, Teams().myTeamInfo.member_info, true);
  }
}

void UITeamTabMember::HideAllBanFrame() {
  if (!IsPageShown()) return;
  for (const Ref<Node>& row : dynamicScrollRect->Rows())
    row->Get<UITeamMemberListItem>()->HideBan();
  isBanTabActive = false;
}
