// Finds the template of a view or an effect by its name. Whoever asks makes the copy.
#pragma once

#include <optional>
#include <string_view>

#include "engine/pool.h"

class AssetManager {
 public:
  // The name to give to Instantiate, or nothing when there is no such template.
  static std::optional<std::string_view> LoadUI(std::string_view name) {
    return HasTemplate(name) ? std::optional(name) : std::nullopt;
  }
  static std::optional<std::string_view> LoadFX(std::string_view name) { return LoadUI(name); }
};
