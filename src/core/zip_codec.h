// The compressed format itself: the length of the data as a 32-bit little-endian number, then one
// bzip2 stream. It needs no engine, so the level packer shares it.
#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// `blockSize` is from 1 to 9, in hundreds of kilobytes.
std::string Compress(std::string_view data, int blockSize);

class Decompressor {
 public:
  // Far more than any file of the game holds; a header that claims more is damaged.
  static constexpr std::size_t kMostBytes = std::size_t{64} << 20;

  explicit Decompressor(std::string file);
  ~Decompressor();

  // Decodes `count` more bytes; false, without decoding, when fewer are left or the file is
  // damaged.
  bool DecodeChunk(std::size_t count);
  // Decodes the rest. Empty unless the stream is sound and of exactly the promised length.
  std::optional<std::string> Finish();

 private:
  struct Stream;

  void Decode(std::size_t count);

  std::string file;
  std::unique_ptr<Stream> stream;
  std::string data;
  std::size_t length = 0;
  int status;
};
