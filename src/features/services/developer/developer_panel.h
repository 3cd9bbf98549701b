// What the testers' panels of the lobby and of a level have in common: a tab in the corner, above
// any dialog, that unfolds into a number field and two pages of buttons. Only developers see it, so
// it speaks English and is not built until it is first shown.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/component.h"
#include "ui/theme.h"

class TextField;

class DeveloperPanel : public Component {
 public:
  // Starts the typed level of the map at once, without its dialog and without a life.
  static void GoLevel(const std::string& typed);
  // Whether the current touch came down on a panel, and so is not meant for the board.
  static bool IsTouched();

 protected:
  struct Control {
    const char* label;
    std::function<void()> action;
    bool isOffered = true;
  };
  using Controls = std::vector<Control>;

  // A block of buttons. Unless it `staysOpen`, the panel folds so that the effect can be seen.
  Widget Section(const char* title, Hue hue, const Controls& controls, bool staysOpen = false);
  static std::function<void()> Queueing(int popupID);
  // Empties the dialog queue and loads the play scene, without telling the server.
  static void LoadPlayScene();
  // What is typed in the field, if it is a number.
  std::optional<int> Number() const;

  virtual Widget CheatPage() = 0;
  virtual Widget PopupTestPage() = 0;

  void OnCreate() override;

 private:
  void OnEnable() override;
  void Build();
  void ShowCheatList();
  void ShowPopupTest(bool isShown);
  void CloseAll();

  Ref<Node> CheatListObj, cheatPage, popupTestObj;
  Ref<TextField> field;
};
