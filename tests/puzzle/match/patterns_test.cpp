/*
 * Draws a shape of equal pieces around the middle of the board and checks which special the match
 * makes there and which pieces it leaves. CellsOf turns a small picture into board cells. A fall
 * is imitated by recolouring pieces on a settled board, reporting the middle with
 * AddChangedPosition and then calling CheckMatchByDrop, in that order; a swap is played by a real
 * swipe. Further tests cover how competing specials are settled, how paint spreads and how the
 * event bus passes on changes.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "core/game_global_data.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/match/match_manager.h"
#include "support/play.h"
#include "support/quiet_board.h"

namespace {

using enum BlockType;

constexpr DataPos kMiddle{4, 4};

// The cells of the 'K's and of the 'o', with the 'o' on the middle of the board.
std::vector<DataPos> CellsOf(std::string_view picture) {
  std::vector<DataPos> cells;
  DataPos at;
  DataPos shift;
  for (const char symbol : picture) {
    // In .K/KoK/.K the 'o' is read at 1,1, so the shift is 3,3 and the K at 1,0 lands on 4,3.
    // Cells are collected unshifted, since the 'o' may come after some of them.
    if (symbol == 'o') shift = {kMiddle.x - at.x, kMiddle.y - at.y};
    if (symbol == 'o' || symbol == 'K') cells.push_back(at);
    at = symbol == '/' ? DataPos{0, at.y + 1} : DataPos{at.x + 1, at.y};
  }
  for (DataPos& cell : cells) cell = cell + shift;
  return cells;
}

// Two specials in a corner give the board a move, so that it is not shuffled.
std::string BoardWithAMove(Placed placed = {}) {
  placed.insert(placed.end(), {{{0, 8}, "P*"}, {{1, 8}, "P>"}});
  return QuietBoard(placed);
}

TEST(Patterns, EachMakesItsSpecialAfterAFall) {
  const struct {
    std::string_view picture;
    BlockType special;
    // Pieces of the picture, apart from the middle one, that the match leaves standing. In
    // oKKK/K/K the TNT uses three across and three down, so the fourth across stays.
    int leftOver = 0;
  } cases[] = {
      {"KoK", None},
      {"o/K/K", None},
      {"oKKK", None},
      {"Ko", Normal, 1},
      {"KoKK", HorizontalRocket},
      {"KKoK", HorizontalRocket},
      {"K/o/K/K", VerticalRocket},
      {"K/K/o/K", VerticalRocket},
      {"oKKKK", UFO},
      {"K/K/o/K/K/K", UFO},
      {".K/.K/KoK/.K/.K", UFO, 2},
      {"..K/KKo/..K", TNT},
      {"K/oKK/K", TNT},
      {"KoK/.K/.K", TNT},
      {".K/.K/KoK", TNT},
      {".K/KoK/.K", TNT},
      {"..K/..K/KKo", TNT},
      {"oKK/K/K", TNT},
      {"KKo/..K/..K", TNT},
      {"K/K/oKK", TNT},
      {"oKKK/K/K", TNT, 1},
      {"oK/KK", Boomerang},
      {"Ko/KK", Boomerang},
      {"KK/Ko", Boomerang},
      {"KK/oK", Boomerang},
      {"KoK/KKK", Boomerang, 1},
  };
  for (const auto& [picture, special, leftOver] : cases) {
    SCOPED_TRACE(picture);
    auto game = Play(Board(BoardWithAMove()));
    const std::vector<DataPos> cells = CellsOf(picture);
    // Recolouring starts no match by itself, so the shape stands untouched until the check below.
    // The middle is where the special appears; oKKK makes none because its 'o' is at the end of
    // the four.
    for (const DataPos cell : cells) BlockAt(cell)->ChangeColor(ColorType::Pink);

    MatchManager::Instance()->AddChangedPosition(kMiddle.x, kMiddle.y);
    MatchManager::Instance()->CheckMatchByDrop();

    EXPECT_EQ(game.KindAt(kMiddle.x, kMiddle.y), special);
    EXPECT_EQ(
        std::ranges::count_if(cells, [](DataPos cell) { return cell != kMiddle && BlockAt(cell); }),
        leftOver);
    // A match after a fall is free, unlike one made by a swap.
    EXPECT_EQ(game.MovesLeft(), 30);
  }
}

TEST(Patterns, ASwapLeavesItsSpecialAndCostsAMove) {
  const struct {
    std::string_view picture;
    BlockType special;
  } cases[] = {
      {"KoKK", HorizontalRocket}, {"KKoKK", UFO}, {"KoK/.K/.K", TNT}, {"oK/KK", Boomerang}};
  for (const auto& [picture, special] : cases) {
    SCOPED_TRACE(picture);
    // The piece for the middle waits one cell above and is dragged down into the shape. That works
    // because none of these pictures has a piece above its 'o'.
    Placed placed{{kMiddle + Up, "K"}};
    for (const DataPos cell : CellsOf(picture)) {
      if (cell != kMiddle) placed.emplace_back(cell, "K");
    }
    auto game = Play(Board(QuietBoard(placed)));
    game.Swipe(kMiddle + Up, Down).Until([&] { return game.Count(special) > 0; }).Step();
    EXPECT_EQ(game.UntilAtRest().MovesLeft(), 29);
  }
}

TEST(Patterns, ASwapWithoutAMatchSwingsBackForFree) {
  auto game = Play(Board(BoardWithAMove()));
  const std::string before = game.Grid();
  game.Swipe(kMiddle, Right).UntilAtRest();
  EXPECT_EQ(game.Grid(), before);
  EXPECT_EQ(game.MovesLeft(), 30);
}

TEST(Patterns, TheTurnWaitsForTheLastOfTwoFalls) {
  auto game = Play(Board(BoardWithAMove()));
  TimelineManager::Instance()->SetEventType(EventType::Destroy_Start);
  // The second fall begins five frames after the first, while that one is still under way. The end
  // of the first must not hand the turn back.
  for (int fall = 0; fall < 2; ++fall) {
    Globals().isDropStart = true;
    game.Step(5);
  }
  EXPECT_FALSE(IsAwaitingMove());
  game.UntilAtRest();
}

TEST(Patterns, APieceInABubbleMakesNoSpecial) {
  auto game = Play(Board(BoardWithAMove()));
  for (const DataPos cell : CellsOf("KoKK")) BlockAt(cell)->ChangeColor(ColorType::Pink);
  // The bubble sits on the piece that would become the rocket. The match bursts it and clears the
  // neighbours, but the piece itself survives as a plain one.
  BlockAt(kMiddle)->hexaObjectAttribute.obstacleLayerType = ObstacleLayerType::Bubble;
  MatchManager::Instance()->AddChangedPosition(kMiddle.x, kMiddle.y);
  MatchManager::Instance()->CheckMatchByDrop();
  EXPECT_EQ(game.KindAt(4, 4), Normal);
  EXPECT_EQ(game.LayerAt(4, 4), ObstacleLayerType::None);
  EXPECT_EQ(game.KindAt(5, 4), None);
}

TEST(Patterns, OfSpecialsThatSharePiecesOnlyTheBestIsMade) {
  auto game = Play(Board(BoardWithAMove()));
  const auto over = [](BlockType kind, int from) {
    return Data_SpecialMatch{.posX = from,
                             .specialMatchType = kind,
                             .sourceBlocks = {BlockAt({from, 0}), BlockAt({from + 1, 0})}};
  };
  // Each entry covers its own column and the next, so neighbours in the list share a piece, apart
  // from the boomerang over 2 and 3 and the rocket over 5 and 6.
  std::vector specials{over(TNT, 0), over(HorizontalRocket, 1), over(Boomerang, 2),
                       over(VerticalRocket, 5), over(VerticalRocket, 6)};
  MatchManager::CompareSpecialBlock(specials);
  ASSERT_EQ(specials.size(), 2u);
  // The TNT beats the rocket at 1, and the boomerang at 2 goes as well although it shares a piece
  // only with that beaten rocket. Of the two equal rockets the later one stays.
  EXPECT_EQ(specials[0].posX, 0);
  EXPECT_EQ(specials[1].posX, 6);
}

TEST(Patterns, PaintSpreadsWithAMatchButNotWithAHint) {
  auto game = Play(Board("K K G K / R B Y O / floor / s . . . / goals splash"));
  // Looking for a hint examines possible matches too, but it must not mark pieces as spreading
  // paint.
  HintManager::Instance()->ShowHint(true);
  for (int x = 0; x < 4; ++x) EXPECT_FALSE(BlockAt({x, 0})->isRemoveSplashTile);

  // The pink from 3,0 completes the row over the painted cell 0,0, so the paint reaches 2,0. Cell
  // 3,0 is outside the match and stays as it was.
  game.Swipe({3, 0}, Left).Until([&] { return game.MovesLeft() == 29; });
  EXPECT_EQ(game.FloorAt(2, 0), TileType::Splash_Tile);
  EXPECT_EQ(game.FloorAt(3, 0), TileType::Tile_Normal);
}

TEST(Events, ListenersSeeOnlyTheLastChangeOfAFrame) {
  Game game;
  std::vector<EventType> seen;
  const Ref<TimelineManager> bus = TimelineManager::Instance();
  bus->Listen({bus, [&](EventType event) { seen.push_back(event); }});
  bus->SetEventType(EventType::Swap_Start);
  bus->SetEventType(EventType::Swap_End);
  game.Step();
  bus->SetEventType(EventType::Swap_End);
  game.Step();
  // The listener first gets the current value, None. Swap_Start is replaced within its frame and
  // never seen, and setting Swap_End again in the next frame is no change, so it is not passed on.
  EXPECT_EQ(seen, (std::vector{EventType::None, EventType::Swap_End}));
}

}  // namespace
