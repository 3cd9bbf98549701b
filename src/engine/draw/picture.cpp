#include "engine/draw/picture.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <fstream>

#include "engine/assets.h"

namespace {

constexpr int kLargestSide = 8192;

// From outside. No picture that the game shows needs more than a full screen's.
constexpr std::uint32_t kLongestSide = 2048;
constexpr std::uint32_t kMostPixels = 2 << 20;
constexpr int kMostScans = 64;

using SurfacePtr = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
using StreamPtr = std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)>;

StreamPtr Reader(std::string_view bytes) {
  return {SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), SDL_RWclose};
}

Picture Adopt(SDL_Surface* decoded) {
  const SurfacePtr source(decoded, SDL_FreeSurface);
  if (!source || source->w > kLargestSide || source->h > kLargestSide) return {};
  const SurfacePtr rgba(SDL_ConvertSurfaceFormat(decoded, SDL_PIXELFORMAT_RGBA32, 0),
                        SDL_FreeSurface);
  if (!rgba) return {};
  Picture picture(rgba->w, rgba->h);
  for (int y = 0; y < rgba->h; ++y) {
    const auto* row = static_cast<const Pixel*>(rgba->pixels) + y * (rgba->pitch / sizeof(Pixel));
    std::copy_n(row, rgba->w, picture.Row(y));
  }
  picture.BleedEdges();
  return picture;
}

// Reads as 0 past the end.
std::uint32_t BigEndian(std::string_view bytes, std::size_t at, std::size_t length) {
  if (at + length > bytes.size()) return 0;
  std::uint32_t value = 0;
  for (const unsigned char byte : bytes.substr(at, length)) value = value << 8 | byte;
  return value;
}

// A small file can unpack to gigabytes, so its header is asked first.
bool IsSaneSize(std::uint32_t width, std::uint32_t height) {
  return std::min(width, height) > 0 && std::max(width, height) <= kLongestSide &&
         width * height <= kMostPixels;
}

bool IsSanePng(std::string_view bytes) {
  return IsSaneSize(BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4)) &&
         bytes.substr(12, 4) == "IHDR";
}

// Texts and the like can unpack to gigabytes too, so only the chunks that draw are kept. Of a file
// that breaks off nothing is: the decoder would look for its end for ever.
std::string WithoutExtras(std::string_view png) {
  constexpr std::size_t kSignature = 8;
  constexpr std::size_t kAroundData = 12;
  std::string kept(png.substr(0, kSignature));
  for (std::size_t at = kSignature; at + kAroundData <= png.size();) {
    const std::size_t size = kAroundData + BigEndian(png, at, 4);
    const std::string_view chunk = png.substr(at, size);
    if (chunk.size() < size) break;
    const std::string_view name = chunk.substr(4, 4);
    const bool isExtra = (name[0] & 0x20) != 0;  // Its name begins with a small letter.
    if (!isExtra || name == "tRNS") kept += chunk;
    if (name == "IEND") return kept;
    at += size;
  }
  return {};
}

// Each scan goes over the whole picture, however few bytes it has. Within one, an FF is always
// followed by 00, so what is counted are the starts of scans.
bool HasSaneScans(std::string_view jpeg) {
  constexpr std::string_view kStartOfScan = "\xFF\xDA";
  int scans = 0;
  for (std::size_t at = 0; (at = jpeg.find(kStartOfScan, at)) != std::string_view::npos; ++at) {
    if (++scans > kMostScans) return false;
  }
  return true;
}

// The size is in the first segment that starts a frame: markers C0 to CF, but for three. So is the
// number of inks: four would come out in wrong colours.
bool IsSaneJpeg(std::string_view bytes) {
  for (std::size_t at = 2; BigEndian(bytes, at, 1) == 0xFF;) {
    const std::uint32_t marker = BigEndian(bytes, at + 1, 1);
    if (marker >> 4 == 0xC && marker != 0xC4 && marker != 0xC8 && marker != 0xCC) {
      return IsSaneSize(BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2)) &&
             BigEndian(bytes, at + 9, 1) < 4 && HasSaneScans(bytes);
    }
    // These have no length, and no place before a frame.
    if (marker < 0xC0 || (marker >= 0xD0 && marker <= 0xDA)) return false;
    at += marker == 0xFF ? 1 : 2 + BigEndian(bytes, at + 2, 2);
  }
  return false;
}

std::size_t Append(SDL_RWops* stream, const void* data, std::size_t size, std::size_t count) {
  static_cast<std::string*>(stream->hidden.unknown.data1)
      ->append(static_cast<const char*>(data), size * count);
  return count;
}

