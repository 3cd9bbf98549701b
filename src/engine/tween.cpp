/*
 * Advances the run's tweens once a frame and implements the handles that configure them.
 * UpdateTweens adds the frame's step to each independent tween and calls Seek, which works out the
 * lap and calls Show to apply the eased value. A sequence is a tween whose Show seeks its steps,
 * so nested ones follow their parent's clock. Handles hold weak pointers and do nothing once the
 * state is gone.
 */
#include "engine/tween.h"

#include <algorithm>
#include <limits>

#include "engine/deadline.h"
#include "engine/frame_steps.h"
#include "engine/run.h"
#include "engine/tween_state.h"

namespace {

// A stall of the process should not skip the animations that run in real time.
constexpr float kLongestRealStep = 0.1f;

struct Tweens {
  std::vector<std::shared_ptr<TweenState>> all;
};

// Tells one use of a pooled node from the next; a component counts by its node. Other targets have
// no such use and are not checked for it.
std::optional<Spawned<Node>> UseOf(const Object* target) {
  if (const auto* node = dynamic_cast<const Node*>(target)) return const_cast<Node*>(node);
  if (const auto* component = dynamic_cast<const Component*>(target)) return component->node;
  return std::nullopt;
}

std::shared_ptr<TweenState> NewTween(Owner target) {
  auto tween = std::make_shared<TweenState>();
  tween->use = UseOf(target.Get());
  tween->target = std::move(target);
  tween->madeInFrame = FrameCount();
  RunState<Tweens>().all.push_back(tween);
  return tween;
}

bool IsAlive(const TweenState& tween) { return !tween.ended && tween.target; }

}  // namespace

float TweenState::TotalLength() const {
  // No time reaches infinity, so an endless tween does not finish by itself.
  if (loops == Tween::kForever) return std::numeric_limits<float>::infinity();
  return delay + length * static_cast<float>(loops);
}

void TweenState::Seek(float time) {
  const float slack = kTimeSlack;
  // Returning before the delay is over also postpones begin, which reads the start value. The
  // slack lets a time just short of a boundary count as reaching it.
  if (!IsAlive(*this) || time + slack < delay) return;
  const bool finished = time + slack >= TotalLength();
  const float played = std::max(time - delay, 0.0f);
  // With delay 1, length 2 and three loops, the total is 7. At time 3.5, 2.5 has been played,
  // which is lap 1 with 0.5 into it; a yoyo then shows 1 - 0.25 = 0.75.
  const int lapNow = finished ? loops - 1 : (length > 0 ? static_cast<int>(played / length) : 0);
  if (std::exchange(lap, lapNow) != lapNow && !steps.empty()) {
    // Brings the steps to the end of the old lap first, so completions that the frame jumped over
    // still run. Rewinding then lets them play again.
    Show(length, false);
    for (const Step& step : steps) step.tween->Rewind();
  }
  Show(finished ? length : played - static_cast<float>(lap) * length,
       loop == Tween::Loop::Yoyo && lap % 2 == 1);
  // Ended is set before the call, so a Complete from inside the callback cannot run it twice. If a
  // step's callback killed this tween during Show, the flag is already set and no completion
  // follows.
  if (finished && !std::exchange(ended, true)) onComplete();
}

void TweenState::Show(float timeInLap, bool backwards) {
  for (std::size_t i = 0; i < steps.size() && !ended; ++i) {
    steps[i].tween->Seek(timeInLap - steps[i].start);
  }
  // Sequences have no begin and stop here. So does a tween whose node has been handed out again,
  // though Seek still completes it.
  if (!begin || (use && !*use)) return;
  // Called once and kept through Rewind, so later laps start from the first start value.
  if (!apply) apply = begin();
  float t = length > 0 ? Clamp01(timeInLap / length) : 1;
  if (backwards) t = 1 - t;
  apply(curve.IsEmpty() ? Eased(ease, t) : curve(t));
}

void TweenState::Rewind() {
  ended = false;
  lap = 0;
  for (const Step& step : steps) step.tween->Rewind();
}

Tween StartTween(Owner target, float seconds, TweenState::Begin begin) {
  const auto tween = NewTween(std::move(target));
  tween->length = std::max(seconds, 0.0f);
  if (seconds > 0) {
    tween->begin = std::move(begin);
  } else if (tween->target) {
    // Applies the end value now. Begin stays unset in the state, so the later Seek changes nothing
    // and only completes.
    begin()(1);
  }
  return Tween(tween);
}

