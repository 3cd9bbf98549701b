// Views and effects that are made by name. A template is the code that builds one on an empty node.
#pragma once

#include <string>
#include <string_view>

class Node;

class AssetManager {
 public:
  using Template = void (*)(Node& node);

  static void DefineUI(std::string_view name, Template build);
  static void DefineFX(std::string_view name, Template build);

  // Null when there is none of that name.
  static Template LoadUI(std::string_view name);
  static Template LoadFX(std::string_view name);
};
