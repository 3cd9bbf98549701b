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
  // Gives a name to a drawing that is made in code. Call it before the name is first shown.
  void Define(std::string name, std::string svg);

 private:
  using Shades = std::array<std::string, 3>;

  std::optional<Drawing> Load(std::string_view name) const;
  std::optional<std::string> SourceOf(std::string_view name) const;
  void Recolour(std::string& svg, const Shades& shades) const;

  Shades sourceShades;
  std::map<std::string, Shades, std::less<>> hues;
  std::map<std::string, std::string, std::less<>> defined;
  std::map<std::string, std::optional<Drawing>, std::less<>> drawings;
};
