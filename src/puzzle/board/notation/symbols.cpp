/*
 * Turns the single words of the notation into pieces, cells, goals and generator products, and
 * refuses those it cannot read. Most meanings sit in tables that are searched by name. CellOf
 * makes a cell from a word of the board's grid, with PieceOf reading the piece in it. ApplyFloor,
 * ApplyCover and ApplyGate then change that same cell from the later grids, so they rely on the
 * board having been drawn first.
 */
#include "puzzle/board/notation/symbols.h"

#include "engine/strings.h"

namespace notation {
namespace {

// In the order of ColorType, from Random.
constexpr std::string_view kColors = ".ROYGBPK";
// As many as there are cells on a full board.
constexpr int kMostPocketBalls = kBoardSize * kBoardSize;
constexpr int kMostWarps = 99;

// What follows the colour letter. The empty mark lets a plain "R" pass through the same table as
// "R*". The rocket written "-" is the one that goals call row-rocket, and "|" is the
// column-rocket.
constexpr Named<BlockType> kSpecials[] = {
    {"", BlockType::Normal},
    {"-", BlockType::VerticalRocket},
    {"|", BlockType::HorizontalRocket},
    {"+", BlockType::RandomRocket},
    {">", BlockType::Boomerang},
    {"*", BlockType::TNT},
};

// Obstacles that take no number.
constexpr Named<DropObjectType> kPlainObstacles[] = {
    {"@", {.blockType = BlockType::UFO}},
    {"j", {.obstacleType = ObstacleType::JackInTheBox}},
    {"s", {.obstacleType = ObstacleType::Shield}},
    {"d", {.obstacleType = ObstacleType::BringDown_1}},
    {"k", {.obstacleType = ObstacleType::Pumpkin}},
    {"o", {.obstacleType = ObstacleType::Bubble}},
    {"f", {.obstacleType = ObstacleType::BubbleFish, .modeIndex = 1}},
    {"F", {.obstacleType = ObstacleType::BubbleFish}},
};

// Obstacles whose number is the hits that they take. The game counts these in three ways.
struct Staged {
  // Says where the hits are stored: "w3" has modeIndex 2, "m3" has modeIndex 3, and "t3" has no
  // stage but the third layer, Pack_3.
  enum class Count { StageFromZero, StageFromOne, Layer };

