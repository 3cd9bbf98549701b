// The scene tree. A node is a place on the screen with a size, children and components.
//
// Everything hangs under one root, measured in interface units from the centre of the screen with
// y up. The board's world is just a scaled branch of that tree, so any node can be asked for its
// place in either space and a piece can fly straight to an icon of the HUD.
#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"

class Component;
class Pool;

// Interface units to one world unit, which is about one cell of the board.
inline constexpr float kUnitsPerWorld = 80;

constexpr Vec2 WorldToScreen(Vec3 world) { return world.XY() * kUnitsPerWorld; }
constexpr Vec3 ScreenToWorld(Vec2 screen) { return screen / kUnitsPerWorld; }

// Points of a rectangle, for Node::anchor and Node::pivot.
struct Anchor {
  static constexpr Vec2 kTopLeft{0, 1}, kTop{.5f, 1}, kTopRight{1, 1};
  static constexpr Vec2 kLeft{0, .5f}, kCenter{.5f, .5f}, kRight{1, .5f};
  static constexpr Vec2 kBottomLeft{0, 0}, kBottom{.5f, 0}, kBottomRight{1, 0};
};

class Node final : public Object {
 public:
  explicit Node(std::string name);
  ~Node() override;

  std::string name;
  // From the parent's anchor point to this node's pivot: the anchored position.
  Vec3 position;
  Vec2 scale{1, 1};
  float rotation = 0;
  Vec2 size;
  Vec2 anchor = Anchor::kCenter;
  Vec2 pivot = Anchor::kCenter;
  // Takes the parent's size in place of its own.
  bool fillsParent = false;
  // Multiplies down the tree.
  float alpha = 1;
  // Siblings draw in order. A sorting order lifts the whole branch out of that order; see Layer.
  std::optional<int> sortingOrder;
  // In this branch, lower z is drawn in front.
  bool sortsByDepth = false;

  // The tree.
  Node& AddChild(std::string childName = {});
  Node* Parent() const { return parent; }
  std::span<const std::unique_ptr<Node>> Children() const { return children; }
  // The first descendant with that name, depth first, switched on or not.
  Node* Find(std::string_view wanted) const;
  bool IsUnder(const Node& ancestor) const;
  // Becomes the last child, with its position unchanged.
  void SetParent(Node& newParent);
  // Becomes the last child, and stays where and as large as it is on the screen.
  void SetParentInPlace(Node& newParent);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsFirstSibling();
  void SetAsLastSibling();
  // Takes effect at the end of the frame, so the caller may run on.
  void Destroy();
  void DestroyChildren();

  // Switching.
  void SetActive(bool on);
  bool IsActiveSelf() const { return activeSelf; }
  // Switched on, and so is every ancestor.
  bool IsActive() const { return activeInTree; }

  // Components. OnCreate runs before Add returns.
  template <class T, class... Args>
  T& Add(Args&&... args) {
    auto component = std::make_unique<T>(std::forward<Args>(args)...);
    T& added = *component;
    Attach(std::move(component));
    return added;
  }

  template <class T>
  T* Get() const {
    for (const auto& component : components) {
      if (auto* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
  }

  template <class T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }

  // These two look at this node first.
  template <class T>
  T* GetInChildren() const {
    if (T* found = Get<T>()) return found;
    for (const auto& child : children) {
      if (T* found = child->GetInChildren<T>()) return found;
    }
    return nullptr;
  }

  template <class T>
  T* GetInParents() const {
    T* found = Get<T>();
    return found || !parent ? found : parent->GetInParents<T>();
  }

  std::span<const std::unique_ptr<Component>> Components() const { return components; }

  // Space.
  void SetScale(float uniform) { scale = {uniform, uniform}; }
  Vec2 Size() const;
  // The node's rectangle in its own space, where the pivot is the origin.
  Rect LocalRect() const;
  // From the parent's pivot, not from the anchor.
  Vec3 LocalPosition() const;
  void SetLocalPosition(Vec3 local);
  Vec2 ScreenPosition() const;
  void SetScreenPosition(Vec2 screen);
  Vec3 WorldPosition() const;
  void SetWorldPosition(Vec3 world);
  Rect ScreenRect() const;
  // From this node's space to its parent's, and to the screen's.
  Transform LocalTransform() const;
  Transform ScreenTransform() const;

  // How often a pool has handed this node out.
  int Generation() const { return generation; }

 private:
  friend class Engine;
  friend class Pool;

  void Attach(std::unique_ptr<Component> component);
  std::unique_ptr<Node> Detach();
  void RefreshActive();
  void SpreadActive(std::vector<Component*>& affected);
  void CollectComponents(std::vector<Component*>& found) const;
  void DestroyNow();
  Vec2 AnchorPoint() const;

  Node* parent = nullptr;
  std::vector<std::unique_ptr<Node>> children;
  std::vector<std::unique_ptr<Component>> components;
  bool activeSelf = true;
  bool activeInTree = true;

  Ref<Pool> pool;
  std::string templateName;
  int generation = 0;
  bool spawned = false;
};
