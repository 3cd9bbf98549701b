/*
 * Finds a texture by its source's key, then by size among the variants held for that key. If none
 * is good enough, the source is rasterised at once or ordered from another thread while the
 * nearest variant stands in. Every new picture enters through Keep, which uploads it and counts
 * its bytes. The frame counter dates each use; ending a frame takes in one finished order, frees
 * old textures when over budget, and only then advances the counter.
 */
#include "engine/draw/texture_cache.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/strings.h"

namespace {

constexpr int kLargestSide = 4096;

// A smaller texture looks blurred, and a larger one shimmers.
constexpr float kSmallestShare = 0.8f;
constexpr float kLargestShare = 2.3f;

// What has outgrown its texture is likely to grow on.
constexpr float kRoomToGrow = 1.6f;

// Sharpening what has come to rest is spread over frames, at about this much each.
constexpr std::size_t kSharpenedBytesPerFrame = 96 << 10;

// A pixel more or less in a backdrop.
constexpr float kUnseenError = 0.003f;

// About a millisecond's work.
constexpr int kPixelsWorthAThread = 100 * 100;
constexpr std::size_t kMostOrders = 4;

// What a texture costs beside its pixels.
constexpr std::size_t kOverheadBytes = 16 << 10;

}  // namespace

std::size_t TextureCache::Variant::Bytes() const {
  return sizeof(Pixel) * width * height + kOverheadBytes;
}

// Both sides must pass: 90 x 90 serves for 100 x 100, but 70 x 100 does not.
bool TextureCache::Variant::IsNear(int wantedWidth, int wantedHeight) const {
  const float across = 1.f * width / wantedWidth;
  const float down = 1.f * height / wantedHeight;
  return std::min(across, down) >= kSmallestShare && std::max(across, down) <= kLargestShare;
}

float TextureCache::Variant::Error(int wantedWidth, int wantedHeight) const {
  return std::abs(1.f * width / wantedWidth - 1) + std::abs(1.f * height / wantedHeight - 1);
}

const Texture* TextureCache::Get(const RasterSource& source, int width, int height, Fit fit) {
  // Changes width and height in place by one factor: 8192 x 2048 becomes 4096 x 1024. A side of
  // zero becomes 1, which keeps the ratios below finite.
  const auto scaleBy = [&](float wanted) {
    const float factor = std::min(wanted, 1.f * kLargestSide / std::max(width, height));
    width = std::max<int>(1, RoundHalfToEven(width * factor));
    height = std::max<int>(1, RoundHalfToEven(height * factor));
  };
  scaleBy(1);

  std::vector<Variant>& variants = sources[source.Key()];
  if (variants.empty()) {
    const auto order = std::ranges::find(orders, source.Key(), &Order::key);
    if (order == orders.end() && isSurveying) Note(source, width, height);
    // The ordered picture lands in the vector that `variants` refers to, so the search below finds
    // it.
    if (order != orders.end() && !isSurveying) Collect(*order);
  }
  if (isSurveying) return nullptr;
  const auto nearest = std::ranges::min_element(variants, {}, [&](const Variant& variant) {
    return std::pair(!variant.IsNear(width, height), variant.Error(width, height));
  });
  Variant* chosen = variants.empty() ? nullptr : &*nearest;
  const bool exact = fit == Fit::Exact ||
                     (fit == Fit::ExactIfThereIsTime && bytesThisFrame < kSharpenedBytesPerFrame);
  const float tolerance = fit == Fit::Exact ? 0 : kUnseenError;
  if (!chosen || !chosen->IsNear(width, height) ||
      (exact && chosen->Error(width, height) > tolerance)) {
    const auto outgrown = [&](const Variant& old) { return old.width < width; };
    // A width of 100 becomes 160, which stays near until about 200 is wanted.
    if (!exact && chosen && std::ranges::all_of(variants, outgrown)) scaleBy(kRoomToGrow);
    // With nothing to stand in, the picture is made at once. Keep may move the variants in memory,
    // hence the new pointer.
    if (!chosen || !MakeLater(source, width, height)) {
      chosen = &Keep(source.Key(), width, height, source.Rasterise(width, height));
    }
  }
  chosen->lastUsed = frame;
  return chosen->texture.get();
}

