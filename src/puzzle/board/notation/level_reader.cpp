// Reads a level's text, line by line, into a draft.
#include <algorithm>
#include <cstdint>
#include <limits>
#include <utility>

#include "core/records/user_records.h"
#include "engine/strings.h"
#include "puzzle/board/notation/level_draft.h"
#include "puzzle/board/notation/symbols.h"

namespace notation {
namespace {

// The largest signed 16-bit value, 32767. It caps goal counts, the bringdown limit and the "max"
// of a generator's product.
constexpr int kMostCount = std::numeric_limits<std::int16_t>::max();
constexpr int kMostMoves = 999;
constexpr int kMostWeight = 1000;
constexpr int kMostBoards = 5;
constexpr int kLastSpeaker = 5;
constexpr int kPointingArrow = 13;

constexpr Named<int> kModes[] = {{"collect", 0}, {"tile", 1}, {"splash", 2}, {"bringdown", 3}};
constexpr Named<int> kBoosters[] = {{"none", 0},
                                    {"ufo", ItemId::kUfo},
                                    {"turtle", ItemId::kTurtle},
                                    {"moves", ItemId::kThreeMoves}};
constexpr Named<int> kItems[] = {{"punch-gun", ItemId::kPunchGun},
                                 {"shovel", ItemId::kSandShovel},
                                 {"dart", ItemId::kCrossDart},
                                 {"net-gun", ItemId::kNetGun},
                                 {"scissors", ItemId::kScissors}};
constexpr Named<const char*> kShows[] = {{"moves", "move"},
                                         {"goals", "goal"},
                                         {"jack", "play_jack"},
                                         {"tile", "play_tile"},
                                         {"topspin", "play_topspin"}};
constexpr Named<const char*> kPanels[] = {{"upper", "0"}, {"lower", "1"}};
constexpr Named<int> kEndings[] = {{"next", 0}, {"action", 1}};
// The arrows that curve up, right, down and left are numbered in this order, from 1.
constexpr DataPos kArrowSteps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};

// The words of one statement, taken from the front.
class Words {
 public:
  // Tabs count as blanks and empty words drop out, so a grid may be lined up with any spacing.
  explicit Words(std::string_view text)
      : words(SplitNonEmpty(ReplaceAll(Trim(text), "\t", " "), ' ')) {}

  bool Any() const { return next < words.size(); }
  // Refuses at the end of the line. Take, Number, Column and Cell all pass through here, so a
  // missing word is an error and not a read past the end.
  const std::string& Peek() const {
    if (!Any()) Refuse("the line ends too early");
    return words[next];
  }
  std::string Take() {
    // Called for its check alone.
    Peek();
    return words[next++];
  }
  // At the end of the line this answers false and does not refuse, which makes it fit for optional
  // words.
  bool TakeIf(std::string_view word) {
    const bool found = Any() && Peek() == word;
    if (found) ++next;
    return found;
  }
  int Number(int least, int most) { return NumberIn(Take(), least, most); }
  int Column() { return Number(0, kBoardSize - 1); }

  DataPos Cell() {
    // Column first, then row, both from 0, in one word without blanks: "3,4" is x 3 and y 4.
    const std::string word = Take();
    const auto parts = Split(word, ',');
    if (parts.size() != 2) Refuse("expected a cell such as 3,4, not '{}'", word);
    return {NumberIn(parts[0], 0, kBoardSize - 1), NumberIn(parts[1], 0, kBoardSize - 1)};
  }

