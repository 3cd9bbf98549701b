/*
 * Loads one crowded board and photographs it at rest, shortly after its obstacles are hit, and
 * with the tray shown. Both later exhibits start from ShowEveryKind, which returns once the board
 * is at rest.
 */
#include "gallery.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/level/game_manager.h"
#include "support/play.h"

namespace {

constexpr char kEveryKind[] = R"(goals jack 9 yarn 10 nibs 2 pocket
  drops R Y G B P
  board
  R  R  B  R  d  s  k  j  t3
  G  Y  R  G  R1 B1 G2 Y3 P12
  w1 w2 w3 w4 w5 f  F  R! B!
  p1 p2 p3 p4 p5 y10 = m5 =
  b1 b2 b3 b4 b5 =  =  =  =
  c1 c2 c3 c4 c5 y3 =  m2 =
  g1 g2 g3 g4 g5 =  =  =  =
  n1 w1 n2 o  .  .  .  G! K!
  cover
  . . . . . . . . .
  . . . . . . . . .
  . . . . . . . . .
  . . . . . . . . .
  . . . . . . . . .
  . . . . . . . . .
  . . . . . . . . .
  . . . . c2 c4 p2 . .)";

void ShowEveryKind(Game& game) {
  InstallLevel(Board(kEveryKind), false);
  game.Load("GamePlay");
  WaitForRest(game);
}

void HitEveryKind(Game& game) {
  ShowEveryKind(game);
  game.Run(1.5);
  for (const Ref<HexaObject>& piece : CreateManager::BlocksByRow()) {
    const HexaObjectAttribute& kind = piece->hexaObjectAttribute;
    // Normal blocks and YarnNear obstacles are spared; everything else is hit directly, without a
    // match.
    if (kind.blockType != BlockType::Normal && kind.obstacleType != ObstacleType::YarnNear) {
      DestroyManager::Instance()->DestroyBlock(piece);
    }
  }
}

void ShowTray(Game& game) {
  ShowEveryKind(game);
  GameManager::Instance()->ShowDulcieTray(2);
}

// The hit board gets only 0.25 seconds, which catches it soon after the blows.
const GalleryRoom kRoom{
    {"Obstacles", ShowEveryKind, 1.5},
    {"ObstaclesHit", HitEveryKind, 0.25},
    {"MissionTray", ShowTray},
};

}  // namespace
