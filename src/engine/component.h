// Behaviour attached to a node. The engine calls the hooks below at fixed moments; an exception
// in one is logged and the game goes on.
#pragma once

#include <cstdint>

#include "engine/node.h"
#include "engine/object.h"
#include "engine/routine.h"

class Component : public Object {
 public:
  // The node that carries this component. Not set before OnCreate.
  Node* node = nullptr;

  void SetEnabled(bool on);
  bool IsEnabled() const { return enabled; }
  // Enabled, on an active node.
  bool IsLive() const { return live; }

  // Runs the first step at once. The routine ends when this component is destroyed or its node is
  // switched off, and does not start on a node that is off.
  RoutineHandle StartRoutine(Routine routine);
  void StopAllRoutines() { ++routineEpoch; }

 protected:
  // At once on being added, also to a node that is off.
  virtual void OnCreate() {}
  // Every time the component becomes live, and stops being so.
  virtual void OnEnable() {}
  virtual void OnDisable() {}
  // Once, before its first frame. In a new scene, every OnCreate comes before any OnStart.
  virtual void OnStart() {}
  virtual void OnFocus(bool /*hasFocus*/) {}
  virtual void OnPause(bool /*paused*/) {}
  // Before anything is destroyed.
  virtual void OnQuit() {}
  virtual void OnDestroy() {}

 private:
  friend class Engine;
  friend class Node;
  friend class RoutineRunner;

  enum Beat : std::uint8_t { kFixedStep = 1, kFrame = 2, kLateFrame = 4 };

  // A component that does not override one of these drops out of its list after one call, so the
  // thousands that do nothing each frame cost nothing.
  virtual void OnFixedStep() { unwanted |= kFixedStep; }
  virtual void OnFrame() { unwanted |= kFrame; }
  // After routines, timers and tweens, just before drawing.
  virtual void OnLateFrame() { unwanted |= kLateFrame; }

  void Call(void (Component::*hook)());
  void RefreshLive();

  bool enabled = true;
  bool live = false;
  bool started = false;
  bool destroyed = false;
  std::uint8_t unwanted = 0;
  std::uint8_t listed = 0;
  int routineEpoch = 0;
};
