// A team's emblem: one of ten signs on a shield in one of five colours.
//
//   UITeamEmblemIcon::Make(88).As(emblemIcon);  ...  emblemIcon->setIcon(team.Emblem());
#pragma once

#include "engine/component.h"
#include "ui/theme.h"

class UITeamEmblemIcon final : public Component {
 public:
  static Widget Make(float size);

  // A number that names no emblem shows the first.
  void setIcon(int newId, bool canChoose = false, int selectedIdx = -1);
  void setCheckMark(int selectedId) { checkMark->SetActive(selectedId == id); }
  int Id() const { return id; }

 private:
  Ref<Sprite> frame;
  Ref<Sprite> icon;
  Ref<Node> checkMarkFrame;
  Ref<Node> checkMark;
  int id = 0;
};
