// Named clips, and the triggers that move between them.
//
//   animator.Define("Idle", {});
//   animator.Define("Hit", {.length = 0.3f, .next = "Idle", .pose = [body](float t) { ... }});
//   animator.SetTrigger("Hit");
//
// The first clip defined is the default, played again whenever the node is switched on. The rules
// of the game poll states, so an animator runs just the same when nothing is drawn.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/callback.h"
#include "engine/component.h"

struct AnimationClip {
  struct Cue {
    float time = 0;
    Action action;
  };

  float length = 0;
  bool loops = false;
  // Follows when this one ends. Without it the clip stays in its last pose.
  std::string next;
  // Gets the progress from 0 to 1. It may capture the animator's node and anything under it.
  std::function<void(float)> pose;
  std::vector<Cue> cues;
};

class Animator final : public Component {
 public:
  void Define(std::string state, AnimationClip clip);
  // A trigger that has the name of a state needs no definition. With `from`, the trigger waits
  // until that state is playing.
  void DefineTrigger(std::string trigger, std::string to, std::string from = {});

  // Both start the clip from its beginning, at once. An unknown name is logged.
  void Play(std::string_view state);
  void SetTrigger(std::string_view trigger);

  bool Has(std::string_view stateOrTrigger) const;
  const std::string& State() const { return state; }
  bool IsState(std::string_view name) const { return state == name; }
  float Length(std::string_view name) const;

  float speed = 1;
  bool realTime = false;

 private:
  struct Transition {
    std::string trigger;
    std::string to;
    std::string from;
  };

  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  bool Fire(std::string_view trigger);
  void RunCues(float from, float to);

  std::map<std::string, AnimationClip, std::less<>> clips;
  std::vector<Transition> transitions;
  std::vector<std::string> waitingTriggers;
  std::string defaultState;
  std::string state;
  const AnimationClip* clip = nullptr;
  float time = 0;
  bool resting = false;
  int plays = 0;
};
