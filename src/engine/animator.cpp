/*
 * Plays one clip at a time and moves on by a trigger, by the clip's `next` or by a direct Play.
 * SetTrigger fires at once if it can; otherwise a known trigger waits, and OnFrame tries it again.
 * A clip starts through Play, which resets the time and raises `plays`, and OnFrame compares that
 * counter to notice that a cue has restarted or replaced the clip.
 */
#include "engine/animator.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/deadline.h"
#include "engine/log.h"

void Animator::Define(std::string name, AnimationClip newClip) {
  const bool isFirst = clips.empty();
  clips[name] = std::move(newClip);
  if (!isFirst) return;
  defaultState = std::move(name);
  Play(defaultState);
}

void Animator::DefineTrigger(std::string trigger, std::string to, std::string from) {
  transitions.push_back({std::move(trigger), std::move(to), std::move(from)});
}

void Animator::Play(std::string_view name) {
  const auto found = clips.find(name);
  if (found == clips.end()) {
    LogError("The animator of '{}' has no state '{}'", node->name, name);
    return;
  }
  state = found->first;
  // Map entries stay where they are, so this pointer survives later calls of Define.
  clip = &found->second;
  time = 0;
  resting = false;
  ++plays;
  if (clip->pose) clip->pose(clip->length > 0 ? 0 : 1);
}

void Animator::SetTrigger(std::string_view trigger) {
  if (Fire(trigger)) return;
  if (!Has(trigger)) {
    LogError("The animator of '{}' has no trigger '{}'", node->name, trigger);
  } else if (std::ranges::find(waitingTriggers, trigger) == waitingTriggers.end()) {
    waitingTriggers.emplace_back(trigger);
  }
}

bool Animator::Has(std::string_view name) const {
  return clips.contains(name) ||
         std::ranges::find(transitions, name, &Transition::trigger) != transitions.end();
}

float Animator::Length(std::string_view name) const {
  const auto found = clips.find(name);
  return found == clips.end() ? 0 : found->second.length;
}

bool Animator::Fire(std::string_view trigger) {
  bool isDefined = false;
  for (const Transition& transition : transitions) {
    if (transition.trigger != trigger) continue;
    isDefined = true;
    if (!transition.from.empty() && transition.from != state) continue;
    Play(transition.to);
    return true;
  }
  // A trigger with transitions of its own does not fall back to the state of the same name; it
  // waits for its `from`.
  if (isDefined || !clips.contains(trigger)) return false;
  Play(trigger);
  return true;
}

// A clip asked for while the node was off is kept, and plays from now.
void Animator::OnEnable() {
  if (!clip && !clips.empty()) Play(defaultState);
}

void Animator::OnDisable() {
  clip = nullptr;
  state = defaultState;
  waitingTriggers.clear();
}

void Animator::OnFrame() {
  for (auto trigger = waitingTriggers.begin(); trigger != waitingTriggers.end(); ++trigger) {
    if (!Fire(*trigger)) continue;
    waitingTriggers.erase(trigger);
    return;
  }
  if (!clip) return;
  const float before = time;
  time += speed * (realTime ? UnscaledDeltaTime() : DeltaTime());
  if (resting) return;

  const bool repeats = clip->loops && clip->length > 0;
  resting = !repeats && time + kTimeSlack >= clip->length;
  // While time runs forward, a clip of length 0 is already resting here, so nothing is divided by
  // zero.
  if (clip->pose) clip->pose(resting ? 1 : std::fmod(time, clip->length) / clip->length);

  const int play = plays;
  // RunCues leaves out its upper end, so a clip that ends looks one second further: with a length
  // of 0.3, a cue at 0.3 still runs.
  RunCues(before, resting ? std::max(time, clip->length) + 1 : time);
  if (clip && plays == play && resting && !clip->next.empty()) Play(clip->next);
}

// Runs the cues in [from, to), until one of them changes the clip.
void Animator::RunCues(float from, float to) {
  const AnimationClip* playing = clip;
  const int play = plays;
  for (const AnimationClip::Cue& cue : playing->cues) {
    float due = cue.time;
    if (playing->loops && playing->length > 0) {
      // Moves the cue to its first repeat at or after `from`: with length 2, a cue at 0.5 and
      // `from` 4.1, it is due at 4.5.
      due += std::ceil((from - due) / playing->length) * playing->length;
    }
    if (due >= from && due < to) cue.action();
    if (clip != playing || plays != play) return;
  }
}