  // The rest of the line: pieces, each with an optional ":weight".
  DropPoint Bag() {
    // The loop takes a word before it tests for more, so an empty bag is refused. "R:20 G" gives R
    // the weight 20 and G the usual 10.
    DropPoint bag;
    do {
      const auto parts = Split(Take(), ':');
      const BlockDataObject piece = PieceOf(parts[0]);
      // An entry of a bag holds just the three types below, so a piece with a stage or a layer
      // would lose it. "w" has stage 0 and passes; "w2" has stage 1 and is refused, as is "t",
      // which is a layer.
      if (piece.modeIndex != 0 || piece.obstacleLayerType != ObstacleLayerType::None) {
        Refuse("'{}' cannot be dropped", parts[0]);
      }
      const int weight = parts.size() > 1 ? NumberIn(parts[1], 1, kMostWeight) : kUsualWeight;
      bag.push_back({{piece.blockType, piece.colorType, piece.obstacleType}, weight});
    } while (Any());
    return bag;
  }

 private:
  static constexpr int kUsualWeight = 10;

  std::vector<std::string> words;
  std::size_t next = 0;
};

// Keeps the state between statements: the level so far, the line for errors and the grid that rows
// now belong to. Each statement changes the level at once, so their order matters. Good for one
// text, since Read moves the level out.
class Reader {
 public:
  LevelDraft Read(std::string_view text) {
    // The first board exists before any text is read, so rows and goals need no opening statement.
    // It drops five colours of equal weight until 'drops' says otherwise.
    level.boards.emplace_back().drops = Words("R Y G B P").Bag();
    for (const std::string& whole : Split(text, '\n')) {
      ++line;
      try {
        // The comment is cut off before the line is split, so a '/' behind '#' starts no
        // statement. Without a '#', find gives npos and substr keeps the whole line.
        for (const std::string& statement : Split(whole.substr(0, whole.find('#')), '/')) {
          ReadStatement(Words(statement));
        }
      } catch (const LevelFormatError& error) {
        // Errors from below carry no line, so it is added here. Statements parted by '/' share the
        // line of their text.
        throw LevelTextError(line, error.what());
      }
    }
    return std::move(level);
  }

 private:
  using Directive = void (Reader::*)(Words&);
  using Overlay = void (*)(std::string_view, CellDraft&);

  // No symbol begins with three small letters, so rows need no mark of their own.
  static bool IsKeyword(std::string_view word) {
    return word.size() >= 3 &&
           std::ranges::all_of(word.substr(0, 3), [](char c) { return c >= 'a' && c <= 'z'; });
  }

  // A first word that looks like a keyword picks a handler; any other makes the statement a row of
  // the current grid. The handler takes its words from this copy, and what it leaves over is
  // refused at the end, so handlers need no such check of their own.
  void ReadStatement(Words words) {
    static constexpr Named<Directive> kDirectives[] = {
        {"moves", &Reader::Moves},
        {"crystal", &Reader::Crystal},
        {"stars", &Reader::Stars},
        {"hard", &Reader::Hard},
        {"generator", &Reader::Generator},
        {"bringdown", &Reader::BringDown},
        {"next", &Reader::NextBoard},
        {"goals", &Reader::Goals},
        {"mode", &Reader::Mode},
        {"drops", &Reader::Drops},
        {"column", &Reader::Column},
        {"queue", &Reader::Queue},
        {"toy", &Reader::Toy},
        {"settle", &Reader::Settle},
        {"offset", &Reader::Offset},
        {"board", &Reader::Grid<nullptr>},
        {"floor", &Reader::Grid<ApplyFloor>},
        {"cover", &Reader::Grid<ApplyCover>},
        {"gates", &Reader::Grid<ApplyGate>},
        {"say", &Reader::Say},
        {"show", &Reader::Show},
        {"lift", &Reader::Lift},
        {"swap", &Reader::Swap},
        {"arrow", &Reader::Arrow},
        {"item", &Reader::Item},
        {"touch", &Reader::Touch},
        {"boomerang", &Reader::Boomerang},
        {"speaker", &Reader::Speaker},
        {"panel", &Reader::Panel},
        {"ends", &Reader::Ends},
    };
    // Blank lines and lines that hold just a comment end here.
    if (!words.Any()) return;
    if (IsKeyword(words.Peek())) {
      (this->*Lookup(kDirectives, words.Take(), "keyword"))(words);
    } else if (overlay) {
      ReadOverlayRow(words);
    } else {
      ReadBoardRow(words);
    }
    if (words.Any()) Refuse("did not expect '{}'", words.Peek());
  }

