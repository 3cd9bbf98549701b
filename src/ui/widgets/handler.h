// What a control does when it is used. It is written as one of:
//
//   &ShopPopup::Buy            a method of the dialog or view that the control lies in
//   [this] { Buy(3); }         a lambda, which lives as long as the control
//   {manager, &Manager::Buy}   a callback with any other owner
#pragma once

#include <functional>
#include <type_traits>

#include "engine/callback.h"
#include "engine/log.h"
#include "engine/node.h"

template <class... Args>
class Handler {
 public:
  Handler() = default;

  template <class Who, class What>
  Handler(const Who& owner, What function) : Handler(Callback<Args...>(owner, function)) {}

  template <class Function>
    requires(!std::is_member_pointer_v<Function> &&
             (std::is_invocable_v<Function&, Args...> || std::is_invocable_v<Function&>))
  Handler(Function function)
      : bind([function](Node& control) { return Callback<Args...>(control, function); }) {}

  template <class T, class Method>
  Handler(Method T::* method)
      : bind([method](Node& control) {
          // Looked up late: a control is made before it is put into its dialog.
          return Callback<Args...>(control, [&control, method](Args... args) {
            T* owner = control.GetInParents<T>();
            if (!owner)
              return LogError("[UI] \"{}\" lies outside its handler's view", control.name);
            Callback<Args...>(owner, method)(args...);
          });
        }) {}

  explicit operator bool() const { return static_cast<bool>(bind); }
  Callback<Args...> For(Node& control) const { return bind ? bind(control) : nullptr; }

 private:
  std::function<Callback<Args...>(Node&)> bind;
};
