/*
 * Draws a capsule machine and animates it in two ways. The heap behind the glass is placed anew
 * each frame from the clock and the time since the last draw, while tweens move the crank and the
 * drawn capsules. Dispense records the time of the draw and starts those tweens; OnFrame turns
 * that time into the strength with which Stir shakes the heap.
 */
#include "features/events/gacha/capsule_machine.h"

#include <cmath>

#include "engine/clock.h"
#include "engine/tween.h"
#include "ui/add_picture.h"

namespace {

struct HeapedCapsule {
  Vec2 rest;  // From the middle of the globe.
  float tilt;
  Hue hue;
};

// The index here is also the index in `heap`: Make creates the capsules in this order and Stir
// reads their resting places by it.
constexpr HeapedCapsule kHeap[] = {
    {{-26, 30}, -30, Hue::Orange}, {{30, 26}, 40, Hue::Blue},   {{-68, -6}, 50, Hue::Purple},
    {{68, -10}, -20, Hue::Red},    {{2, -14}, 10, Hue::Yellow}, {{-46, -50}, -40, Hue::Green},
    {{48, -52}, 70, Hue::Pink},    {{0, -62}, -15, Hue::Blue},
};

// From the middle of the drawing.
constexpr Vec2 kGlobe{0, 54};
constexpr Vec2 kCrank{0, -85};
constexpr Vec2 kChute{0, -138};
constexpr float kCapsuleSize = 62;
constexpr float kTumbleRadius = 72;

constexpr float kTumbleSeconds = 1.9f;
constexpr float kCrankTurns = 3;
// Comes before kTumbleSeconds, so the first capsule drops while the heap is still settling.
constexpr float kFirstCapsuleAt = 1.6f;
constexpr float kNextCapsuleAfter = 0.35f;
constexpr float kRollSeconds = 0.8f;
constexpr float kRolledApart = 92;
constexpr float kFloor = -156;

Node& AddCapsule(Node& parent, Hue hue, Vec2 place) {
  Node& capsule = AddPicture(parent, InHue("gacha/capsule", hue), {}, place);
  capsule.size = {kCapsuleSize, kCapsuleSize};
  return capsule;
}

}  // namespace

Widget CapsuleMachine::Make(Hue hue, float scale) {
  // The widget takes the scaled size for the layout, while the child node carries the scale, so
  // the constants above stay in the drawing's own units.
  const Vec2 size = Sprite::NaturalSize("gacha/machine") * scale;
  const Widget widget = Widget("Machine").Size(size.x, size.y);
  auto& machine = widget.GetNode().Add<CapsuleMachine>();
  Node& drawing = widget.GetNode().AddChild("Drawing");
  drawing.SetScale(scale);
  Node& cabinet = *(machine.cabinet = drawing.AddChild("Cabinet"));
  // The order of adding is the order of drawing: the capsules lie over the globe and under the
  // machine's front, with the crank on top.
  AddPicture(cabinet, "gacha/globe");
  for (const HeapedCapsule& capsule : kHeap) {
    machine.heap.emplace_back(AddCapsule(cabinet, capsule.hue, kGlobe + capsule.rest));
  }
  AddPicture(cabinet, InHue("gacha/machine", hue));
  machine.crank = AddPicture(cabinet, "gacha/crank", {}, kCrank);
  // Beside the cabinet and not inside it, so the drawn capsules do not shake with it.
  machine.tray = drawing.AddChild("Tray");
  return widget;
}

void CapsuleMachine::Dispense(const std::vector<Hue>& hues) {
  drawnAt = RealTime();
  // Removes the capsules of the previous draw.
  tray->DestroyChildren();
  // The tween ends at a fixed angle of -1080 degrees, so without the reset a second draw would not
  // turn the crank.
  crank->rotation = 0;
  TweenRotation(*crank, -360 * kCrankTurns, kTumbleSeconds).SetEase(Ease::InOutSine);
  const auto count = static_cast<int>(hues.size());
  for (int i = 0; i < count; ++i) RollOut(AddCapsule(*tray, hues[i], kChute), i, count);
}

void CapsuleMachine::RollOut(Node& capsule, int index, int count) {
  // Spreads the capsules evenly about the middle: three get -1, 0 and 1, two get -0.5 and 0.5, and
  // so land at -46 and 46. A single one lands in the middle.
  const float side = static_cast<float>(2 * index - (count - 1)) / 2;
  // Invisible until its turn, although all the capsules are created at once.
  capsule.SetScale(0);
  // Each capsule waits its turn, pops out small with a jolt of the cabinet, then jumps, grows and
  // spins at the same time. The third starts after 1.6 + 2 * 0.35 = 2.3 seconds.
  Sequence(&capsule)
      .AppendInterval(kFirstCapsuleAt + kNextCapsuleAfter * static_cast<float>(index))
      .Append(TweenScale(capsule, 0.6f, 0.12f))
      .AppendCallback({this, [this] { TweenPunchScale(*cabinet, 0.06f, 0.3f); }})
      .Append(TweenLocalJump(capsule, Vec2{side * kRolledApart, kFloor}, 46, 2, kRollSeconds))
      .Join(TweenScale(capsule, 1.4f, kRollSeconds).SetEase(Ease::OutBack))
      .Join(TweenRotation(capsule, side < 0 ? 360 : -360, kRollSeconds));
}

void CapsuleMachine::OnFrame() {
  // Before the first draw this stands for a finished tumble, which gives no agitation.
  const float sinceDraw = drawnAt ? static_cast<float>(RealTime() - *drawnAt) : kTumbleSeconds;
  // Rises to full strength in 0.2 seconds and fades over the last 0.4. After the tumble the second
  // term is negative and is clamped to 0.
  Stir(Clamp01(std::min(sinceDraw * 5, (kTumbleSeconds - sinceDraw) * 2.5f)));
}

// From 0, where the capsules only rock in their heap, to 1, where each whirls round the globe.
void CapsuleMachine::Stir(float agitation) const {
  // Wrapped each hour, because a float of a large running time would be too coarse for smooth
  // motion.
  const auto time = static_cast<float>(std::fmod(RealTime(), 3600));
  cabinet->rotation = 2.2f * agitation * std::sin(time * 38);
  for (std::size_t i = 0; i < heap.size(); ++i) {
    const auto phase = static_cast<float>(i);
    // The speed and the starting angle depend on the index, so that the capsules do not circle in
    // step.
    const float angle = time * (7 + phase * 0.6f) + phase * 2.4f;
    // Swings between 0.4 and 1 times kTumbleRadius, about 29 to 72.
    const float radius = kTumbleRadius * (0.7f + 0.3f * std::sin(time * 5 + phase));
    const Vec2 whirling = Vec2{std::cos(angle), std::sin(angle)} * radius;
    const Vec2 resting = kHeap[i].rest + Vec2{0, 1.5f * std::sin(time * 2.2f + phase * 1.7f)};
    // Blends the two places: 0 gives the resting one, 1 the whirling one, and values between ease
    // from one to the other.
    heap[i]->position = kGlobe + resting + (whirling - resting) * agitation;
    heap[i]->rotation =
        kHeap[i].tilt + 5 * std::sin(time * 1.6f + phase) + 150 * agitation * std::sin(angle / 2);
  }
}
