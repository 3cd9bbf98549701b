// An item makes its entrance: its shadow trembles for a moment, and then it bursts out in colour.
#pragma once

#include "engine/component.h"

class Sprite;
class Widget;

class ItemReveal final : public Component {
 public:
  static Widget Make();
  void Play(int itemID);

 private:
  Routine Reveal();

  Ref<Sprite> shadow;
  Ref<Node> shining;
  Ref<Sprite> picture;
};
