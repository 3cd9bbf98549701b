// Pieces, effects and rows are made once and used again and again.
//
// A template is a function that builds a node; it is defined once for the run and may be spawned
// from any pool. Pools belong to the scene. Returning a node only switches it off and returns the
// pooled nodes under it: its fields stay readable, and its timers keep running.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/component.h"

// `build` runs on a node that is still switched off. Defining a name again replaces it.
void DefineTemplate(std::string name, std::function<void(Node&)> build);
bool HasTemplate(std::string_view name);
// A copy that belongs to no pool. An unknown name is logged and answers null.
Node* Instantiate(std::string_view templateName, Node& parent);

class Pool final : public Component {
 public:
  // The current scene's pool of that name, made on first use.
  static Pool& Named(std::string_view name);

  // The node comes switched on, with the place, scale, rotation and alpha of its template. An
  // unknown name is logged and gives an empty node, so that the caller's steps still run.
  Node& Spawn(std::string_view templateName, Node& parent);
  // At a place in the world, under the scene's world unless a parent is given.
  Node& Spawn(std::string_view templateName, Vec3 worldPosition, Node* parent = nullptr);

  // Returning a node twice, or one that is gone, is harmless.
  static void Despawn(const Ref<Node>& node);
  // Does nothing if the node was returned in the meantime, even if it is out again.
  static void DespawnAfter(const Ref<Node>& node, float seconds);
  static bool IsSpawned(const Ref<Node>& node);

  // The nodes that are out of the pool now.
  std::vector<Ref<Node>> SpawnedNodes() const;

 private:
  struct Pose {
    Vec3 position;
    Vec2 scale;
    float rotation = 0;
    float alpha = 1;
  };
  struct Shelf {
    Pose pose;
    std::vector<Ref<Node>> idle;
  };

  Node& Take(std::string_view templateName, Node& parent);
  Node& Make(std::string_view templateName, Shelf& shelf);
  static void DespawnDescendants(Node& parent);

  std::map<std::string, Shelf, std::less<>> shelves;
  std::vector<Ref<Node>> made;
};

// A handle to one use of a pooled node or of a component on it. It reads as empty once the pool
// has handed the node out again, so a delayed step can tell that its piece has become another.
template <class T>
class Spawned {
 public:
  Spawned() = default;
  Spawned(Ref<T> target)
      : target(std::move(target)), generation(this->target ? NodeOf().Generation() : 0) {}
  Spawned(T* target) : Spawned(Ref<T>(target)) {}
  Spawned(T& target) : Spawned(Ref<T>(target)) {}

  // Still the same use, though it may have been returned since.
  explicit operator bool() const { return target && NodeOf().Generation() == generation; }
  // The same use, and not yet returned.
  bool IsOut() const { return *this && Pool::IsSpawned(NodeOf()); }

  Ref<T> ToRef() const { return *this ? target : nullptr; }
  T* Get() const { return *this ? target.Get() : nullptr; }
  T* operator->() const { return ToRef().operator->(); }
  T& operator*() const { return *operator->(); }
  bool operator==(const Spawned&) const = default;

 private:
  Node& NodeOf() const {
    if constexpr (std::is_same_v<T, Node>) {
      return *target;
    } else {
      return *target->node;
    }
  }

  Ref<T> target;
  int generation = 0;
};
