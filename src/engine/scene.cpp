/*
 * Builds a scene's layer nodes and gives access to the current scene through the engine. LoadScene
 * merely notes a name there, so a second call overwrites the first and nothing is destroyed during
 * the call.
 */
#include "engine/scene.h"

#include "engine/engine.h"

namespace {

Node& AddLayer(Node& parent, std::string name, int sortingOrder) {
  Node& layer = parent.AddChild(std::move(name));
  layer.fillsParent = true;
  layer.sortingOrder = sortingOrder;
  return layer;
}

}  // namespace

// Members are initialised in the order of their declaration, and root must come before the three
// layers that become its children.
Scene::Scene(std::string sceneName, Node& parent)
    : name(std::move(sceneName)),
      root(AddLayer(parent, name, Layer::kInterface)),
      backdrop(AddLayer(root, "Backdrop", Layer::kBackdrop)),
      world(AddLayer(root, "World", Layer::kWorld)),
      interface(AddLayer(root, "Interface", Layer::kInterface)) {
  world.fillsParent = false;
  world.sortsByDepth = true;
  world.SetScale(kUnitsPerWorld);
  // What outlives scenes is drawn over them.
  root.SetAsFirstSibling();
}

Scene& CurrentScene() { return *Engine::Current().scene; }

void LoadScene(std::string_view name) { Engine::Current().pendingScene = std::string(name); }

bool IsSceneLoadPending() { return Engine::Current().pendingScene.has_value(); }

void KeepAcrossScenes(Node& node) { node.SetParent(Engine::Current().persistent); }

Vec2 ScreenSize() { return Engine::Current().Root().size; }
