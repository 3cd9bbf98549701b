// Opens the play scene's queued dialogs one after another, answers the back key, and keeps the item
// bar in step with what the player owns.
#pragma once

#include "engine/component.h"

class PlayPopupPump final : public Component {
  void OnCreate() override;
  void OnFrame() override;
  void OnFocus(bool hasFocus) override;
};
