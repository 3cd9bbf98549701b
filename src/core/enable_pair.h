// Makes nodes elsewhere in the tree appear and disappear with this one.
#pragma once

#include <utility>
#include <vector>

#include "engine/component.h"

class EnablePair final : public Component {
 public:
  explicit EnablePair(std::vector<Ref<Node>> followers) : listChildren(std::move(followers)) {}

 private:
  void OnCreate() override { Show(node->IsActive()); }
  void OnEnable() override { Show(true); }
  void OnDisable() override { Show(false); }

  void Show(bool shown) {
    for (const Ref<Node>& follower : listChildren) {
      if (follower) follower->SetActive(shown);
    }
  }

  std::vector<Ref<Node>> listChildren;
};
