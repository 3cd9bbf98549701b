/*
 * Bends a progress from 0 to 1 into an eased one, and draws smooth curves through keys. Eased
 * makes three forms from each function in one table, so the table and Ease must keep the same
 * order. A Curve finds the two keys around a time and joins them using the slopes from SlopeAt.
 */
#include "engine/easing.h"

#include <algorithm>
#include <cmath>

#include "engine/geometry.h"

namespace {

// Four parabolas that meet at height 1. The second is lowest at 1.5 / 2.75, and half a fall to
// either side it is back at 0.25 + 0.75 = 1.
float BounceOut(float t) {
  constexpr float kGravity = 7.5625f;
  constexpr float kFirstFall = 1 / 2.75f;
  const auto arc = [t](float middle, float height) {
    const float fromMiddle = t - middle * kFirstFall;
    return kGravity * fromMiddle * fromMiddle + height;
  };
  if (t < kFirstFall) return arc(0, 0);
  if (t < 2 * kFirstFall) return arc(1.5f, 0.75f);
  if (t < 2.5f * kFirstFall) return arc(2.25f, 0.9375f);
  return arc(2.625f, 0.984375f);
}

constexpr float kOvershoot = 1.70158f;

// The "in" form of each family, in the order of Ease. The other two forms mirror it.
constexpr float (*kEaseIn[])(float) = {
    [](float t) { return 1 - std::cos(t * kPi / 2); },
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * t * t; },
    [](float t) { return t * t * t * t * t; },
    [](float t) { return std::exp2(10 * t - 10); },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    [](float t) { return t * t * ((kOvershoot + 1) * t - kOvershoot); },
    [](float t) { return -std::exp2(10 * t - 10) * std::sin((10 * t - 10.75f) * 2 * kPi / 3); },
    [](float t) { return 1 - BounceOut(1 - t); },
};

}  // namespace

float Eased(Ease ease, float t) {
  // The ends are settled here because not every function hits them: the exponential one gives
  // 2^-10 at 0.
  if (t <= 0 || t >= 1 || ease == Ease::Linear) return Clamp01(t);
  // OutCubic is 8, so index is 7: 7 / 3 picks row 2, the cubic, and 7 % 3 = 1 the "out" form.
  const int index = static_cast<int>(ease) - 1;
  const auto in = kEaseIn[index / 3];
  if (index % 3 == 0) return in(t);
  if (index % 3 == 1) return 1 - in(1 - t);
  return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

float Curve::operator()(float time) const {
  if (keys.empty()) return 0;
  if (time <= keys.front().time) return keys.front().value;
  if (time >= keys.back().time) return keys.back().value;
  // The first key later than the time. The checks above keep it from being the first key or past
  // the last, and the span is above zero even if keys share a time.
  const std::size_t next = std::ranges::upper_bound(keys, time, {}, &Key::time) - keys.begin();
  const Key from = keys[next - 1];
  const Key to = keys[next];
  const float span = to.time - from.time;
  const float t = (time - from.time) / span;
  // A cubic Hermite segment.
  return Lerp(from.value, to.value, t * t * (3 - 2 * t)) +
         span * t * (1 - t) * (SlopeAt(next - 1) * (1 - t) - SlopeAt(next) * t);
}

// The harmonic mean of the slopes on either side, flat at a peak, keeps the line between its keys.
float Curve::SlopeAt(std::size_t index) const {
  const auto slopeAfter = [this](std::size_t key) {
    const float span = keys[key + 1].time - keys[key].time;
    return span > 0 ? (keys[key + 1].value - keys[key].value) / span : 0;
  };
  if (index == 0) return slopeAfter(0);
  if (index + 1 == keys.size()) return slopeAfter(index - 1);
  const float before = slopeAfter(index - 1);
  const float after = slopeAfter(index);
  // Slopes of 1 and 3 give 1.5. The test also keeps the divisor from being zero.
  return before * after > 0 ? 2 * before * after / (before + after) : 0;
}
