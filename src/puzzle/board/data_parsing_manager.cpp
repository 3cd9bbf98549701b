/*
 * Turns the text of a level into lists of pieces, cells, queued rows, drop rates, goals, toys and
 * generators, and back again. Pieces and cells are Base64 records of packed fields; the rest is
 * plain numbers between separators. Each reader splits its text and converts the parts through the
 * shared helpers, which throw LevelFormatError on malformed input. The Encode functions write the
 * same field order and separators, so a change to one direction needs the same change in the
 * other.
 */
#include "puzzle/board/data_parsing_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdint>
#include <initializer_list>
#include <utility>

#include "engine/strings.h"

namespace {

using namespace DataParsingManager;

// Seven fields of two bytes each.
constexpr std::size_t kPieceBytes = 14;
// Five fields of two bytes and a single byte for the drop start flag.
constexpr std::size_t kCellBytes = 11;
constexpr char kToySeparator = '/';
constexpr char kToyFieldSeparator = '_';

// A record of little-endian 16-bit fields, from its Base64 text.
class PackedFields {
 public:
  // Text that can't be decoded becomes an empty string and fails the same length test as a short
  // record. Byte doesn't check its position, so the length asked for must cover every read that
  // follows. Surplus bytes are ignored.
  PackedFields(std::string_view text, std::size_t length) : bytes(DecodeBase64(text).value_or("")) {
    if (bytes.size() < length) throw LevelFormatError(fmt::format("'{:.40}' is no record", text));
  }

  // Without the cast to unsigned, a byte of 0x80 or more could turn negative and spoil the upper
  // half of the field.
  int Byte() { return static_cast<unsigned char>(bytes[next++]); }

  template <class T = int>
  T Field() {
    // The low byte is read in a statement of its own, because C++ doesn't fix which of two calls
    // within one expression runs first. The narrowing to 16 bits restores the sign: FF FF gives
    // -1, and 2C 01 gives 300.
    const int low = Byte();
    return static_cast<T>(static_cast<std::int16_t>(low | Byte() << 8));
  }

 private:
  std::string bytes;
  std::size_t next = 0;
};

void RequireOnBoard(DataPos cell) {
  if (IsInsideBoard(cell)) return;
  throw LevelFormatError(fmt::format("position {},{} is off the board", cell.x, cell.y));
}

// Writes the low byte first, the reverse of Field: 300 becomes 2C 01 and -1 becomes FF FF. Only 16
// bits are kept, so a larger value would come back changed.
template <class... Fields>
std::string Pack(Fields... fields) {
  std::string bytes;
  for (const int value : {static_cast<int>(fields)...}) {
    bytes += static_cast<char>(value & 0xFF);
    bytes += static_cast<char>(value >> 8 & 0xFF);
  }
  return bytes;
}

int Number(std::string_view text) {
  const auto number = ParseInt(text);
  if (!number) throw LevelFormatError(fmt::format("'{:.40}' is no number", text));
  return *number;
}

// Tests for too few parts only; extra ones are ignored.
void RequireParts(const std::vector<std::string>& parts, std::size_t count, std::string_view text) {
  if (parts.size() < count) throw LevelFormatError(fmt::format("'{:.40}' is incomplete", text));
}

// "block^colour^obstacle:count", the entry of both drop rates and goals.
struct CountedKind {
  // For "1^2^0:30" the halves are "1^2^0" and "30", which gives block type 1, colour 2, obstacle 0
  // and a count of 30.
  explicit CountedKind(std::string_view entry) {
    const auto halves = SplitNonEmpty(entry, SEPARATOR_BETWEEN_DROPBLOCKTYPE_AND_DROPRATE);
    RequireParts(halves, 2, entry);
    parts = SplitNonEmpty(halves[0], SEPARATOR_OF_DROPBLOCKTYPE);
    RequireParts(parts, 3, entry);
    kind = {static_cast<BlockType>(Number(parts[0])), static_cast<ColorType>(Number(parts[1])),
            static_cast<ObstacleType>(Number(parts[2]))};
    count = Number(halves[1]);
    // Keeps counts within -32768 to 32767, the range of a signed 16-bit field.
    if (!std::in_range<std::int16_t>(count)) {
      throw LevelFormatError(fmt::format("the count {} is out of range", count));
    }
  }

