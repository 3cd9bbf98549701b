/*
 * Clears the life flag before the object gives up its hold, so handles that outlive it read as
 * empty.
 */
#include "engine/object.h"

#include <stdexcept>

#include "engine/callback.h"

void detail::ThrowEmptyRef() { throw std::logic_error("followed a Ref whose object is gone"); }

Object::~Object() {
  life->alive = false;
  detail::Release(life);
}

void Subscription::Cancel() {
  if (const auto live = state.lock()) live->ended = true;
}

bool Subscription::IsActive() const {
  const auto live = state.lock();
  return live && !live->ended;
}
