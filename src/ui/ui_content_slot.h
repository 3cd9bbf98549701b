// A place in a layout that holds one object.
#pragma once

#include "engine/component.h"

class Box;

class UIContentSlot final : public Component {
 public:
  void SetItem(Ref<Node> go);
  void Reparent();
  Ref<Node> GetItem() const { return goItem; }
  void SetActive(bool bActive);

  // Both need a layout element.
  void SetMinSize(float minWidth, float minHeight);
  void SetHeight(float height);

  Ref<Box> layoutElement;

 private:
  Ref<Node> goItem;
};