  // The board begun last. Statements about a board therefore belong after its 'next', and the
  // boards before it can no longer be changed.
  BoardDraft& Board() { return level.boards.back(); }

  // Grids.

  template <Overlay kOverlay>
  void Grid(Words&) {
    // Each 'floor', 'cover' or 'gates' starts again at the top row. 'board' sets null, after which
    // rows are added below those already drawn.
    overlay = kOverlay;
    overlayRow = 0;
  }

  void ReadBoardRow(Words& words) {
    auto& rows = Board().rows;
    auto& row = rows.emplace_back();
    while (words.Any()) {
      // A hole stays in the row as an empty optional, so the cells to its right keep their x. Just
      // real cells have a line to remember.
      if (auto& cell = row.emplace_back(CellOf(words.Take()))) cell->line = line;
    }
    if (row.size() != rows[0].size()) {
      Refuse("this row has {} cells and the first has {}", row.size(), rows[0].size());
    }
    // Checked after every row, so the error names the first row that is too much.
    RequireFit();
  }

  void ReadOverlayRow(Words& words) {
    if (overlayRow >= Board().rows.size())
      Refuse("the board has no such row; draw the board first");
    // An overlay may have fewer rows than the board, but each of its rows needs a word for every
    // cell, holes included. Too few words are refused by Take, too many by ReadStatement.
    for (auto& cell : Board().rows[overlayRow++]) {
      const std::string symbol = words.Take();
      // Both marks leave the cell as it is, so holes can be drawn as "-" here too.
      if (symbol == "." || symbol == "-") continue;
      if (!cell) Refuse("'{}' lies on a hole", symbol);
      overlay(symbol, *cell);
    }
  }

  void RequireFit() {
    const BoardDraft& board = Board();
    // An offset given before the grid has nothing to measure yet; the check runs again with each
    // row.
    if (board.rows.empty()) return;
    const DataPos last{static_cast<int>(board.rows[0].size()) - 1,
                       static_cast<int>(board.rows.size()) - 1};
    // Offsets come from Cell and are not negative, so the far corner is enough. Seven columns at
    // offset 2 end in column 8 and fit; at offset 3 they do not.
    if (!IsInsideBoard(board.offset + last)) Refuse("the board does not fit into 9 x 9");
  }

  // The whole level.

  void Moves(Words& words) { level.moves = words.Number(1, kMostMoves); }
  void Crystal(Words& words) { level.crystalMoves = words.Number(1, kMostMoves); }
  void BringDown(Words& words) { level.bringDownLimit = words.Number(0, kMostCount); }
  void Hard(Words& words) { level.hardBooster = Lookup(kBoosters, words.Take(), "booster"); }

  void Stars(Words& words) {
    constexpr int kMost = std::numeric_limits<int>::max();
    const int first = words.Number(0, kMost);
    level.stars = {{first, first, first}, line};
    // One number stands for all three scores; otherwise three are needed, and two are refused. The
    // braces matter: they make the two calls run from left to right.
    if (words.Any()) level.stars->value = {first, words.Number(0, kMost), words.Number(0, kMost)};
  }

  void Generator(Words& words) {
    GenerateObject generator{.generateType = words.Number(1, DataParsingManager::kGeneratorCount)};
    // What earlier products left of 100 percent is the most that the next may take. After "tnt 60%
    // ufo 30%" a third gets at most 10; once nothing is left, the range 1 to 0 refuses any number.
    // The sum may stay below 100.
    int chanceLeft = 100;
    for (auto& product : generator.products) {
      product.type = GeneratorProductOf(words.Take());
      product.prob = NumberIn(ReplaceAll(words.Take(), "%", ""), 1, chanceLeft);
      chanceLeft -= product.prob;
      if (words.TakeIf("max")) product.show = words.Number(1, kMostCount);
      // Products not named keep their defaults. If every slot is filled, further words are left
      // for ReadStatement to refuse.
      if (!words.Any()) break;
    }
    level.generators.push_back(generator);
  }

