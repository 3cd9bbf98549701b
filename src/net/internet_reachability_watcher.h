// Whether the game is really online. The device's own flag is optimistic (it is set behind a
// hotel's log-in page too), so each return of the network is confirmed with a probe before it is
// reported.
#pragma once

#include "core/singleton.h"
#include "engine/event.h"

class InternetReachabilityWatcher final : public Singleton<InternetReachabilityWatcher> {
 public:
  enum class eState { UNKNOWN = -1, OFFLINE, ONLINE_PENDING, ONLINE };

  eState State() const { return currentState; }
  bool IsOnline() const { return currentState == eState::ONLINE; }

  Event<eState> StateNotifier;

 private:
  void OnCreate() override;

  void ChangeState(eState state);
  Routine WatchDevice(bool untilReachable, eState next);
  void Probe(int probesMade);

  eState currentState = eState::UNKNOWN;
};
