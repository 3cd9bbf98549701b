// Layout. A box sizes its node to fit its content and places the children that have boxes too. It
// closes up round those that are switched off, and follows every change by itself, in the same
// frame. Children without a box, such as effects, are left alone.
#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <vector>

#include "engine/component.h"
#include "engine/draw/text_style.h"
#include "engine/geometry.h"

class Sprite;
class Text;

struct Insets {
  float left = 0, top = 0, right = 0, bottom = 0;
  Vec2 Total() const { return {left + right, top + bottom}; }
};

class Box final : public Component {
 public:
  enum class Flow { Stack, Row, Column, Grid };

  // Lays out the whole tree that holds this node, for code that needs sizes before the frame ends.
  static void LayOutNow(Node& node);

  // Of the children.
  Flow flow = Flow::Stack;
  float gap = 0;
  int columns = 1;
  Insets padding;
  Vec2 align{0.5f, 0.5f};  // Where they gather if there is room to spare, as an Anchor.

  // Of itself. A side of zero fits the content.
  Vec2 fixed;
  Vec2 minimum;
  float maxWidth = 0;
  bool grows = false;        // Takes what is left over along a row or column.
  bool stretches = false;    // Takes the whole width of a column or stack.
  bool fillsHeight = false;  // Takes the whole height of a row or stack.
  bool pinned = false;       // Outside the flow, at its node's own anchor and position.

  Ref<Text> text;  // Content that it measures; wraps up to `maxLines`, then shrinks.
  int maxLines = 1;
  Ref<Sprite> icon;  // Not drawn while it has no picture.

 private:
  friend class LayoutRoot;

  struct Measurement {
    std::string text;
    float fontSize = 0;
    float width = -1;
    Vec2 size;
  };

  std::vector<Box*> Children(bool wantPinned) const;
  std::size_t Fingerprint() const;
  Vec2 Measure(float available);
  Vec2 MeasureText(float available);
  Vec2 MeasureChildren(float available) const;
  std::vector<float> ShareWidth(const std::vector<Box*>& row, float available) const;
  void Arrange(Vec2 size);
  void ArrangeRow(const std::vector<Box*>& children, Rect inner) const;
  void ArrangeColumn(const std::vector<Box*>& children, Rect inner) const;
  void ArrangeGrid(const std::vector<Box*>& children, Rect inner) const;
  void ArrangeAlone(Vec2 parentSize);
  void PlaceIn(Rect slot, Vec2 where);

  bool isArranged = false;
  Vec2 lastPlace;
  Measurement unwrapped;
  Measurement wrapped;
};

// On the topmost box of a tree: lays it out again whenever something in it has changed.
class LayoutRoot final : public Component {
 public:
  void Refresh();

 private:
  void OnLateFrame() override { Refresh(); }

  std::optional<std::size_t> fingerprint;
};
