// Keeps drawings and texts rasterised at the sizes at which they are shown. What is at rest gets a
// texture of exactly its size; what moves or grows makes do with any that is near enough, so that a
// tween does not rasterise every frame. The textures unused for longest go when memory runs short.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/draw/surface.h"

// Something that can be turned into pixels at any size.
class RasterSource {
 public:
  virtual ~RasterSource() = default;
  // Sources with the same key look the same.
  virtual std::uint64_t Key() const = 0;
  virtual Picture Rasterise(int width, int height) const = 0;
};

class TextureCache {
 public:
  static constexpr std::size_t kDefaultBudget = 128 << 20;

  enum class Fit { Near, ExactIfThereIsTime, Exact };

  explicit TextureCache(Surface& surface, std::size_t budget = kDefaultBudget)
      : surface(surface), budget(budget) {}

  // Valid until the frame ends. Null if the source cannot be rasterised.
  const Texture* Get(const RasterSource& source, int width, int height, Fit fit);
  void EndFrame();
  void Clear();

  std::size_t Bytes() const { return bytes; }
  int RasterisedCount() const { return rasterised; }

 private:
  struct Variant {
    int width = 0;
    int height = 0;
    std::int64_t lastUsed = 0;
    std::unique_ptr<Texture> texture;

    std::size_t Bytes() const;
  };

  static Variant* Nearest(std::vector<Variant>& variants, int width, int height);
  Variant Make(const RasterSource& source, int width, int height);
  void DropOldest();

  Surface& surface;
  std::size_t budget;
  std::unordered_map<std::uint64_t, std::vector<Variant>> sources;
  std::size_t bytes = 0;
  std::size_t bytesThisFrame = 0;
  std::int64_t frame = 0;
  int rasterised = 0;
};
