// Reads and writes the compressed files (see zip_codec.h). The packed levels are decoded a little
// each frame, so that the title stays lively.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/singleton.h"

class ZipUtil final : public Singleton<ZipUtil> {
 public:
  // Names are relative to the data folder. A failed write is logged and leaves the old file.
  static bool CompressBytesToFile(std::string_view data, std::string_view fileName, int blockSize);
  // Both are empty for a damaged file.
  static std::optional<std::string> DecompressBytesFromFile(std::string_view zipFileName);
  static std::optional<std::string> DecompressBytes(std::string_view data);

  // Decodes a packed level file and hands its levels to the game-data store.
  void AsyncLoadFileData(std::string data);

 private:
  void OnCreate() override;
  Routine CoDecompressBytes(std::string data);
};
