// The parameters of an analytics event. Keys keep the order of their first insertion, and writing a
// key again replaces its value in place. A list is written as a table, one row after another:
//
//   {{"WHICH_BOX", boxID}, ParamType::PLAYER_UID, TeamFacts()}
//
// where a row is a key with its value, a standard parameter, or a whole group of parameters.
#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "platform/event_fields.h"

namespace AppEventParam {
enum class ParamType;
}

// An absent value to sum is not the same as 0: the destinations tell them apart.
using ValueToSum = std::optional<float>;

// A number in decimal, a text unchanged, null as the empty text.
std::string ToText(const EventValue& value);

class EventParams {
 public:
  class Row;

  EventParams();
  EventParams(std::initializer_list<Row> rows);

  void Set(std::string_view key, EventValue value);
  void Add(const EventParams& group);
  const EventValue* Find(std::string_view key) const;

  const EventFields& Fields() const { return entries; }
  size_t size() const { return entries.size(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }
  bool operator==(const EventParams&) const = default;

 private:
  EventFields entries;
};

// The conversions are implicit so that a table needs no more than its braces. They are defined out
// of line because the catalogue has about a thousand rows.
class EventParams::Row {
 public:
  Row(std::string_view key, const char* text);
  Row(std::string_view key, std::string_view text);
  Row(std::string_view key, const std::string& text);
  Row(std::string_view key, int number);
  Row(std::string_view key, float number);
  Row(std::string_view key, double number);
  Row(std::string_view key, bool flag);
  Row(std::string_view key, const EventValue& value);
  // Without a text the row is left out.
  Row(std::string_view key, std::optional<std::string_view> text);
  Row(AppEventParam::ParamType standard);
  Row(EventParams group);
  ~Row();

 private:
  friend class EventParams;
  EventParams params;
};
