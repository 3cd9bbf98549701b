// Telling several listeners that something happened, or that a value changed.
#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/callback.h"

// Listeners are called in the order in which they were added. One added during a call waits for
// the next call; one removed during a call is not called any more.
template <class... Args>
class Event {
 public:
  Subscription Add(Callback<Args...> callback) {
    auto listener = std::make_shared<Listener>();
    listener->callback = std::move(callback);
    ReplaceList(listener);
    return Subscription(listener);
  }

  template <class Who, class What>
  Subscription Add(Who&& owner, What&& function) {
    return Add(Callback<Args...>(std::forward<Who>(owner), std::forward<What>(function)));
  }

  // Removes every listener of that owner.
  void Remove(const Owner& owner) {
    if (!listeners) return;
    for (const auto& listener : *listeners) {
      if (listener->callback.IsOwnedBy(owner)) listener->ended = true;
    }
  }

  void Clear() { listeners.reset(); }

  bool HasListeners() const {
    if (!listeners) return false;
    for (const auto& listener : *listeners) {
      if (listener->IsListening()) return true;
    }
    return false;
  }

  void operator()(Args... args) const {
    const std::shared_ptr<const List> snapshot = listeners;
    if (!snapshot) return;
    for (const auto& listener : *snapshot) {
      if (!listener->ended) listener->callback(args...);
    }
  }

 private:
  struct Listener : Subscription::State {
    Callback<Args...> callback;
    bool IsListening() const { return !ended && callback; }
  };
  using List = std::vector<std::shared_ptr<Listener>>;

  // A list is never changed once made, so a call needs no copy of its own.
  void ReplaceList(std::shared_ptr<Listener> newcomer) {
    auto next = std::make_shared<List>();
    if (listeners) {
      for (const auto& listener : *listeners) {
        if (listener->IsListening()) next->push_back(listener);
      }
    }
    next->push_back(std::move(newcomer));
    listeners = std::move(next);
  }

  std::shared_ptr<const List> listeners;
};

// A value that tells its subscribers what it is now, and then each time it changes.
template <class T>
class Observable {
 public:
  Observable() = default;
  explicit Observable(T initial) : value(std::move(initial)) {}

  const T& Get() const { return value; }

  void Set(T next) {
    if (next != value) SetAndNotify(std::move(next));
  }

  // Tells the subscribers even when the value is the same.
  void SetAndNotify(T next) {
    value = std::move(next);
    changed(value);
  }

  template <class Who, class What>
  Subscription Subscribe(Who&& owner, What&& function) {
    const Callback<T> callback(std::forward<Who>(owner), std::forward<What>(function));
    Subscription subscription = changed.Add(callback);
    callback(value);
    return subscription;
  }

  void Unsubscribe(const Owner& owner) { changed.Remove(owner); }

 private:
  T value{};
  Event<T> changed;
};
