/*
 * Stands between the record templates and the JSON library. ParseJson screens the raw text with
 * HasSaneShape before the parser sees it, and gives null if either refuses it. The templates then
 * walk a struct's fields, take each key with TakeKey and hand plain values to the Read and Write
 * overloads. Reads narrow in steps, bool through int and int through 64 bits, float through
 * double, and a failed one leaves its target untouched.
 */
#include "engine/record.h"

#include <array>
#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/strings.h"

namespace {

// Copying and printing a document recurse, so unbounded nesting would overflow the stack.
constexpr std::size_t kMaxDepth = 64;
// An object looks through its members for each that it takes in.
constexpr int kMostMembers = 500;

// Judges only nesting and member counts; malformed text may pass and is left to the parser.
bool HasSaneShape(std::string_view text) {
  std::array<int, kMaxDepth + 1> members{};
  std::size_t depth = 0;
  bool inString = false;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char c = text[i];
    if (c == '"') {
      inString = !inString;
    } else if (inString) {
      // Skips the escaped character, so that an escaped quote does not end the string.
      if (c == '\\') ++i;
    } else if (c == '[' || c == '{') {
      if (++depth > kMaxDepth) return false;
      // Siblings share a slot, so each opening bracket restarts it; the parent's count sits one
      // lower and survives.
      members[depth] = 0;
    } else if (c == ':') {
      // Each colon outside a string counts as one member, so the 501st in an object refuses the
      // text.
      if (++members[depth] > kMostMembers) return false;
    } else if ((c == ']' || c == '}') && depth > 0) {
      --depth;
    }
  }
  return true;
}

template <class T>
bool Take(std::optional<T> source, T& value) {
  if (source) value = *source;
  return source.has_value();
}

}  // namespace

std::shared_ptr<Json> ParseJson(std::string_view text) {
  if (!HasSaneShape(text)) return nullptr;
  auto json = std::make_shared<Json>(Json::parse(text, nullptr, /*allow_exceptions=*/false));
  return json->is_discarded() ? nullptr : json;
}

std::string DumpJson(const Json& json) {
  return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

const Json* FindMember(const Json& json, std::string_view key) {
  if (!json.is_object()) return nullptr;
  const auto member = json.find(key);
  return member == json.end() ? nullptr : &*member;
}

const Json* FindElement(const Json& json, std::size_t index) {
  return json.is_array() && index < json.size() ? &json[index] : nullptr;
}

namespace record_detail {

bool IsObject(const Json& json) { return json.is_object(); }
bool IsArray(const Json& json) { return json.is_array(); }
std::shared_ptr<Json> NewJson() { return std::make_shared<Json>(); }
void MakeObject(Json& json) { json = Json::object(); }
void MakeArray(Json& json) { json = Json::array(); }
Json& AddMember(Json& object, std::string_view key) { return object[std::string(key)]; }
Json& AddElement(Json& array) { return array.emplace_back(); }

std::string_view TakeKey(std::string_view& names) {
  const std::size_t comma = names.find(',');
  const std::string_view name = names.substr(0, comma);
  names.remove_prefix(comma == std::string_view::npos ? names.size() : comma + 1);
  // Keeps what follows the last space or dot: "iid, pos.x" gives `iid`, then `x`. With neither
  // present, npos + 1 wraps to 0 and the whole name stays.
  return name.substr(name.find_last_of(" .") + 1);
}

bool Read(const Json& json, bool& value) {
  if (json.is_boolean()) {
    value = json.get<bool>();
    return true;
  }
  // Other values go through int: 2 reads as true, and 0.5, cut to 0 on the way, as false.
  int number = 0;
  if (!Read(json, number)) return false;
  value = number != 0;
  return true;
}

bool Read(const Json& json, int& value) {
  std::int64_t wide = 0;
  if (!Read(json, wide) || !std::in_range<int>(wide)) return false;
  value = static_cast<int>(wide);
  return true;
}

bool Read(const Json& json, std::int64_t& value) {
  if (json.is_string()) return Take(ParseInt64(json.get_ref<const std::string&>()), value);
  constexpr auto kLimit = static_cast<double>(std::numeric_limits<std::int64_t>::max());
  // As a double the largest int64 rounds up to 2^63, which no longer fits, hence `>=`. Fractions
  // pass and are cut: 2.9 reads as 2.
  if (!json.is_number() || std::abs(json.get<double>()) >= kLimit) return false;
  value = json.get<std::int64_t>();
  return true;
}

bool Read(const Json& json, float& value) {
  double wide = 0;
  // A double beyond float's range has no defined conversion, so 1e39 is refused.
  if (!Read(json, wide) || std::abs(wide) > std::numeric_limits<float>::max()) return false;
  value = static_cast<float>(wide);
  return true;
}

bool Read(const Json& json, double& value) {
  if (json.is_string()) return Take(ParseDouble(json.get_ref<const std::string&>()), value);
  if (!json.is_number()) return false;
  value = json.get<double>();
  return true;
}

bool Read(const Json& json, std::string& value) {
  if (!json.is_string() && !json.is_number()) return false;
  // A number becomes its JSON text: 42 reads as "42".
  value = json.is_string() ? json.get<std::string>() : json.dump();
  return true;
}

void Write(Json& json, bool value) { json = value; }
void Write(Json& json, int value) { json = value; }
void Write(Json& json, std::int64_t value) { json = value; }
void Write(Json& json, double value) { json = value; }
void Write(Json& json, const std::string& value) { json = value; }

}  // namespace record_detail
