// The box at the end of the hunt, as the map and the dialogs show it: shut, rattling or thrown
// open.
#pragma once

#include "engine/component.h"

class Particles;
class Sprite;
class Widget;

class TreasureChest final : public Component {
 public:
  static Widget Make(float size);

  // The box behind that level.
  void ShowShut(int level);
  void ShowOpen();
  // Until it is shown shut or open.
  void Rattle();
  // Opens with a shower of coins.
  void Burst();

 private:
  void Show(bool isOpen);

  Ref<Sprite> picture;
  Ref<Node> rays;
  Ref<Particles> coins;
  bool isRoyal = false;
};