void TextureCache::Prepare(const RasterSource& source, int width, int height) {
  std::vector<Variant>& variants = sources[source.Key()];
  if (!variants.empty()) {
    variants.back().lastUsed = frame;
  } else if (std::max(width, height) <= kLargestSide) {
    MakeLater(source, width, height);
  }
}

// Waits for it if need be.
void TextureCache::Collect(Order& order) {
  // Taking the picture makes the future invalid, which marks the order as done until EndFrame
  // erases it.
  if (order.picture.valid()) Keep(order.key, order.width, order.height, order.picture.get());
}

void TextureCache::Note(const RasterSource& source, int width, int height) {
  if (!source.AsDrawing() || std::ranges::count(surveyedKeys, source.Key()) > 0) return;
  surveyed.push_back({source.AsDrawing(), width, height});
  surveyedKeys.push_back(source.Key());
}

void TextureCache::EndSurvey() {
  isSurveying = false;
  if (surveyed.empty()) return;
  std::vector<Picture> pictures = Drawing::RasteriseAll(surveyed);
  // One index joins the three lists, so Note must add to `surveyed` and `surveyedKeys` together.
  for (std::size_t i = 0; i < pictures.size(); ++i) {
    Keep(surveyedKeys[i], surveyed[i].width, surveyed[i].height, std::move(pictures[i]));
  }
  surveyed.clear();
  surveyedKeys.clear();
}

bool TextureCache::MakeLater(const RasterSource& source, int width, int height) {
  if (!usesThreads || !source.AsDrawing() || width * height < kPixelsWorthAThread) return false;
  const bool isOrdered = std::ranges::find(orders, source.Key(), &Order::key) != orders.end();
  // True although nothing new is ordered, so a caller that still wants this size has to ask again.
  if (isOrdered || orders.size() >= kMostOrders) return true;
  // std::async copies its arguments, so the thread works on its own Drawing object.
  orders.push_back(
      {source.Key(), width, height,
       std::async(std::launch::async, &Drawing::Rasterise, *source.AsDrawing(), width, height)});
  return true;
}

TextureCache::Variant& TextureCache::Keep(std::uint64_t key, int width, int height,
                                          Picture picture) {
  Variant& variant = sources[key].emplace_back(Variant{width, height, frame});
  // An empty picture is kept without a texture, and Get then answers null for it.
  if (!picture.IsEmpty()) variant.texture = surface.Upload(std::move(picture));
  bytes += variant.Bytes();
  bytesThisFrame += variant.Bytes();
  ++rasterised;
  return variant;
}

void TextureCache::EndFrame() {
  // Handing a large picture to the surface takes its time too, hence one a frame.
  const auto ready = std::ranges::find_if(orders, [](const Order& order) {
    return order.picture.valid() &&
           order.picture.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
  if (ready != orders.end()) Collect(*ready);
  std::erase_if(orders, [](const Order& order) { return !order.picture.valid(); });
  // Must come before the counter advances, so that what this frame used still carries its number
  // and is spared.
  if (bytes > budget && bytesThisFrame > 0) DropOldest();
  bytesThisFrame = 0;
  ++frame;
}

// Orders under way are not cancelled; their pictures are kept once collected.
void TextureCache::Clear() {
  sources.clear();
  bytes = 0;
}

// Frees an eighth of the budget at once, but nothing that is on the screen.
void TextureCache::DropOldest() {
  std::vector<const Variant*> byAge;
  for (const auto& [key, variants] : sources) {
    for (const Variant& variant : variants) byAge.push_back(&variant);
  }
  std::ranges::sort(byAge, {}, &Variant::lastUsed);

  std::int64_t lastDropped = -1;
  for (const Variant* variant : byAge) {
    if (variant->lastUsed == frame) break;
    // Textures last used in the same frame go together, as the erasing below compares frames
    // alone. With frames 3, 5, 5 and 8, if dropping the first 5 frees enough, the second is still
    // subtracted and the 8 stays.
    if (bytes <= budget / 8 * 7 && variant->lastUsed > lastDropped) break;
    lastDropped = variant->lastUsed;
    bytes -= variant->Bytes();
  }
  for (auto& [key, variants] : sources) {
    std::erase_if(variants, [&](const Variant& old) { return old.lastUsed <= lastDropped; });
  }
  std::erase_if(sources, [](const auto& source) { return source.second.empty(); });
}
