// The scene tree flattened from back to front: by sorting order, then by depth where a branch asks
// for that, then as the tree is read. Drawing and hit testing share it, so what the player sees in
// front is what the finger meets first.
#pragma once

#include <span>
#include <vector>

#include "engine/geometry.h"

class Component;
class Node;

class DrawOrder {
 public:
  struct Entry {
    Component* component = nullptr;
    Transform toScreen;
    Rect clip;
    float alpha = 1;
    int sortingOrder = 0;
    int branch = 0;  // All that sorts by depth together counts as one place in the tree.
    float depth = 0;
    int place = 0;
    bool sortsByDepth = false;
  };

  // The live components of type T. Valid until the tree changes or the next call.
  template <class T>
  std::span<const Entry> Collect(const Node& root) {
    return Collect(root, [](Component* component) { return !!dynamic_cast<T*>(component); });
  }

 private:
  using Filter = bool (*)(Component*);

  std::span<const Entry> Collect(const Node& root, Filter wanted);
  void Visit(const Node& node, Entry state, Filter wanted);

  std::vector<Entry> entries;
  int places = 0;
};
