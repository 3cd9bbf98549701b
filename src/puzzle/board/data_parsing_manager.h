// Decodes the texts of a level record, and encodes them for the level packer.
//
// A decoder throws LevelFormatError on a malformed text and never gives a partial list. Whoever
// starts a level asks IsWellFormed first, and leaves the level when it is not.
#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/board/level_parts.h"

struct GameInfoBase_Json;

class LevelFormatError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Item c of a row is queued for column c.
using QueuedRow = std::vector<std::optional<BlockDataObject>>;
// What one column drops.
using DropPoint = std::vector<DropRateObject>;

namespace DataParsingManager {

inline constexpr char SEPARATOR_OF_DROPPOINT = '&';
inline constexpr char SEPARATOR_WITH_DROPBLOCKS = '_';
inline constexpr char SEPARATOR_BETWEEN_DROPBLOCKTYPE_AND_DROPRATE = ':';
inline constexpr char SEPARATOR_OF_DROPBLOCKTYPE = '^';
inline constexpr char SEPARATOR_OF_GENERATE = '/';
inline constexpr char SEPARATOR_WITH_GENERATEDATAS = '_';
inline constexpr int kGeneratorCount = 9;

std::vector<BlockDataObject> ConvertTextToBlockDataObjectList(std::string_view dataText);
std::vector<QueuedRow> ConvertTextToExtraBlockDataObjectList(std::string_view dataText);
std::vector<TileDataObject> ConvertTextToTileDataObjectList(std::string_view dataText);
// Always nine points, one for each column.
std::vector<DropPoint> ParseDropBlockString(std::string_view data);
std::vector<CollectObject> ConvertCollectObjectString(std::string_view data);
std::vector<MiddleObject> ParseToyList(std::string_view data);
// Always nine settings; those that the text does not give are all zero.
std::vector<GenerateObject> ParseGeneratorList(std::string_view data);

// Whether every text of the record decodes. Logs the reason when one does not.
bool IsWellFormed(const GameInfoBase_Json& record);
// For showing goals outside play: a malformed text is logged and gives none.
std::vector<CollectObject> GoalsOf(const GameInfoBase_Json& record);

std::string Encode(const std::vector<BlockDataObject>& pieces);
std::string Encode(const std::vector<QueuedRow>& rows);
std::string Encode(const std::vector<TileDataObject>& cells);
std::string Encode(const std::vector<DropPoint>& points);
std::string Encode(const std::vector<CollectObject>& goals);
std::string Encode(const std::vector<MiddleObject>& toys);
std::string Encode(const std::vector<GenerateObject>& generators);

}  // namespace DataParsingManager