// Empty when `save` fails.
std::string Encode(const Picture& picture, int (*save)(SDL_Surface*, SDL_RWops*)) {
  const SurfacePtr surface(SDL_CreateRGBSurfaceWithFormatFrom(
                               const_cast<Pixel*>(picture.Row(0)), picture.Width(),
                               picture.Height(), 32, picture.BytesPerRow(), SDL_PIXELFORMAT_RGBA32),
                           SDL_FreeSurface);
  std::string bytes;
  SDL_RWops stream{};
  stream.write = Append;
  stream.seek = [](SDL_RWops*, Sint64, int) { return Sint64{-1}; };
  stream.hidden.unknown.data1 = &bytes;
  if (picture.IsEmpty() || !surface || save(surface.get(), &stream) != 0) return {};
  return bytes;
}

// Weighs each colour by its alpha, or clear pixels would darken an edge.
Pixel Average(const Picture& picture, int left, int top, int right, int bottom) {
  std::uint64_t r = 0, g = 0, b = 0, a = 0;
  for (int y = top; y < bottom; ++y) {
    for (int x = left; x < right; ++x) {
      const Pixel pixel = picture.At(x, y);
      const std::uint64_t weight = pixel.a;
      r += pixel.r * weight;
      g += pixel.g * weight;
      b += pixel.b * weight;
      a += weight;
    }
  }
  if (a == 0) return picture.At(left, top);
  const auto byte = [](std::uint64_t value) { return static_cast<std::uint8_t>(value); };
  return {byte(r / a), byte(g / a), byte(b / a), byte(a / (right - left) / (bottom - top))};
}

}  // namespace

std::shared_ptr<const Picture> Picture::FromBytes(std::string_view bytes) {
  const StreamPtr stream = Reader(bytes);
  if (!stream) return nullptr;
  Picture picture;
  if (IMG_isPNG(stream.get()) && IsSanePng(bytes)) {
    const std::string essence = WithoutExtras(bytes);
    picture = Adopt(IMG_LoadPNG_RW(Reader(essence).get()));
  } else if (IMG_isJPG(stream.get()) && IsSaneJpeg(bytes)) {
    picture = Adopt(IMG_LoadJPG_RW(stream.get()));
  }
  if (picture.IsEmpty()) return nullptr;
  return std::make_shared<const Picture>(std::move(picture));
}

std::shared_ptr<const Picture> Picture::FromFile(const std::filesystem::path& path) {
  return FromBytes(ReadWholeFile(path).value_or(""));
}

Picture Picture::FromSvg(std::string_view svg) {
  const StreamPtr stream = Reader(svg);
  return stream ? Adopt(IMG_LoadSVG_RW(stream.get())) : Picture();
}

std::string Picture::ToPng() const {
  return Encode(*this, [](SDL_Surface* surface, SDL_RWops* stream) {
    return IMG_SavePNG_RW(surface, stream, 0);
  });
}

std::string Picture::ToJpeg() const {
  constexpr int kQuality = 75;
  return Encode(*this, [](SDL_Surface* surface, SDL_RWops* stream) {
    return IMG_SaveJPG_RW(surface, stream, 0, kQuality);
  });
}

bool Picture::SavePng(const std::filesystem::path& path) const {
  const std::string png = ToPng();
  if (png.empty()) return false;
  std::error_code ignored;  // Writing fails next if the folder is needed and not there.
  std::filesystem::create_directories(path.parent_path(), ignored);
  std::ofstream file(path, std::ios::binary);
  return static_cast<bool>(file << png << std::flush);
}

Picture Picture::Shrunk(int width, int height) const {
  Picture result(width, height);
  if (IsEmpty()) return result;
  for (int y = 0; y < height; ++y) {
    const int top = y * rows / height;
    const int bottom = std::max(top + 1, (y + 1) * rows / height);
    for (int x = 0; x < width; ++x) {
      const int left = x * columns / width;
      const int right = std::max(left + 1, (x + 1) * columns / width);
      result.Row(y)[x] = Average(*this, left, top, right, bottom);
    }
  }
  return result;
}

std::uint64_t Picture::Fingerprint() const {
  if (fingerprint == 0) {
    const std::string_view bytes(reinterpret_cast<const char*>(pixels.data()),
                                 pixels.size() * sizeof(Pixel));
    fingerprint = std::hash<std::string_view>()(bytes) + columns;
  }
  return fingerprint;
}

void Picture::BleedEdges() {
  for (int y = 0; y < rows; ++y) {
    const int top = std::max(y - 1, 0);
    const int bottom = std::min(y + 2, rows);
    const Pixel *above = Row(top), *below = Row(bottom - 1);
    Pixel* row = Row(y);
    const auto inked = [&](int x) { return (above[x].a | row[x].a | below[x].a) != 0; };
    for (int x = 0; x < columns; ++x) {
      const int left = std::max(x - 1, 0);
      const int right = std::min(x + 2, columns);
      if (row[x].a != 0 || !(inked(left) || inked(x) || inked(right - 1))) continue;
      row[x] = Average(*this, left, top, right, bottom);
      row[x].a = 0;
    }
  }
}
