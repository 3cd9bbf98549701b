/*
 * Hands out nodes built from named templates and takes them back for reuse. Spawn goes through
 * Take, which draws from the template's idle shelf and falls back on Make; Despawn switches the
 * node off, returns the pooled nodes beneath it and shelves it with the pool that made it. The
 * node's generation and spawned fields tell one use from the next.
 */
#include "engine/pool.h"

#include <algorithm>
#include <iterator>

#include "engine/log.h"
#include "engine/run.h"
#include "engine/scene.h"
#include "engine/timer.h"

namespace {

struct Templates {
  std::map<std::string, std::function<void(Node&)>, std::less<>> builders;
};

struct Pools {
  std::map<std::string, Ref<Pool>, std::less<>> byName;
};

Node& BuildSwitchedOff(std::string_view templateName, Node& parent) {
  Node& node = parent.AddChild(std::string(templateName));
  node.SetActive(false);
  const auto& builders = RunState<Templates>().builders;
  if (const auto builder = builders.find(templateName); builder != builders.end()) {
    builder->second(node);
  } else {
    LogError("There is no template '{}'", templateName);
  }
  return node;
}

}  // namespace

void DefineTemplate(std::string name, std::function<void(Node&)> build) {
  RunState<Templates>().builders[std::move(name)] = std::move(build);
}

bool HasTemplate(std::string_view name) { return RunState<Templates>().builders.contains(name); }

Node* Instantiate(std::string_view templateName, Node& parent) {
  Node& node = BuildSwitchedOff(templateName, parent);
  if (!HasTemplate(templateName)) {
    node.Destroy();
    return nullptr;
  }
  node.SetActive(true);
  return &node;
}

Pool& Pool::Named(std::string_view name) {
  auto& pools = RunState<Pools>().byName;
  // A Ref to a destroyed pool reads as empty, so its stale entry is replaced below.
  if (const auto known = pools.find(name); known != pools.end() && known->second) {
    return *known->second;
  }
  Pool& pool = CurrentScene().root.AddChild(std::string(name)).Add<Pool>();
  pools[std::string(name)] = pool;
  return pool;
}

Node& Pool::Spawn(std::string_view templateName, Node& parent) {
  Node& taken = Take(templateName, parent);
  taken.SetActive(true);
  return taken;
}

Node& Pool::Spawn(std::string_view templateName, Vec3 worldPosition, Node* parent) {
  Node& taken = Take(templateName, parent ? *parent : CurrentScene().world);
  taken.SetWorldPosition(worldPosition);
  taken.SetActive(true);
  return taken;
}

// The node that has rested longest goes first, so that a returned one keeps its fields, and its
// last timers their meaning, for as long as possible.
Node& Pool::Take(std::string_view templateName, Node& parent) {
  auto found = shelves.find(templateName);
  if (found == shelves.end()) found = shelves.emplace(templateName, Shelf{}).first;
  Shelf& shelf = found->second;

  Node* taken = nullptr;
  // A node destroyed while shelved reads as null and is dropped.
  while (!taken && !shelf.idle.empty()) {
    taken = shelf.idle.front().Get();
    shelf.idle.erase(shelf.idle.begin());
  }
  if (!taken) taken = &Make(templateName, shelf);

  taken->spawned = true;
  // Voids the Spawned handles to the earlier use: a DespawnAfter begun at generation 3 finds 4 and
  // does nothing.
  ++taken->generation;
  taken->SetActive(false);
  taken->SetParent(parent);
  // Only these four fields are reset; size, for one, stays as the last use left it.
  taken->position = shelf.pose.position;
  taken->scale = shelf.pose.scale;
  taken->rotation = shelf.pose.rotation;
  taken->alpha = shelf.pose.alpha;
  return *taken;
}

Node& Pool::Make(std::string_view templateName, Shelf& shelf) {
  Node& fresh = BuildSwitchedOff(templateName, *node);
  fresh.pool = this;
  fresh.templateName = templateName;
  // Read after the builder has run, so it holds what the template set.
  shelf.pose = {fresh.position, fresh.scale, fresh.rotation, fresh.alpha};
  made.emplace_back(fresh);
  return fresh;
}

void Pool::Despawn(const Ref<Node>& node) {
  if (!IsSpawned(node)) return;
  // The handle may be one that a hook below overwrites.
  Node& returned = *node;
  // Cleared first, so that a hook returning the same node again stops at the check above and
  // cannot shelve it twice.
  returned.spawned = false;
  returned.SetActive(false);
  DespawnDescendants(returned);
  // Shelved last, so that a hook that spawns meanwhile cannot be given this node.
  if (returned.pool) returned.pool->shelves[returned.templateName].idle.emplace_back(returned);
}

// Backwards, since each pooled child leaves the list.
void Pool::DespawnDescendants(Node& parent) {
  for (std::size_t i = parent.children.size(); i-- > 0;) {
    // Hooks may have removed further children.
    if (i >= parent.children.size()) continue;
    Node& child = *parent.children[i];
    if (child.pool) {
      Despawn(child);
      // Despawn leaves the child where it hangs; without this it would stay under a node that may
      // itself be reused.
      child.SetParentInPlace(*child.pool->node);
    } else {
      DespawnDescendants(child);
    }
  }
}

void Pool::DespawnAfter(const Ref<Node>& node, float seconds) {
  if (!node) return;
  After(node, seconds, [use = Spawned<Node>(node)] { Despawn(use.ToRef()); });
}

bool Pool::IsSpawned(const Ref<Node>& node) { return node && node->spawned; }

std::vector<Ref<Node>> Pool::SpawnedNodes() const {
  std::vector<Ref<Node>> out;
  // Destroyed nodes remain in `made`; their empty Refs fail IsSpawned.
  std::ranges::copy_if(made, std::back_inserter(out), IsSpawned);
  return out;
}
