// Keeps drawings and texts rasterised at the sizes at which they are shown. What is at rest gets a
// texture of exactly its size; what moves or grows makes do with any that is near enough, so that a
// tween does not rasterise every frame. A large drawing takes many frames to rasterise, so in a
// window a better size of it is made on another thread while the old one stands in, and the first
// sizes of all that a frame brings are made together, on all cores. The textures unused for longest
// go when memory runs short.
#pragma once

#include <cstddef>
#include <cstdint>
#include <future>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/draw/drawing.h"
#include "engine/draw/surface.h"

// Something that can be turned into pixels at any size.
class RasterSource {
 public:
  virtual ~RasterSource() = default;
  // Sources with the same key look the same.
  virtual std::uint64_t Key() const = 0;
  virtual Picture Rasterise(int width, int height) const = 0;
  // Only a drawing can be rasterised on another thread.
  virtual const Drawing* AsDrawing() const { return nullptr; }
};

class TextureCache {
 public:
  static constexpr std::size_t kDefaultBudget = 128 << 20;

  enum class Fit { Near, ExactIfThereIsTime, Exact };

  explicit TextureCache(Surface& surface, std::size_t budget = kDefaultBudget)
      : budget(budget), surface(surface) {}

  std::size_t budget;
  bool usesThreads = false;

  // Valid until the frame ends. Null if the source cannot be rasterised.
  const Texture* Get(const RasterSource& source, int width, int height, Fit fit);
  // Orders a first size on another thread, for a source that is about to be shown.
  void Prepare(const RasterSource& source, int width, int height);
  // Between these two, Get only notes the drawings that have no texture yet, and answers null.
  void BeginSurvey() { isSurveying = true; }
  void EndSurvey();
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
    bool IsNear(int wantedWidth, int wantedHeight) const;
    float Error(int wantedWidth, int wantedHeight) const;
  };

  struct Order {
    std::uint64_t key = 0;
    int width = 0;
    int height = 0;
    std::future<Picture> picture;
  };

  void Collect(Order& order);
  void Note(const RasterSource& source, int width, int height);
  // True if it is on its way, or can wait its turn.
  bool MakeLater(const RasterSource& source, int width, int height);
  Variant& Keep(std::uint64_t key, int width, int height, Picture picture);
  void DropOldest();

  Surface& surface;
  std::vector<Order> orders;
  bool isSurveying = false;
  std::vector<Drawing::Request> surveyed;
  std::vector<std::uint64_t> surveyedKeys;
  std::unordered_map<std::uint64_t, std::vector<Variant>> sources;
  std::size_t bytes = 0;
  std::size_t bytesThisFrame = 0;
  std::int64_t frame = 0;
  int rasterised = 0;
};
