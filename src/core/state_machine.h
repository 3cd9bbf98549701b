// A small state machine with integer ids. An enter action may ask for the next change at once.
#pragma once

#include <map>

#include "engine/callback.h"

namespace StateMachine {

struct State {
  // The machine never calls this; its owner does, when it wants the state's work done.
  void OnState() const { actionOnState(); }

  int id = -1;
  Action actionOnEnter;
  Action actionOnExit;
  Action actionOnState;
};

class FSM {
 public:
  // Replaces an earlier state with the same id.
  void AddState(State newState);
  void Start(int stateID) { ChangeState(stateID); }
  // A change to the current state leaves and enters it again.
  void Transition(int nextStateID) { ChangeState(nextStateID); }
  // Null before the start.
  const State* CurrentState() const { return currentState; }

 private:
  void ChangeState(int stateID);

  std::map<int, State> dicStates;
  const State* currentState = nullptr;
};

}  // namespace StateMachine
