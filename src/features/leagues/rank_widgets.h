// What the rows of all rankings have in common.
#pragma once

#include <array>

#include "engine/component.h"
#include "ui/theme.h"

class DynamicScrollRect;

// A place as a number, which the first three wear on a rosette.
class RankMark final : public Component {
 public:
  static Widget Make(float size = 64);
  void Show(int rank);

 private:
  Ref<Sprite> rosette;
  Ref<Text> rankText;
};

inline constexpr Color kOwnNameColor{0.25f, 0.074f, 0.792f, 1};
inline constexpr Color kOthersNameColor{0, 0.45f, 0.58f, 1};

// Lays a copy of one entry over the edge of the list beyond which that entry lies, and hides the
// copy while the entry can be seen. `pinned` is a sibling of the list, outside the flow.
void PinToEdge(Node& pinned, const DynamicScrollRect& list, int index, float rowHeight, float gap);
