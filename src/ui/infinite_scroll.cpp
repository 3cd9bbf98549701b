/*
 * Places the content's children by arithmetic after each frame's scrolling, so that a few items
 * can cover an offset of any size.
 */
#include "ui/infinite_scroll.h"

#include <cmath>

#include "engine/node.h"
#include "ui/widgets/scroll_view.h"

void InfiniteScroll::OnCreate() {
  scroll = node->Get<ScrollView>();
  scroll->ends = ScrollView::Ends::Endless;
}

void InfiniteScroll::OnLateFrame() {
  const float step = itemSize > 0 ? itemSize : scroll->GetViewSize();
  const float ring = step * static_cast<float>(scroll->content->Children().size());
  if (ring <= 0) return;
  const float viewMiddle = scroll->Offset() + scroll->GetViewSize() / 2;
  float middle = step / 2;
  for (const auto& item : scroll->content->Children()) {
    item->anchor = scroll->StartEdge();
    // With five items of 100, the ring is 500; at view middle 500 the first moves from 50 to 550.
    item->position = scroll->GetVector(middle + std::round((viewMiddle - middle) / ring) * ring);
    middle += step;
  }
}
