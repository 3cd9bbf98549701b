/*
 * Puts the title's backdrop together from pictures and sets them moving. AddScenery creates each
 * picture, and small helpers such as Hover, Turn and PopIn attach callbacks or tweens that run on
 * after the building functions have returned. Most of the motion comes from Wave, a sine of the
 * shared game clock, so pieces differ only by period and phase. BouncingPieces uses the same parts
 * to make a row for the loading animation.
 */
#include "title/title_scenery.h"

#include <cmath>
#include <numbers>

#include "engine/clock.h"
#include "engine/draw/particles.h"
#include "engine/draw/upcoming.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "ui/add_picture.h"
#include "ui/theme.h"

namespace {

constexpr Vec2 kLogoPlace{0, 420};
constexpr Vec2 kDulcieFeet{0, -335};
constexpr float kDulcieSize = 400;

struct Prop {
  const char* sprite;
  Vec2 place;
  // The width; the height follows from the picture's own proportions.
  float size;
  float tilt = 0;
};

constexpr Prop kClouds[] = {
    {"title/cloud", {-260, 610}, 250}, {"title/cloud", {240, 730}, 200},
    {"title/cloud", {290, 560}, 170},  {"title/cloud", {-90, 215}, 150},
    {"title/cloud", {330, 250}, 210},
};

constexpr Prop kPieces[] = {
    {"pieces/red", {-285, -130}, 112, 14},   {"pieces/yellow", {-205, -262}, 96, -12},
    {"pieces/purple", {-310, -290}, 78, 10}, {"pieces/blue", {290, -135}, 108, -14},
    {"pieces/pink", {245, -275}, 94, 12},    {"pieces/orange", {325, -335}, 70, -8},
};

// From -1 to 1 and back in that many seconds.
float Wave(float seconds, float phase = 0) {
  // The phase is a fraction of a full swing, so 0.25 starts at the peak.
  return static_cast<float>(std::sin(2 * std::numbers::pi * (GameTime() / seconds + phase)));
}

// A width of 0 keeps the natural size. A picture of 800 by 400 with width 200 becomes 200 by 100.
// The test on natural.x avoids a division by zero.
Node& AddScenery(Node& parent, std::string_view sprite, Vec2 place = {}, float width = 0) {
  const Vec2 natural = Sprite::NaturalSize(sprite);
  const Vec2 size = width > 0 && natural.x > 0 ? natural * (width / natural.x) : natural;
  return AddPicture(parent, sprite, size, place);
}

void Hover(Node& node, float height, float degrees, float seconds, float phase) {
  EveryFrame(&node, [=, &node, rest = node.position.y, tilt = node.rotation] {
    node.position.y = rest + height * Wave(seconds, phase);
    node.rotation = tilt + degrees * Wave(seconds * 1.5f, phase);
  });
}

void Turn(Node& node, float degreesPerSecond) {
  EveryFrame(&node, [=, &node] { node.rotation += degreesPerSecond * DeltaTime(); });
}

// Larger clouds are nearer, and so faster.
void Drift(Node& cloud) {
  constexpr float kOutOfSight = 520;
  constexpr float kWidthsPerSecond = 0.05f;
  EveryFrame(&cloud, [&cloud] {
    // A cloud 250 wide moves 12.5 units a second, one 150 wide 7.5. Past 520 it starts again at
    // -520.
    cloud.position.x += cloud.size.x * kWidthsPerSecond * DeltaTime();
    if (cloud.position.x > kOutOfSight) cloud.position.x = -kOutOfSight;
  });
}

void PopIn(Node& node, float delay) {
  // Zero at once, or the node would show at full size during the delay. Hover does not touch the
  // scale, so the two can share a node.
  node.SetScale(0);
  TweenScale(node, 1, 0.4f).SetEase(Ease::OutBack).SetDelay(delay);
}

void AddVillage(Node& backdrop) {
  Node& rays = AddScenery(backdrop, "ui/rays", kLogoPlace, 1100);
  rays.alpha = 0.45f;
  Turn(rays, -4);
  for (const Prop& cloud : kClouds) {
    Drift(AddScenery(backdrop, cloud.sprite, cloud.place, cloud.size));
  }
  Hover(AddScenery(backdrop, "title/balloon", {120, 195}, 64), 10, 3, 5, 0);
  AddScenery(backdrop, "title/village");
  Turn(AddScenery(backdrop, "title/sails", {-255, 150}), -25);
}

void AddDulcie(Node& backdrop) {
  // Static, so the per-frame callback can still read the list after this function has returned.
  static constexpr Mascot kMoods[] = {Mascot::Wave, Mascot::Wave, Mascot::Wink, Mascot::Wave,
                                      Mascot::Cheer};
  Node& dulcie = AddScenery(backdrop, MascotSprite(kMoods[0]), kDulcieFeet, kDulcieSize);
  // With the pivot at the bottom, breathing and swaying leave the feet in place.
  dulcie.pivot = Anchor::kBottom;
  EveryFrame(&dulcie, [&dulcie] {
    const float breath = 0.015f * Wave(1.6f);
    // Width and height change in opposite directions: at the peak 0.985 against 1.015.
    dulcie.scale = {1 - breath, 1 + breath};
    dulcie.rotation = 1.5f * Wave(3.2f);
    // The mood changes with each whole second and repeats after five: at 7.4 seconds, 7 % 5 is 2,
    // the wink.
    const auto second = static_cast<std::size_t>(GameTime());
    dulcie.Get<Sprite>()->name = MascotSprite(kMoods[second % std::size(kMoods)]);
  });
}

void AddPieces(Node& backdrop) {
  float phase = 0;
  for (const Prop& prop : kPieces) {
    Node& piece = AddScenery(backdrop, prop.sprite, prop.place, prop.size);
    // Must come before Hover, which takes this tilt as its resting pose.
    piece.rotation = prop.tilt;
    // The phase grows before it is used, here and in the delay below: the first piece gets 0.37
    // and pops in after about 0.06 seconds, the sixth gets 2.22 and waits 0.37.
    Hover(piece, 9, 6, 2.4f, phase += 0.37f);
    PopIn(piece, phase / 6);
  }
}

void AddLogo(Node& backdrop) {
  Node& logo = AddScenery(backdrop, "title/logo", kLogoPlace, 730);
  Hover(logo, 6, 0.5f, 3.2f, 0);
  PopIn(logo, 0);
  // A child of the logo, so the sparkles follow its hovering and its pop-in.
  logo.AddChild("Glints").Add<Particles>(ParticleRecipe{.sprite = "icons/sparkle",
                                                        .rate = 4,
                                                        .area = {660, 200},
                                                        .life = {0.6f, 1},
                                                        .size = {26, 50},
                                                        .endScale = 0.2f,
                                                        .spin = {-90, 90}});
}

}  // namespace