  // The raw text stays available because ParseDropRate has to look at how the block type was
  // spelt.
  std::vector<std::string> parts;
  ObjectType kind;
  int count = 0;
};

template <class Kind>
std::string EncodeCounted(const Kind& kind, int count) {
  return fmt::format("{}^{}^{}:{}", static_cast<int>(kind.blockType),
                     static_cast<int>(kind.colorType), static_cast<int>(kind.obstacleType), count);
}

DropRateObject ParseDropRate(std::string_view entry) {
  const CountedKind counted(entry);
  const ObjectType kind = counted.kind;
  // Stored levels spell the placeholder's type this way.
  const BlockType blockType = counted.parts[0] == "74" ? BlockType::Fake : kind.blockType;
  return {{blockType, kind.colorType, kind.obstacleType}, counted.count};
}

// The result type is worked out without calling the function, so an empty list is fine and gives
// an empty result.
template <class Item, class Function>
auto Map(const std::vector<Item>& items, Function function) {
  std::vector<decltype(function(items.front()))> results;
  results.reserve(items.size());
  for (const Item& item : items) results.push_back(function(item));
  return results;
}

template <class Item, class Function>
std::string JoinWith(const std::vector<Item>& items, char separator, Function encode) {
  return Join(Map(items, encode), std::string(1, separator));
}

}  // namespace

// The order of the reads is the format, since each one moves on by two bytes. Serialize has to
// list the fields in the same order.
BlockDataObject BlockDataObject::DeSerialize(std::string_view base64DataString) {
  PackedFields fields(base64DataString, kPieceBytes);
  BlockDataObject piece;
  piece.blockType = fields.Field<BlockType>();
  piece.colorType = fields.Field<ColorType>();
  piece.obstacleType = fields.Field<ObstacleType>();
  piece.positionX = fields.Field();
  piece.positionY = fields.Field();
  RequireOnBoard(piece.Cell());
  piece.modeIndex = fields.Field();
  piece.obstacleLayerType = fields.Field<ObstacleLayerType>();
  return piece;
}

std::string BlockDataObject::Serialize() const {
  return EncodeBase64(
      Pack(blockType, colorType, obstacleType, positionX, positionY, modeIndex, obstacleLayerType));
}

TileDataObject TileDataObject::DeSerialize(std::string_view base64DataString) {
  PackedFields fields(base64DataString, kCellBytes);
  // Values in a braced list are evaluated from left to right, so the reads follow the record even
  // though they stand in one expression.
  const TileDataObject tile{.tileType = fields.Field<TileType>(),
                            .topLayerType = fields.Field<TopLayerType>(),
                            .positionX = fields.Field(),
                            .positionY = fields.Field(),
                            .tileIndex = fields.Field(),
                            .isDropStartPoint = fields.Byte() != 0};
  // An entry that asks for the defaults is let through with a position off the board.
  if (!tile.AsksForDefaultEntries()) RequireOnBoard(tile.Cell());
  return tile;
}

std::string TileDataObject::Serialize() const {
  // Five packed fields make ten bytes, and the flag adds the eleventh.
  return EncodeBase64(Pack(tileType, topLayerType, positionX, positionY, tileIndex) +
                      static_cast<char>(isDropStartPoint));
}

