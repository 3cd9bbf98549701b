/*
 * Keeps views and effects in two separate tables of the run's state, which the Define methods fill
 * and the Load methods search.
 */
#include "ui/asset_manager.h"

#include <map>

#include "engine/run.h"

namespace {

using Shelf = std::map<std::string, AssetManager::Template, std::less<>>;

struct Templates {
  Shelf views;
  Shelf effects;
};

// Null for a name that was not defined.
AssetManager::Template Find(const Shelf& shelf, std::string_view name) {
  const auto found = shelf.find(name);
  return found == shelf.end() ? nullptr : found->second;
}

}  // namespace

// Defining a name again replaces its earlier template.
void AssetManager::DefineUI(std::string_view name, Template build) {
  RunState<Templates>().views[std::string(name)] = build;
}

void AssetManager::DefineFX(std::string_view name, Template build) {
  RunState<Templates>().effects[std::string(name)] = build;
}

AssetManager::Template AssetManager::LoadUI(std::string_view name) {
  return Find(RunState<Templates>().views, name);
}

AssetManager::Template AssetManager::LoadFX(std::string_view name) {
  return Find(RunState<Templates>().effects, name);
}
