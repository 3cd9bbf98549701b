/*
 * Draws one member in a recycled row and lets the player bring out the button that removes that
 * member. Fill() gives the list a callback that passes a row and its index on to SetData(). A tap
 * runs ShowNHideBan(), which works with the flag in UITeamTabMember to keep one button out at a
 * time. ClickBan() then hands the member to the dialog that asks.
 */
#include "features/teams/members/ui_team_member_list_item.h"

#include "engine/strings.h"
#include "features/teams/members/ui_team_tab_member.h"
#include "features/teams/team_data_storage.h"
#include "ui/dynamic_scroll_rect.h"
#include "ui/image_manager.h"
#include "ui/popup.h"
#include "ui/ui_portrait.h"

void UITeamMemberListItem::Fill(DynamicScrollRect& list, std::vector<TeamMemberInfo> members,
                                bool isMyTeam) {
  // Read before `members` is moved into the callback, which owns the list from then on and can
  // refill rows from it.
  const int count = static_cast<int>(members.size());
  list.ShowRows<UITeamMemberListItem>(
      {.maxListCount = count, .itemSize = 118, .itemSpacing = 8},
      {&list, [members = std::move(members), isMyTeam](UITeamMemberListItem& row, int index) {
         row.SetData(members[index], isMyTeam);
       }});
}

void UITeamMemberListItem::ShowPicture(UIPortrait& portrait, const TeamMemberInfo& member) {
  portrait.ShowPlayer(member.fb_uid, ParseInt(member.user_pic).value_or(0));
}

void UITeamMemberListItem::OnCreate() {
  const Widget place = Stack(Icon({}, 60).At(Anchor::kCenter, {0, 12}).As(crownImage),
                             Outlined({}, 30).At(Anchor::kCenter, {0, -8}).As(txtUserRank));
  const Widget facts = Row(Amount("icons/heart", {}, 34).As(txtHelpCount),
                           Tag("Team_Leader", Hue::Orange).Height(40).FontSize(20).As(frameLeader));
  const Widget level =
      Column(Caption("Team_Level").Lines(1), Heading().FontSize(34).As(txtLevel)).Gap(0).Width(84);
  Card(Row(place.Size(56, 80), Avatar(84).As(imageProfile),
           Column(Label().Left().As(txtUserName), facts.Left().Gap(12)).Gap(0).Grow(), level)
           .Gap(12))
      .As(card)
      .With(SmallButton("Team_Button_Remove", Hue::Red, &UITeamMemberListItem::ClickBan)
                .MaxWidth(220)
                .Inside(Anchor::kRight, {-12, 2})
                .As(banFrame))
      .OnTap(&UITeamMemberListItem::ShowNHideBan)
      .FillParent()
      .AddTo(*node);
}

bool UITeamMemberListItem::IsMe() const {
  return _memberInfo.br_uid == Teams().myMemberInfo.br_uid;
}

void UITeamMemberListItem::SetData(const TeamMemberInfo& member, bool isMyTeam) {
  // Stored first, because IsMe() below compares the br_uid of this record.
  _memberInfo = member;
  bMyTeam = isMyTeam;
  node->name = "Member" + member.br_uid;
  card->name = ImageManager::userFrameImage[IsMe()];
  txtUserRank->text = member.rank;
  txtUserName->text = IsMe() ? Tr("Popup_Description_Team_Chat_You") : member.name;
  txtHelpCount->text = member.help_count;
  txtLevel->text = member.game_level;
  // MayManage() is also true for an empty `auth`, so the badge asks for a text as well.
  frameLeader->SetActive(member.MayManage() && !member.auth.empty());
  const int rank = ParseInt(member.rank).value_or(0);
  // Rank 1 takes crown image 0, and so on to the last image. Rank 0, which a text that is no
  // number becomes, gets none; the name is then emptied, since a recycled row may still hold a
  // crown.
  const bool isCrowned = rank >= 1 && rank <= std::ssize(ImageManager::teamCrownImage);
  crownImage->name = isCrowned ? ImageManager::teamCrownImage[rank - 1] : "";
  ShowPicture(*imageProfile, member);
  HideBan();
}

void UITeamMemberListItem::ShowNHideBan() {
  // Past this check the row is taken to lie inside a UITeamTabMember, so isMyTeam may be true just
  // for rows of that tab.
  if (!bMyTeam || !Teams().myMemberInfo.MayManage() || IsMe()) return;
  UITeamTabMember& tab = *node->GetInParents<UITeamTabMember>();
  // Read before HideAllBanFrame() clears it. With the button out on row 2, a tap on row 5 just
  // closes it; a second tap opens the one on row 5.
  const bool wasAnyOpen = tab.GetActiveBanTab();
  tab.HideAllBanFrame();
  if (wasAnyOpen) return;
  banFrame->SetActive(true);
  tab.ActiveBanTab(true);
}

void UITeamMemberListItem::ClickBan() {
  // Stored before the dialog is queued, because that copies the record when it opens.
  Teams().selectedMemberInfo = _memberInfo;
  node->GetInParents<Popup>()->Close();
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TEAM_BAN);
}
