/*
 * Builds the finale's cannon out of nodes and drives it by poses computed in code. The body
 * carries both barrel and cart, so rolling moves one node, while the recoil scales only the barrel
 * and the picture and muzzle under it. The states chain themselves: "MoveIn" and "Shoot" end in
 * "IDLE_SHOOT", "MoveOut" ends in "IDLE", and GameManager::FinaleRoutine waits for those two
 * names. The template of the shots is defined first, so it exists before GameManager spawns any.
 */
#include "puzzle/level/finale_cannon.h"

#include <cmath>

#include "engine/animator.h"
#include "engine/draw/particles.h"
#include "engine/easing.h"
#include "engine/effect.h"
#include "puzzle/board/board_templates.h"

namespace {

constexpr float kOffScreen = -3;
constexpr float kAim = -32;

// "Fly" loops because the flight is timed by the tween that moves the shot. ShootRocketAt plays
// "Burst" by name when the tween is done.
void DefineShot() {
  const ParticleRecipe trail{.sprite = "fx/spark",
                             .rate = 70,
                             .trail = true,
                             .life = 0.25f,
                             .speed = {0, 1},
                             .size = {0.2f, 0.4f},
                             .endScale = 0.2f};
  DefineEffect(
      "FX_ClrearBonus",
      {{.trigger = "Fly",
        .length = 0.4f,
        .loops = true,
        .layers = {{.particles = trail},
                   {.sprite = "play/shot", .rotation = {{0, 0}, {0.4f, -360, Ease::Linear}}}}},
       {.trigger = "Burst",
        .length = 0.3f,
        .layers = {{.sprite = "fx/ring",
                    .scale = {{0, 0.5f}, {0.3f, 1.9f}},
                    .alpha = {{0.1f, 1}, {0.3f, 0}}},
                   {.sprite = "play/shot", .scale = {{0, 1.4f}, {0.2f, 0}}}}}});
}

}  // namespace

Animator& BuildFinaleCannon(Node& cannon) {
  DefineShot();
  Node* body = &cannon.AddChild("Body");
  Node* barrel = &body->AddChild("Barrel");
  barrel->position = {0, 0.05f};
  barrel->rotation = kAim;
  AddBoardSprite(*barrel, "Picture", "play/cannon_barrel", {0, 0.3f});
  barrel->AddChild("Muzzle").position = {0, 1};
  AddBoardSprite(*body, "Cart", "play/cannon_cart", {0, -0.25f, -1});

  // Takes 0 as out of sight and 1 as in place: 0.5 puts the body at -1.5. The node is captured as
  // a pointer by value, since the poses outlive this function.
  const auto roll = [body](float shown) {
    body->SetActive(shown > 0);
    body->position.x = Lerp(kOffScreen, 0, shown);
  };
  // The sine is 0 at both ends, so the barrel returns to its own shape. Halfway it is 1.18 wide
  // and 0.78 high.
  const auto recoil = [barrel](float t) {
    const float kick = std::sin(t * kPi);
    barrel->scale = {1 + 0.18f * kick, 1 - 0.22f * kick};
  };
  Animator& animator = cannon.Add<Animator>();
  animator.Define("IDLE", {.pose = [roll](float) { roll(0); }});
  animator.Define("MoveIn", {.length = 0.5f, .next = "IDLE_SHOOT", .pose = [roll](float t) {
                               roll(Eased(Ease::OutBack, t));
                             }});
  // Has no pose, so the body stays where "MoveIn" left it.
  animator.Define("IDLE_SHOOT", {});
  animator.Define("Shoot", {.length = 0.1f, .next = "IDLE_SHOOT", .pose = recoil});
  animator.Define("MoveOut", {.length = 0.4f, .next = "IDLE", .pose = [roll](float t) {
                                roll(1 - Eased(Ease::InBack, t));
                              }});
  // Hides the cannon at once, without waiting for the animator to apply its first pose.
  roll(0);
  return animator;
}