  // Just the usual drops carry over. Bags of single columns, queues, goals, mode, offset and
  // tutorial steps start afresh.
  void NextBoard(Words&) {
    if (level.boards.size() == kMostBoards) Refuse("a level has at most {} boards", kMostBoards);
    BoardDraft next{.drops = Board().drops, .line = line};
    level.boards.push_back(std::move(next));
    // Otherwise the first rows after 'next' would go to the last overlay of the board before.
    overlay = nullptr;
  }

  // One board.

  void Goals(Words& words) {
    do {
      const ObjectType kind = GoalOf(words.Take());
      // The game counts these two on the board itself.
      const bool counted = kind.obstacleType == ObstacleType::SplashTile ||
                           kind.obstacleType == ObstacleType::PocketBall;
      // For these two the count may be left out and is then 0. In "splash red 3" the word after
      // splash looks like a keyword, so it is the next goal; in "splash 20" it is the count.
      const bool given = !counted || (words.Any() && !IsKeyword(words.Peek()));
      Board().goals.push_back({{kind, given ? words.Number(1, kMostCount) : 0}, line});
    } while (words.Any());
  }

  void Mode(Words& words) { Board().mode = Lookup(kModes, words.Take(), "mode"); }
  void Settle(Words&) { Board().settles = true; }
  void Drops(Words& words) { Board().drops = words.Bag(); }

  void Offset(Words& words) {
    Board().offset = words.Cell();
    RequireFit();
  }

  void Column(Words& words) {
    // "column 0 1 drops R G:5" gives both columns the same bag, which replaces the usual one
    // there. Without the word 'drops' the loop runs on until Column refuses.
    std::vector<int> columns{words.Column()};
    while (!words.TakeIf("drops")) columns.push_back(words.Column());
    const DropPoint bag = words.Bag();
    for (const int column : columns) Board().dropsByColumn[column] = bag;
  }

  void Queue(Words& words) {
    // A second 'queue' for the same column adds to the first, whereas a second 'column' replaces
    // the bag. Queues hold whole pieces, so "w3" is welcome here.
    auto& queue = Board().queues[words.Column()];
    while (words.Any()) queue.push_back(PieceOf(words.Take()));
  }

  void Toy(Words& words) {
    static constexpr Named<int> kSizes[] = {{"1x1", 1}, {"2x2", 2}, {"3x3", 3},
                                            {"1x2", 4}, {"2x1", 5}, {"2x4", 6},
                                            {"4x2", 7}, {"3x6", 8}, {"6x3", 9}};
    if (level.boards.size() > 1) Refuse("only the first board can hide toys");
    const int type = Lookup(kSizes, words.Take(), "size of toy");
    // One size serves all the cells after it, each the upper left corner of a toy of its own.
    do {
      const DataPos cell = words.Cell();
      Board().toys.push_back({{cell.x, cell.y, type}, line});
    } while (words.Any());
  }

  // Tutorial steps.

  StepDraft& Step() {
    if (Board().steps.empty()) Refuse("a tutorial step begins with 'say'");
    return Board().steps.back();
  }

  void Say(Words& words) {
    // One or two keys, joined as "first^second".
    std::string keys = words.Take();
    if (words.Any()) keys += "^" + words.Take();
    Board().steps.push_back({.step = {.text_key = keys, .text_location = "0"}, .line = line});
  }

