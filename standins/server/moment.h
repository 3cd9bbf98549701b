// When something happened or will happen, in seconds of Unix time, as the stand-in server's records
// keep it. The device's clock may have been far ahead when a record was saved, and once it is right
// again nobody should wait for the rest: a moment lies no further ahead than its longest wait. Each
// names that wait, and the world sees to it whenever it loads the record.
//
//   Moment<8 * ONE_HOUR> readyAt;  // Of a machine that takes eight hours.
//   Moment<> joinedAt;             // Never in the future.
#pragma once

#include <cstdint>

#include "engine/record.h"

template <std::int64_t kLongestWait = 0>
class Moment {
 public:
  static constexpr std::int64_t kWait = kLongestWait;

  // A plain number to whoever reads or writes it, and in the file.
  Moment(std::int64_t seconds = 0) : seconds(seconds) {}
  operator std::int64_t&() { return seconds; }
  operator std::int64_t() const { return seconds; }

 private:
  std::int64_t seconds;
};

// Brings back every moment in the record that lies too far ahead. False when there was none.
template <class T>
bool BringMomentsNear(T& value, std::int64_t now) {
  bool wereFar = false;
  if constexpr (record_detail::Record<T>) {
    value.VisitFields([&](std::string_view /*names*/, auto&... fields) {
      ((wereFar |= BringMomentsNear(fields, now)), ...);
    });
  } else if constexpr (record_detail::List<T>) {
    for (auto&& element : value) wereFar |= BringMomentsNear(element, now);
  } else if constexpr (requires { T::kWait; }) {
    wereFar = value > now + T::kWait;
    if (wereFar) value = now + T::kWait;
  }
  return wereFar;
}
