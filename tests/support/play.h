// A level under test: the real play scene, played through real touches.
//
//   auto game = Play(Board("R R B R / G Y R G"), Seed(1));
//   game.Swipe({2, 1}, Up).UntilAtRest();
//   EXPECT_EQ(game.KindAt(2, 0), BlockType::HorizontalRocket);
//
// Boards are written as docs/levels.md explains. Play returns at the first turn.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "puzzle/board/hexa_object.h"
#include "puzzle/board/level_text.h"
#include "puzzle/board/position_type.h"
#include "puzzle/board/tile_object.h"
#include "support/game.h"

inline constexpr PositionType Up = PositionType::Top;
inline constexpr PositionType Down = PositionType::Down;
inline constexpr PositionType Left = PositionType::Left;
inline constexpr PositionType Right = PositionType::Right;

struct PlayOptions {
  std::uint64_t seed = 1;
  // The record's number is then that of a treasure level.
  bool isTreasure = false;
  // Offline, whatever the level reports waits in the offline queue.
  bool isOnline = false;
  // Online, with an account on the stand-in server.
  bool isSignedIn = false;
  Vec2 screenSize = kShortScreen;
  // Runs when the player's data is there, before the scene loads: boosters, options, items.
  std::function<void()> prepare;
  // Without this, Play returns in the scene's first frame.
  bool waitsForFirstTurn = true;
};

inline PlayOptions Seed(std::uint64_t seed) { return {.seed = seed}; }

// The level is the player's newest. Its usual number lies beyond all lessons and early hints.
LevelSource Board(std::string_view text, int number = 200);

// Makes it the level that the play scene will load. Play does this itself.
void InstallLevel(const LevelSource& level, bool isTreasure);

// Where a cell of the board in play lies on the screen.
Vec2 ScreenPositionOf(DataPos cell);
// The board waits for the player, and nothing moves or holds the turn.
bool IsAwaitingMove();
// The level is won, or has run out of moves or of matches.
bool IsLevelOver();
bool IsLevelWon();
// Until one or the other. Throws, with the state of the board, if neither comes.
void WaitForRest(Game& game);

class PlayedLevel : public Game {
 public:
  PlayedLevel(const LevelSource& level, const PlayOptions& options);

  PlayedLevel& Swipe(DataPos from, PositionType direction);
  PlayedLevel& Swipe(DataPos from, DataPos to);
  PlayedLevel& TapCell(DataPos cell);
  // Does what the item's button does, whether or not the player owns one.
  PlayedLevel& Arm(int itemId);
  PlayedLevel& UntilAtRest();

  // Of an empty cell these are all None.
  HexaObjectAttribute At(int x, int y) const;
  BlockType KindAt(int x, int y) const { return At(x, y).blockType; }
  ColorType ColorAt(int x, int y) const { return At(x, y).colorType; }
  ObstacleType ObstacleAt(int x, int y) const { return At(x, y).obstacleType; }
  ObstacleLayerType LayerAt(int x, int y) const { return At(x, y).obstacleLayerType; }
  TileType FloorAt(int x, int y) const;
  int Count(BlockType kind) const;
  int Count(ObstacleType kind) const;
  // The board much as it would be written, with '#' for any obstacle: "R R* _ / G # @".
  std::string Grid() const;

  int MovesLeft() const;
  int Score() const;
  int GoalLeft(int slot = 0) const;
};

inline PlayedLevel Play(const LevelSource& level, const PlayOptions& options = {}) {
  return {level, options};
}
