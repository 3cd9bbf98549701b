// A cell's address: column x grows to the right, row y downwards. Addresses off the board are
// fine to compute with; they just never name a cell.
#pragma once

#include <array>

inline constexpr int kBoardSize = 9;

struct DataPos {
  int x = 0;
  int y = 0;

  friend constexpr bool operator==(DataPos, DataPos) = default;
  friend constexpr DataPos operator+(DataPos a, DataPos b) { return {a.x + b.x, a.y + b.y}; }
};

// Inside the 9 x 9 square, whether the level has a cell there or a hole.
constexpr bool IsInsideBoard(DataPos pos) {
  return pos.x >= 0 && pos.x < kBoardSize && pos.y >= 0 && pos.y < kBoardSize;
}

// Every address of the square, in the two orders in which the rules scan it.
inline constexpr auto kCellsByRow = [] {
  std::array<DataPos, kBoardSize * kBoardSize> cells;
  for (int i = 0; i < kBoardSize * kBoardSize; ++i) cells[i] = {i % kBoardSize, i / kBoardSize};
  return cells;
}();

inline constexpr auto kCellsByColumn = [] {
  auto cells = kCellsByRow;
  for (DataPos& cell : cells) cell = {cell.y, cell.x};
  return cells;
}();

// One value for each address of the square.
template <typename T>
class CellMap {
 public:
  // The empty value off the board.
  T At(DataPos pos) const { return IsInsideBoard(pos) ? values[IndexOf(pos)] : T{}; }
  // Ignored off the board.
  void Set(DataPos pos, T value) {
    if (IsInsideBoard(pos)) values[IndexOf(pos)] = value;
  }
  void Clear() { values.fill(T{}); }

  // Row by row, empty values included.
  auto begin() const { return values.begin(); }
  auto end() const { return values.end(); }

 private:
  static int IndexOf(DataPos pos) { return pos.y * kBoardSize + pos.x; }

  std::array<T, kBoardSize * kBoardSize> values{};
};
