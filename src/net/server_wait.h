// A wait for the server, which belongs to whoever began it. While any is open, the network blocker
// is up and the back key does nothing.
//
//   const ServerWait wait = ServerWait::Full();
//   Send(command, wait.Then(onReply), wait.Then(onFailure));
//
// A wait ends when told to, with its last copy, or with its scene; nobody else's answer ends it. A
// closed dialog and a manager's callback live on, and so does a copy in them: a dialog that keeps
// one ends it in OnClosed.
#pragma once

#include <memory>
#include <utility>

#include "engine/callback.h"
#include "engine/run.h"

class ServerWait {
 public:
  // Nothing is waited for.
  ServerWait() = default;
  // Keeps every touch away.
  static ServerWait Full() { return ServerWait(true); }
  // Leaves the buttons of an open dialog alone, so that the player can close it.
  static ServerWait BehindDialogs() { return ServerWait(false); }

  void End() const;

  // Ends the wait before it calls `next`, whose owner may have gone by then.
  template <class... Args>
  Callback<Args...> Then(Callback<Args...> next) const {
    return {WholeRun(), [wait = *this, next = std::move(next)](Args... args) {
              wait.End();
              next(std::forward<Args>(args)...);
            }};
  }

 private:
  struct Ticket;

  explicit ServerWait(bool isFull);

  std::shared_ptr<Ticket> ticket;
};
