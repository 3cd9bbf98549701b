/*
 * Keeps the tree of nodes: who owns whom, which branches are active, and where a node lies on the
 * screen. A parent owns its children, and `parent` points back without owning. Positions are
 * stored relative to an anchor on the parent, and screen transforms are multiplied up the tree at
 * each call, with nothing cached. Destroy only enlists a node with the engine; DestroyNow runs the
 * hooks and frees the branch.
 */
#include "engine/node.h"

#include <algorithm>
#include <stdexcept>

#include "engine/component.h"
#include "engine/engine.h"

namespace {

// Answers 0 for null, which SetWorldPosition relies on for a node without a parent.
float DepthOf(const Node* node) {
  float depth = 0;
  for (; node; node = node->Parent()) depth += node->position.z;
  return depth;
}

}  // namespace

Node::Node(std::string name) : name(std::move(name)) {}

Node::~Node() = default;

Node& Node::AddChild(std::string childName) {
  Node& child = *children.emplace_back(std::make_unique<Node>(std::move(childName)));
  child.parent = this;
  child.activeInTree = activeInTree;
  return child;
}

Node* Node::Find(std::string_view wanted) const {
  for (const auto& child : children) {
    // Depth first: a child's whole branch is searched before its next sibling. The node itself is
    // not considered.
    if (child->name == wanted) return child.get();
    if (Node* found = child->Find(wanted)) return found;
  }
  return nullptr;
}

bool Node::IsUnder(const Node& ancestor) const {
  return parent && (parent == &ancestor || parent->IsUnder(ancestor));
}

void Node::SetParent(Node& newParent) {
  if (&newParent == this || newParent.IsUnder(*this)) {
    throw std::logic_error("node '" + name + "' cannot be placed under itself");
  }
  // `position` is kept, so the node moves on the screen with its new parent. Under the same parent
  // it becomes the last child. The node must have a parent already, as Detach reads it.
  newParent.children.push_back(Detach());
  parent = &newParent;
  RefreshActive();
}

void Node::SetParentInPlace(Node& newParent) {
  // Both must be worked out before SetParent changes the chain they are computed from.
  const Transform local = newParent.ScreenTransform().Inverse() * ScreenTransform();
  const float depth = DepthOf(this) - DepthOf(&newParent);
  SetParent(newParent);
  SetLocalPosition({local.origin, depth});
  // Lengths have no sign, so mirroring is taken from the old scale: -1 moved from an unscaled
  // parent to one of scale 2 becomes -0.5.
  scale = {std::copysign(local.xAxis.Length(), scale.x),
           std::copysign(local.yAxis.Length(), scale.y)};
}

std::unique_ptr<Node> Node::Detach() {
  const auto place = parent->children.begin() + SiblingIndex();
  // Ownership is taken out before the erase, which would otherwise delete this node.
  std::unique_ptr<Node> self = std::move(*place);
  parent->children.erase(place);
  parent = nullptr;
  return self;
}

int Node::SiblingIndex() const {
  const auto& siblings = parent->children;
  return static_cast<int>(std::ranges::find(siblings, this, &std::unique_ptr<Node>::get) -
                          siblings.begin());
}

void Node::SetSiblingIndex(int index) {
  auto& siblings = parent->children;
  const auto from = siblings.begin() + SiblingIndex();
  const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  // Rotating keeps the others in order: in a b c d, moving a to index 2 gives b c a d.
  if (to < from) {
    std::rotate(to, from, from + 1);
  } else {
    std::rotate(from, from + 1, to + 1);
  }
}

void Node::SetAsFirstSibling() { SetSiblingIndex(0); }

void Node::SetAsLastSibling() { SetSiblingIndex(static_cast<int>(parent->children.size())); }

void Node::Destroy() { Engine::Current().doomed.emplace_back(this); }

void Node::DestroyChildren() {
  // Nothing leaves `children` here, so the loop is not disturbed.
  for (const auto& child : children) child->Destroy();
}

// Every hook runs while the whole branch is still there. Hooks may add to it, hence the loop.
void Node::DestroyNow() {
  SetActive(false);
  for (bool more = true; more;) {
    more = false;
    std::vector<Component*> all;
    CollectComponents(all);
    for (Component* component : all) {
      // The flag gives each component its hook once. The loop ends after a pass that finds nobody
      // new.
      if (std::exchange(component->destroyed, true)) continue;
      component->Call(&Component::OnDestroy);
      more = true;
    }
  }
  // This deletes the node itself, so nothing may use it afterwards.
  Detach().reset();
}

void Node::CollectComponents(std::vector<Component*>& found) const {
  for (const auto& component : components) found.push_back(component.get());
  for (const auto& child : children) child->CollectComponents(found);
}

void Node::SetActive(bool on) {
  if (std::exchange(activeSelf, on) != on) RefreshActive();
}

// The flags of the whole branch are settled before any hook runs, since hooks look at them.
void Node::RefreshActive() {
  std::vector<Component*> affected;
  SpreadActive(affected);
  for (Component* component : affected) component->RefreshLive();
}

void Node::SpreadActive(std::vector<Component*>& affected) {
  const bool active = activeSelf && (!parent || parent->activeInTree);
  // A node whose state does not change ends the descent, since those below depend on it alone.
  // Switching on a node under an inactive parent therefore reaches no component.
  if (std::exchange(activeInTree, active) == active) return;
  for (const auto& component : components) {
    if (!active) component->StopAllRoutines();
    affected.push_back(component.get());
  }
  for (const auto& child : children) child->SpreadActive(affected);
}

void Node::Attach(std::unique_ptr<Component> component) {
  Component& added = *components.emplace_back(std::move(component));
  added.node = this;
  // OnCreate can use `node`, which is set by now, and it runs before the component can go live.
  added.Call(&Component::OnCreate);
  added.RefreshLive();
}

Vec2 Node::Size() const { return fillsParent && parent ? parent->Size() : size; }

Rect Node::LocalRect() const {
  const Vec2 extent = Size();
  // The pivot is the local origin: 100 by 40 with pivot {0.5, 0} spans {-50, 0} to {50, 40}.
  return {-(extent * pivot), extent - extent * pivot};
}

Vec2 Node::AnchorPoint() const {
  // The parent's pivot is its origin, so an anchor there adds nothing.
  if (!parent || anchor == parent->pivot) return {};
  return parent->LocalRect().At(anchor);
}

Vec3 Node::LocalPosition() const { return position + AnchorPoint(); }

void Node::SetLocalPosition(Vec3 local) { position = local - AnchorPoint(); }

Vec2 Node::ScreenPosition() const { return ScreenTransform().origin; }

void Node::SetScreenPosition(Vec2 screen) {
  const Vec2 local = parent ? parent->ScreenTransform().Inverse().Apply(screen) : screen;
  SetLocalPosition({local, position.z});
}

Vec3 Node::WorldPosition() const { return ScreenToWorld(ScreenPosition()).WithZ(DepthOf(this)); }

void Node::SetWorldPosition(Vec3 world) {
  SetScreenPosition(WorldToScreen(world));
  // Set last, because SetScreenPosition keeps the old z. What the ancestors add is taken off: 5
  // under a parent at depth 2 stores 3.
  position.z = world.z - DepthOf(parent);
}

Rect Node::ScreenRect() const { return ScreenTransform().Bounds(LocalRect()); }

Transform Node::LocalTransform() const {
  return Transform::From(position.XY() + AnchorPoint(), rotation, scale);
}

Transform Node::ScreenTransform() const {
  return parent ? parent->ScreenTransform() * LocalTransform() : LocalTransform();
}