  void Show(Words& words) {
    // This also moves the text, so a 'panel' that is to have its way must come after 'show'.
    Step().step.coordination = Lookup(kShows, words.Take(), "thing to show");
    // The upper panel would cover what is shown.
    Step().step.text_location = "1";
  }
  void Speaker(Words& words) { Step().step.character_index = words.Number(0, kLastSpeaker); }
  void Panel(Words& words) { Step().step.text_location = Lookup(kPanels, words.Take(), "place"); }
  void Ends(Words& words) { Step().step.is_action = Lookup(kEndings, words.Take(), "ending"); }
  void Boomerang(Words& words) { Step().boomerang = {words.Cell()}; }

  void Lift(Words& words) {
    if (words.TakeIf("floor")) Step().step.tile_mode = 1;
    while (words.Any()) Step().lifted.push_back(words.Cell());
  }

  void Item(Words& words) {
    Step().step.item_index = Lookup(kItems, words.Take(), "item");
    Step().step.is_action = 1;
  }

  void Arrow(Words& words) {
    StepDraft& draft = Step();
    // An arrow set here is kept by a 'swap' or 'touch' that follows in the same step.
    draft.arrow = {words.Cell()};
    draft.step.arrow_index = words.Any() ? words.Number(0, kPointingArrow) : kPointingArrow;
  }

  void Touch(Words& words) {
    StepDraft& draft = Step();
    const auto& steps = Board().steps;
    if (std::ranges::none_of(steps, [](auto& step) { return step.step.item_index > 0; }))
      Refuse("'touch' needs an 'item' in an earlier step");
    // A single cell in `swap` means a touch and two mean a swap; CheckTutorial tells them apart by
    // that size.
    draft.swap = {words.Cell()};
    draft.step.is_action = 1;
    if (!draft.arrow.empty()) return;
    draft.arrow = draft.swap;
    draft.step.arrow_index = kPointingArrow;
  }

  void Swap(Words& words) {
    StepDraft& draft = Step();
    const DataPos from = words.Cell();
    const DataPos to = words.Cell();
    // The difference must be one of the four steps, so diagonals, distant cells and a cell swapped
    // with itself are refused. From 3,4 to 4,4 it is {1, 0}, at place 1 of the table, which makes
    // arrow 2.
    const auto* way = std::ranges::find(kArrowSteps, DataPos{to.x - from.x, to.y - from.y});
    if (way == std::end(kArrowSteps)) Refuse("the cells of a swap must be neighbours");
    draft.swap = {from, to};
    draft.step.is_action = 1;
    if (!draft.arrow.empty()) return;
    draft.arrow = {from};
    draft.step.arrow_index = static_cast<int>(way - std::begin(kArrowSteps)) + 1;
  }

  LevelDraft level;
  // Raised before a line is read, so the first line is 1.
  int line = 0;
  // Null while rows belong to the board itself.
  Overlay overlay = nullptr;
  std::size_t overlayRow = 0;
};

}  // namespace

const CellDraft* BoardDraft::At(DataPos pos) const {
  // The row is checked before it is used to look up its width. Positions are those of the drawn
  // grid, without the offset.
  if (pos.y < 0 || pos.y >= std::ssize(rows) || pos.x < 0 || pos.x >= std::ssize(rows[pos.y]))
    return nullptr;
  const auto& cell = rows[pos.y][pos.x];
  return cell ? &*cell : nullptr;
}

CellDraft* BoardDraft::At(DataPos pos) {
  // The const_cast is sound because this overload runs on a board that is not const.
  return const_cast<CellDraft*>(std::as_const(*this).At(pos));
}

// Any column without a bag of its own gets the usual one, even a number left or right of the grid;
// ColorsOf and ObstaclesOf count on that.
const DropPoint& BoardDraft::DropsOf(int column) const {
  const auto own = dropsByColumn.find(column);
  return own == dropsByColumn.end() ? drops : own->second;
}

LevelDraft ReadLevelDraft(std::string_view text) { return Reader().Read(text); }

}  // namespace notation
