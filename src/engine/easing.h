// The shapes of motion: the standard easing curves, and curves drawn through keys.
#pragma once

#include <initializer_list>
#include <vector>

// clang-format off
enum class Ease {
  Linear,
  InSine,    OutSine,    InOutSine,
  InQuad,    OutQuad,    InOutQuad,
  InCubic,   OutCubic,   InOutCubic,
  InQuart,   OutQuart,   InOutQuart,
  InQuint,   OutQuint,   InOutQuint,
  InExpo,    OutExpo,    InOutExpo,
  InCirc,    OutCirc,    InOutCirc,
  InBack,    OutBack,    InOutBack,
  InElastic, OutElastic, InOutElastic,
  InBounce,  OutBounce,  InOutBounce,
};
// clang-format on

// Exactly 0 at or below 0 and exactly 1 at or above 1; some curves overshoot in between.
float Eased(Ease ease, float t);

// A smooth line through keys in order of time. It never overshoots a key, and is flat outside.
class Curve {
 public:
  struct Key {
    float time;
    float value;
  };

  Curve() = default;
  Curve(std::initializer_list<Key> keys) : keys(keys) {}

  float operator()(float time) const;
  bool IsEmpty() const { return keys.empty(); }

 private:
  float SlopeAt(std::size_t index) const;

  std::vector<Key> keys;
};
