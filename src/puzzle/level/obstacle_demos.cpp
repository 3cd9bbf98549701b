/*
 * Builds a looping three-second film for a help page out of timed sprite layers. `DemoOf` joins a
 * fixed scene, made by `Cells`, `Pieces` and `Hand`, with the layers that `CastOf` picks for the
 * obstacle. The cast comes in two parts, so that its floor goes between the cells and the pieces
 * and its front between the pieces and the hand. Positions are in cells and times in seconds from
 * the start of the loop, and the obstacle's moves are set relative to `kMatches` so that they
 * follow the match.
 */
#include "puzzle/level/obstacle_demos.h"

#include "puzzle/cascade/effects/flourishes.h"
#include "ui/theme.h"

namespace {

// The board has three rows of three, with the middle cell at the origin. The match is made in the
// middle row.
constexpr float kCellSize = 116;
constexpr float kSwaps = 0.7f;
constexpr float kMatches = 1.2f;
constexpr float kLength = 3;

EffectLayer At(std::string sprite, float x, float y) {
  return {.sprite = std::move(sprite), .x = x, .y = y};
}

// Moves a sprite along y between 0.7 and 1.05 seconds, which leaves a short rest before the match
// at 1.2.
EffectLayer Swapping(std::string sprite, float from, float to) {
  return {.sprite = std::move(sprite),
          .y = {{kSwaps, from}, {kSwaps + 0.35f, to, Ease::InOutQuad}}};
}

// Replaces the layer's scale and keeps its other tracks, so it can wrap a layer that also moves.
// It shrinks to nothing from 1.2 to 1.45 seconds.
EffectLayer Popping(EffectLayer layer) {
  layer.scale = {{kMatches, 1}, {kMatches + 0.25f, 0, Ease::InBack}};
  return layer;
}

// Grows and drifts from 1.4 to 1.9 seconds, then fades from 2.4 to 2.7, so it is gone before the
// film starts over at 3. A `startScale` of 0 lets the sprite emerge from nothing, while 1 starts
// it at full size.
EffectLayer Collected(std::string sprite, float y, float startScale) {
  return {.sprite = std::move(sprite),
          .y = {{kMatches + 0.2f, y}, {kMatches + 0.7f, y + 0.35f}},
          .scale = {{kMatches + 0.2f, startScale}, {kMatches + 0.7f, 1.5f, Ease::OutBack}},
          .alpha = {{kLength - 0.6f, 1}, {kLength - 0.3f, 0}}};
}

EffectLayers Cells() {
  EffectLayers cells;
  for (int i = 0; i < 9; ++i) {
    const int row = i / 3;
    // With three cells to a row, odd and even indices alternate down the columns too. Index 5 is a
    // dark cell at x 1, y 0.
    cells.push_back(At(i % 2 == 0 ? "board/cell_light" : "board/cell_dark",
                       static_cast<float>(i % 3 - 1), static_cast<float>(row - 1)));
  }
  return cells;
}

// Blue and the third red change places in the middle column, which completes the red row. The cell
// at (0, 1) is left empty here, and each cast in `CastOf` puts something of its own there.
EffectLayers Pieces() {
  const EffectLayers pieces{
      At("pieces/green", -1, 1),       At("pieces/yellow", 1, 1),
      At("pieces/purple", -1, -1),     At("pieces/green", 1, -1),
      Swapping("pieces/blue", 0, -1),  Popping(At("pieces/red", -1, 0)),
      Popping(At("pieces/red", 1, 0)), Popping(Swapping("pieces/red", -1, 0))};
  return pieces + Sparkles(kMatches + 0.15f, 10, 1.4f);
}

EffectLayers Hand() {
  return {{.sprite = "icons/hand",
           .x = 0.25f,
           .y = {{kSwaps, -1.45f}, {kSwaps + 0.35f, -0.45f, Ease::InOutQuad}},
           .alpha = {{0.1f, 0}, {0.35f, 1}, {kMatches - 0.1f, 1}, {kMatches + 0.1f, 0}}}};
}

struct Cast {
  EffectLayers floor;
  EffectLayers front;
};

Cast CastOf(ObstacleDemo subject) {
  switch (subject) {
    case ObstacleDemo::Jack:
      return {.front = {At("obstacles/jack_box", 0, 1), Collected("obstacles/jack_icon", 1, 0)}};
    case ObstacleDemo::HiddenToy:
      return {.floor = {Popping(At("board/sand_1", -1, 0)), Popping(At("board/sand_1", 0, 0)),
                        Popping(At("board/sand_1", 1, 0))},
              .front = {At("pieces/orange", 0, 1), Collected("board/toy_square", 0, 0)}};
    case ObstacleDemo::Boat:
      // The boat sets off at 1.5 seconds, just after the middle cell has been emptied at 1.45.
      return {.floor = {{.sprite = "board/bring_down_exit", .y = -1.58f, .scale = 0.55f}},
              .front = {{.sprite = "obstacles/boat",
                         .y = {{kMatches + 0.3f, 1}, {kMatches + 0.9f, 0, Ease::OutBounce}}}}};
    case ObstacleDemo::Paint: {
      // Paint lies at x -1 from the start. The splash at x 0 grows from 1.3 seconds and the one at
      // x 1 from 1.45, so the colour runs along the row.
      const auto spreading = [](float x, float at) -> EffectLayer {
        return {.sprite = "board/splash", .x = x, .scale = {{at, 0}, {at + 0.25f, 1}}};
      };
      return {.floor = {At("board/splash", -1, 0), spreading(0, kMatches + 0.1f),
                        spreading(1, kMatches + 0.25f)},
              .front = {At("pieces/orange", 0, 1)}};
    }
    case ObstacleDemo::Shield:
      return {.front = {Collected("obstacles/shield", 1, 1)}};
  }
  return {};
}

}  // namespace

Widget DemoOf(ObstacleDemo subject) {
  // 3 * 116 + 20 = 368, which leaves a margin of 10 on each side of the cells.
  constexpr float kSide = 3 * kCellSize + 20;
  const Widget frame = Stack().On("ui/plate").Tint(kInk).Size(kSide, kSide);
  const Cast cast = CastOf(subject);
  Node& film = frame.GetNode().AddChild("Film");
  // One unit in a layer becomes one cell of 116, so the layers need no sizes of their own.
  film.SetScale(kCellSize);
  film.Add<Effect>(std::make_shared<const std::vector<EffectClip>>(
      std::vector<EffectClip>{{.length = kLength,
                               .loops = true,
                               .layers = Cells() + cast.floor + Pieces() + cast.front + Hand()}}));
  return frame;
}
