// The UFO: how it arrives, hovers while its rays go out, and leaves.
#include "engine/clock.h"
#include "engine/draw/sprite.h"
#include "puzzle/cascade/effects/cascade_effects.h"
#include "puzzle/cascade/effects/flourishes.h"
#include "puzzle/cascade/piece_sprites.h"
#include "puzzle/cascade/special_ani_control.h"

namespace {

constexpr const char* kSaucer = "pieces/ufo";
// Rise ends at this height, Beaming holds it and Departure starts from it. AnchorRay adds it too,
// so that the rays leave from the saucer and not from its cell.
constexpr float kHeight = 0.3f;
constexpr float kScale = 1.7f;
constexpr float kGlowSize = 3.4f;

// The line of light behind a ray's tip. It thins out once the tip has arrived.
class RayLine final : public Component {
 public:
  // Takes a place in the same space as the node's own position. Resetting the age makes the line
  // thick again, and stretching at once keeps it from showing its former shape until the next late
  // frame.
  void Anchor(Vec2 place, ColorType color) {
    origin = place;
    age = 0;
    line->name = "fx/laser@" + std::string(HueOf(color));
    Stretch();
  }

 private:
  void OnCreate() override {
    line = node->AddChild("Line").Add<Sprite>();
    line->node->position.z = 1;
    // A unit size lets Stretch use the width and the length directly as the scale.
    line->node->size = {1, 1};
  }

  void OnLateFrame() override {
    age += DeltaTime();
    Stretch();
  }

  void Stretch() {
    // Runs from the tip to the origin. With the tip at 3,4 and the origin at 0,0 it is -3,-4, so
    // the line is centred at -1.5,-2 from the tip and is 5 long.
    const Vec2 back = origin - node->position.XY();
    // Stays at 0.42 for the first 0.3 seconds, is 0.29 at 0.45 and remains at 0.16 from 0.6 on.
    const float width = Lerp(0.42f, 0.16f, Clamp01((age - 0.3f) / 0.3f));
    Node& view = *line->node;
    view.position = {back / 2, view.position.z};
    // The line's length lies along its y axis, hence the quarter turn.
    view.rotation = back.Angle() + 90;
    // The sine makes the width flicker by a fifth either way, about six times a second.
    view.scale = {width * (1 + 0.2f * std::sin(age * 40)), back.Length()};
  }

