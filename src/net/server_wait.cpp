/*
 * Counts a wait in at the network blocker when it is made, and out again when it is ended or its
 * last copy goes.
 */
#include "net/server_wait.h"

#include "net/network_blocker.h"

struct ServerWait::Ticket {
  ~Ticket() { End(); }
  // Emptying the reference first makes a second call do nothing, so an explicit End and the
  // destructor together count down only once.
  void End() {
    if (const auto held = std::exchange(blocker, nullptr)) held->Count(isFull, -1);
  }

  bool isFull;
  Ref<NetworkBlocker> blocker;
};

ServerWait::ServerWait(bool isFull)
    : ticket(std::make_shared<Ticket>(isFull, NetworkBlocker::Instance())) {
  ticket->blocker->Count(isFull, 1);
}

void ServerWait::End() const {
  if (ticket) ticket->End();
}
