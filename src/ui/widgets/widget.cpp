/*
 * Builds nodes that each carry a Box, and adjusts them through chained calls. A Widget holds two
 * pointers and its methods change what they point to, so they are const and return a copy that
 * stands for the same node. A new node waits on the workbench until AddTo moves it to its real
 * parent.
 */
#include "ui/widgets/widget.h"

#include "engine/draw/sprite.h"
#include "engine/draw/text.h"
#include "engine/run.h"
#include "engine/scene.h"
#include "ui/widgets/box.h"
#include "ui/widgets/push_button.h"

namespace {

// Widgets are made inside out, so each needs a place to wait, switched off, for its parent.
struct Workbench {
  Ref<Node> node;
};

// Made on first use, and again whenever the handle is found empty.
Node& WorkbenchNode() {
  Ref<Node>& bench = RunState<Workbench>().node;
  if (!bench) {
    bench = CurrentScene().root.AddChild("Workbench");
    bench->SetActive(false);
  }
  return *bench;
}

}  // namespace

// The box is added to the node, so node must stay declared before box.
Widget::Widget(std::string name)
    : node(&WorkbenchNode().AddChild(std::move(name))), box(&node->Add<Box>()) {}

Node& Widget::AddTo(Node& parent) const {
  node->SetParent(parent);
  // The parent's Box tells whether a layout is already at work there. The refresh comes after
  // SetParent, so that it sees the new parent.
  if (!parent.Get<Box>()) node->GetOrAdd<LayoutRoot>().Refresh();
  return *node;
}

Widget Widget::Named(std::string name) const {
  node->name = std::move(name);
  return *this;
}

Widget Widget::Hidden(bool hidden) const {
  node->SetActive(!hidden);
  return *this;
}

Widget Widget::Size(float width, float height) const { return Width(width).Height(height); }

Widget Widget::Width(float width) const {
  box->fixed.x = width;
  return *this;
}

Widget Widget::Height(float height) const {
  box->fixed.y = height;
  return *this;
}

Widget Widget::MinSize(float width, float height) const {
  box->minimum = {width, height};
  return *this;
}

Widget Widget::MaxWidth(float width) const {
  box->maxWidth = width;
  return *this;
}

Widget Widget::Grow() const {
  box->grows = true;
  return *this;
}

Widget Widget::Stretch(bool stretch) const {
  box->stretches = stretch;
  return *this;
}

Widget Widget::FillParent() const {
  box->pinned = true;
  node->fillsParent = true;
  return *this;
}

Widget Widget::At(Vec2 anchor, Vec2 offset) const {
  box->pinned = true;
  node->anchor = anchor;
  node->position = offset;
  // A pinned widget keeps its own width, even if Align stretched it before.
  return Stretch(false);
}

Widget Widget::Inside(Vec2 anchor, Vec2 offset) const {
  // With the pivot on the same point, the top right anchor and {-24, -24} put its top right corner
  // 24 inside that of the parent.
  node->pivot = anchor;
  return At(anchor, offset);
}

Widget Widget::Rotated(float degrees) const {
  node->rotation = degrees;
  return *this;
}

Widget Widget::Scaled(float scale) const {
  node->SetScale(scale);
  return *this;
}

Widget Widget::Gap(float gap) const {
  box->gap = gap;
  return *this;
}

Widget Widget::Pad(float left, float top, float right, float bottom) const {
  box->padding = {left, top, right, bottom};
  return *this;
}

Widget Widget::Align(Vec2 anchor) const {
  box->align = anchor;
  if (box->text) {
    TextStyle& style = box->text->style;
    // An x of 0 is left, 0.5 the centre and 1 right; y grows upwards, so 1 is the top.
    style.align = anchor.x < 0.5f   ? TextAlign::Left
                  : anchor.x > 0.5f ? TextAlign::Right
                                    : TextAlign::Center;
    style.verticalAlign = anchor.y > 0.5f   ? TextVAlign::Top
                          : anchor.y < 0.5f ? TextVAlign::Bottom
                                            : TextVAlign::Middle;
    // Letters can only gather at a side if their box is wider than they are, so a label in the
    // flow takes the full width.
    box->stretches = !box->pinned;
  }
  return *this;
}

Widget Widget::On(std::string_view sprite) const {
  node->GetOrAdd<Sprite>().name = sprite;
  return *this;
}

Widget Widget::Tint(Color color) const {
  if (box->text) {
    box->text->style.color = color;
  } else {
    // A widget with neither letters nor a picture gets a Sprite here.
    node->GetOrAdd<Sprite>().color = color;
  }
  return *this;
}

Widget Widget::FontSize(float size) const {
  if (Text* text = node->GetInChildren<Text>()) {
    // Outline and lip keep their proportion: going from 20 to 30 turns an outline of 2 into 3. The
    // old size must not be zero.
    const float growth = size / text->style.size;
    text->style.size = size;
    text->style.outline *= growth;
    text->style.lip *= growth;
  }
  return *this;
}

Widget Widget::Lines(int most) const {
  box->maxLines = most;
  return *this;
}

Widget Widget::OnTap(const Handler<>& handler) const {
  // A second call replaces the handler rather than adding another button.
  node->GetOrAdd<PushButton>().onClick = handler.For(*node);
  return *this;
}

Widget Widget::Silent() const {
  // Needs a button on this very node, so it comes after OnTap.
  node->Get<PushButton>()->isSilent = true;
  return *this;
}
