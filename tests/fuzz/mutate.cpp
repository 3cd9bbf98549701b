/*
 * Makes one random change to a fuzz input. Input that parses as JSON is flattened into a list of
 * its values, one of them is changed in place and the whole is written out again, so the result
 * stays structured and gets past a parser. Anything else is changed as plain text, by the same
 * routine that changes a JSON string. The choices come from the caller's Random.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/random.h"
#include "engine/record.h"
#include "fuzz/fuzz_target.h"

namespace {

constexpr const char* kAwkwardNumbers[] = {"0",
                                           "-1",
                                           "1",
                                           "9",
                                           "10",
                                           "81",
                                           "100000",
                                           "2147483647",
                                           "2147483646",
                                           "-2147483648",
                                           "3000000",
                                           "4294967296",
                                           "1e30",
                                           "0.5",
                                           "9223372036854770000",
                                           "-9223372036854770000"};
constexpr const char* kOtherKinds[] = {"null", "true", "\"\"", "[]", "{}", "[{}]"};
constexpr const char* kDigits = "0123456789";

std::size_t Below(std::size_t count, Random& random) {
  return random.Int(0, static_cast<int>(count));
}

template <class List>
auto Pick(const List& list, Random& random) {
  // Needs a list with something in it. Indexing with the result relies on the upper bound of Int
  // being exclusive.
  return list[Below(std::size(list), random)];
}

// Many texts are lists of numbers in a small format of their own.
void MutateText(std::string& text, Random& random) {
  const std::size_t at = Below(text.size(), random);
  const std::size_t count = 1 + Below(16, random);
  // Three of the six outcomes fall to the default, so half of the changes go to a number.
  switch (random.Int(0, 6)) {
    case 0:
      text.erase(at, count);
      break;
    case 1:
      text.insert(at, text.substr(Below(text.size(), random), count));
      break;
    case 2:
      text.replace(at, 1, 1, static_cast<char>(random.Next()));
      break;
    default:
      // With "3,12;5" and `at` 1, `start` is 2 and the "12" is replaced. When no digit follows,
      // `start` becomes the length and the number is appended; the count that is then far too
      // large is cut off by replace.
      const std::size_t start = std::min(text.find_first_of(kDigits, at), text.size());
      text.replace(
          start, text.find_first_not_of(kDigits, start) - start,
          random.Int(0, 2) ? Pick(kAwkwardNumbers, random) : std::to_string(random.Int(0, 64)));
  }
}

void CollectValues(Json& json, std::vector<Json*>& values) {
  // Parents come before their children. The pointers hold only until the tree is changed, so one
  // list serves one change.
  values.push_back(&json);
  if (!json.is_structured()) return;
  for (Json& child : json) CollectValues(child, values);
}

void MutateValue(Json& value, Random& random) {
  if (random.Int(0, 10) == 0) {
    value = Json::parse(Pick(kOtherKinds, random));
  } else if (value.is_string()) {
    MutateText(value.get_ref<std::string&>(), random);
  } else if (!value.is_structured() || value.empty()) {
    // Empty lists and objects are handled like plain values, because the branches below need an
    // element to copy or erase.
    value = random.Int(0, 2) ? Json::parse(Pick(kAwkwardNumbers, random)) : Json(random.Int(0, 64));
  } else if (value.is_array() && random.Int(0, 2)) {
    value.push_back(Json(value[Below(value.size(), random)]));
  } else {
    value.erase(std::next(value.begin(), random.Int(0, static_cast<int>(value.size()))));
  }
}

}  // namespace

std::string Mutate(std::string_view input, Random& random) {
  if (const auto json = ParseJson(input)) {
    std::vector<Json*> values;
    CollectValues(*json, values);
    MutateValue(*Pick(values, random), random);
    return DumpJson(*json);
  }
  std::string bytes(input);
  MutateText(bytes, random);
  return bytes;
}