void UpdateTweens() {
  const Engine::Time& now = Engine::Current().time;
  auto& tweens = RunState<Tweens>().all;
  // Callbacks may make tweens, which can move the vector's storage; hence the index and the fixed
  // count.
  for (std::size_t i = 0, count = tweens.size(); i < count; ++i) {
    TweenState& tween = *tweens[i];
    if (tween.inSequence) continue;
    // This frame's time had passed before the tween was made.
    const bool isNew = tween.madeInFrame == now.frame;
    // Seeking now would complete a tween of no length in the frame that made it.
    if (isNew && tween.TotalLength() == 0) continue;
    const float step = tween.realTime ? std::min(now.unscaledDelta, kLongestRealStep) : now.delta;
    if (!isNew) tween.elapsed += step;
    try {
      tween.Seek(tween.elapsed);
    } catch (...) {
      LogCurrentException();
      // A failing tween ends alone, and the others still get their step.
      tween.ended = true;
    }
  }
  std::erase_if(tweens, [](const auto& tween) { return tween->inSequence || !IsAlive(*tween); });
}

Tween Tween::SetEase(Ease ease) const {
  if (const auto tween = state.lock()) tween->ease = ease;
  return *this;
}

Tween Tween::SetEase(Curve curve) const {
  if (const auto tween = state.lock()) tween->curve = std::move(curve);
  return *this;
}

Tween Tween::SetDelay(float seconds) const {
  if (const auto tween = state.lock()) tween->delay = seconds;
  return *this;
}

Tween Tween::SetLoops(int count, Loop loop) const {
  if (const auto tween = state.lock()) {
    tween->loops = count < 0 ? kForever : std::max(count, 1);
    tween->loop = loop;
  }
  return *this;
}

Tween Tween::InRealTime() const {
  if (const auto tween = state.lock()) tween->realTime = true;
  return *this;
}

Tween Tween::OnComplete(Action action) const {
  if (const auto tween = state.lock()) tween->onComplete = std::move(action);
  return *this;
}

void Tween::Kill() const {
  if (const auto tween = state.lock()) tween->ended = true;
}

void Tween::Complete() const {
  const auto tween = state.lock();
  if (!tween) return;
  // Makes the current lap the last, so the total becomes finite: in lap 2, loops becomes 3.
  if (tween->loops == kForever) tween->loops = tween->lap + 1;
  tween->Seek(tween->TotalLength());
}

bool Tween::IsPlaying() const {
  const auto tween = state.lock();
  return tween && IsAlive(*tween);
}

Sequence::Sequence(Owner target) : Tween(NewTween(std::move(target))) {}

Sequence Sequence::Append(const Tween& tween) const {
  const auto sequence = state.lock();
  if (!sequence) return *this;
  // A later Join starts here too. After appending 0.5 seconds and then another tween, both that
  // tween and one joined to it start at 0.5.
  sequence->lastStepStart = sequence->length;
  return Join(tween);
}

Sequence Sequence::Join(const Tween& tween) const {
  const auto sequence = state.lock();
  return sequence ? Insert(sequence->lastStepStart, tween) : *this;
}

Sequence Sequence::Insert(float time, const Tween& tween) const {
  const auto sequence = state.lock();
  const auto step = tween.state.lock();
  if (!sequence || !step) return *this;
  // UpdateTweens now drops the step from its list, and the sequence's pointer keeps it alive.
  step->inSequence = true;
  sequence->steps.push_back({time, step});
  // The step's length is read only here, so its delay and loops must be set before it is added.
  sequence->length = std::max(sequence->length, time + step->TotalLength());
  return *this;
}

Sequence Sequence::AppendInterval(float seconds) const {
  if (const auto sequence = state.lock()) {
    // A Join after a pause runs alongside the pause, not after it.
    sequence->lastStepStart = sequence->length;
    sequence->length += seconds;
  }
  return *this;
}

Sequence Sequence::AppendCallback(Action action) const {
  const auto sequence = state.lock();
  // The callback is the completion of a tween without a begin. It shares the sequence's target and
  // is skipped once that is gone.
  return sequence ? Append(Tween(NewTween(sequence->target)).OnComplete(std::move(action))) : *this;
}

void KillTweens(const Owner& target) {
  for (const auto& tween : RunState<Tweens>().all) {
    // Only marks, since a callback may call this while UpdateTweens walks the same list.
    if (tween->target == target) tween->ended = true;
  }
}

bool IsTweening(const Owner& target) {
  return std::ranges::any_of(RunState<Tweens>().all, [&](const auto& tween) {
    return tween->target == target && IsAlive(*tween);
  });
}
