// A member in a list. In the player's own team, a tap by somebody who may remove members brings
// out the button for it.
#pragma once

#include <vector>

#include "engine/component.h"
#include "features/teams/team_records.h"

class DynamicScrollRect;
class Sprite;
class Text;
class UIPortrait;

class UITeamMemberListItem final : public Component {
 public:
  static void Fill(DynamicScrollRect& list, std::vector<TeamMemberInfo> members, bool isMyTeam);
  static void ShowPicture(UIPortrait& portrait, const TeamMemberInfo& member);

  void SetData(const TeamMemberInfo& member, bool isMyTeam);
  void HideBan() { banFrame->SetActive(false); }

 private:
  void OnCreate() override;
  bool IsMe() const;
  void ShowNHideBan();
  void ClickBan();

  Ref<UIPortrait> imageProfile;
  Ref<Sprite> card, crownImage;
  Ref<Text> txtUserRank, txtUserName, txtHelpCount, txtLevel;
  Ref<Node> banFrame, frameLeader;
  TeamMemberInfo _memberInfo;
  bool bMyTeam = false;
};
