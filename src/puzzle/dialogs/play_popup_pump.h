// Opens the play scene's queued dialogs one after another, answers the back key, and keeps the item
// bar in step with what the player owns.
#pragma once

#include <string_view>
#include <vector>

#include "engine/component.h"

class PlayPopupPump final : public Component {
 public:
  // Every dialog that the play scene's table names.
  static std::vector<std::string_view> DialogNames();

 private:
  void OnFrame() override;
  void OnFocus(bool hasFocus) override;
};
