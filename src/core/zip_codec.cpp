/*
 * Packs a string behind a four-byte length and unpacks it again, in pieces or in one go. `status`
 * steers the decoding: it starts as an error, turns to BZ_OK only when the header passes and bzip2
 * starts, and bzip2 is run only while it stays so. Decoded bytes gather in `data` until Finish
 * moves them out, so a Decompressor serves for one pass.
 */
#include "core/zip_codec.h"

#include <bzlib.h>

#include <stdexcept>
#include <utility>

namespace {

constexpr std::size_t kHeaderBytes = 4;

}  // namespace

std::string Compress(std::string_view data, int blockSize) {
  // The library promises to need no more than this.
  auto packedSize = static_cast<unsigned>(data.size() + data.size() / 100 + 600);
  std::string file(kHeaderBytes + packedSize, '\0');
  // The cast keeps the lowest byte of each shift, so a length of 300 is stored as 44, 1, 0, 0.
  for (std::size_t i = 0; i < kHeaderBytes; ++i) file[i] = static_cast<char>(data.size() >> 8 * i);
  std::string source(data);
  if (BZ2_bzBuffToBuffCompress(&file[kHeaderBytes], &packedSize, source.data(),
                               static_cast<unsigned>(source.size()), blockSize, 0, 0) != BZ_OK) {
    throw std::runtime_error("bzip2 could not compress");
  }
  file.resize(kHeaderBytes + packedSize);
  return file;
}

struct Decompressor::Stream : bz_stream {};

Decompressor::Decompressor(std::string packed)
    : file(std::move(packed)), stream(std::make_unique<Stream>()), status(BZ_DATA_ERROR) {
  // Leaving here keeps the error status, so DecodeChunk and Finish fail without touching the
  // stream.
  if (file.size() < kHeaderBytes || file.size() > kMostBytes) return;
  for (std::size_t i = 0; i < kHeaderBytes; ++i)
    length |= std::size_t{static_cast<unsigned char>(file[i])} << 8 * i;
  if (length > kMostBytes) return;
  status = BZ2_bzDecompressInit(stream.get(), 0, 0);
  stream->next_in = &file[kHeaderBytes];
  stream->avail_in = static_cast<unsigned>(file.size() - kHeaderBytes);
}

Decompressor::~Decompressor() { BZ2_bzDecompressEnd(stream.get()); }

bool Decompressor::DecodeChunk(std::size_t count) {
  // `data` does not outgrow `length` before Finish, so the subtraction cannot wrap.
  if (status != BZ_OK || length - data.size() < count) return false;
  const std::size_t wanted = data.size() + count;
  Decode(count);
  return data.size() == wanted;
}

std::optional<std::string> Decompressor::Finish() {
  // With room for one byte more the stream either reaches its checksum or proves too long.
  if (status == BZ_OK) Decode(length - data.size() + 1);
  if (status != BZ_STREAM_END || data.size() != length) return std::nullopt;
  return std::move(data);
}

void Decompressor::Decode(std::size_t count) {
  const std::size_t start = data.size();
  data.resize(start + count);
  stream->next_out = &data[start];
  stream->avail_out = static_cast<unsigned>(count);
  status = BZ2_bzDecompress(stream.get());
  data.resize(data.size() - stream->avail_out);
}
