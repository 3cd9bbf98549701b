// The base of every manager: a component of which there is one at a time.
//
// Instance() answers the one in the running scene, and makes it on first use. It goes with its
// scene, unless its OnCreate calls KeepAcrossScenes(*node). Once the quit hooks have run it
// answers nothing.
#pragma once

#include <string>
#include <typeinfo>

#include "engine/component.h"
#include "engine/run.h"

// The name of a class as it is written in the source.
std::string TypeName(const std::type_info& type);

namespace detail {

void ReportInstanceAfterQuit(const std::type_info& type);
void ReportSecondInstance();
void ReportPlacedInstance(const Component& instance);
Node& MakeSingletonNode(const std::type_info& type);

}  // namespace detail

// Keeps track of the one T, however it was made. Managers and dialogs differ only in how they
// make it on first use.
template <class T, class Base = Component>
class SingleInstance : public Base {
 public:
  // The instance if there is one; never makes it.
  static Ref<T> Existing() { return static_cast<T*>(RunState<Slot>().instance.Get()); }

 protected:
  SingleInstance() {
    Ref<Component>& instance = RunState<Slot>().instance;
    if (instance) {
      detail::ReportSecondInstance();
    } else {
      instance = this;
    }
  }

  template <class Make>
  static Ref<T> FindOrMake(Make make) {
    if (IsShuttingDown()) {
      detail::ReportInstanceAfterQuit(typeid(T));
      return nullptr;
    }
    Slot& slot = RunState<Slot>();
    if (!slot.instance) {
      make();
    } else if (slot.instance != slot.lastAnswer) {
      detail::ReportPlacedInstance(*slot.instance);
    }
    slot.lastAnswer = slot.instance;
    return Existing();
  }

 private:
  struct Slot {
    Ref<Component> instance;
    Ref<Component> lastAnswer;
  };
};

template <class T>
class Singleton : public SingleInstance<T> {
 public:
  static Ref<T> Instance() {
    return Singleton::FindOrMake([] { detail::MakeSingletonNode(typeid(T)).template Add<T>(); });
  }
};
