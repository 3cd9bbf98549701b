// A team in a list. A tap shows its details, after which the home comes back.
#pragma once

#include "engine/component.h"
#include "features/teams/team_records.h"

class Text;
class UITeamEmblemIcon;

class UITeamListItem final : public Component {
 public:
  static constexpr float kHeight = 120;

  void SetData(const TeamDetailInfo& team);

 private:
  void OnCreate() override;
  void ShowClubInfo();

  Ref<UITeamEmblemIcon> emblemIcon;
  Ref<Text> txtTeamName, txtScore, txtMemberCount;
  TeamDetailInfo _teamDetailInfo;
};
