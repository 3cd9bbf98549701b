// A board on which obstacles can be watched undisturbed: two rows of pieces that always offer a
// move, then a row of holes, and from row 3 on the yard, which nothing falls into.
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "core/game_global_data.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "support/play.h"

inline constexpr int kYard = 3;

// `rows` are five cells wide, and may be followed by more of the level's text.
inline LevelSource Yard(const std::string& rows) {
  return Board("board / O O K O K / K P O P P / - - - - - /" + rows);
}

// A direct hit that starts nothing else.
inline void Hit(DataPos cell) { DestroyManager::Instance()->DestroyBlock(BlockAt(cell)); }

// A direct hit, and the end of a turn after it.
inline void HitAndSettle(PlayedLevel& game, DataPos cell) {
  DestroyManager::Instance()->DestroBlockOne(BlockAt(cell));
  game.UntilAtRest().Run(0.6);
}

inline void EndTurn(PlayedLevel& game) {
  GameManager::Instance()->initGames();
  game.UntilAtRest();
}

template <class Kind>
Kind& KindOn(DataPos cell) {
  return *Ref<Kind>(BlockAt(cell)->node->Get<Kind>());
}
