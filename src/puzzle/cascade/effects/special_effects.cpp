// The rocket, the TNT and the boomerang: how each arrives on the board, and how it goes off.
#include "puzzle/cascade/despawner.h"
#include "puzzle/cascade/effects/cascade_effects.h"
#include "puzzle/cascade/effects/flourishes.h"
#include "puzzle/cascade/effects/rocket_flight.h"
#include "puzzle/cascade/special_ani_control.h"

namespace {

// The three piece effects share this setup. A launch picks its clip by trigger through
// SpecialAniControl::Show.
void AddControl(Node& node) { node.Add<SpecialAniControl>(); }

// Sends two rockets out back to back at time 0, each with its own beam. With a `turn` of 90 the
// first flies at 90, left, and the second at 270, right.
EffectClip RocketAction(std::string trigger, float turn) {
  // The launch table repeats these 1.083 seconds and despawns the effect then, so a longer clip
  // here is cut off unless the table changes too.
  return {.trigger = std::move(trigger),
          .length = 1.083f,
          .layers = RocketBeam(turn) + RocketBeam(turn + 180) + Smoke(0, 5, 0.7f, 0.5f) +
                    Ring(0, 2.2f) + RocketFlight("$UpRocketImage", 0, turn) +
                    RocketFlight("$DownRocketImage", 0, turn + 180) + Flash(0, 2.6f)};
}

void DefineRocket() {
  DefineEffect("FX_BlockRocket",
               {{.trigger = "Idle"},
                Announcement("BlockRocketCreation_1", "$Block"),
                Hover("$Block"),
                DropIn("BlockRocketCreationV_2", "$Block"),
                DropIn("BlockRocketCreationH_2", "$Block"),
                RocketAction("BlockRocketActionV", 0),
                RocketAction("BlockRocketActionH", 90)},
               AddControl);
}

// The place does not follow the scale of the "$Block" layer, so each caller gives a spot that
// suits the size of its TNT.
EffectLayer BurningFuse(Vec2 place) {
  return {.x = place.x,
          .y = place.y,
          .particles = {{.sprite = "fx/spark",
                         .rate = 30,
                         .life = {0.2f, 0.4f},
                         .speed = {1.5f, 3.5f},
                         .gravity = 5,
                         .size = {0.25f, 0.5f},
                         .endScale = 0.2f,
                         .colors = {kFire, kBright}}}};
}

// Two TNTs become one that swells in gasps, for the second before its first blast.
EffectClip SwellingTnt() {
  // Every swell is followed by a smaller sinking, such as 1.7 to 1.45, until the size reaches 3 as
  // the clip ends. Halo and block share the track and so stay in step.
  const Track gasps{{0, 1},       {0.15f, 1.7f}, {0.3f, 1.45f}, {0.45f, 2.1f},
                    {0.6f, 1.8f}, {0.75f, 2.5f}, {0.86f, 2.1f}, {1, 3, Ease::InQuad}};
  // The swing grows from nothing to about 9 degrees at one second, the span that is sampled below
  // and the clip's whole length. 55 radians a second make nearly nine swings.
  const auto tremble = [](float time) { return 9 * time * std::sin(time * 55); };
  return {.trigger = "BlockTNTxTNTAction1",
          .length = 1,
          .layers = {{.sprite = "fx/halo@orange", .size = {2, 2}, .scale = gasps},
                     {.sprite = "fx/rays",
                      .scale = {{0, 0}, {1, 6}},
                      .rotation = {{0, 0}, {1, -120, Ease::InQuad}},
                      .color = kBright},
                     {.sprite = "$Block", .scale = gasps, .rotation = Track::Sampled(1, tremble)},
                     BurningFuse({0.45f, 0.8f})}};
}

// Between its two blasts it falls with the other pieces, throbbing.
EffectClip ThrobbingTnt(std::string trigger) {
  // Starts and ends at 1.15, so that the loop closes without a jump. The last key has to stay at
  // the clip's length.
  const Track throb{{0, 1.15f}, {0.12f, 1.45f}, {0.3f, 1.15f, Ease::InOutSine}};
  return {.trigger = std::move(trigger),
          .length = 0.3f,
          .loops = true,
          .layers = {{.sprite = "fx/halo@orange", .size = {1.9f, 1.9f}, .scale = throb},
                     {.sprite = "$Block", .scale = throb},
                     BurningFuse({0.28f, 0.52f})}};
}

void DefineTnt() {
  // The two throbbing clips differ only in their triggers. The 0.667 seconds of the plain blast
  // stand in the launch table as well, which despawns the effect then.
  DefineEffect("FX_BlockTNT",
               {{.trigger = "Idle"},
                Announcement("BlockTNTCreation1", "$Block"),
                Hover("$Block"),
                DropIn("BlockTNTCreation2", "$Block"),
                {.trigger = "BlockTNTAction", .length = 0.667f, .layers = Explosion(0, 3.6f)},
                SwellingTnt(),
                ThrobbingTnt("BlockTNTxTNTAction2"),
                ThrobbingTnt("BlockTNTxTNTAction3")},
               AddControl);
}

// The wind-up grows to this size and the flight holds it, so the piece does not jump between the
// two clips.
constexpr float kFlyingScale = 1.4f;
// Serves both as the length of the target's clip and as the delay of its Despawner, so the mark
// goes when its clip is over.
constexpr float kMarkSeconds = 1.4f;

// It draws back, and then whirls up to speed.
EffectClip BoomerangWindUp() {
  // Turns 35 degrees back and then on to -720. That is a whole number of turns, so the flight can
  // take over from 0 with no visible jerk.
  const Track whirl{{0, 0}, {0.14f, 35}, {0.5f, -720, Ease::InQuad}};
  // Halo, swirl and piece end at the sizes that the flight clip holds: 2.1, 1.8 and kFlyingScale.
  // A change here needs the same change there.
  const EffectLayers layers{{.sprite = "fx/halo@*", .scale = {{0, 1}, {0.5f, 2.1f}}},
                            {.sprite = "fx/swirl",
                             .scale = {{0.14f, 0.8f}, {0.5f, 1.8f}},
                             .rotation = whirl,
                             .alpha = {{0.14f, 0}, {0.4f, 0.9f}}},
                            {.sprite = "$Block",
                             .scale = {{0, 1}, {0.3f, kFlyingScale, Ease::OutBack}},
                             .rotation = whirl}};
  return {.trigger = "Block2x2Action", .length = 0.5f, .layers = Ring(0, 2) + layers};
}

EffectClip BoomerangFlight() {
  // One whole turn per loop at an even speed, four turns a second, so the seam of the loop is not
  // seen.
  const Track whirl{{0, 0}, {0.25f, -360, Ease::Linear}};
  return {.trigger = "Block2x2ActionFly",
          .length = 0.25f,
          .loops = true,
          .layers = {{.particles = {{.sprite = "fx/star@*",
                                     .rate = 50,
                                     .trail = true,
                                     .area = {0.5f, 0.5f},
                                     .life = {0.2f, 0.35f},
                                     .speed = {0, 0.8f},
                                     .size = {0.25f, 0.45f},
                                     .endScale = 0.1f,
                                     .spin = {-300, 300}}}},
                     {.sprite = "fx/halo@*", .scale = 2.1f},
                     {.sprite = "fx/swirl", .scale = 1.8f, .rotation = whirl, .alpha = 0.9f},
                     {.sprite = "$Block", .scale = kFlyingScale, .rotation = whirl}}};
}

// Marks the cell that a boomerang is after, and bursts as it strikes.
EffectClip BoomerangTarget() {
  // The sight goes out and the bursts begin at this moment, which leaves them 0.4 of the 1.4
  // seconds. The clip waits for nothing, so the boomerang has to arrive one second after the mark
  // is shown.
  constexpr float kStrikes = 1;
  const EffectLayers sight{
      {.sprite = "fx/target@*",
       .from = 0.25f,
       .until = kStrikes,
       .scale = {{0.25f, 2.2f}, {0.55f, 1.25f, Ease::OutBack}, {kStrikes, 1.1f}},
       .rotation = {{0.25f, 90}, {0.6f, 0}},
       .alpha = {{0.25f, 0}, {0.45f, 1}}}};
  return {.length = kMarkSeconds,
          .layers = sight + Flash(kStrikes, 2.6f) + Ring(kStrikes, 2.2f) +
                    Ring(kStrikes, 2.8f, "fx/spikes") + Sparkles(kStrikes, 8, 1.3f, 0.38f)};
}

void DefineBoomerang() {
  DefineEffect("FX_Block2x2",
               {{.trigger = "Idle"},
                Announcement("Block2x2Creation1", "$Block"),
                Hover("$Block"),
                DropIn("Block2x2Creation2", "$Block"),
                BoomerangWindUp(),
                BoomerangFlight()},
               AddControl);
  DefineEffect("FX_Block2x2Target", {BoomerangTarget()},
               [](Node& node) { node.Add<Despawner>("Ingame_Special", kMarkSeconds); });
}

}  // namespace

void DefineSpecialEffects() {
  DefineRocket();
  DefineTnt();
  DefineBoomerang();
}
