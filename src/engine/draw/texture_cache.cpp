#include "engine/draw/texture_cache.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/strings.h"

namespace {

constexpr int kLargestSide = 4096;

// A smaller texture looks blurred, and a larger one shimmers.
constexpr float kSmallestShare = 0.8f;
constexpr float kLargestShare = 2.3f;

// What has outgrown its texture is likely to grow on.
constexpr float kRoomToGrow = 1.6f;

// Sharpening what has come to rest is spread over frames, at about this much each.
constexpr std::size_t kSharpenedBytesPerFrame = 1 << 20;

// What a texture costs beside its pixels.
constexpr std::size_t kOverheadBytes = 16 << 10;

}  // namespace

std::size_t TextureCache::Variant::Bytes() const {
  return sizeof(Pixel) * width * height + kOverheadBytes;
}

const Texture* TextureCache::Get(const RasterSource& source, int width, int height, Fit fit) {
  const auto scaleBy = [&](float wanted) {
    const float factor = std::min(wanted, 1.f * kLargestSide / std::max(width, height));
    width = std::max<int>(1, RoundHalfToEven(width * factor));
    height = std::max<int>(1, RoundHalfToEven(height * factor));
  };
  scaleBy(1);

  std::vector<Variant>& variants = sources[source.Key()];
  Variant* chosen = Nearest(variants, width, height);
  const bool exact = fit == Fit::Exact ||
                     (fit == Fit::ExactIfThereIsTime && bytesThisFrame < kSharpenedBytesPerFrame);
  if (!chosen || (exact && (chosen->width != width || chosen->height != height))) {
    const auto outgrown = [&](const Variant& old) { return old.width < width; };
    if (!exact && !variants.empty() && std::ranges::all_of(variants, outgrown)) {
      scaleBy(kRoomToGrow);
    }
    chosen = &variants.emplace_back(Make(source, width, height));
  }
  chosen->lastUsed = frame;
  return chosen->texture.get();
}

TextureCache::Variant* TextureCache::Nearest(std::vector<Variant>& variants, int width,
                                             int height) {
  Variant* nearest = nullptr;
  float leastError = std::numeric_limits<float>::max();
  for (Variant& variant : variants) {
    const float across = 1.f * variant.width / width;
    const float down = 1.f * variant.height / height;
    if (std::min(across, down) < kSmallestShare || std::max(across, down) > kLargestShare) continue;
    const float error = std::abs(across - 1) + std::abs(down - 1);
    if (error < leastError) {
      leastError = error;
      nearest = &variant;
    }
  }
  return nearest;
}

TextureCache::Variant TextureCache::Make(const RasterSource& source, int width, int height) {
  Variant variant{width, height};
  Picture picture = source.Rasterise(width, height);
  if (!picture.IsEmpty()) variant.texture = surface.Upload(std::move(picture));
  bytes += variant.Bytes();
  bytesThisFrame += variant.Bytes();
  ++rasterised;
  return variant;
}

void TextureCache::EndFrame() {
  if (bytes > budget && bytesThisFrame > 0) DropOldest();
  bytesThisFrame = 0;
  ++frame;
}

void TextureCache::Clear() {
  sources.clear();
  bytes = 0;
}

// Frees a quarter of the budget at once, but nothing that is on the screen.
void TextureCache::DropOldest() {
  std::vector<const Variant*> byAge;
  for (const auto& [key, variants] : sources) {
    for (const Variant& variant : variants) byAge.push_back(&variant);
  }
  std::ranges::sort(byAge, {}, &Variant::lastUsed);

  std::int64_t lastDropped = -1;
  for (const Variant* variant : byAge) {
    if (variant->lastUsed == frame) break;
    if (bytes <= budget / 4 * 3 && variant->lastUsed > lastDropped) break;
    lastDropped = variant->lastUsed;
    bytes -= variant->Bytes();
  }
  for (auto& [key, variants] : sources) {
    std::erase_if(variants, [&](const Variant& old) { return old.lastUsed <= lastDropped; });
  }
  std::erase_if(sources, [](const auto& source) { return source.second.empty(); });
}