  Ref<Sprite> line;
  Vec2 origin;
  float age = 0;
};

EffectLayer RainbowSparks() {
  return {.y = kHeight,
          .particles = {{.sprite = "fx/spark",
                         .rate = 26,
                         .life = {0.35f, 0.55f},
                         .speed = {2, 4},
                         .size = {0.3f, 0.55f},
                         .endScale = 0.2f,
                         .colors = {kRainbow.begin(), kRainbow.end()}}}};
}

EffectClip Rise() {
  constexpr float kSeconds = 0.3f;
  const Track up{{0, 0}, {kSeconds, kHeight}};
  const Track spread{{0, 0.5f}, {kSeconds, kGlowSize}};
  const EffectLayers saucer{
      {.sprite = "fx/halo@blue", .y = up, .scale = spread},
      {.sprite = "fx/rays",
       .y = up,
       .scale = spread,
       .rotation = {{0, 45}, {kSeconds, 0, Ease::Linear}}},
      {.sprite = kSaucer, .y = up, .scale = {{0, 1}, {kSeconds, kScale, Ease::OutBack}}}};
  // `next` has to equal the trigger of Beaming, which then follows by itself. The tracks end at
  // the height, sizes and angle where Beaming begins, and the rays turn at 150 degrees a second in
  // both clips.
  return {.trigger = "BlockWildAction1",
          .length = kSeconds,
          .next = "Beaming",
          .layers = Ring(0, 4, "fx/shockwave") + saucer};
}

EffectClip Beaming() {
  constexpr float kSeconds = 0.6f;
  // One full sine wave per loop: the tilt is zero at both ends, so the saucer does not jerk when
  // the clip repeats.
  const auto rock = [](float time) { return 9 * std::sin(2 * kPi * time / kSeconds); };
  return {.trigger = "Beaming",
          .length = kSeconds,
          .loops = true,
          .layers = {{.sprite = "fx/halo@blue", .y = kHeight, .scale = kGlowSize},
                     {.sprite = "fx/rays",
                      .y = kHeight,
                      .scale = kGlowSize,
                      .rotation = {{0, 0}, {kSeconds, -90, Ease::Linear}}},
                     RainbowSparks(),
                     {.sprite = kSaucer,
                      .y = kHeight,
                      .scale = kScale,
                      .rotation = Track::Sampled(kSeconds, rock)}}};
}

// It gathers itself, lets out a rainbow, and is gone as the pieces burst.
EffectClip Departure() {
  // Here the gathering ends: halo and rays go out, the flash and the rings start, and the saucer
  // turns from sinking to rising.
  constexpr float kLeaps = 0.45f;
  constexpr float kGone = 0.82f;
  const Track gather{{0, kGlowSize}, {0.2f, 4.2f}, {kLeaps, 1, Ease::InQuad}};
  EffectLayers layers{{.sprite = "fx/halo@blue", .until = kLeaps, .y = kHeight, .scale = gather},
                      {.sprite = "fx/rays",
                       .until = kLeaps,
                       .y = kHeight,
                       .scale = gather,
                       .rotation = {{0, 0}, {kLeaps, -200, Ease::InQuad}}}};
  float size = 11;
  for (const Color color : kRainbow) {
    // Ring returns a list, and only its first layer is kept and recoloured. The sizes go 11, 9.9,
    // 8.8 and so on, which sets the colours side by side as bands.
    layers.push_back(Ring(kLeaps, size, "fx/shockwave", kGone - kLeaps).front());
    layers.back().color = color;
    size -= 1.1f;
  }
  // It sinks while it is squashed wide, then shoots up stretched tall. It has faded out by kGone,
  // 0.82, just before the clip ends at 0.833.
  const EffectLayers saucer{{.sprite = kSaucer,
                             .y = {{0.2f, kHeight}, {kLeaps, 0}, {kGone, 6, Ease::InQuad}},
                             .scale = {{kLeaps, kScale}, {kGone, 0.6f, Ease::InQuad}},
                             .scaleX = {{0.2f, 1}, {kLeaps, 1.25f}, {kLeaps + 0.12f, 0.8f}},
                             .scaleY = {{0.2f, 1}, {kLeaps, 0.75f}, {kLeaps + 0.12f, 1.25f}},
                             .alpha = {{kGone - 0.1f, 1}, {kGone, 0}}}};
  return {.trigger = "BlockWildAction2",
          .length = 0.833f,
          .layers = layers + Flash(kLeaps, 5, kWhite) + saucer};
}

// The tip travels for 0.35 seconds, and then rings the piece that it has found.
EffectClip RayTip() {
  // The clip does not move the node, so whatever moves the ray has to take this long, or the hoop
  // appears away from the piece.
  constexpr float kArrives = 0.35f;
  const EffectLayers tip{
      {.sprite = "fx/halo@*",
       .scale = {{0, 0.5f}, {kArrives, 1.1f}},
       .alpha = {{kArrives, 1}, {0.6f, 0}}},
      {.sprite = "fx/spark",
       .scale = {{0, 0.6f}, {kArrives, 1.1f}, {0.6f, 0}},
       .rotation = {{0, 0}, {0.6f, 180}}},
      {.sprite = "fx/hoop@*", .from = kArrives, .scale = {{kArrives, 1.6f}, {0.55f, 1.05f}}}};
  return {.length = 0.6f, .layers = tip};
}

}  // namespace

void AnchorRay(Node& ray, Vec2 origin, ColorType color) {
  // The hue is set twice because the clip takes it from the effect, while the line carries it in
  // its own sprite name. The ray must be an "FX_Block_WActionTail", whose setup adds the RayLine.
  ray.Get<Effect>()->SetHue(HueOf(color));
  ray.Get<RayLine>()->Anchor(origin + Vec2{0, kHeight}, color);
}

void DefineUfoEffects() {
  DefineEffect("FX_Block_W",
               {{.trigger = "Idle"},
                Announcement("BlockWildCreation1", kSaucer),
                Hover(kSaucer),
                DropIn("BlockWildCreation1_1", kSaucer),
                DropIn("BlockWildCreation2", kSaucer),
                DropIn("BlockWildCreation3", kSaucer),
                Rise(),
                Beaming(),
                Departure()},
               [](Node& node) {
                 node.Add<SpecialAniControl>();
                 node.Get<Effect>()->SetHue("blue");
               });
  DefineEffect("FX_Block_WActionTail", {RayTip()}, [](Node& node) { node.Add<RayLine>(); });
}
