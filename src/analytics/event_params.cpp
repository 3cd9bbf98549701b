/*
 * Holds an event's parameters as an ordered list of keyed values and turns such values into text.
 * Each Row converts one table entry into a small EventParams of its own, and the list constructor
 * merges these in order through Add. Every insertion ends in Set, which alone decides between
 * appending and replacing.
 */
#include "analytics/event_params.h"

#include <fmt/format.h>

#include <algorithm>
#include <type_traits>
#include <utility>

#include "analytics/standard_params.h"

std::string ToText(const EventValue& value) {
  // A bool needs its own branch because fmt would write it in lower case, as "true".
  return std::visit(
      []<class T>(const T& held) -> std::string {
        if constexpr (std::is_same_v<T, std::monostate>) {
          return {};
        } else if constexpr (std::is_same_v<T, bool>) {
          return held ? "True" : "False";
        } else {
          return fmt::to_string(held);
        }
      },
      value);
}

EventParams::EventParams() = default;

// A later row wins but keeps the earlier place: A=1, B=2, A=3 becomes A=3, B=2.
EventParams::EventParams(std::initializer_list<Row> rows) {
  for (const Row& row : rows) Add(row.params);
}

void EventParams::Set(std::string_view key, EventValue value) {
  const auto entry = std::ranges::find(entries, key, &EventField::key);
  if (entry == entries.end()) {
    entries.push_back({std::string(key), std::move(value)});
  } else {
    entry->value = std::move(value);
  }
}

void EventParams::Add(const EventParams& group) {
  for (const auto& [key, value] : group) Set(key, value);
}

// The result points into this object's own entries, so it must not outlive them; null means that
// the key is absent.
const EventValue* EventParams::Find(std::string_view key) const {
  const auto entry = std::ranges::find(entries, key, &EventField::key);
  return entry == entries.end() ? nullptr : &entry->value;
}

// Without this overload a literal would choose the bool constructor, since a pointer converts to
// bool ahead of any class type.
EventParams::Row::Row(std::string_view key, const char* text) : Row(key, std::string(text)) {}
EventParams::Row::Row(std::string_view key, std::string_view text) : Row(key, std::string(text)) {}
EventParams::Row::Row(std::string_view key, const std::string& text) { params.Set(key, text); }
EventParams::Row::Row(std::string_view key, int number) { params.Set(key, number); }
EventParams::Row::Row(std::string_view key, float number) { params.Set(key, number); }
EventParams::Row::Row(std::string_view key, double number) { params.Set(key, number); }
EventParams::Row::Row(std::string_view key, bool flag) { params.Set(key, flag); }
EventParams::Row::Row(std::string_view key, const EventValue& value) { params.Set(key, value); }

EventParams::Row::Row(std::string_view key, std::optional<std::string_view> text) {
  // Params stays empty otherwise, so merging the row changes nothing and an earlier value under
  // the same key survives.
  if (text) params.Set(key, std::string(*text));
}

EventParams::Row::Row(ParamType standard) {
  AppEventParam::AppEventParameters::SetParam(params, standard);
}

EventParams::Row::Row(EventParams group) : params(std::move(group)) {}
EventParams::Row::~Row() = default;
