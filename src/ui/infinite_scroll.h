// Makes the scroll view on its node endless. The children of its content stand in a ring, each
// `itemSize` long, and each is placed at whichever of its turns lies nearest to the view.
#pragma once

#include "engine/component.h"

class ScrollView;

class InfiniteScroll final : public Component {
 public:
  // Zero makes each item as long as the view.
  explicit InfiniteScroll(float itemSize = 0) : itemSize(itemSize) {}

 private:
  void OnCreate() override;
  void OnLateFrame() override;

  float itemSize;
  Ref<ScrollView> scroll;
};
