/*
 * Runs the old state's exit action, then the new one's enter action; an unknown id leaves the
 * current state untouched.
 */
#include "core/state_machine.h"

#include "engine/log.h"

namespace StateMachine {

void FSM::AddState(State newState) {
  const int id = newState.id;
  dicStates[id] = std::move(newState);
}

void FSM::ChangeState(int stateID) {
  const auto next = dicStates.find(stateID);
  if (next == dicStates.end()) {
    LogError("[FSM] : 상태 [ID:{}]이 존재 하지 않습니다. ", stateID);
    return;
  }
  if (currentState) currentState->actionOnExit();
  // Set before entering, so that a change requested by the enter action leaves this state.
  currentState = &next->second;
  currentState->actionOnEnter();
}

}  // namespace StateMachine
