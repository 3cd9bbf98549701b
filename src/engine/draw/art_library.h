// The drawings of assets/art/ by sprite name, each read and recoloured on first use.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/draw/drawing.h"

class ArtLibrary {
 public:
  ArtLibrary();

  // Null if there is no such file or hue. A drawing stays where it is for the run.
  const Drawing* Find(std::string_view name);

 private:
  using Shades = std::array<std::string, 3>;

  std::optional<Drawing> Load(std::string_view name) const;
  void Recolour(std::string& svg, const Shades& shades) const;

  Shades sourceShades;
  std::map<std::string, Shades, std::less<>> hues;
  std::map<std::string, std::optional<Drawing>, std::less<>> drawings;
};
