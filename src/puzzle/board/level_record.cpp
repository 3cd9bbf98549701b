// The decoders' entry points that log. They stand apart so that the level packer needs no log.
#include "core/records/level_record.h"

#include "engine/log.h"
#include "puzzle/board/data_parsing_manager.h"

namespace DataParsingManager {

// The decoded lists are dropped, since only a throw matters here. The first malformed text ends
// the check, so the log gives one reason even when several are bad.
bool IsWellFormed(const GameInfoBase_Json& record) {
  try {
    ConvertTextToBlockDataObjectList(record.block_data);
    ConvertTextToTileDataObjectList(record.tile_data);
    ConvertTextToExtraBlockDataObjectList(record.block_data_add);
    ParseDropBlockString(record.drop_rate);
    ConvertCollectObjectString(record.collect_data);
    ParseToyList(record.middle_data);
    ParseGeneratorList(record.generate_data);
    return true;
  } catch (const LevelFormatError& error) {
    LogError("[Level] Level {} is malformed: {}", record.gid, error.what());
    return false;
  }
}

// Decodes collect_data alone, so a record with other malformed texts still shows its goals.
std::vector<CollectObject> GoalsOf(const GameInfoBase_Json& record) {
  try {
    return ConvertCollectObjectString(record.collect_data);
  } catch (const LevelFormatError& error) {
    LogError("[Level] The goals of level {} are malformed: {}", record.gid, error.what());
    // The result alone does not tell a caller that decoding failed; only the log does.
    return {};
  }
}

}  // namespace DataParsingManager
