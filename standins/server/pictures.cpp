/*
 * Turns a request path into PNG bytes, or into nothing when no drawing answers to it. The path
 * first becomes a drawing's name, which is looked up in the art library and drawn at a size that
 * depends on its width.
 */
#include "standins/server/pictures.h"

#include "engine/draw/art_library.h"
#include "standins/server/world.h"

namespace {

constexpr std::string_view kFolder = "/pictures/";
constexpr std::string_view kExtension = ".png";
// A drawing narrower than this is served at twice its size, to stay sharp on a large screen.
constexpr float kSmallWidth = 400;

std::string DrawingAt(World& world, std::string_view path) {
  // The commands' own namers go first and the first name that isn't empty wins, so one of them can
  // also claim a path under /pictures/.
  for (const auto nameDrawing : world.commands.pictures) {
    if (std::string name = nameDrawing(world, path); !name.empty()) return name;
  }
  if (!path.starts_with(kFolder) || !path.ends_with(kExtension)) return {};
  path.remove_prefix(kFolder.size());
  path.remove_suffix(kExtension.size());
  return std::string(path);
}

}  // namespace

std::string World::PictureAddress(std::string_view drawing) const {
  return std::string(host).append(kFolder).append(drawing).append(kExtension);
}

std::optional<std::string> PictureAt(World& world, std::string_view path) {
  const std::string name = DrawingAt(world, path);
  if (name.empty()) return std::nullopt;
  ArtLibrary art;
  const Drawing* drawing = art.Find(name);
  if (!drawing) return std::nullopt;
  // A drawing 300 wide is served 600 wide; one of exactly 400 keeps its size.
  const float scale = drawing->Width() < kSmallWidth ? 2 : 1;
  return drawing
      ->Rasterise(static_cast<int>(drawing->Width() * scale),
                  static_cast<int>(drawing->Height() * scale))
      .ToPng();
}
