// Records are the plain structs that travel as JSON: server replies, saved files and levels. A
// record names its fields in one list, which drives both reading and writing:
//
//   struct MyItem_Json {
//     int iid = 0;
//     int item_cnt = 0;
//     RECORD_FIELDS(iid, item_cnt)
//   };
//
// A field is a bool, a number, an enumeration, a text, a record, or a vector or optional of those.
// Its key is its name, and keys are written in the order of the list. Reading never throws: a key
// that is absent or holds the wrong kind of value leaves its field at the default.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

using Json = nlohmann::ordered_json;

// A field of a member may be listed as `member.field`; its key is then `field`.
#define RECORD_FIELDS(...)            \
  template <class Visitor>            \
  void VisitFields(Visitor&& visit) { \
    visit(#__VA_ARGS__, __VA_ARGS__); \
  }

// The same for a record that extends `Base`, whose fields come first.
#define RECORD_FIELDS_AFTER(Base, ...) \
  template <class Visitor>             \
  void VisitFields(Visitor&& visit) {  \
    Base::VisitFields(visit);          \
    visit(#__VA_ARGS__, __VA_ARGS__);  \
  }

// Empty when the text is not JSON, or is deeper or has larger objects than any honest document.
std::shared_ptr<Json> ParseJson(std::string_view text);

// Compact text. Bytes that are not UTF-8 are replaced rather than refused.
std::string DumpJson(const Json& json);

// Null when `json` is no object or lacks the key.
const Json* FindMember(const Json& json, std::string_view key);

// Null when `json` is no array or is too short.
const Json* FindElement(const Json& json, std::size_t index);

// All that touches the JSON library is out of line, so that records are cheap to include.
namespace record_detail {

bool IsObject(const Json& json);
bool IsArray(const Json& json);
std::shared_ptr<Json> NewJson();
void MakeObject(Json& json);
void MakeArray(Json& json);
Json& AddMember(Json& object, std::string_view key);
Json& AddElement(Json& array);

// Takes the first name off a comma-separated field list.
std::string_view TakeKey(std::string_view& names);

bool Read(const Json& json, bool& value);
bool Read(const Json& json, int& value);
bool Read(const Json& json, std::int64_t& value);
bool Read(const Json& json, float& value);
bool Read(const Json& json, double& value);
bool Read(const Json& json, std::string& value);
void Write(Json& json, bool value);
void Write(Json& json, int value);
void Write(Json& json, std::int64_t value);
void Write(Json& json, double value);
void Write(Json& json, const std::string& value);

template <class T>
concept Record = requires(T& record) { record.VisitFields([](auto&&...) {}); };
template <class T>
concept List = std::is_same_v<T, std::vector<typename T::value_type>>;
template <class T>
concept Optional = std::is_same_v<T, std::optional<typename T::value_type>>;

}  // namespace record_detail

// Fills `value` from `json`; false, with `value` untouched, when `json` is of another kind. Numbers
// are also read from their decimal texts and texts from numbers, since the server sends both.
template <class T>
bool ReadJson(const Json& json, T& value) {
  using namespace record_detail;
  if constexpr (Record<T>) {
    if (!IsObject(json)) return false;
    value.VisitFields([&json](std::string_view names, auto&... fields) {
      const Json* member = nullptr;
      ((void)((member = FindMember(json, TakeKey(names))) && ReadJson(*member, fields)), ...);
    });
    return true;
  } else if constexpr (List<T>) {
    if (!IsArray(json)) return false;
    value.clear();
    while (const Json* element = FindElement(json, value.size())) {
      ReadJson(*element, value.emplace_back());
    }
    return true;
  } else if constexpr (Optional<T>) {
    typename T::value_type content{};
    if (!ReadJson(json, content)) return false;
    value = std::move(content);
    return true;
  } else if constexpr (std::is_enum_v<T>) {
    int number = 0;
    if (!Read(json, number)) return false;
    value = static_cast<T>(number);
    return true;
  } else {
    return Read(json, value);
  }
}

template <class T>
void WriteJson(Json& json, const T& value) {
  using namespace record_detail;
  if constexpr (Record<T>) {
    MakeObject(json);
    // The one field list serves reading too, so it cannot be const; nothing is changed here.
    const_cast<T&>(value).VisitFields([&json](std::string_view names, const auto&... fields) {
      (WriteJson(AddMember(json, TakeKey(names)), fields), ...);
    });
  } else if constexpr (List<T>) {
    MakeArray(json);
    for (const auto& element : value) WriteJson(AddElement(json), element);
  } else if constexpr (Optional<T>) {
    if (value) WriteJson(json, *value);
  } else if constexpr (std::is_enum_v<T>) {
    Write(json, static_cast<int>(value));
  } else {
    Write(json, value);
  }
}

// A record, list or value read from `json`; the default one when `json` is of another kind.
template <class T>
T FromJson(const Json& json) {
  T value{};
  ReadJson(json, value);
  return value;
}

// Needs <nlohmann/json.hpp> where it is called.
template <class T, class Result = Json>
Result ToJson(const T& value) {
  Result json;
  WriteJson(json, value);
  return json;
}

// A record or a list read from JSON text; empty when the text is not JSON of that kind.
template <class T>
std::optional<T> ParseRecord(std::string_view text) {
  const std::shared_ptr<Json> json = ParseJson(text);
  T value{};
  if (!json || !ReadJson(*json, value)) return std::nullopt;
  return value;
}

template <class T>
std::string ToJsonText(const T& value) {
  const std::shared_ptr<Json> json = record_detail::NewJson();
  WriteJson(*json, value);
  return DumpJson(*json);
}
