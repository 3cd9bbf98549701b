// Components that give a branch of the scene its place in the picture by the name of an order.
//
//   node.Add<CanvasOrder>("Popups", node);
#pragma once

#include <string>
#include <utility>

#include "engine/component.h"

struct OrderKVP;

// Takes its key's order when it is created, and follows later changes of it. One that is created
// without a key or without its target never does either.
class BaseOrder : public Component {
 public:
  explicit BaseOrder(std::string key) : key(std::move(key)) {}

  virtual bool Verification() const { return true; }
  virtual void SetSortingOrder() {}

  std::string key;
  int order = 0;

 private:
  void OnCreate() override;
  void Initialize();
  void OnLayerUpdate(const OrderKVP& kvp);
};

class CanvasOrder final : public BaseOrder {
 public:
  CanvasOrder(std::string key, Ref<Node> target)
      : BaseOrder(std::move(key)), target(std::move(target)) {}

  bool Verification() const override { return static_cast<bool>(target); }
  void SetSortingOrder() override { target->sortingOrder = order; }

  Ref<Node> target;
};

// Sprites, shapes and whole panels are all nodes, and are ordered alike.
using MeshRendererOrder = CanvasOrder;
using SpriteRendererOrder = CanvasOrder;

// Holds a node `orderInLayer` above the named order, whatever else sets it.
class MeshRendererSortingOrderOverrider final : public Component {
 public:
  Ref<Node> targetMeshRenderer;
  std::string layerName;
  int orderInLayer = 0;

 private:
  void OnFrame() override;
};

// Gives its node a set width and the proportions that the screen has when it starts.
class CanvasScalerForOrthoCamera final : public Component {
 public:
  explicit CanvasScalerForOrthoCamera(float nativeWidth) : nativeWidth(nativeWidth) {}

  void SetScale();

 private:
  void OnStart() override { SetScale(); }

  float nativeWidth;
};
