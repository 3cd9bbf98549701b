// A team at a glance, in the two sizes in which the team dialogs show it.
#pragma once

#include "engine/component.h"
#include "ui/theme.h"

class UITeamEmblemIcon;
struct TeamInfo;

class TeamSummary final : public Component {
 public:
  // Emblem, name and member count, with the button that leads from the home to the information.
  static Widget Header();
  // The same without the button, above the description and the team's figures.
  static Widget Full();

  void Show(const TeamInfo& team);

 private:
  Widget Title(float emblemSize);
  static void ClickInfo();

  Ref<UITeamEmblemIcon> emblemIcon;
  Ref<Text> nameText, memberCountText;
  Ref<Text> descText, scoreText, helpsText, levelText;  // Not in a header.
};