void PrepareTitleScenery(Node& backdrop) {
  for (const char* sprite : {"title/sky", "title/village", "title/logo"})
    Upcoming::AddTo(backdrop, sprite);
}

void AddTitleScenery(Node& backdrop) {
  AddScenery(backdrop, "title/sky");
  AddVillage(backdrop);
  AddDulcie(backdrop);
  AddPieces(backdrop);
  AddLogo(backdrop);
}

Widget BouncingPieces() {
  constexpr float kSize = 64;
  constexpr float kHop = 26;
  const Widget row = Row().Gap(10);
  float phase = 0;
  for (const char* sprite :
       {"pieces/red", "pieces/orange", "pieces/yellow", "pieces/blue", "pieces/purple"}) {
    // The row places the slots, and each piece hops inside its own, so the hop does not disturb
    // the layout.
    const Widget slot = Widget("Slot").Size(kSize, kSize);
    Node& piece = AddScenery(slot.GetNode(), sprite, {}, kSize);
    // The negative half of the wave is cut off, so a piece hops for 0.45 seconds and rests as
    // long. The phase is captured by value because the loop goes on changing it.
    EveryFrame(&piece,
               [&piece, phase] { piece.position.y = kHop * std::max(0.f, Wave(0.9f, phase)); });
    row.With(slot);
    // Each piece hops about 0.11 seconds after the one before it, 0.12 of a 0.9 second swing.
    phase -= 0.12f;
  }
  return row;
}
