/*
 * Joins the codec to the file service and the game-data store. The static calls do their whole
 * work before they return, while the routine decodes one piece a frame, parses the result,
 * shortens the level list and only then hands it over.
 */
#include "core/zip_util.h"

#include <algorithm>

#include "core/game_data_manager.h"
#include "core/zip_codec.h"
#include "engine/clock.h"
#include "engine/scene.h"
#include "platform/files.h"

namespace {

constexpr std::size_t kBytesPerFrame = 65'536;

}  // namespace

void ZipUtil::OnCreate() { KeepAcrossScenes(*node); }

bool ZipUtil::CompressBytesToFile(std::string_view data, std::string_view fileName, int blockSize) {
  return Service<Files>().Write(fileName, Compress(data, blockSize));
}

std::optional<std::string> ZipUtil::DecompressBytesFromFile(std::string_view zipFileName) {
  // A file that cannot be read becomes an empty string, which is too short for the header and so
  // ends as nullopt too.
  return DecompressBytes(Service<Files>().Read(zipFileName).value_or(""));
}

std::optional<std::string> ZipUtil::DecompressBytes(std::string_view data) {
  return Decompressor(std::string(data)).Finish();
}

void ZipUtil::AsyncLoadFileData(std::string data) {
  StartRoutine(CoDecompressBytes(std::move(data)));
}

Routine ZipUtil::CoDecompressBytes(std::string data) {
  LogInfo("DecompressBytesFromFile start : {}", RealTime());
  // The loop ends on damage or when less than a whole piece is left; Finish tells the two apart.
  // Of 150,000 bytes, two pieces are decoded here and 18,928 bytes by Finish.
  Decompressor decompressor(std::move(data));
  while (decompressor.DecodeChunk(kBytesPerFrame)) co_await NextFrame();

  auto containers =
      ParseRecord<std::vector<GameLevelDataContainer>>(decompressor.Finish().value_or(""));
  if (!containers || containers->empty()) {
    LogError("[GameData] The packed level file is damaged");
    co_return;
  }
  std::vector<GameInfo_Json>& levels = containers->front().gameRankList;
  levels.resize(std::min<std::size_t>(levels.size(), GameDataManager::LoadFirstInitDataCount()));
  GameDataManager::SetLevelData(std::move(containers->front()));
  LogInfo("DecompressBytesFromFile end : {}", RealTime());
}
