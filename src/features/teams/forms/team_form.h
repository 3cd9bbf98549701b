// What founding a team and editing one both ask for: an emblem, a name, a description and the
// least level. The emblem picker takes the form's place while it is open.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/component.h"
#include "engine/event.h"
#include "engine/record.h"
#include "ui/theme.h"

class TextField;
class UITeamEmblemIcon;

class TeamForm final : public Component {
 public:
  enum class Name { Asked, Fixed };

  // `submit` stands under the form.
  static Widget Make(Name name, Widget submit);

  void Fill(const std::string& name, const std::string& description, int emblem, int leastLevel);
  bool IsComplete() const;
  // The toast for the first rule that is broken; null when there is nothing to say.
  const char* Complaint() const;
  // The parameters of "set_team_create" and "set_team_edit".
  Json Fields() const;

  Event<> onChanged;

 private:
  Widget BuildForm(Name name, Widget submit);
  Widget BuildPicker();
  const std::string& TeamName() const;
  void OnTeamNameChanged(const std::string& text);
  void OnTeamDescChanged(const std::string& text);
  void ClickEmblemSearch();
  void ClickCloseEmblem();
  void SetPopupEmblems();
  void ChooseEmblem(int number);
  void ClickLevelDown();
  void ClickLevelUp();
  void SetLevel(int newLevel);

  Ref<Node> form, emblemPopup, emblemGrid;
  Ref<UITeamEmblemIcon> emblemIcon;
  std::vector<Ref<UITeamEmblemIcon>> emblems;  // Made when the picker first opens.
  Ref<TextField> inputName, inputDesc;
  Ref<Text> txtName, txtLevel;
  std::array<Ref<Node>, 2> checkValids;  // Of the name, and of the description.
  int selectedEmblemId = 0;
  int level = 0;
};
