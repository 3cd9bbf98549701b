/*
 * Holds one node in a place of a layout: SetItem keeps it and Reparent hangs it under the slot,
 * while the size setters do nothing without a layout element.
 */
#include "ui/ui_content_slot.h"

#include "engine/node.h"
#include "ui/widgets/box.h"

void UIContentSlot::SetItem(Ref<Node> go) {
  goItem = std::move(go);
  Reparent();
}

void UIContentSlot::Reparent() {
  if (!goItem) return;
  goItem->SetParent(*node);
  // Drops the offset and scale that the item brought along.
  goItem->SetLocalPosition({});
  goItem->SetScale(1);
}

void UIContentSlot::SetActive(bool bActive) { node->SetActive(bActive); }

void UIContentSlot::SetMinSize(float minWidth, float minHeight) {
  if (layoutElement) layoutElement->minimum = {minWidth, minHeight};
}

void UIContentSlot::SetHeight(float height) {
  if (layoutElement) layoutElement->fixed.y = height;
}
