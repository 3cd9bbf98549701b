// The view of the dialog that asks whether the game may send notifications. It has a message for
// each of the three moments at which the question can come up.
#pragma once

#include "engine/component.h"
#include "ui/theme.h"

class UIAskPush final : public Component {
 public:
  enum class Moment { LEVEL_CLEAR, LAST_LEVEL_CLEAR, NO_MORE_LIFE };

  static Widget Make(const Handler<>& onYes, const Handler<>& onLater);
  void Show(Moment moment);

 private:
  Ref<Sprite> picture;
  Ref<Text> message;
};