  char letter;
  ObstacleType type;
  int mostHits;
  Count count = Count::StageFromZero;
  // Read for Count::Layer alone. The layers of a kind must follow one another in the enum, since
  // higher ones are reached by adding to this one.
  ObstacleLayerType firstLayer = ObstacleLayerType::None;
};

// Found by the first letter, so no two entries may share one. 'g' has no obstacle type, as grass
// is a layer and nothing else. The pumpkin of 'm' starts at stage 1, which keeps it apart from the
// plain "k" with stage 0.
constexpr Staged kStaged[] = {
    {'w', ObstacleType::WoodBlock, 5},
    {'b', ObstacleType::ButtonBlock, 5},
    {'c', ObstacleType::ButtonBlock_2, 5},
    {'p', ObstacleType::Popcorn, 5},
    {'y', ObstacleType::Yarn, 10},
    {'m', ObstacleType::Pumpkin, 5, Staged::Count::StageFromOne},
    {'t', ObstacleType::TeddyBear, 5, Staged::Count::Layer, ObstacleLayerType::Pack_1},
    {'g', ObstacleType::None, 5, Staged::Count::Layer, ObstacleLayerType::Jandi_1},
    {'n', ObstacleType::Nibs, 5, Staged::Count::Layer, ObstacleLayerType::Jandi_1},
};

constexpr Named<TileType> kFloors[] = {
    {"1", TileType::Sand_Tile_Lv1},
    {"2", TileType::Sand_Tile_Lv2},
    {"s", TileType::Splash_Tile},
    {"v", TileType::Bringdown_Tile},
};

// A letter without a number means the first layer, so "c" and "c1" are the same.
constexpr Named<ObstacleLayerType> kCovers[] = {
    {"c", ObstacleLayerType::Clay_1},  {"c1", ObstacleLayerType::Clay_1},
    {"c2", ObstacleLayerType::Clay_2}, {"c3", ObstacleLayerType::Clay_3},
    {"c4", ObstacleLayerType::Clay_4}, {"p", ObstacleLayerType::Pack_1},
    {"p1", ObstacleLayerType::Pack_1}, {"p2", ObstacleLayerType::Pack_2},
    {"p3", ObstacleLayerType::Pack_3}, {"p4", ObstacleLayerType::Pack_4},
    {"p5", ObstacleLayerType::Pack_5}, {"o", ObstacleLayerType::Bubble},
};

// Names must be one letter long, because ApplyGate looks up just the first character and reads the
// rest as a number.
constexpr Named<TopLayerType> kNumberedGates[] = {
    {"i", TopLayerType::Warp_Start},
    {"o", TopLayerType::Warp_End},
    {"g", TopLayerType::Generator},
};

constexpr ObjectType Plain(ColorType color) { return {BlockType::Normal, color}; }
// Only a special goal of the colour Random counts anything.
constexpr ObjectType Special(BlockType type) { return {type, ColorType::Random}; }
constexpr ObjectType Obstacle(ObstacleType type) { return {.obstacleType = type}; }

// Every name must begin with three small letters. The reader's Goals relies on that to tell the
// next goal from the count of a splash or pocket goal.
constexpr Named<ObjectType> kGoals[] = {
    {"red", Plain(ColorType::Red)},
    {"orange", Plain(ColorType::Orange)},
    {"yellow", Plain(ColorType::Yellow)},
    {"green", Plain(ColorType::Green)},
    {"blue", Plain(ColorType::Blue)},
    {"purple", Plain(ColorType::Purple)},
    {"pink", Plain(ColorType::Pink)},
    {"boomerang", Special(BlockType::Boomerang)},
    {"row-rocket", Special(BlockType::VerticalRocket)},
    {"column-rocket", Special(BlockType::HorizontalRocket)},
    {"tnt", Special(BlockType::TNT)},
    {"ufo", {BlockType::UFO}},
    {"wood", Obstacle(ObstacleType::WoodBlock)},
    {"jack", Obstacle(ObstacleType::JackInTheBox)},
    {"teddy", Obstacle(ObstacleType::TeddyBear)},
    {"shield", Obstacle(ObstacleType::Shield)},
    {"nibs", Obstacle(ObstacleType::Nibs)},
    {"toy", Obstacle(ObstacleType::MiddleLayerObstacle)},
    {"bringdown", Obstacle(ObstacleType::BringDown_1)},
    {"splash", Obstacle(ObstacleType::SplashTile)},
    {"button", Obstacle(ObstacleType::ButtonBlock)},
    {"button2", Obstacle(ObstacleType::ButtonBlock_2)},
    {"popcorn", Obstacle(ObstacleType::Popcorn)},
    {"bubble", Obstacle(ObstacleType::Bubble)},
    {"yarn", Obstacle(ObstacleType::Yarn)},
    {"pocket", Obstacle(ObstacleType::PocketBall)},
    {"pumpkin", Obstacle(ObstacleType::Pumpkin)},
};

// CheckLevelRules uses these numbers, less one, as places in kGenerated, so the two tables must
// keep the same order.
constexpr Named<int> kProducts[] = {
    {"bringdown", 1}, {"boomerang", 2}, {"row-rocket", 3}, {"column-rocket", 4}, {"tnt", 5},
    {"ufo", 6},       {"shield", 7},    {"bubble", 8},     {"pumpkin", 9},
};

BlockDataObject ColoredPiece(ColorType color, std::string_view suffix) {
  BlockDataObject piece{.colorType = color};
  if (suffix == "!") {
    // Keeps out ".!", whose colour would be drawn at random.
    if (!IsRealColor(color)) Refuse("a potion needs a fixed colour");
    piece.obstacleType = ObstacleType::MagicPotion;
  } else if (!suffix.empty() && suffix[0] >= '0' && suffix[0] <= '9') {
    // Digits after a colour make a numbered ball: "R12" is the red ball 12.
    piece.obstacleType = ObstacleType::PocketBall;
    piece.modeIndex = NumberIn(suffix, 1, kMostPocketBalls);
  } else {
    piece.blockType = Lookup(kSpecials, suffix, "mark of a special");
  }
  return piece;
}

BlockDataObject StagedPiece(const Staged& kind, std::string_view number) {
  // No number means one hit, so "w" and "w1" are the same piece.
  const int hits = number.empty() ? 1 : NumberIn(number, 1, kind.mostHits);
  BlockDataObject piece{.obstacleType = kind.type};
  if (kind.count == Staged::Count::Layer) {
    // For "t3" this is Pack_1 + 3 - 1, that is, Pack_3.
    piece.obstacleLayerType =
        static_cast<ObstacleLayerType>(static_cast<int>(kind.firstLayer) + hits - 1);
  } else {
    piece.modeIndex = kind.count == Staged::Count::StageFromOne ? hits : hits - 1;
  }
  return piece;
}

}  // namespace

// Text that is no number and a number out of range get the same refusal. If `least` is above
// `most`, everything is refused; the reader's Generator uses that once its chances are spent.
int NumberIn(std::string_view text, int least, int most) {
  const auto number = ParseInt(text);
  if (!number || *number < least || *number > most) {
    Refuse("expected a number from {} to {}, not '{}'", least, most, text);
  }
  return *number;
}

BlockDataObject PieceOf(std::string_view symbol) {
  // Must precede symbol[0]. A bag entry such as ":5" can bring an empty word here.
  if (symbol.empty()) Refuse("expected a piece");
  // The place of the letter is the value of the colour: '.' is 0, 'R' is 1 and 'G' is 4.
  if (const std::size_t color = kColors.find(symbol[0]); color != std::string_view::npos) {
    return ColoredPiece(static_cast<ColorType>(color), symbol.substr(1));
  }
  for (const auto& [name, kind] : kPlainObstacles) {
    // The whole word must match, so "f2" is not a fish; it goes on to the staged kinds and is
    // refused there.
    if (name != symbol) continue;
    return {.blockType = kind.blockType,
            .obstacleType = kind.obstacleType,
            .modeIndex = kind.modeIndex};
  }
  for (const Staged& kind : kStaged) {
    if (kind.letter == symbol[0]) return StagedPiece(kind, symbol.substr(1));
  }
  Refuse("'{}' is no piece", symbol);
}

std::optional<CellDraft> CellOf(std::string_view symbol) {
  // The whole word is compared, so a lone "-" is a hole while "R-" is a rocket. "_" is a real cell
  // that starts without a piece.
  if (symbol == "-") return std::nullopt;
  CellDraft cell;
  if (symbol == "~") {
    cell.tile.tileType = TileType::Skip_Tile;
  } else if (symbol == "=") {
    cell.isPart = true;
  } else if (symbol != "_") {
    cell.piece = PieceOf(symbol);
  }
  return cell;
}

void ApplyFloor(std::string_view symbol, CellDraft& cell) {
  // The gap is itself a tile type, so a floor would overwrite it and turn it into an ordinary
  // cell.
  if (cell.tile.tileType == TileType::Skip_Tile) Refuse("a gap has no floor");
  cell.tile.tileType = Lookup(kFloors, symbol, "floor");
}

void ApplyCover(std::string_view symbol, CellDraft& cell) {
  // Also refuses a cell drawn as "=", which holds no piece of its own.
  if (!cell.piece) Refuse("there is no piece under the cover '{}'", symbol);
  // Covers share this field with the layers of grass, nibs and teddy bears, so another one would
  // wipe out their hits. For the same reason a cell cannot be covered twice.
  if (cell.piece->obstacleLayerType != ObstacleLayerType::None) {
    Refuse("grass and teddy bears take no further cover");
  }
  cell.piece->obstacleLayerType = Lookup(kCovers, symbol, "cover");
}

void ApplyGate(std::string_view symbol, CellDraft& cell) {
  // "e" and "x" stand alone, or before a warp on the same cell.
  if (symbol[0] == 'e' || symbol[0] == 'x') {
    // "ei3" marks an entry that is also the way into warp 3; "x" alone closes the cell to new
    // pieces. A cell without either mark keeps isEntry empty.
    cell.isEntry = symbol[0] == 'e';
    symbol.remove_prefix(1);
    if (symbol.empty()) return;
  }
  cell.tile.topLayerType = Lookup(kNumberedGates, symbol.substr(0, 1), "gate");
  const bool isGenerator = cell.tile.topLayerType == TopLayerType::Generator;
  // The number is required, so a bare "i" is refused. Its upper limit depends on the kind of gate,
  // which is why the letter is looked up first.
  cell.tile.tileIndex =
      NumberIn(symbol.substr(1), 1, isGenerator ? DataParsingManager::kGeneratorCount : kMostWarps);
}

ObjectType GoalOf(std::string_view name) { return Lookup(kGoals, name, "goal"); }

int GeneratorProductOf(std::string_view name) { return Lookup(kProducts, name, "product"); }

// Holds for yarn and for the pumpkins written with 'm', whose stage is at least 1. The plain "k"
// has stage 0 and does not count.
bool IsAnchor(const BlockDataObject& piece) {
  return piece.obstacleType == ObstacleType::Yarn ||
         (piece.obstacleType == ObstacleType::Pumpkin && piece.modeIndex > 0);
}

}  // namespace notation
