// What a Tween is a handle to. Private to the engine.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/pool.h"
#include "engine/tween.h"

struct TweenState {
  // Gets the eased progress.
  using Apply = std::function<void(float)>;
  // Reads the start value and answers how to move on from it.
  using Begin = std::function<Apply()>;

  struct Step {
    float start;
    std::shared_ptr<TweenState> tween;
  };

  float TotalLength() const;
  // Shows the tween as it is `time` seconds after its creation, and completes it at its end.
  void Seek(float time);
  void Rewind();

  Owner target;
  // Set when the target is a node or sits on one.
  std::optional<Spawned<Node>> use;
  Begin begin;
  Apply apply;
  Action onComplete;

  float length = 0;
  float delay = 0;
  Ease ease = Ease::OutQuad;
  Curve curve;
  int loops = 1;
  Tween::Loop loop = Tween::Loop::Restart;
  bool realTime = false;

  std::vector<Step> steps;
  float lastStepStart = 0;

  std::int64_t madeInFrame = 0;
  float elapsed = 0;
  int lap = 0;
  bool ended = false;
  bool inSequence = false;

 private:
  void Show(float timeInLap, bool backwards);
};

Tween StartTween(Owner target, float seconds, TweenState::Begin begin);
