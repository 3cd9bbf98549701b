// The vocabulary of the level notation: the symbols of the four grids, and the names of goals and
// generator products. Every function here throws LevelFormatError on what it does not know.
#pragma once

#include <fmt/format.h>

#include <cstddef>
#include <optional>
#include <string_view>

#include "puzzle/board/notation/level_draft.h"

namespace notation {

template <class... Args>
[[noreturn]] void Refuse(fmt::format_string<Args...> format, Args&&... args) {
  throw LevelFormatError(fmt::format(format, std::forward<Args>(args)...));
}

template <class T>
struct Named {
  std::string_view name;
  T value;
};

// `what` names the table in the error, which lists the choices.
template <class T, std::size_t Size>
T Lookup(const Named<T> (&table)[Size], std::string_view name, std::string_view what) {
  std::string choices;
  for (const Named<T>& row : table) {
    if (row.name == name) return row.value;
    choices.append(" ").append(row.name);
  }
  Refuse("'{}' is no {}; there are:{}", name, what, choices);
}

int NumberIn(std::string_view text, int least, int most);

BlockDataObject PieceOf(std::string_view symbol);
// Empty for a hole.
std::optional<CellDraft> CellOf(std::string_view symbol);
void ApplyFloor(std::string_view symbol, CellDraft& cell);
void ApplyCover(std::string_view symbol, CellDraft& cell);
void ApplyGate(std::string_view symbol, CellDraft& cell);

ObjectType GoalOf(std::string_view name);
int GeneratorProductOf(std::string_view name);
// The top-left piece of a 2 x 2 obstacle.
bool IsAnchor(const BlockDataObject& piece);

}  // namespace notation
