// Events found by name, for a sender and listeners that know nothing else of each other.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/event.h"
#include "engine/log.h"
#include "engine/run.h"

template <class T>
struct SignalData {
  void AddParams(T data) { parameters.push_back(std::move(data)); }

  // An index out of range is logged and answered with a default value, so T must be
  // default-constructible and a listener cannot tell this from a real default.
  T GetParams(int index) const {
    if (index >= 0 && index < std::ssize(parameters)) return parameters[index];
    LogError("No parameter");
    return T{};
  }

  void Dispose() { *this = {}; }

  std::string type;
  Owner sender;
  std::vector<T> parameters;
};

template <class T>
using SignalEvent = Event<const SignalData<T>&>;

// Each T has a signal table of its own: a name notified with SignalData<int> does not reach
// listeners added under the same name for std::string.
template <class T>
class SignalManager {
 public:
  static void AddListener(std::string signalName, Callback<const SignalData<T>&> listener) {
    // The first listener creates the signal; removing and notifying only look it up, so an unknown
    // name does nothing there.
    RunState<SignalManager>().signals[std::move(signalName)].Add(std::move(listener));
  }

  static void RemoveListener(std::string_view signalName, const Owner& listener) {
    if (SignalEvent<T>* signal = Find(signalName)) signal->Remove(listener);
  }

  static void Notify(std::string_view signalName, const SignalData<T>& data) {
    if (const SignalEvent<T>* signal = Find(signalName)) (*signal)(data);
  }

 private:
  static SignalEvent<T>* Find(std::string_view signalName) {
    auto& known = RunState<SignalManager>().signals;
    const auto found = known.find(signalName);
    return found == known.end() ? nullptr : &found->second;
  }

  // The transparent comparison lets Find search with a string_view without building a string.
  std::map<std::string, SignalEvent<T>, std::less<>> signals;
};
