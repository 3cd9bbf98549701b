/*
 * Writes level text from a repeating colour pattern, and steps a game frame by frame to record
 * when its starting pieces go.
 */
#include "support/quiet_board.h"

#include "puzzle/board/global_data_manager.h"
#include "support/game.h"

std::string QuietBoard(const Placed& placed) {
  CellMap<std::string> symbols;
  // A step to the right moves the colour on by 1 and a step down by 2, so neighbours differ: {3,
  // 1} gives 5 % 5 = 0, red.
  for (const DataPos cell : kCellsByRow) symbols.Set(cell, {"ROYGB"[(cell.x + 2 * cell.y) % 5]});
  for (const auto& [cell, symbol] : placed) symbols.Set(cell, symbol);

  std::string text = "drops R O Y G B\nboard\n";
  for (const DataPos cell : kCellsByRow)
    text += symbols.At(cell) + (cell.x == kBoardSize - 1 ? '\n' : ' ');
  return text;
}

RemovalWatch::RemovalWatch() {
  for (const DataPos cell : kCellsByRow) pieces.Set(cell, BlockAt(cell));
}

RemovalWatch& RemovalWatch::Run(Game& game, double seconds) {
  for (double left = seconds; left > 0; left -= Game::kFrameSeconds) {
    game.Step();
    ++frames;
    for (const DataPos cell : kCellsByRow) {
      // 0 means still there, so frames is raised before this check, and only the first frame
      // without the piece is kept.
      if (goneInFrame.At(cell) == 0 && !pieces.At(cell).IsOut()) goneInFrame.Set(cell, frames);
    }
  }
  return *this;
}

double RemovalWatch::WhenGone(DataPos cell) const {
  return goneInFrame.At(cell) == 0 ? -1 : goneInFrame.At(cell) * Game::kFrameSeconds;
}

std::string RemovalWatch::Picture() const {
  std::string picture;
  for (const DataPos cell : kCellsByRow) {
    if (cell.x == 0 && cell.y > 0) picture += '/';
    picture += WhenGone(cell) < 0 ? '.' : 'x';
  }
  return picture;
}
