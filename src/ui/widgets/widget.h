// A piece of interface under construction. The theme's functions make widgets out of widgets, and
// the methods here adjust them on the way:
//
//   Row(Icon("icons/coin", 48), Label().As(priceText)).Gap(6).As(priceRow).Hidden()
//
// A widget is only a handle to its node, and is not kept: what the logic needs later it takes with
// As.
#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "engine/component.h"
#include "engine/geometry.h"
#include "engine/log.h"
#include "engine/node.h"
#include "ui/widgets/handler.h"

class Box;
class Text;

class Widget {
 public:
  // An empty stack, which shows nowhere until it is added to something.
  explicit Widget(std::string name = {});

  Node& GetNode() const { return *node; }
  Box& GetBox() const { return *box; }

  // Under a widget's node it joins the layout; under any other it starts a layout of its own.
  Node& AddTo(Node& parent) const;

  // Keeps a handle to the node, or to the first component of that type in it.
  template <class T>
  Widget As(Ref<T>& handle) const {
    if constexpr (std::is_same_v<T, Node>) {
      handle = node;
    } else {
      handle = node->GetInChildren<T>();
      if (!handle) LogError("[UI] \"{}\" lacks the part that was asked for", node->name);
    }
    return *this;
  }
  // Adds children: widgets, or lists of them.
  template <class... Children>
  Widget With(const Children&... children) const {
    (Adopt(children), ...);
    return *this;
  }
  template <class T, class... Args>
  Widget Having(Args&&... args) const {
    node->Add<T>(std::forward<Args>(args)...);
    return *this;
  }
  // Tests and tutorials find a control by name. A button is named after its text key or picture.
  Widget Named(std::string name) const;
  Widget Hidden(bool hidden = true) const;

  // Size. Zero fits the content.
  Widget Size(float width, float height) const;
  Widget Width(float width) const;
  Widget Height(float height) const;
  Widget MinSize(float width, float height) const;
  Widget MaxWidth(float width) const;
  Widget Grow() const;                        // Takes what is left over along its row or column.
  Widget Stretch(bool stretch = true) const;  // Full width, as rows, columns and wells are anyway.
  Widget FillParent() const;                  // Outside the flow, and as large as its parent.

  // Place. At leaves the flow and centres it on a point of the parent; Inside tucks it in there.
  Widget At(Vec2 anchor, Vec2 offset = {}) const;
  Widget Inside(Vec2 anchor, Vec2 offset = {}) const;
  Widget Rotated(float degrees) const;
  Widget Scaled(float scale) const;  // Only the look; it takes the same room.

  // Content.
  Widget Gap(float gap) const;
  Widget Pad(float all) const { return Pad(all, all); }
  Widget Pad(float x, float y) const { return Pad(x, y, x, y); }
  Widget Pad(float left, float top, float right, float bottom) const;
  Widget Align(Vec2 anchor) const;  // Where the children, or the letters, gather.
  Widget Left() const { return Align(Anchor::kLeft); }
  Widget Right() const { return Align(Anchor::kRight); }
  Widget On(std::string_view sprite) const;  // A background.
  Widget Tint(Color color) const;            // Of its own letters or picture.
  Widget FontSize(float size) const;         // Of the first label in it.
  Widget Lines(int most) const;

  // Makes anything a button.
  Widget OnTap(const Handler<>& handler) const;
  Widget Silent() const;  // A button that does not click.

 private:
  void Adopt(const Widget& child) const { child.AddTo(*node); }
  template <class List>
  void Adopt(const List& children) const {
    for (const Widget& child : children) Adopt(child);
  }

  Node* node;
  Box* box;
};
