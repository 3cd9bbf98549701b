// A track that fills from the left. The filling keeps its round ends at any length.
#pragma once

#include "engine/component.h"

class Sprite;

class ProgressBar final : public Component {
 public:
  explicit ProgressBar(Ref<Sprite> filling) : filling(std::move(filling)) {}

  void Set(double done, double total) { value = total > 0 ? static_cast<float>(done / total) : 0; }

  float value = 0;  // From 0 to 1.
  Ref<Sprite> filling;

 private:
  void OnLateFrame() override;
};
