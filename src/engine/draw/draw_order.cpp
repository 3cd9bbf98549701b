/*
 * Walks the tree from the root, handing transform, alpha, clip and order down by value so that
 * siblings do not affect each other. Wanted components become entries, which are numbered as they
 * are met and then sorted.
 */
#include "engine/draw/draw_order.h"

#include <algorithm>
#include <tuple>

#include "engine/draw/clip.h"

std::span<const DrawOrder::Entry> DrawOrder::Collect(const Node& root, Filter wanted) {
  entries.clear();
  places = 0;
  Visit(root, {.clip = root.LocalRect()}, wanted);
  std::ranges::sort(entries, [](const Entry& a, const Entry& b) {
    // Depth is compared the other way round: in one branch, depth 5 is drawn before depth 2. No
    // two entries share a place, so the order is definite.
    return std::tie(a.sortingOrder, a.branch, b.depth, a.place) <
           std::tie(b.sortingOrder, b.branch, a.depth, b.place);
  });
  return entries;
}

void DrawOrder::Visit(const Node& node, Entry state, Filter wanted) {
  state.toScreen = state.toScreen * node.LocalTransform();
  state.alpha *= node.alpha;
  state.sortingOrder = node.sortingOrder.value_or(state.sortingOrder);
  if (state.sortsByDepth) {
    state.depth += node.position.z;
  } else {
    state.branch = ++places;
    state.sortsByDepth = node.sortsByDepth;
  }

  for (const auto& component : node.Components()) {
    if (!component->IsLive()) continue;
    if (wanted(component.get())) {
      state.component = component.get();
      state.place = ++places;
      entries.push_back(state);
    } else if (dynamic_cast<const Clip*>(component.get())) {
      // Entries pushed before this keep the wider clip; later components and the children get the
      // narrower one.
      state.clip = state.clip.Intersection(state.toScreen.Bounds(node.LocalRect()));
    }
  }
  for (const auto& child : node.Children()) {
    if (child->IsActiveSelf()) Visit(*child, state, wanted);
  }
}
