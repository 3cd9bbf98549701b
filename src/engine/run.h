// What lasts for the run. The game has no mutable statics: such state hangs off the engine, so a
// test restarts the game by making a new one.
#pragma once

#include <cstddef>
#include <memory>
#include <typeinfo>
#include <utility>

#include "engine/object.h"

namespace detail {

std::size_t NewRunSlot();
void* FindInRun(std::size_t slot);
void StoreInRun(std::size_t slot, std::shared_ptr<void> value);
[[noreturn]] void ThrowMissingService(const std::type_info& type);

template <class T>
std::size_t RunSlot() {
  static const std::size_t slot = NewRunSlot();
  return slot;
}

}  // namespace detail

// Hands the run its implementation of an interface.
template <class T>
T& Provide(std::shared_ptr<T> service) {
  T& provided = *service;
  detail::StoreInRun(detail::RunSlot<T>(), std::move(service));
  return provided;
}

template <class T>
T* FindService() {
  return static_cast<T*>(detail::FindInRun(detail::RunSlot<T>()));
}

template <class T>
T& Service() {
  T* service = FindService<T>();
  if (!service) detail::ThrowMissingService(typeid(T));
  return *service;
}

// The run's one T, made on first use.
template <class T>
T& RunState() {
  T* state = FindService<T>();
  return state ? *state : Provide<T>(std::make_shared<T>());
}

// The owner for callbacks that capture nothing shorter-lived than the run.
Owner WholeRun();
// Asks the application to end after this frame.
void RequestQuit();
// True once the quit hooks have run and things are being destroyed.
bool IsShuttingDown();
