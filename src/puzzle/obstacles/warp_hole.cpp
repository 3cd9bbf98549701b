/*
 * Builds a hole from two nodes with the same picture, one at rest and one lit, and shows one of
 * them at a time. SetActive does the switching, and OnCreate ends with it so that a new hole
 * starts at rest.
 */
#include "puzzle/obstacles/warp_hole.h"

#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "puzzle/board/board_templates.h"

void WarpHole::OnCreate() {
  idleImage1 = AddBoardSprite(*node, "Idle", "board/warp_hole");
  idleObject = idleImage1->node;

  warpHoleImage1 = AddBoardSprite(*node, "Effect", "board/warp_hole");
  EffectObject = warpHoleImage1->node;
  EffectObject->scale = {1.1f, 1.25f};
  Sprite& glow = AddBoardSprite(*EffectObject, "Glow", "fx/glow");
  glow.additive = true;
  glow.node->size = {1.5f, 0.6f};
  // The sparks and the glow sit on the lit node, so they appear and vanish with it.
  EffectObject->Add<Particles>(ParticleRecipe{.sprite = "fx/spark",
                                              .burst = 3,
                                              .rate = 20,
                                              .area = {0.8f, 0.1f},
                                              .life = 0.3f,
                                              .speed = {0.5f, 1.5f},
                                              .size = {0.15f, 0.3f}});
  SetActive(false);
}

void WarpHole::SetImage(const std::string& sprite) {
  // Both pictures change together, or the hole would switch colour on lighting up.
  idleImage1->name = sprite;
  warpHoleImage1->name = sprite;
}

void WarpHole::SetActive(bool isActive) {
  idleObject->SetActive(!isActive);
  EffectObject->SetActive(isActive);
}
