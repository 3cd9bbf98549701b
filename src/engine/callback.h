// The one way to hand over code that runs later.
//
// A callback names its owner and is dropped with it, so capturing the owner is always safe:
//
//   SendBuy(item, {this, &ShopPopup::OnBought});
//   SendBuy(item, {this, [this, item](bool ok) { ... }});
//
// Calling an empty or orphaned callback does nothing. An exception is logged and ends only the
// callback that threw it.
#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/log.h"
#include "engine/object.h"

template <class... Args>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  // The function may take the arguments or ignore them all.
  template <class Function>
    requires(std::is_invocable_v<Function&, Args...> || std::is_invocable_v<Function&>)
  Callback(Owner owner, Function function) : owner(std::move(owner)) {
    if constexpr (std::is_invocable_v<Function&, Args...>) {
      body = std::make_shared<Body>(std::move(function));
    } else {
      body = std::make_shared<Body>([call = std::move(function)](Args...) mutable { call(); });
    }
  }

  template <class T, class Method>
    requires std::is_member_function_pointer_v<Method>
  Callback(T* owner, Method method) : Callback(Owner(owner), Bind(owner, method)) {}

  template <class T, class Method>
    requires std::is_member_function_pointer_v<Method>
  Callback(const Ref<T>& owner, Method method) : Callback(owner.Get(), method) {}

  explicit operator bool() const { return body && owner; }
  bool IsOwnedBy(const Owner& candidate) const { return owner == candidate; }

  void operator()(Args... args) const {
    if (!*this) return;
    // The body may well overwrite the very callback that is running it.
    const std::shared_ptr<Body> running = body;
    try {
      (*running)(std::forward<Args>(args)...);
    } catch (...) {
      LogCurrentException();
    }
  }

 private:
  using Body = std::function<void(Args...)>;

  template <class T, class Method>
  static auto Bind(T* self, Method method) {
    return [self, method]([[maybe_unused]] Args... args) {
      if constexpr (std::is_invocable_v<Method, T*, Args...>) {
        (self->*method)(std::forward<Args>(args)...);
      } else {
        (self->*method)();
      }
    };
  }

  Owner owner;
  std::shared_ptr<Body> body;
};

using Action = Callback<>;

// Ends a timer or a listener before its owner does. Dropping the handle cancels nothing, and
// cancelling twice, or after the end, is harmless.
class Subscription {
 public:
  struct State {
    bool ended = false;
  };

  Subscription() = default;
  explicit Subscription(std::weak_ptr<State> state) : state(std::move(state)) {}

  void Cancel();
  bool IsActive() const;

 private:
  std::weak_ptr<State> state;
};