namespace DataParsingManager {

std::vector<BlockDataObject> ConvertTextToBlockDataObjectList(std::string_view dataText) {
  return Map(SplitNonEmpty(dataText, SEPARATOR_WITH_DROPBLOCKS), BlockDataObject::DeSerialize);
}

// Empty items are kept because an item's place in its row carries meaning. If the second of three
// items is empty, the result has a gap at index 1 and the third stays at index 2.
std::vector<QueuedRow> ConvertTextToExtraBlockDataObjectList(std::string_view dataText) {
  return Map(Split(dataText, SEPARATOR_OF_DROPPOINT), [](std::string_view row) {
    const auto items = Split(row, SEPARATOR_WITH_DROPBLOCKS);
    if (items.size() > kBoardSize) throw LevelFormatError("a queued row is wider than the board");
    return Map(items, [](std::string_view item) -> std::optional<BlockDataObject> {
      if (item.empty()) return std::nullopt;
      return BlockDataObject::DeSerialize(item);
    });
  });
}

// Unlike in the list of pieces, an empty entry between separators isn't skipped here: it reaches
// the record reader and is refused as too short.
std::vector<TileDataObject> ConvertTextToTileDataObjectList(std::string_view dataText) {
  return Map(Split(dataText, SEPARATOR_WITH_DROPBLOCKS), TileDataObject::DeSerialize);
}

std::vector<DropPoint> ParseDropBlockString(std::string_view data) {
  auto points = Map(SplitNonEmpty(data, SEPARATOR_OF_DROPPOINT), [](std::string_view point) {
    return Map(SplitNonEmpty(point, SEPARATOR_WITH_DROPBLOCKS), ParseDropRate);
  });
  // Has to come before the resize, which would silently cut off the surplus. A shorter list is
  // padded with empty points, so callers can index by column.
  if (points.size() > kBoardSize) throw LevelFormatError("more drop points than columns");
  points.resize(kBoardSize);
  return points;
}

std::vector<CollectObject> ConvertCollectObjectString(std::string_view data) {
  return Map(SplitNonEmpty(data, SEPARATOR_WITH_DROPBLOCKS), [](std::string_view entry) {
    const CountedKind counted(entry);
    return CollectObject{counted.kind, counted.count};
  });
}

std::vector<MiddleObject> ParseToyList(std::string_view data) {
  std::vector<MiddleObject> toys;
  for (const std::string& entry : SplitNonEmpty(data, kToySeparator)) {
    const auto parts = SplitNonEmpty(entry, kToyFieldSeparator);
    // An entry without exactly three parts is passed over, while one with three parts that aren't
    // numbers throws.
    if (parts.size() != 3) continue;
    const MiddleObject toy{Number(parts[0]), Number(parts[1]), Number(parts[2])};
    if (!IsInsideBoard({toy.x, toy.y})) throw LevelFormatError("a toy is off the board");
    toys.push_back(toy);
  }
  return toys;
}

// The result has a place for every generator, and number n sits at index n - 1. Those not
// mentioned keep their defaults, and a repeated number overwrites the earlier entry.
std::vector<GenerateObject> ParseGeneratorList(std::string_view data) {
  std::vector<GenerateObject> settings(kGeneratorCount);
  if (data.empty()) return settings;
  for (const std::string& entry : Split(data, SEPARATOR_OF_GENERATE)) {
    const auto parts = Split(entry, SEPARATOR_WITH_GENERATEDATAS);
    RequireParts(parts, 10, entry);
    const int number = Number(parts[0]);
    if (number < 1 || number > kGeneratorCount) {
      throw LevelFormatError(fmt::format("there is no generator {}", number));
    }
    GenerateObject& setting = settings[number - 1];
    setting.generateType = number;
    for (int i = 0; i < 3; ++i) {
      // The values are grouped by kind and not by product: three types, three show values, then
      // three probabilities. The second product therefore takes parts 2, 5 and 8.
      setting.products[i] = {Number(parts[1 + i]), Number(parts[4 + i]), Number(parts[7 + i])};
    }
  }
  return settings;
}

std::string Encode(const std::vector<BlockDataObject>& pieces) {
  return JoinWith(pieces, SEPARATOR_WITH_DROPBLOCKS, [](auto& piece) { return piece.Serialize(); });
}

// A gap is written as an empty item, which the reader turns back into a gap at the same index.
std::string Encode(const std::vector<QueuedRow>& rows) {
  return JoinWith(rows, SEPARATOR_OF_DROPPOINT, [](const QueuedRow& row) {
    return JoinWith(row, SEPARATOR_WITH_DROPBLOCKS,
                    [](auto& piece) { return piece ? piece->Serialize() : ""; });
  });
}

std::string Encode(const std::vector<TileDataObject>& cells) {
  return JoinWith(cells, SEPARATOR_WITH_DROPBLOCKS, [](auto& cell) { return cell.Serialize(); });
}

std::string Encode(const std::vector<DropPoint>& points) {
  // Taken by value, because an empty point is filled in before writing and the caller's list must
  // not change. It comes back as a point with one default entry.
  return JoinWith(points, SEPARATOR_OF_DROPPOINT, [](DropPoint point) {
    // The decoder skips an empty point, which would shift the columns after it.
    if (point.empty()) point.emplace_back();
    return JoinWith(point, SEPARATOR_WITH_DROPBLOCKS, [](const DropRateObject& entry) {
      return EncodeCounted(entry.dropObjectType, entry.dropRate);
    });
  });
}

std::string Encode(const std::vector<CollectObject>& goals) {
  return JoinWith(goals, SEPARATOR_WITH_DROPBLOCKS, [](const CollectObject& goal) {
    return EncodeCounted(goal.collectObjectType, goal.collectCount);
  });
}

std::string Encode(const std::vector<MiddleObject>& toys) {
  return JoinWith(toys, kToySeparator,
                  [](MiddleObject toy) { return fmt::format("{}_{}_{}", toy.x, toy.y, toy.type); });
}

std::string Encode(const std::vector<GenerateObject>& generators) {
  return JoinWith(generators, SEPARATOR_OF_GENERATE, [](const GenerateObject& generator) {
    // Names the three products so that they can be written in the grouped order ParseGeneratorList
    // reads.
    const auto& [a, b, c] = generator.products;
    return fmt::format("{}_{}_{}_{}_{}_{}_{}_{}_{}_{}", generator.generateType, a.type, b.type,
                       c.type, a.show, b.show, c.show, a.prob, b.prob, c.prob);
  });
}

}  // namespace DataParsingManager
