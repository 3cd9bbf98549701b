// Things with an identity, and weak handles to them.
//
// Replies, timers and listeners often outlive the dialog or the scene that asked for them. A
// Ref<T> never dangles: it reads as empty once its object is gone, and following an empty one
// throws, which the engine logs before the game goes on.
#pragma once

#include <concepts>
#include <cstddef>
#include <type_traits>
#include <utility>

namespace detail {

// Shared by an object and its handles, and freed by whichever lets go last.
struct Life {
  int holders = 1;
  bool alive = true;
};

inline void Release(Life* life) {
  if (life && --life->holders == 0) delete life;
}

[[noreturn]] void ThrowEmptyRef();

}  // namespace detail

class Object {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

 private:
  template <class T>
  friend class Ref;

  detail::Life* life = new detail::Life;
};

// T may be a forward declaration wherever the handle is only stored, copied or compared.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : Ref(target, target ? static_cast<const Object*>(target)->life : nullptr) {}
  Ref(T& target) : Ref(&target) {}
  Ref(const Ref& other) : Ref(other.object, other.life) {}
  Ref(Ref&& other) noexcept
      : object(std::exchange(other.object, nullptr)), life(std::exchange(other.life, nullptr)) {}
  template <class U>
    requires(!std::same_as<U, T> && std::is_convertible_v<U*, T*>)
  Ref(const Ref<U>& other) : Ref(other.Get(), other.life) {}
  ~Ref() { detail::Release(life); }

  Ref& operator=(Ref other) noexcept {
    std::swap(object, other.object);
    std::swap(life, other.life);
    return *this;
  }

  T* Get() const { return life && life->alive ? object : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  T& operator*() const { return *operator->(); }
  T* operator->() const {
    if (!life || !life->alive) detail::ThrowEmptyRef();
    return object;
  }

  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }
  bool operator==(std::nullptr_t) const { return !Get(); }

 private:
  template <class U>
  friend class Ref;

  Ref(T* target, detail::Life* shared) : object(target), life(shared) {
    if (life) ++life->holders;
  }

  T* object = nullptr;
  detail::Life* life = nullptr;
};

// Whose lifetime a callback shares. Made from `this`, a reference or a Ref.
using Owner = Ref<const Object>;
